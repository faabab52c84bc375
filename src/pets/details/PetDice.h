#pragma once

#include "growth/dice/DiceSource.h"

namespace game {

struct PetInfo;
struct PetSpecData;

// The options of one of our own pets, in the set that the present preset uses. It has its row.
class PetDice : public DiceSource {
public:
    explicit PetDice(PetInfo& pet);

    const PetSpecData& Row() const { return _row; }

    std::vector<DiceLine> Lines() const override;
    void SetLock(int line, bool isLocked) override;
    std::vector<Price> Prices(int locks) const override;
    std::string_view Obstacle() const override { return HasFreeLine() ? "" : "all_slot_lock"; }
    std::string_view LackKey() const override { return "need_currency_desc"; }
    int ChosenSet() const override;
    void ChooseSet(int set) override;

private:
    std::vector<int> Roll() override;

    PetInfo& _pet;
    const PetSpecData& _row;
};

}  // namespace game
