// Spare copies become stars, and pets of the next grade.

#include <map>

#include "core/KxEventHandler.h"
#include "core/online/GameLogs.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "playerdata/pets/PetUserData.h"
#include "shell/KxNoti.h"
#include "tables/collection/PetTables.h"

namespace game {

namespace {

// The highest form reached for one pet key, and how many of that form were made.
struct MergeInfo {
    const PetSpecData* Form = nullptr;
    int Count = 0;
};

std::vector<RewardData> ReportOfMerges(const std::map<std::string_view, MergeInfo>& bestByKey) {
    std::vector<MergeInfo> merges;
    for (const auto& [key, best] : bestByKey) merges.push_back(best);
    // The map hands the merges over by key, and the stable sort keeps that order among equal
    // grades.
    std::ranges::stable_sort(merges, std::greater(), [](auto& it) { return it.Form->grade; });
    std::vector<RewardData> lines;
    for (const auto& [form, count] : merges) {
        if (auto line =
                Utils::ReplaceRewardData(Utils::GetPetCharItemTypeToString(form->pet_id), count))
            lines.push_back(std::move(*line));
    }
    return lines;
}

}  // namespace

// These are all the places that hold the id of a pet.
void PetUserData::ReplacePetId(int oldId, int newId) {
    for (PetEquipData& preset : _equipPetData) std::ranges::replace(preset._petIds, oldId, newId);
    for (AdventurePetData& party : _adventurePetData)
        std::ranges::replace(party._petIds, oldId, newId);
    for (PvpPetPresetData& deck : KxUserData::Mine().Arena()._pvpPet._presetData) {
        std::ranges::replace(deck._petIds, oldId, newId);
        if (deck._leaderId == oldId) deck._leaderId = newId;
    }
    // The paths of the red dots contain the id, so dots under the old one could no longer be
    // reached by the new id.
    KxNoti::ClearNoti(MergeNotiPath(oldId));
    ClearNewNoti(oldId);
}

// Moves the entry itself on to its next form instead of adding another. It does not compare the
// copies with the need; MergeAll calls it only after CanMerge has said yes.
void PetUserData::UpgradeStar(int petId) {
    PetInfo* pet = GetPet(petId);
    const PetSpecData* next = pet ? pet->GetNextSpecData() : nullptr;
    if (!next || pet->GetSpecData()->star >= next->star) return;
    // The old id must still be in the entry here, as the slots are searched for it. ResizeDice
    // below needs the new one.
    ReplacePetId(pet->_petId, next->pet_id);
    pet->UpgradeDiceOption(*next);
    pet->_petId = next->pet_id;
    pet->_star = next->star;
    pet->_count -= next->need_upgrade_count;
    pet->ResizeDice();
    // IsEquiped looks for the new id, which ReplacePetId has already put into the presets.
    if (pet->IsEquiped()) KxEventHandler::CallPetBuffStatsRefresh();
}

// Passes over the inventory until one changes nothing, since a merge can supply the copies for the
// next. A star takes one step per pass, while a new grade uses up all the copies it can at once.
std::vector<RewardData> PetUserData::MergeAll() {
    constexpr int NeedsNoCopies = 124;
    std::map<std::string_view, MergeInfo> bestByKey;
    for (bool hasMerged = true; std::exchange(hasMerged, false);) {
        // Backwards, so that what is added meanwhile waits for the next pass.
        std::vector<PetInfo*> pass;
        // The pointers survive AddPet, because a list does not move its elements when it grows.
        for (PetInfo& pet : _inventory) pass.push_back(&pet);
        std::ranges::reverse(pass);
        for (PetInfo* pet : pass) {
            const PetSpecData* next = pet->GetNextSpecData();
            if (next && next->need_upgrade_count <= 0)
                Utils::BugLog(Format("pet {0} needs no copies", next->pet_id), NeedsNoCopies);
            // After this both the own row and the next one exist, and the need is above 0, so the
            // division below cannot be by 0.
            if (!pet->CanMerge()) continue;
            const PetSpecData& own = *pet->GetSpecData();
            int made = 1;
            if (next->grade == own.grade && next->star > own.star) {
                UpgradeStar(own.pet_id);
            } else if (FindPet(next->pet_id) != pet) {
                // With 25 copies and a need of 10, two are made and 5 stay.
                made = pet->_count / next->need_upgrade_count;
                pet->_count %= next->need_upgrade_count;
                AddPet(next->pet_id, made);
            } else {
                continue;  // its copies would only become its copies
            }
            MergeInfo& best = bestByKey[next->pet_key];
            // Ids rise with the form, so the higher id is the better one. The count starts again
            // at 0 with each better form: three of 101 and then two of 102 are reported as two of
            // 102.
            if (!best.Form || next->pet_id > best.Form->pet_id) best = {next};
            if (best.Form == next) best.Count += made;
            hasMerged = true;
        }
    }
    CanMergeAndNoti();
    return ReportOfMerges(bestByKey);
}

bool PetUserData::CanMergeAndNoti() const {
    bool canAny = false;
    for (const PetInfo& pet : _inventory) {
        // The last form of a pet has no merge, so its dot is left alone.
        if (!pet.GetNextSpecData()) continue;
        KxNoti::Set(MergeNotiPath(pet._petId), pet.CanMerge());
        // There is no early exit, because the dot of each remaining pet must be set too.
        canAny = canAny || pet.CanMerge();
    }
    return canAny;
}

std::string PetUserData::MergeNotiPath(int petId) {
    return "btn_pet/tab1/merge/cell_pet_levelup_" + ToText(petId);
}

}  // namespace game
