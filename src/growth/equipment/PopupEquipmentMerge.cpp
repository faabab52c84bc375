/*
 * Merges copies of one piece into the row that follows it, either a chosen number of times or once
 * with material. MergesWithMaterial decides the mode, in Init for the layout and again in
 * OnClickMerge for the action, so the two have to agree. The next row is looked up once and
 * afterwards read back from _nextCell. Most merges close the popup and celebrate the new piece,
 * while a top SS piece keeps it open for another go.
 */
#include "core/Constants.h"
#include "game/dev/Showcase.h"
#include "growth/equipment/EquipmentMerges.h"
#include "growth/equipment/EquipmentPopups.h"
#include "shell/Screen.h"
#include "shell/cells/CellEquipment.h"
#include "shell/cells/CellNeed.h"

namespace game {

// Looks through every preset, not just the active one. An _id of 0 marks a blank line, and a
// preset whose lines were never made adds nothing.
static bool HasOptions(const EquipmentSpecData& row) {
    EquipmentUserData& item = RecordOf(row);
    for (int preset = 0; preset < Utils::PRESET_CNT; ++preset) {
        if (std::ranges::any_of(item.GetDiceStat(preset), &DiceStatsUserData::_id)) return true;
    }
    return false;
}

// Merges one piece: any number of times, or with material once.
class PopupEquipmentMerge : public Popup {
public:
    DESCRIBE(PopupEquipmentMerge, Popup);

    void Init(const EquipmentSpecData& row) {
        _row = &row;
        _eqNormalMerge->SetActive(!MergesWithMaterial(row));
        _eqSssMerge->SetActive(MergesWithMaterial(row));
        _curCell->Init(&row);
        // Relies on the table keeping a piece's successor at the next number, so that 8 leads to
        // 9. What a material merge really gave is read from merge.Result, not from this cell.
        _nextCell->Init(KxSpecData::GetEquipment(row.rNo + 1), IsTopOfSs(row));
        if (MergesWithMaterial(row)) return ShowSssMerge();
        const int most = MergeEquipment::MostMerges(row);
        // With no merge possible the range is 0 to 0, which greys the button out. With 5 possible
        // it is 1 to 5, starting at 5.
        _count->SetRange(std::min(most, 1), most);
        _count->SetValue(most);
        ShowNormalMerge();
    }

private:
    FIELD(Ref<CellEquipment>, _curCell);
    FIELD(Ref<CellEquipment>, _nextCell);
    FIELD(Ref<Text>, _txtCur);
    FIELD(Ref<Text>, _txtNext);
    FIELD(Ref<GameObject>, _eqNormalMerge);
    FIELD(Ref<Stepper>, _count);
    FIELD(Ref<GameObject>, _eqSssMerge);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<ItemList>, _needs);
    FIELD(Ref<Button>, _btnMerge);

    HANDLER(ShowNormalMerge) {
        const int count = _count->Value();
        // The count is in merges, not copies: with a need of 3, a count of 8 shows -24 on the left
        // and +8 on the right.
        _txtCur->Value = Format("<size=32>-{0}", count * _row->need_upgrade_count);
        _txtNext->Value = Format("<size=32><color=green>+{0}", count);
        _btnMerge->LooksEnabled = count > 0;
    }

    void ShowSssMerge() {
        const MergeSssEquipment merge(*_row);
        const int level = RecordOf(*_row)._level;
        _txtCur->Value = MainStatText(*_row, level);
        // An SSS piece is compared with its next star at the same level, so the difference comes
        // from the star alone. Other pieces show a name here instead of a stat.
        _txtNext->Value = IsSss(*_row) ? MainStatText(*_nextCell->Row(), level)
                                       : EquipmentName(*_nextCell->Row());
        _txtDesc->Key = !IsSss(*_row)       ? "equipment_merge_random_desc"
                        : HasOptions(*_row) ? "equipment_merge_options_desc"
                                            : "equipment_merge_star_desc";
        _needs->Show(Need::Of(merge.Prices()));
        _btnMerge->LooksEnabled = merge.IsAllowed();
    }

    HANDLER(OnClickMerge) {
        if (MergesWithMaterial(*_row)) {
            // Named, not temporary, because Result is read after the try, and only once that has
            // succeeded.
            MergeSssEquipment merge(*_row);
            if (!KxUi::Try(merge)) return;
            KxUi::ShowRewards({RewardOf(*merge.Result, 1)}, 1.5, "merge_reward_title");
        } else if (!KxUi::Try(MergeEquipment(*_row, _count->Value()))) {
            return;
        }
        Sound::Play("merge");
        if (!IsTopOfSs(*_row)) {
            ClosePopup();
            return CelebrateEquipment(*_nextCell->Row());
        }
        // The popup stays open here, so the needs and the button have to be worked out again after
        // the copies and material were spent.
        ShowSssMerge();
        GameObject* result = &_nextCell->GetGameObject();
        Celebrate({.Sparks = result, .Flash = result, .Pop = result, .Sound = ""});
    }

    const EquipmentSpecData* _row = nullptr;
};
COMPONENT(PopupEquipmentMerge);

void OpenEquipmentMerge(const EquipmentSpecData& row) { KxUi::Open<PopupEquipmentMerge>(row); }

static void ShowMergeOf(int equipId, int copies) {
    KxUserData::AddEquipment(equipId, copies);
    Showcase::Give("eqMatSSS_1", 50);
    Showcase::Open(ePopup::PopupEquipment);
    OpenEquipmentMerge(*KxSpecData::GetEquipment(equipId));
}

static const bool isEquipmentMergeShown =
    Showcase::Add("PopupEquipmentMerge/normal", [] { ShowMergeOf(8, 24); }) &&
    Showcase::Add("PopupEquipmentMerge/random", [] { ShowMergeOf(24, 9); }) &&
    Showcase::Add("PopupEquipmentMerge/star", [] { ShowMergeOf(25, 3); });

}  // namespace game
