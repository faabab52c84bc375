// The hub's tab of the transcend dungeon, and its entry page.

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "modes/entry/DungeonPage.h"
#include "modes/entry/EnterButton.h"
#include "modes/ranking/RankingPage.h"
#include "modes/transcend/TranscendRecord.h"
#include "modes/transcend/entry/TranscendBuffs.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/cells/CellSkill.h"
#include "shell/cells/ItemTile.h"
#include "shell/hud/BottomButtons.h"
#include "shop/store/Purchase.h"
#include "tables/hero/SkillTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {

class RootTranscendDungeon : public Component {
public:
    DESCRIBE(RootTranscendDungeon);

private:
    FIELD(Ref<CommonTab>, _tab);

    void OnEnable() override {
        // The first tab is chosen on each enable, so the tab that was open last is not remembered.
        _tab->Select(0);
        RefreshTranscendDots();
    }
};
COMPONENT(RootTranscendDungeon);

// Without level and copies; a red mark tells which ones must be swapped.
class CellRestingSkill : public ListCell<const SkillSpecData*> {
public:
    DESCRIBE(CellRestingSkill);

    void Show(const SkillSpecData* const& skill) override {
        _tile->Show(CellSkill::LookOf(*skill, false));
        // The mark is worked out only when the cell is drawn, so a change of equipped skills
        // appears with the next RefreshBanSkills.
        _goWorn->SetActive(std::ranges::count(KxUserData::GetEquipSkills(), skill->rNo) > 0);
    }

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<GameObject>, _goWorn);
};
COMPONENT(CellRestingSkill);

// RefreshUI redraws the whole page, while RefreshValues covers just what a payment or purchase can
// change. The player's rank comes from a request and is kept between redraws.
class RootTranscendDungeonEnter : public Component {
public:
    DESCRIBE(RootTranscendDungeonEnter);

private:
    static constexpr eStageType Mode = eStageType::DungeonTranscend;

    // An empty Rank inside a kept answer means that the player has none; an empty _tempMyRankData
    // means that nothing has been answered yet.
    struct MyRankData : BaseServerData {
        std::optional<int> Rank;
    };

    FIELD(Ref<ItemList>, _cellRewards);
    FIELD(Ref<ItemList>, _cellBanSkills);
    FIELD(Ref<GameObject>, _goLockContents);
    FIELD(Ref<Text>, _txtMyRanking);
    FIELD(Ref<Text>, _txtBestRecord);
    FIELD(std::vector<Ref<Text>>, _txtBuffOptions);
    FIELD(Ref<EnterButton>, _btnEnter);
    FIELD(Ref<EnterButton>, _btnSkip);
    FIELD(Ref<Text>, _txtResting);
    FIELD(Ref<GameObject>, _skillReddot);
    FIELD(Ref<GameObject>, _goEnterDot);

    // A second tap may come while the hub closes, and an advert may end in the closed hours.
    HANDLER(OnClickEnter) {
        // The hub is checked first, so MayEnter raises no alert once the hub has closed.
        if (KxUi::IsPopupActive(ePopup::PopupDungeon) && MayEnter()) EnterDungeon(Mode);
    }

    HANDLER(OnclickSkip) {
        if (!MaySweep()) return;
        const TranscendRecord best = TranscendRecord::Mine();
        // A sweep is paid by the best wave and kills on record; MaySweep has already turned away a
        // record with wave 0.
        Utils::SetTranscendDungeonReward(best.Wave, best.Kills, 0);
        RefreshTranscendDots();
    }

    HANDLER(OnclickOpen, ePopup popup) { KxUi::OpenPopup(popup); }

    HANDLER(OnclickSkillSetting) {
        // The flag must be set before the popup opens, so that its cells find it when they are
        // drawn.
        CellSkill::IsShowTranscendDungeonBanSkill = true;
        BottomButtons::ins->OpenPopup(ePopup::PopupSkill);
    }

    // The result is false in every case, so a rule can end in "condition || Refuse(key)" and alert
    // only when the condition fails.
    static bool Refuse(std::string_view key) {
        KxUi::ShowAlert(ToLocalizedString(key));
        return false;
    }

    static bool WearsBannedSkill() {
        return KxSpecData::HoldsTranscendDungeonBanSkill(KxUserData::GetEquipSkills());
    }

    static bool MayEnter() {
        // The closed hour is tested first, so its alert wins when a banned skill is worn as well.
        if (Utils::IsBetween4And5Hour()) return Refuse("rank_checking_desc");
        return !WearsBannedSkill() || Refuse("popup_transcend_dungeon_enter_error");
    }

    static bool MaySweep() {
        return TranscendRecord::Mine().Wave != 0 || Refuse("transcend_dungeon_skip_alert");
    }

    void OnCreate() override {
        // The buttons get the same rules that the click handlers test again, so the two must stay
        // one function.
        _btnEnter->MayEnter = &MayEnter;
        _btnSkip->MayEnter = &MaySweep;
        // This handler is not bound to the enabled span: last week's rank must be dropped even
        // while the page is hidden. A hidden page needs no redraw, since OnEnable does one.
        KxEventHandler::CallWeek5HourdPass.Add(this, [this] {
            _tempMyRankData.reset();
            if (IsActiveAndEnabled()) RefreshUI();
        });
    }

    void OnEnable() override {
        KxEventHandler::CallRefreshTranscendCurrency.Add(
            this, &RootTranscendDungeonEnter::RefreshValues, eSpan::Enabled);
        Purchase::CallGranted.Add(this, &RootTranscendDungeonEnter::RefreshValues, eSpan::Enabled);
        const auto followLock = [this] {
            // The lock object remembers the state last drawn. The full redraw therefore runs only
            // when the closed hour begins or ends, not on every call.
            if (Utils::IsBetween4And5Hour() != _goLockContents->IsActiveSelf()) RefreshUI();
        };
        KxEventHandler::CallOneSecend.Add(this, followLock, eSpan::Enabled);
        RefreshUI();
    }

    void RefreshUI() {
        _goLockContents->SetActive(Utils::IsBetween4And5Hour());
        RefreshBanSkills();
        RefreshValues();
        RefreshMyRank();
    }

    void RefreshBanSkills() {
        std::vector<const SkillSpecData*> skills;
        for (const int id : KxSpecData::GetTranscendDungeonBanSkillIds()) {
            // Ids without a skill row are skipped, because CellRestingSkill dereferences the
            // pointer it is given.
            if (const SkillSpecData* skill = KxSpecData::GetSkill(id)) skills.push_back(skill);
        }
        _cellBanSkills->Show(std::move(skills));
        const bool isBarred = WearsBannedSkill();
        CellSkill::TellOfResting(*_txtResting);
        // Just one of the two dots is lit: on the skills while a banned one is worn, otherwise on
        // entering.
        _skillReddot->SetActive(isBarred);
        _btnEnter->SetDull(isBarred);
        _goEnterDot->SetActive(!isBarred);
    }

    void RefreshValues() {
        const TranscendRecord best = TranscendRecord::Mine();
        _txtBestRecord->Value = best.ToText();
        _btnSkip->SetDull(best.Wave == 0);
        RefreshRewards(best);
        // _txtBuffOptions needs at least as many texts as there are lines, for the index is not
        // checked.
        for (int line = 0; line < UpgradeTranscendBuff::Lines; ++line) {
            const UpgradeTranscendBuff buff(line);
            // The factor line takes another sentence because its value is a divisor such as "÷13".
            const bool isFactor = line == UpgradeTranscendBuff::FactorLine;
            _txtBuffOptions[line]->Value = ToLocalizedStringFormat(
                isFactor ? "transcend_level_buff_value_mul" : "transcend_level_buff_value",
                buff.Level(), buff.ValueText(buff.Level()));
        }
    }

    // What a sweep pays. Before the first run it only tells what there is to get.
    void RefreshRewards(const TranscendRecord& best) {
        // With no kills yet, the row for one kill is looked up, so there are items to show.
        const DungeonRewardSpecData* row =
            KxSpecData::GetDungeonTranscendRewardData(Mode, std::max(best.Kills, 1));
        std::vector<RewardData> rewards =
            row ? row->GetRewardDatas(Mode) : std::vector<RewardData>();
        // At wave 0 the counts become 0 while the items stay in the list. Otherwise fractions are
        // cut off, so 12.9 becomes 12.
        for (RewardData& reward : rewards)
            reward._cnt =
                best.Wave == 0 ? 0 : std::trunc(Utils::GetDungeonRewardCount(Mode, reward._cnt));
        _cellRewards->Show(std::move(rewards));
    }

    void RefreshMyRank() {
        // A requested refresh is used up here and drops the kept rank, which forces a new request
        // below.
        if (std::exchange(Utils::Shared().IsRefreshTranscendRanking, false))
            _tempMyRankData.reset();
        if (_tempMyRankData && !_tempMyRankData->IsRefresh()) return RefreshRankUI();
        _txtMyRanking->Value = ToLocalizedString("my_ranking_loading");
        // In the closed hour nothing is asked and the loading text stays. When the hour ends,
        // followLock calls RefreshUI, and the request is made then.
        if (Utils::IsBetween4And5Hour()) return;
        const auto keep = [page = Ref(this)](const PVPRankData* row) {
            // The answer may arrive after the page is gone, hence the reference that is tested
            // before use.
            if (!page) return;
            // The answer is kept even when there is no row, so an unranked player does not cause a
            // new request with every redraw.
            page->_tempMyRankData = MyRankData{BaseServerData(Ranking::UsualCacheSeconds()), {}};
            if (row) page->_tempMyRankData->Rank = row->rank;
            page->RefreshRankUI();
        };
        KxUserData::GetMyTranscendRankData(keep, false);
    }

    void RefreshRankUI() {
        // A kept answer must exist here; both callers make sure of that first.
        const std::optional<int> rank = _tempMyRankData->Rank;
        _txtMyRanking->Value = rank ? ToLocalizedStringFormat("my_ranking_desc1", *rank)
                                    : ToLocalizedString("my_ranking_none");
    }

    std::optional<MyRankData> _tempMyRankData;
};
COMPONENT(RootTranscendDungeonEnter);

}  // namespace game
