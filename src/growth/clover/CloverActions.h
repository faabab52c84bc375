#pragma once

#include "core/PlayerAction.h"
#include "playerdata/collection/CloverUserData.h"

namespace game {

struct OptionSpecData;

// One of the five clovers of our player, with the option that tunes it.
struct Clover {
    int Id = 1;

    const CloverData& Record() const;
    const OptionSpecData& Tuning() const;
    double StatValue() const;
    int NeedExp() const;
    bool IsMaxLevel() const;
    bool IsOn() const;       // it runs, or adverts are bought away
    bool IsFree() const;     // it starts without an advert
    int FirstStage() const;  // no monster leaves anything for it before that
};

std::vector<Clover> AllClovers();  // one without its option is switched off

// Spends the clover's own experience.
class LevelUpClover : public PlayerAction {
public:
    explicit LevelUpClover(Clover clover) : _clover(clover) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;

    Clover _clover;
};

// Half an hour of its buff. The caller has shown the advert, if one was due.
class StartClover : public PlayerAction {
public:
    static constexpr int Seconds = 1800;

    explicit StartClover(Clover clover) : _clover(clover) {}

private:
    void Do() override;

    Clover _clover;
};

}  // namespace game
