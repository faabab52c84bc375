/*
 * Shows the rewards and the record of a dungeon on its entry page, and starts a run or pays a win
 * without one. The base page handles both taps and leaves drawing, preparing and paying to its
 * overrides. The score pages pay for the record itself, while the level page lets the player step
 * through the levels and hands the chosen one to the run before the stage changes.
 */
#include "modes/entry/DungeonPage.h"

#include "battle/hits/Accuracy.h"
#include "core/rewards/Grants.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "game/KxGame.h"
#include "modes/dungeons/LevelRun.h"
#include "modes/dungeons/ScoreRun.h"
#include "playerdata/KxUserData.h"
#include "playerdata/store/AutoSave.h"
#include "shell/KxUi.h"
#include "shell/cells/CellReward.h"
#include "shell/kinds/Controls.h"
#include "stats/HeroPower.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/modes/DungeonTables.h"

namespace game {

COMPONENT(DungeonPage);
COMPONENT(LevelNeeds);

void EnterDungeon(eStageType dungeon) {
    KxGame::ins->SetStageType(dungeon);
    KxUi::AllClosePopup();
}

// A second tap may come while the page closes.
void DungeonPage::OnClickEnter() {
    if (!IsActive()) return;
    // Must come before the stage type changes, so that the run already holds its level by then.
    PrepareRun();
    EnterDungeon(_stageType);
}

void DungeonPage::OnClickClear() {
    if (!IsActive()) return;
    ClearStage();
    RefreshUI();
}

// To reach the need exactly is enough, here and for the accuracy below.
static bool HasPowerFor(const DungeonRewardSpecData& level) {
    return Utils::GetHeroPower() >= level.need_power;
}

static bool HasHitFor(const DungeonRewardSpecData& level) {
    return EffectiveHit(HeroView::GetStats(), eAttackType::NormalAttack) >= level.need_hit;
}

// Both needs must hold. The level page does not ask this before a run: there the needs are only
// shown, and the levels won decide what may be entered.
bool LevelNeeds::AreMet(const DungeonRewardSpecData& level) {
    return HasPowerFor(level) && HasHitFor(level);
}

void LevelNeeds::Show(const DungeonRewardSpecData& level) {
    ShowLine(0, "need_power", HasPowerFor(level), Utils::GetNumberByKMBTBig(level.need_power));
    ShowLine(1, "need_hit", HasHitFor(level), Utils::GetNumberByKMBT(level.need_hit));
}

// The line is an index into both lists, so each needs an entry for 0 and for 1.
void LevelNeeds::ShowLine(int line, const char* key, bool isMet, const std::string& need) {
    const std::string value = Format("<color={0}>{1}</color>", isMet ? "green" : "#ff8a80", need);
    _txtNeeds[line]->Value = ToLocalizedStringFormat("label_value", ToLocalizedString(key), value);
    _goTicks[line]->SetActive(isMet);
}

// Reads the power when it is enabled, so a change while it is on show appears only after the next
// enabling.
class HeroPower : public Component {
public:
    DESCRIBE(HeroPower);

private:
    FIELD(Ref<Text>, _txtPower);

    void OnEnable() override {
        _txtPower->Value = Utils::GetNumberByKMBTBig(Utils::GetHeroPower());
    }
};
COMPONENT(HeroPower);

// The page of the gold dungeon, and the base of the crystal's: both pay the level of the record.
class RootGoldDungeon : public DungeonPage {
public:
    DESCRIBE(RootGoldDungeon, DungeonPage);

protected:
    void RefreshUI() override {
        const BigInt& record = GetDungeonRecord(_stageType);
        _cellRewards->Show(KxSpecData::GetDungeonRewardDatas(_stageType));
        // The run's own class words the score, so the page need not know what is counted. For gold
        // it is the number of kills.
        _txtBestRecord->Value = ScoreRun::GetBestText(_stageType, record) + " · " +
                                DungeonRun::Of<ScoreRun>(_stageType).Describe(record);
    }

    void ClearStage() override {
        // Hands over the score itself, as a copy of the record, where the level page hands over a
        // list of rewards.
        Utils::SetDungeonReward(_stageType, BigInt(GetDungeonRecord(_stageType)));
    }

private:
    FIELD(Ref<Text>, _txtBestRecord);
};
COMPONENT(RootGoldDungeon);

class RootCrystalDungeon : public RootGoldDungeon {
public:
    DESCRIBE(RootCrystalDungeon, RootGoldDungeon);

private:
    FIELD(Ref<GameObject>, _goRankBtn);

    HANDLER(OnClickRank) {
        if (KxUserData::HasOutsideAccount()) {
            KxUi::OpenPopup(ePopup::PopupCrystalRank);
        } else {
            KxUi::OpenPopup(ePopup::PopupRankLoginReferral);
        }
    }

    void RefreshUI() override {
        // Has to come first: the loop below reads the rewards from the cells that this call fills.
        RootGoldDungeon::RefreshUI();
        const std::string& country = KxUserData::Mine().CountryCode();
        // The option's name ends in the country code, and 0 is passed as its default, so a country
        // needs an entry of 1 for the button to show.
        _goRankBtn->SetActive(!country.empty() &&
                              KxSpecData::GetOptionInt("crystal_rank_show_" + country, 0) == 1);
        for (CellReward* cell : _cellRewards->Cells<CellReward>()) {
            const double count = cell->GetRewardData()._cnt;
            // The bonus is what the payment adds to the plain count: 100 that would be paid as 120
            // shows +20.
            const double bonus = Utils::GetDungeonRewardCount(_stageType, count) - count;
            if (bonus != 0) cell->SetAddedCount("<color=yellow>+" + Utils::GetNumberByKMBT(bonus));
        }
    }
};
COMPONENT(RootCrystalDungeon);

// The page of the equipment, card and skill dungeons.
class RootLevelDungeon : public DungeonPage {
public:
    DESCRIBE(RootLevelDungeon, DungeonPage);

private:
    FIELD(Ref<Stepper>, _stepper);
    FIELD(Ref<LevelNeeds>, _needs, eRule::Optional);
    FIELD(Ref<GameObject>, _goEnterBtn);
    FIELD(Ref<GameObject>, _goClearBtn);
    FIELD(Ref<Text>, _txtLocked);
    FIELD(Ref<GameObject>, _checkBox);

    HANDLER(OnStep) { RefreshUI(); }

    const RowList<DungeonRewardSpecData>& Levels() const {
        return KxSpecData::GetDungeonRewardList(_stageType);
    }
    int Record() const { return LevelRun::GetLevelsWon(_stageType); }
    // The stepper counts from 1, this from 0. Record() is a count, and so also the index of the
    // next level to win: with 3 levels won, index 3 is level 4.
    int Diff() const { return _stepper->Value() - 1; }

    void OnEnable() override {
        _stepper->Wording = [](int level) {
            return ToLocalizedStringFormat("dungeon_level", level);
        };
        // Range and value are set before the base call, because its RefreshUI reads the stepper to
        // find the level. With 3 levels won the page opens at level 4.
        _stepper->SetRange(1, static_cast<int>(Levels().size()));
        _stepper->SetValue(Record() + 1);
        DungeonPage::OnEnable();
    }

    void RefreshUI() override {
        const DungeonRewardSpecData& level = *Levels()[Diff()];
        _cellRewards->Show(level.GetRewardDatas(_stageType));
        if (_needs) _needs->Show(level);
        // With 3 levels won, levels 1 to 3 can be entered and swept, level 4 can only be entered,
        // and from level 5 on the page shows the lock.
        _goEnterBtn->SetActive(Diff() <= Record());
        _goClearBtn->SetActive(Diff() < Record());
        _txtLocked->GetGameObject().SetActive(Diff() > Record());
        // Diff() is one less than the number of the level on show, so the text of a locked level 5
        // names level 4.
        _txtLocked->Value = ToLocalizedStringFormat("dungeon_level_locked", Diff());
        _checkBox->SetActive(LevelRun::LeadsOn(_stageType, Diff()));
    }

    void PrepareRun() override {
        if (Diff() < Record()) KxGame::ins->_autoChallengerNextLevel = false;
        // The enter button is hidden on a locked level, and the cap holds the run to the first
        // level not yet won all the same.
        DungeonRun::Of<LevelRun>(_stageType)._curDiff = std::min(Diff(), Record());
    }

    // The highest level that is won, whichever the page shows.
    void ClearStage() override {
        // The number of levels won is also the number of the highest one. The lower bound keeps
        // the index from becoming -1 when none is won, a case in which the page hides the clear
        // button.
        const int best = std::clamp(Record(), 1, static_cast<int>(Levels().size()));
        Utils::SetDungeonReward(_stageType, Levels()[best - 1]->GetRewardDatas(_stageType));
    }
};
COMPONENT(RootLevelDungeon);

}  // namespace game
