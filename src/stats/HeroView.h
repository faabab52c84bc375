#pragma once

#include "engine/object/Object.h"

namespace game {

struct Stat;
struct WingLevelSpecData;

// What tables, records and screens may know of the player's hero, who exists only on the field.
namespace HeroView {

class Source {
public:
    virtual const Stat& GetStats() const = 0;
    virtual const WingLevelSpecData* GetWingLevelSpecData(int optionType) const = 0;
    virtual void RefreshWing() = 0;
    virtual void RefreshWeapon() = 0;
    virtual void RefreshPet(bool /*isResetPos*/, int /*presetIdx*/) {}

protected:
    ~Source() = default;
};

// The source counts as long as its owner exists.
void SetSource(const engine::Object& owner, Source& source);

const Stat& GetStats();                                         // all zero without a hero
const WingLevelSpecData* GetWingLevelSpecData(int optionType);  // null without such a wing
void RefreshWing();
void RefreshWeapon();
void RefreshPet();  // the followers become those of the present preset

}  // namespace HeroView

}  // namespace game
