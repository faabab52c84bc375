/*
 * Adds up the damage of the player's pets and lists it on a sliding panel. AddDamage() only keeps
 * the sums and marks them stale; OnLateUpdate() redraws from them at most once a frame, however
 * many hits came in. GetRanking() sorts a copy, so the result popup can use it without disturbing
 * the panel.
 */
#include "modes/petarena/match/PvpPetTotalDamage.h"

#include "playerdata/pets/PetUserData.h"
#include "shell/cells/CellPet.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(PvpPetTotalDamage);

class CellPvpPetDamage : public ListCell<PetDamage> {
public:
    DESCRIBE(CellPvpPetDamage);

    void Show(const PetDamage& info) override {
        // Percents are cut, not rounded: 1 of 3 gives 33, so three equal pets add up to 99. A
        // total of 0 gives 0 and avoids the division.
        const int percent =
            info.Total > 0 ? static_cast<int>((info.Damage * 100 / info.Total).ToInt()) : 0;
        _txtDamage->Value = Utils::GetNumberByKMBTBig(info.Damage);
        _txtPercent->Value = ToText(percent) + "%";
        _rtPer->Value = std::clamp(static_cast<float>(percent) / 100, 0.0F, 1.0F);
        // The numbers change with each hit, but the name and the pet's cell are set again only
        // when this row passes to another pet.
        if (std::exchange(_curPetId, info.PetId) == info.PetId) return;
        // FindPet() is used without a null test, since OnLateUpdate() has removed unknown pets
        // from the list.
        const PetInfo& pet = *KxUserData::Mine().Pets().FindPet(info.PetId);
        _txtName->Value = pet.GetSpecData()->GetName();
        _cellPet->Init(&pet, &KxUserData::Mine().Arena());
    }

private:
    FIELD(Ref<CellPet>, _cellPet);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtDamage);
    FIELD(Ref<Text>, _txtPercent);
    FIELD(Ref<Gauge>, _rtPer);

    // Forgetting the pet makes the next Show() build its name and cell afresh.
    void OnDisable() override { _curPetId = 0; }

    int _curPetId = 0;
};
COMPONENT(CellPvpPetDamage);

void PvpPetTotalDamage::ResetMeter() {
    _infos.clear();
    _totalDamage = 0;
    _isStale = true;
}

void PvpPetTotalDamage::AddDamage(int petId, const BigInt& damage) {
    const auto found = std::ranges::find(_infos, petId, &PetDamage::PetId);
    (found != _infos.end() ? *found : _infos.emplace_back(PetDamage{petId})).Damage += damage;
    _totalDamage += damage;
    _isStale = true;
}

std::vector<PetDamage> PvpPetTotalDamage::GetRanking() const {
    std::vector<PetDamage> ranking = _infos;
    for (PetDamage& info : ranking) info.Total = _totalDamage;
    std::ranges::stable_sort(ranking, std::greater(), &PetDamage::Damage);
    return ranking;
}

void PvpPetTotalDamage::OnLateUpdate() {
    // The order of the tests matters: while the panel is closed the stale mark is left alone, so
    // opening it brings the list up to date.
    if (!_isOpen || !std::exchange(_isStale, false)) return;
    std::vector<PetDamage> ranking = GetRanking();
    // Pets removed here still count in the total, so the percents shown may add up to less than
    // 100.
    std::erase_if(ranking, [](const PetDamage& info) {
        const PetInfo* pet = KxUserData::Mine().Pets().FindPet(info.PetId);
        return !pet || !pet->_isHave;
    });
    _cells->Show(std::move(ranking));
    _txtDamage->Value =
        Format("{0} <color=#FDFF00>{1}</color>", ToLocalizedString("total_damage_ui_damage_desc"),
               Utils::GetNumberByKMBTBig(_totalDamage));
}

void PvpPetTotalDamage::SetArrowOpen(bool isOpen) {
    constexpr double Seconds = 0.3;
    constexpr float ClosedX = -720;
    _isOpen = isOpen;
    _goArrow->IsTurned = isOpen;
    // A slide still under way is ended first, so that a quick second tap does not leave two tweens
    // pulling in opposite directions.
    Tween::Kill("", this);
    Tween::Start(this)
        .To(_cg, &Group::Alpha, isOpen ? 1 : 0, Seconds)
        .Join()
        .MoveX(_tsRoot->GetGameObject(), isOpen ? 0 : ClosedX, Seconds)
        .RealTime();
}

}  // namespace game
