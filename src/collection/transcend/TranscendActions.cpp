/*
 * Holds the rules for three ways of working on cards: transcending them by chance, releasing spare
 * copies for dust, and rolling their options with dice. The actions work on the player's own card
 * records, so a change shows at once to whoever reads the card next. Costume bonuses raise both
 * the dust and the option values. A notification rule sets the matching red dots for each card
 * that has a star.
 */
#include "collection/transcend/TranscendActions.h"

#include "playerdata/collection/CostumeBonus.h"
#include "shell/Screen.h"

namespace game {

double GetCardOptionFactor() {
    // A bonus below 1, 0 included, leaves the options as they are.
    return std::max(1.0, CostumeBonus(KxUserData::Mine(), eCostumeBonus::CardOptionFactor));
}

// The popups and CheckCardTranscendDots both build their dots' paths on this, and a dot only
// lights where the two match.
std::string UpgradeDotOf(const CardUserData& card) {
    return "tab_card/cell_new" + ToText(card._id) + "/btn_upgrade";
}

std::string_view TranscendCard::Obstacle() const {
    // Comes first because the material needed is 0 at the top, which would leave a step without a
    // price.
    if (IsAtTop()) return "card_transcend_max";
    // The star is the ceiling: a card with 3 stars can be transcended from 0, 1 and 2, but not
    // from 3.
    return _card._transcendStar >= _card._star ? "card_transcend_need_star" : "";
}

std::vector<Price> TranscendCard::Prices() const {
    return {{eItemType::card_upgrade_mat, static_cast<double>(_card.GetTranscendInfo().NeedMat)}};
}

ChanceAction::Words TranscendCard::Wording() const {
    return {"card_transcend_upgrade_desc1", "card_transcend_upgrade_desc2"};
}

void TranscendCard::OnSuccess() {
    _card.Transcend();
    TellOfCardChange();
}

ReleaseCards::ReleaseCards() {
    for (CardUserData& card : KxUserData::GetCardList()) {
        if (card._star != TopCardStar || card._cnt <= 0) continue;
        _cards.push_back(&card);
        // The copies are the price, so paying takes them away and Do has only the dust to add.
        _copies.push_back({eItemType::card, static_cast<double>(card._cnt), card._id});
        _dust += DustPerCopy() * card._cnt;
    }
}

double ReleaseCards::DustPerCopy() {
    // The bonus is a percentage: with a base of 2 and a bonus of 25, each copy gives 2.5.
    return KxSpecData::GetOptionValue("card_release_mat_count", 0) *
           (1 + CostumeBonus(KxUserData::Mine(), eCostumeBonus::CardDust) / 100);
}

// The last stop, at which it begins, wants an SS option of the highest level.
CardDice::CardDice(CardUserData& card)
    : DiceSource({eGrade::c, eGrade::b, eGrade::a, eGrade::s, eGrade::ss, eGrade::ss}, 5),
      _card(card) {
    // Lines and IsFree index the options without a check, so there must be one for each line. The
    // list only grows here, and options already rolled stay.
    if (card._upgradeInfo.size() < CardUserData::LineCount)
        card._upgradeInfo.resize(CardUserData::LineCount);
}

static std::string OptionValueText(double percent) {
    if (GetCardOptionFactor() <= 1) return Format("+{0}%", Utils::GetNumberByKMBT(percent));
    // The factor is passed as the share it adds, so 1.2 becomes 0.2.
    const Utils::EffectText text =
        Utils::GetAddMulEffectValueToString(percent, GetCardOptionFactor() - 1, true);
    return Format("+{0}%<size=18>{1}", text.Total, text.Breakdown);
}

std::vector<DiceLine> CardDice::Lines() const {
    std::vector<DiceLine> lines(CardUserData::LineCount);
    for (int i = 0; DiceLine & line : lines) {
        const auto [need, isClosed] = _card.GetTranscendUpgradeLockInfo(i);
        const CardUpgradeInfo& option = _card._upgradeInfo[i];
        line.IsOpen = !isClosed;
        line.IsLocked = option._isLock != 0;
        // A closed line names the requirement that opens it in place of its stat.
        line.Text = isClosed ? ToLocalizedStringFormat("card_transcend_upgrade_desc", need)
                             : StatText::Of(_card.GetStatType(i), 0).Name;
        // Level 0 marks a line that was not rolled yet; it goes without grade and value.
        if (option._level > 0) {
            line.Grade = ToName(option._grade);
            line.Value = OptionValueText(_card.GetTranscendUpgradeStatPer(i));
        }
        ++i;
    }
    return lines;
}

void CardDice::SetLock(int line, bool isLocked) {
    if (!_card.GetTranscendUpgradeLockInfo(line).IsLocked)
        _card._upgradeInfo.at(line)._isLock = isLocked;
}

bool CardDice::IsFree(int line) const {
    // Two locks count here: the one that the card's progress has yet to open, and the one that the
    // player sets to keep an option.
    return !_card.GetTranscendUpgradeLockInfo(line).IsLocked && !_card._upgradeInfo[line]._isLock;
}

bool CardDice::HasFreeLine() const {
    for (int line = 0; line < CardUserData::LineCount; ++line) {
        if (IsFree(line)) return true;
    }
    return false;
}

std::vector<Price> CardDice::Prices(int locks) const {
    return {{eItemType::card_upgrade_mat, KxSpecData::GetCardUpgradeNeedMat(locks)}};
}

std::string_view CardDice::Obstacle() const {
    if (_card._transcendStar == 0) return "card_transcend_upgrade_desc3";
    return HasFreeLine() ? "" : "card_upgrade_all_lock";
}

std::string CardDice::StopText(int index) const {
    // The last two stops share the grade ss, so the last one needs a text of its own.
    return index == StopCount() - 1 ? ToLocalizedString("card_transcend_upgrade_max")
                                    : DiceSource::StopText(index);
}

// Reads the latest result of the line, so it is meant for lines that Roll has just returned;
// others hold an older result or none. At the stop for a, a roll of s stops and one of b does not.
// At the last stop ss alone is not enough, the level must be the highest too.
bool CardDice::StopsAt(int line) const {
    const CardUpgradeResult& result = _lastRoll.at(line);
    if (!result.Grade || *result.Grade < StopGrade()) return false;
    return StopIndex() < StopCount() - 1 || result.IsMaxLevel;
}

// Ten more after three seconds of steps, and again after each further second.
int CardDice::RollsInStep(int step) const {
    constexpr int FirstRise = 102, StepsBetweenRises = 34, Rise = 10, Most = 100;
    if (step < FirstRise) return 1;
    // Steps 0 to 101 roll once, step 102 rolls 11 times and step 136 rolls 21 times. Step 408
    // would give 101 and is held at 100.
    return std::min(1 + Rise * (1 + (step - FirstRise) / StepsBetweenRises), Most);
}

std::vector<int> CardDice::Roll() {
    std::vector<int> rolled;
    for (int line = 0; line < CardUserData::LineCount; ++line) {
        if (!IsFree(line)) continue;
        // The card itself changes here; the result is kept for StopsAt.
        _lastRoll[line] = _card.ModifyRandomUpgradeAndResult(line);
        rolled.push_back(line);
    }
    return rolled;
}

static void CheckCardTranscendDots(int) {
    for (CardUserData& card : KxUserData::GetCardList()) {
        if (card._star == 0) continue;
        bool hasBlankLine = false;
        // Capped at the number of lines, so the loop stays within the card's options however many
        // the card reports as open.
        const int open = std::min(card.GetCanUpgradeLength(0), CardUserData::LineCount);
        for (int line = 0; line < open; ++line) {
            // An open line that gives 0 percent counts as blank, and one such line is enough for
            // the reroll dot.
            hasBlankLine |= card.GetTranscendUpgradeStatPer(line) == 0;
        }
        const std::string path = UpgradeDotOf(card);
        KxNoti::Set(path + "/btn_transcend", TranscendCard(card).IsAllowed());
        KxNoti::Set(path + "/btn_reroll", hasBlankLine);
    }
}

// The flag is there for its initialiser, which registers the rule while the program's statics are
// set up.
static const bool hasCardTranscendRule =
    KxNoti::AddRule(eNoti::CheckCardTranscend, &CheckCardTranscendDots,
                    {.Currencies = {eItemType::card, eItemType::card_upgrade_mat}});

}  // namespace game
