#pragma once

#include "core/Claim.h"
#include "core/enums/SummonType.h"
#include "shell/cells/RevealGrid.h"

namespace game {

struct SummonRewardSpecData;

// Leaves the record as it is. Equipment comes with a star that is drawn, too.
namespace SummonDraws {

constexpr int Stars = 4;
std::array<int, Stars> StarWeights();

// Whether the tables give an item for every way in which a draw can fall.
bool CanDraw(eSummonType type, int level);
RewardData Draw(eSummonType type, int level);  // only if it can
std::optional<RewardData> ItemOf(eSummonType type, int id);

}  // namespace SummonDraws

// The kinds in the shop that are open by now; the altars have a page of their own.
std::vector<eSummonType> OpenSummons();

// One summon of any kind, with its price. The number of draws is fixed when it is made.
class Summon : public PlayerAction {
public:
    enum eWay { First, Advert, Button1, Button2 };  // `First` is free; the advert is not its matter

    Summon(eSummonType type, eWay way);

    int Count() const { return _count; }
    const std::vector<RevealGrid::Find>& Finds() const { return _finds; }  // one for each item

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;  // tickets, if they suffice

    static int GemsOfDraw(eSummonType type);

private:
    void Do() override;
    std::string LogTag() const override;
    eSave Saving() const override { return eSave::UploadSoon; }

    int Level() const;
    std::optional<std::vector<RewardData>> FirstItems() const;  // none if their option is broken
    void Keep(const RewardData& item);
    void CountProgress() const;

    eSummonType _type;
    eWay _way;
    int _count;
    std::vector<RevealGrid::Find> _finds;
};

// The gift of the lowest summon level that still has one.
class SummonLevelReward : public PlayerAction {
public:
    explicit SummonLevelReward(eSummonType type);

    std::optional<RewardData> Shown() const;
    static std::optional<RewardData> Of(const SummonRewardSpecData& row);
    std::string_view Obstacle() const override { return _row ? "" : Silent; }

private:
    void Do() override;

    eSummonType _type;
    const SummonRewardSpecData* _row = nullptr;
};

}  // namespace game
