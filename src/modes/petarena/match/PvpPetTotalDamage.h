#pragma once

#include "shell/Screen.h"

namespace game {

struct PetDamage {
    int PetId = 0;
    BigInt Damage{};
    BigInt Total{};  // of the whole team
};

// What each of the player's pets has dealt in this match, on a panel that slides in.
class PvpPetTotalDamage : public Component {
public:
    DESCRIBE(PvpPetTotalDamage);

    void ResetMeter();
    void AddDamage(int petId, const BigInt& damage);
    std::vector<PetDamage> GetRanking() const;  // the most first, and equals as they came
    void SetArrowOpen(bool isOpen);

private:
    FIELD(Ref<Text>, _txtDamage);
    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<Rect>, _tsRoot);
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<GameObject>, _goArrow);
    FIELD(bool, _isOpen) = true;
    HANDLER(OnClickArrow) { SetArrowOpen(!_isOpen); }

    void OnLateUpdate() override;

    std::vector<PetDamage> _infos;
    BigInt _totalDamage;
    bool _isStale = false;
};

}  // namespace game
