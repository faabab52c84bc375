/*
 * Passes calls on to the source of the present hero, and gives zeros, null or no action without
 * one.
 */
#include "stats/HeroView.h"

#include "engine/object/Ref.h"
#include "stats/Stat.h"

namespace game::HeroView {

static engine::Ref<engine::Object> hero;
// Not cleared when the hero goes, so it may be used only after hero has been tested.
static Source* heroSource = nullptr;

void SetSource(const engine::Object& owner, Source& source) {
    hero = &owner;
    heroSource = &source;
}

const Stat& GetStats() {
    static const Stat zero;
    return hero ? heroSource->GetStats() : zero;
}

const WingLevelSpecData* GetWingLevelSpecData(int optionType) {
    return hero ? heroSource->GetWingLevelSpecData(optionType) : nullptr;
}

void RefreshWing() {
    if (hero) heroSource->RefreshWing();
}

void RefreshWeapon() {
    if (hero) heroSource->RefreshWeapon();
}

void RefreshPet() {
    if (hero) heroSource->RefreshPet(false, -1);
}

}  // namespace game::HeroView
