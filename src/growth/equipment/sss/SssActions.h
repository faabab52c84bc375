#pragma once

#include "growth/equipment/EquipmentRules.h"

namespace game {

struct EnhanceSkillSpecData;

// Spare copies of the top of SS become the SSS material of their type, for tickets or gems.
class DisassembleEquipment : public PlayerAction {
public:
    DisassembleEquipment(const EquipmentSpecData& row, bool paysGems, int count)
        : _row(row), _paysGems(paysGems), _count(count) {}

    static int MostTimes(const EquipmentSpecData& row, bool paysGems);

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;  // the copies, then the fee
    Price Yield() const;

private:
    void Do() override;
    std::string LogTag() const override;
    eSave Saving() const override { return _paysGems ? eSave::UploadSoon : eSave::Local; }

    const EquipmentSpecData& _row;
    bool _paysGems;
    int _count;
};

// A spare copy of one SSS piece becomes one of another. Either may still have to be chosen.
class ChangeSssEquipment : public PlayerAction {
public:
    ChangeSssEquipment(const EquipmentSpecData* from, const EquipmentSpecData* to)
        : _from(from), _to(to) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override;

    const EquipmentSpecData* _from;
    const EquipmentSpecData* _to;
};

// Opens one more power attack of a weapon, by chance.
class UnlockEnhanceSkill : public PlayerAction {
public:
    explicit UnlockEnhanceSkill(const EquipmentSpecData& row) : _row(row) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;

private:
    void Do() override;
    std::string LogTag() const override { return "EnhanceSkillChange"; }
    eSave Saving() const override { return eSave::UploadSoon; }

    const EquipmentSpecData& _row;
};

bool IsUnlocked(const EquipmentSpecData& weapon, const EnhanceSkillSpecData& skill);

}  // namespace game
