// The runes of a guild's member: the page of the guild's popup on which they are raised.

#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "guild/dev/GuildVisit.h"
#include "guild/goods/RunePieceMerge.h"
#include "guild/goods/RuneRules.h"
#include "guild/goods/RuneStone.h"
#include "playerdata/GuildUserData.h"
#include "shell/widgets/UIRedDot.h"

namespace game {

static bool IsCoreAwake() { return LevelOfRune(eRuneBuffType::core) > 0; }

// A rune on the chart.
class GuildRuneBuffItem : public Component {
public:
    DESCRIBE(GuildRuneBuffItem);

    eRuneBuffType Rune() const { return _buffType; }
    void SetSelected(bool isSelected) { _goSelect->SetActive(isSelected); }
    void ShowEffect(double delay = 0) { _stone->ShowEffect(delay); }

    void RefreshUI() {
        const int level = LevelOfRune(_buffType);
        _stone->Show(_buffType, level > 0);
        _txtLevel->Value = "Lv." + ToText(level);
        _txtLevel->GetGameObject().SetActive(level > 0);
        // The cell watches the parent path; CheckRuneDots sets the dots below it, `/btn_upgrade`
        // and, for the core, `/btn_merge`.
        _redDot->SetPath(RuneDotPath(_buffType));
    }

private:
    FIELD(eRuneBuffType, _buffType){};
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<RuneStone>, _stone);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<UIRedDot>, _redDot);
    HANDLER(OnclickSelf);
};
COMPONENT(GuildRuneBuffItem);

// The chosen rune, large, with what its next level gives and costs.
class GuildRuneBuffLevelPanel : public Component {
public:
    DESCRIBE(GuildRuneBuffLevelPanel);

    // Remembers the rune for OnclickUpgrade and redraws the whole panel from the player's record.
    // `now` is null for a rune not yet learned and `next` is null at the top level, and the parts
    // of the panel are switched on or off by these two.
    void RefreshUI(eRuneBuffType rune) {
        _rune = rune;
        const UpgradeRune step(rune);
        const RuneBuffSpecData* next = step.Next();
        const RuneBuffSpecData* now = KxSpecData::GetRuneBuff(rune, LevelOfRune(rune));
        // ShowGain reads one of the two rows without asking again, so at least one must exist.
        if (!now && !next) return;
        _stone->Show(rune, now != nullptr);
        _txtName->Key = ToName(rune);
        _txtLevel->Value = "Lv." + ToText(LevelOfRune(rune));
        _txtLevel->GetGameObject().SetActive(now != nullptr);
        ShowGain(now, next);
        _goMaxLevel->SetActive(!next);
        _goButtonPanel->SetActive(next != nullptr);
        _btnMerge->GetGameObject().SetActive(rune == eRuneBuffType::core);
        _btnUpgrade->Show(step);
        _redDotUpgrade->SetPath(RuneDotPath(rune) + "/btn_upgrade");
        ShowChance(step);
    }

private:
    FIELD(Ref<RuneStone>, _stone);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<StatLine>, _stat);
    FIELD(Ref<Text>, _txtShare);
    FIELD(Ref<Text>, _txtUpgradeProb);
    FIELD(Ref<Text>, _txtTotalLevel);
    FIELD(Ref<GameObject>, _goButtonPanel);
    FIELD(Ref<PriceButton>, _btnUpgrade);
    FIELD(Ref<Button>, _btnMerge);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<UIRedDot>, _redDotUpgrade);
    HANDLER(OnclickUpgrade);
    HANDLER(OnclickMerge);

    // While the core sleeps no other rune counts; then their own values stand there.
    void ShowGain(const RuneBuffSpecData* now, const RuneBuffSpecData* next) {
        // An unlearned rune has no row of its own, so the next level's row tells its type and its
        // stat.
        const RuneBuffSpecData& row = now ? *now : *next;
        const bool isCounted = row.rune_type == eRuneBuffType::core || IsCoreAwake();
        // A missing level counts as a gain of 0, so a rune not yet learned shows the step from 0
        // to its first value.
        const auto valueOf = [&](const RuneBuffSpecData* level) {
            const RuneGain gain = level ? RuneGain::Of(*level) : RuneGain();
            return isCounted ? gain.Applied : gain.Listed;
        };
        _stat->Show(next ? StatText::Of(row.stat_type, valueOf(now), valueOf(next))
                         : StatText::Of(row.stat_type, valueOf(now)));
        if (!isCounted) {
            _txtShare->Key = "rune_core_asleep";
        } else if (row.rune_type == eRuneBuffType::core) {
            _txtShare->Key = "rune_core_share";
        } else {
            const RuneGain gain = RuneGain::Of(row);
            // With the core at 150 percent, a listed 10 applies as 15 and the part added is 5.
            // Below 100 percent that part is negative, so the breakdown is left off and the
            // percentage stands alone.
            const Utils::EffectText text =
                Utils::GetAddPlusEffectValueToString(gain.Listed, gain.Applied - gain.Listed, true);
            _txtShare->Value =
                ToLocalizedStringFormat("rune_counts_by", Format("{0:0.##}", CoreRunePercent())) +
                (gain.Applied > gain.Listed ? text.Breakdown : "");
        }
    }

    void ShowChance(const UpgradeRune& step) {
        const GuildUserData& guild = KxUserData::Mine().Guild();
        const int total = guild.GetTotalRuneLevel();
        const int need =
            KxSpecData::GetNextCoreRuneMergeInfo(LevelOfRune(eRuneBuffType::core)).NeedLevelSum;
        // Just the core can be held back by the sum of levels, and not at its top level, where
        // there is nothing left to wait for. While it waits, the sum it needs takes the place of
        // the chance.
        const bool mustWait =
            step.Next() && _rune == eRuneBuffType::core && !guild.IsConditionCoreRuneSumLevel();
        _txtTotalLevel->Value =
            ToLocalizedStringFormat("popup_guild_rune_buff_level_Info_0", total);
        _txtUpgradeProb->Value =
            mustWait ? ToLocalizedStringFormat("popup_guild_rune_buff_need_sum_level", need)
                     : step.ChanceText();
        _txtUpgradeProb->Tint = mustWait ? RuneWaits : White;
        _txtUpgradeProb->GetGameObject().SetActive(step.Next() != nullptr);
    }

    eRuneBuffType _rune{};
};
COMPONENT(GuildRuneBuffLevelPanel);

class RootGuildRuneBuff : public Component {
public:
    DESCRIBE(RootGuildRuneBuff);

    // Puts a rune in the large panel and leaves the merge view if that was open. Cells call it on
    // a tap, and so do OnEnable and the closing of the merge view. `_chosen` has to be set before
    // Refresh, which reads it for the selection mark and for the panel.
    void Choose(eRuneBuffType rune) {
        _chosen = rune;
        ShowMerge(false);
        Refresh();
    }

    void Refresh() {
        for (const Ref<GuildRuneBuffItem>& item : _cellRunes) {
            item->RefreshUI();
            item->SetSelected(item->Rune() == _chosen);
        }
        // Ray i belongs to cell i, so there must be no more rays than cells, and both lists must
        // keep the same order. A learned rune's ray stays dim while the core sleeps, since its
        // gain doesn't count then.
        for (std::size_t i = 0; i < _imgRays.size(); ++i) {
            const bool isLit = IsCoreAwake() && LevelOfRune(_cellRunes[i]->Rune()) > 0;
            _imgRays[i]->Alpha = isLit ? 0.9F : 0.15F;
        }
        _runeBuffLevel->RefreshUI(_chosen);
    }

    // A change of the core is felt by all.
    void ShowEffects() {
        constexpr double Wave = 0.07;
        const bool isCore = _chosen == eRuneBuffType::core;
        // The chosen cell lights at once. When that is the core, the others follow in a wave by
        // their place in the list: the first after 0.07 seconds, the fifth after 0.35.
        for (std::size_t i = 0; i < _cellRunes.size(); ++i) {
            if (_cellRunes[i]->Rune() == _chosen)
                _cellRunes[i]->ShowEffect();
            else if (isCore)
                _cellRunes[i]->ShowEffect(Wave * static_cast<double>(i + 1));
        }
    }

    // Marks the runes as changed. The save itself waits for OnDisable, so a long row of upgrades
    // ends in one save and not in one for each roll.
    void SetSaveServer() { _isSaveServer = true; }
    void OpenPieceMerge() { ShowMerge(true); }

private:
    FIELD(std::vector<Ref<GuildRuneBuffItem>>, _cellRunes);
    FIELD(std::vector<Ref<Image>>, _imgRays);  // in the order of the runes
    FIELD(Ref<GuildRuneBuffLevelPanel>, _runeBuffLevel);
    FIELD(Ref<RootGuildRunePieceMerge>, _rootPieceMerge);
    // Answers the merge view after each run, won or lost, and marks the page for saving in both
    // cases. The last cell is taken for the core's, just as the core stands last in GuildRunes.
    HANDLER(OnPiecesMerged, bool hasWon) {
        SetSaveServer();
        Refresh();
        if (hasWon) _cellRunes.back()->ShowEffect();
    }
    // Goes back to the core, for its panel is the one that carries the merge button.
    HANDLER(OnMergeClosed) { Choose(eRuneBuffType::core); }

    // A player begins with the core, without which nothing counts.
    void OnEnable() override { Choose(IsCoreAwake() ? eRuneBuffType::rune1 : eRuneBuffType::core); }

    // The exchange clears the mark as it reads it, so closing the page again without a change
    // saves nothing.
    void OnDisable() override {
        if (std::exchange(_isSaveServer, false)) KxUserData::SaveGuildUserData();
    }

    // The two views share one place, so one is switched off as the other is switched on. The merge
    // view redraws itself in its OnEnable.
    void ShowMerge(bool isOpen) {
        _runeBuffLevel->GetGameObject().SetActive(!isOpen);
        _rootPieceMerge->GetGameObject().SetActive(isOpen);
    }

    eRuneBuffType _chosen = eRuneBuffType::core;
    bool _isSaveServer = false;
};
COMPONENT(RootGuildRuneBuff);

void GuildRuneBuffItem::OnclickSelf() {
    GetGameObject().GetComponentInParent<RootGuildRuneBuff>()->Choose(_buffType);
}

// Rolls for one level of the rune on show. When TryChance turns the attempt down, the button is
// stopped and nothing is redrawn. A roll that was made marks the page for saving and redraws it
// even if it was lost; the lights and the celebration follow a win alone.
void GuildRuneBuffLevelPanel::OnclickUpgrade() {
    auto& page = *GetGameObject().GetComponentInParent<RootGuildRuneBuff>();
    UpgradeRune upgrade(_rune);
    if (!KxUi::TryChance(upgrade)) return _btnUpgrade->Stop();
    page.SetSaveServer();
    page.Refresh();
    if (!upgrade.HasSucceeded()) return;
    Celebrate({.Sparks = &_btnUpgrade->GetGameObject(),
               .Flash = &_stat->GetGameObject(),
               .Pop = &_txtLevel->GetGameObject(),
               .Sound = ""});
    _stone->ShowEffect();
    // `_stone` is the large stone of this panel; the small ones on the chart are lit by the page.
    page.ShowEffects();
}

void GuildRuneBuffLevelPanel::OnclickMerge() {
    GetGameObject().GetComponentInParent<RootGuildRuneBuff>()->OpenPieceMerge();
}

// Sets up a player for a showcase and opens the runes' tab. The levels go to the rune types
// numbered 1, 2, 3 and so on: {12, 9, 7, 2, 0, 3} gives type 2 level 9 and type 6 level 3. An
// empty list changes no level. Levels and pieces must be in place before the popup opens and draws
// them.
static void ShowRunes(std::initializer_list<int> levels, double pieces, double corePieces) {
    for (int rune = 1; const int level : levels)
        KxUserData::Mine().Guild().GetRuneUserData(eRuneBuffType{rune++})._runeLevel = level;
    GuildVisit::JoinQuietly();
    Showcase::Give("guild_buff_rune_piece", pieces);
    Showcase::Give("guild_buff_core_rune_piece", corePieces);
    Showcase::Open(ePopup::PopupGuild);
    Finger::Tap("tabGuildRunes");
}

static const bool areRunesShown =
    Showcase::Add("PopupGuild/runes-asleep", [] { ShowRunes({}, 60, 0); }) &&
    Showcase::Add("PopupGuild/runes",
                  [] {
                      ShowRunes({12, 9, 7, 2, 0, 3}, 480, 1);
                  }) &&
    Showcase::Add("PopupGuild/runes-merge",
                  [] {
                      ShowRunes({12, 9, 7, 2, 0, 3}, 480, 1);
                      // The core has to be chosen first, since the merge button is hidden for the
                      // other runes.
                      Finger::Tap("btnRuneCore");
                      Finger::Tap("btnRuneMerge");
                  }) &&
    Showcase::Add("PopupGuild/runes-full", [] {
        ShowRunes({80, 80, 80, 80, 80, 30}, 1e6, 99);
    });

// The core first, then always the lowest of the others, for that is the cheapest.
static void RaiseRunes() {
    constexpr int MostRounds = 20, StepsInRound = 5;
    Finger::Tap("tabGuildRunes");
    // The dot is asked again before each round, and the cap of 20 rounds ends the errand even if
    // the dot never goes out.
    for (int round = 0; round < MostRounds && KxNoti::IsShow("btn_guild/tab_rune_buff"); ++round) {
        Finger::Tap("btnRuneCore");
        if (Finger::TryTap("btnRuneUpgrade")) continue;
        if (MergeCorePieces().IsAllowed()) {
            Finger::Tap("btnRuneMerge");
            Finger::TapAll("btnMakePieces");
            continue;
        }
        // The core stands last in GuildRunes, so `end() - 1` leaves it out. With levels 12, 9, 7,
        // 2 and 0 the fifth rune is picked and held until level 5; among equals the first in the
        // list wins.
        const eRuneBuffType lowest =
            *std::ranges::min_element(GuildRunes.begin(), GuildRunes.end() - 1, {}, &LevelOfRune);
        const int target = LevelOfRune(lowest) + StepsInRound;
        // The button's name ends in the number behind the enum value, so renumbering the enum
        // would break the tap.
        Finger::Tap("btnRune" + ToText(static_cast<int>(lowest)));
        if (!Finger::HoldUntil("btnRuneUpgrade", [=] { return LevelOfRune(lowest) >= target; }))
            return;
    }
}

static const bool hasRuneErrand =
    Errands::Add({.Name = "guild-runes",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupGuild,
                  .IsDue = [] { return KxNoti::IsShow("btn_guild/tab_rune_buff"); },
                  .Do = &RaiseRunes});

}  // namespace game
