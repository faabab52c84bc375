#pragma once

#include "core/PlayerAction.h"

namespace game {

enum class eElemental : int;
struct PetInfo;

eItemType TreatOf(eElemental element);  // what levels and dice of such pets cost

// One level for treats. The pet is one of our own.
class LevelUpPet : public PlayerAction {
public:
    explicit LevelUpPet(PetInfo& pet) : _pet(&pet) {}

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "altar_insufficient_material"; }

private:
    void Do() override;

    PetInfo* _pet;
};

class MergeAllPets : public PlayerAction {
public:
    std::string_view Obstacle() const override;
    const std::vector<RewardData>& Report() const { return _report; }

private:
    void Do() override;
    // A star changes ids in the arena's decks too.
    eSave Saving() const override { return eSave::UploadAll; }

    std::vector<RewardData> _report;
};

}  // namespace game
