/*
 * Draws the pieces that the arena screens are made of: tier badges, the door button, ranking rows,
 * rewards, items, costs, results and history. Tiers, prices and switches are asked of an Arena
 * made for the mode, so the same classes serve heroes and pets. An item cell changes its switch
 * through the Arena, redraws itself from the stored state and then tells of the change. The result
 * popup keeps the caller's callback and runs it on closing, which is how the way out of a match
 * goes on.
 */
#include "modes/arenas/ArenaParts.h"

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "engine/text/Markup.h"
#include "modes/ranking/RankRewards.h"
#include "modes/ranking/RankingPage.h"
#include "playerdata/CurrencyUserData.h"

namespace game {

COMPONENT(TierPanel);
COMPONENT(CellArenaResult);

void TierPanel::Refresh(int tier) {
    _imgTierIcon->Sprite = KxRes::GetPVPTierIconSprite(tier);
    // Tier 0 has no number. Its image is hidden, and no sprite is looked up for it.
    _imgTierNum->GetGameObject().SetActive(tier > 0);
    if (tier > 0) _imgTierNum->Sprite = KxRes::GetTierNumIcon(tier);
}

// On the button that leads to a match: it looks shut while the arenas are.
class ArenaDoor : public Component {
public:
    DESCRIBE(ArenaDoor);

private:
    FIELD(Ref<Button>, _button);
    FIELD(Ref<GameObject>, _goDot);

    void OnEnable() override {
        // Checked again on each CallOneSecend, because the arenas can shut or open while the
        // button is on screen.
        KxEventHandler::CallOneSecend.Add(this, &ArenaDoor::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        const bool isOpen = Utils::CanEnterPVPBattle();
        _button->LooksEnabled = isOpen;
        _goDot->SetActive(isOpen);
    }
};
COMPONENT(ArenaDoor);

class CellArenaRank : public CellRank {
public:
    DESCRIBE(CellArenaRank, CellRank);

    void Show(const RankRow& row) override {
        CellRank::Show(row);
        // The badge is worked out from the row's points by the rules of this list's arena, so Mode
        // must match the ranking shown.
        _tierPanel->Refresh(Arena(Mode).TierOf(row.Data.point));
    }

private:
    FIELD(eStageType, Mode) = eStageType::Pvp;
    FIELD(Ref<TierPanel>, _tierPanel);
};
COMPONENT(CellArenaRank);

// Carries the arena along with the tier, so that a cell needs no mode of its own.
struct ArenaTier {
    Arena Of;
    int Tier;
};

class CellTierReward : public ListCell<ArenaTier> {
public:
    DESCRIBE(CellTierReward);

    void Show(const ArenaTier& row) override {
        _tierPanel->Refresh(row.Tier);
        _txtTierName->Value = row.Of.TierName(row.Tier);
        _imgScore->Sprite = "icon/" + row.Of.Key("score");
        _txtScore->Value = Format("{0}", row.Of.TierScore(row.Tier));
        _rewardPanel->Show(row.Of.TierRewards(row.Tier));
        // Marks the row of the tier that the player holds now.
        _goSelectPanel->SetActive(row.Tier == row.Of.MyTier());
    }

private:
    FIELD(Ref<TierPanel>, _tierPanel);
    FIELD(Ref<Text>, _txtTierName);
    FIELD(Ref<Image>, _imgScore);
    FIELD(Ref<Text>, _txtScore);
    FIELD(Ref<ItemList>, _rewardPanel);
    FIELD(Ref<GameObject>, _goSelectPanel);
};
COMPONENT(CellTierReward);

// `arena-rewards mode=`: what a week pays by tier, and by rank.
class PVPRewardUI : public Component {
public:
    DESCRIBE(PVPRewardUI);

private:
    FIELD(eStageType, Mode) = eStageType::Pvp;
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ItemList>, _tiers);
    FIELD(Ref<RankRewardList>, _ranks);

    void OnEnable() override { _tab->Select(0); }

    HANDLER(OnClickTab, int index) {
        const Arena arena(Mode);
        if (index == 1) return _ranks->Show(arena.RankingId());
        std::vector<ArenaTier> tiers;
        // From the highest down to 0, so tier 30 stands in row 0 and tier 0 in row 30, 31 rows in
        // all.
        for (int tier = Arena::HighestTier; tier >= 0; --tier) tiers.push_back({arena, tier});
        _tiers->Show(std::move(tiers));
        // Tier t stands in row 30 - t, and two rows are left above it for the tiers to reach next.
        // Tier 12 is in row 18 and scrolls to 16; tier 29 would give -1 and is held at 0.
        _tiers->ScrollTo(std::max(Arena::HighestTier - arena.MyTier() - 2, 0));
    }
};
COMPONENT(PVPRewardUI);

std::vector<ArenaItem> ArenaItem::AllOf(eStageType mode) {
    std::vector<ArenaItem> items;
    // Counts from 1, as the option keys and the stored switches do.
    for (int index = 1; index <= Arena(mode).ItemCount(); ++index) items.push_back({mode, index});
    return items;
}

class CellArenaItem : public ListCell<ArenaItem> {
public:
    DESCRIBE(CellArenaItem);

    void Show(const ArenaItem& item) override {
        _item = item;
        const Arena arena(item.Mode);
        const std::string number = ToText(item.Index);
        _imgIcon->Sprite = "marks/" + arena.Key("item_" + number);
        _txtItemName->Value = ToLocalizedString("popup_" + arena.Key("item_name_" + number));
        // Without the option the description shows 0 as the effect.
        const OptionSpecData* effect = KxSpecData::GetOption(arena.Key("item_effect_" + number));
        _txtEffectDesc->Value = ToLocalizedStringFormat("popup_" + arena.Key("item_desc_" + number),
                                                        effect ? effect->value_0 : 0);
        const bool isOn = arena.IsItemOn(item.Index);
        _txtBtnActive->Value = ToLocalizedString(isOn ? "activate" : "disable");
        _imgButton->Skin = isOn ? "button-green" : "slot";
        _goSelect->SetActive(isOn);
        // With the pack this is 0, which hides the price.
        const int gems = arena.ItemGems(item.Index);
        _txtGems->Value = ToText(gems);
        _goPrice->SetActive(gems > 0);
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Image>, _imgButton);
    FIELD(Ref<Text>, _txtItemName);
    FIELD(Ref<Text>, _txtEffectDesc);
    FIELD(Ref<Text>, _txtBtnActive);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<GameObject>, _goPrice);
    FIELD(Ref<Text>, _txtGems);

    HANDLER(OnClickActive) {
        const Arena arena(_item.Mode);
        // With the pack the items are on in any case, so a switch would change nothing. The player
        // is told so, and nothing is stored.
        if (arena.HasItemPack())
            return KxUi::ShowAlert(ToLocalizedString("popup_" + arena.Key("item_auto_used")));
        const bool isOn = !arena.IsItemOn(_item.Index);
        arena.SwitchItem(_item.Index, isOn);
        if (isOn) Celebrate({.Pop = &_imgIcon->GetGameObject(), .Sound = "eq"});
        // Reads the switch back from the record, so it has to come after SwitchItem.
        Show(_item);
        TellOfChange();
    }

    ArenaItem _item{};
};
COMPONENT(CellArenaItem);

void ShowArenaCosts(Arena arena, Text& txtGem, Text& txtTicket) {
    const Color lacking = Mix(Red, White, 0.3F);
    const int gems = arena.GetUseTotalGem();
    txtGem.Value = Utils::GetThousandCommaText(gems);
    // Having exactly enough gems still counts as enough, as it does in Refusal.
    txtGem.Tint = Wallet::Count(eItemType::gem) < gems ? lacking : White;

    const bool hasTicket = KxUserData::GetTicketCnt(arena.Mode()) > 0;
    const int adverts = KxUserData::GetAdsTicketCnt(arena.Mode());
    const int allowed =
        arena.Mode() == eStageType::Pvp ? Utils::PVP_ADS_MAX_CNT : Utils::PVP_PET_ADS_MAX_CNT;
    // With a ticket the price is one ticket. Without one, the advert count stands there against
    // its limit: "2/3" in white, or "0/3" in the colour of something lacking.
    txtTicket.Value = hasTicket ? "1" : Format("{0}/{1}", adverts, allowed);
    txtTicket.Tint = hasTicket || adverts > 0 ? White : lacking;
}

// The second number of "20 +10" is what an item adds.
static std::string CoinText(const PvpResultData& result) {
    const std::string& coins = result._strExchange;
    // Without a space find gives npos, which min turns into the length, so the bonus part is
    // empty. "20 +10" splits into "20" and " +10", of which the second is coloured; "20" stays
    // whole.
    const std::size_t bonus = std::min(coins.find(' '), coins.size());
    return "+" + coins.substr(0, bonus) + "<color=yellow>" + coins.substr(bonus);
}

void ArenaResultPopup::ShowResult(Arena arena, const std::optional<PvpResultData>& result,
                                  int tierBefore, std::function<void()> onClose) {
    // Kept before the check below, so that the way out also goes on when there is no result to
    // show.
    _callbackClose = std::move(onClose);
    // Settle gives no result when an option is missing, and has then credited nothing.
    if (!result) {
        KxUi::ShowAlert("서버 에러");
        return ClosePopup();
    }
    const bool isWin = result->_myWin == 1;
    _goWin->SetActive(isWin);
    _goLose->SetActive(!isWin);
    _imgGradient->Tint = HexToColor(isWin ? "#1B1F71" : "#8E0000");
    _txtPvpScore->Value = Format("+{0}", result->_score);
    _txtPvpExchange->Value = CoinText(*result);
    // The score already holds the points of the win, so the caller must take tierBefore ahead of
    // Settle for the two to differ.
    const int tier = arena.TierOf(arena.Score());
    _tierPanel->Refresh(tier);
    _txtTier->Value = arena.TierName(tier);
    _goTierUp->SetActive(tier != tierBefore);
    Sound::Play(isWin ? "bossFanfare" : "defeat");
}

void ArenaResultPopup::OnClosed() {
    // Otherwise the tween could still run for a popup that is already closed.
    Tween::Kill("AutoClose", this);
    // The member is emptied before the call, so the callback runs once for each showing and may
    // itself lead to a new one.
    if (const auto callback = std::exchange(_callbackClose, {})) callback();
}

void CellArenaResult::Show(const PvpResultData& result) {
    const bool isWin = result._myWin == 1;
    _imgResult->Sprite = isWin ? "results/win" : "results/again";
    _txtResult->Value = ToLocalizedString(isWin ? "pvp_result_win" : "pvp_result_lose");
    _txtResult->Tint = Mix(HexToColor(isWin ? "#179AA4" : "#A91C25"), White, 0.45F);
    // The name was chosen by another player, so its tags must show as plain text.
    _txtDesc->Value = EscapeTags(result._targetNick);
    _txtTime->Value = result._endTime;
    _txtScore->Value = Format("+{0}", result._score);
    _txtExchange->Value = CoinText(result);
}

// On an `arena-history`: the last matches, the newest first.
class ArenaHistoryPopup : public Popup {
public:
    DESCRIBE(ArenaHistoryPopup, Popup);

private:
    FIELD(eStageType, Mode) = eStageType::Pvp;
    FIELD(Ref<ItemList>, _cells);

    void OnEnable() override {
        const Arena arena(Mode);
        const PvpHistory& history = arena.History();
        // The record keeps the newest match at its end. The reversed copy leaves that order alone,
        // on which replacing the last entry depends.
        _cells->Show(std::vector<PvpResultData>(history.rbegin(), history.rend()));
        _cells->ScrollTo(0);
    }
};
COMPONENT(ArenaHistoryPopup);

}  // namespace game
