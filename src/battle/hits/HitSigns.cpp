#include "battle/hits/HitSigns.h"

#include "battle/KxEntity.h"
#include "battle/hits/Percent.h"
#include "battle/view/DamageText.h"
#include "core/scene/Effects.h"
#include "core/text/NumberText.h"
#include "engine/device/Application.h"
#include "engine/sound/Sound.h"
#include "playerdata/KeyValueUserData.h"

namespace game {
namespace {

constexpr int NumberSize = 35;
constexpr int MissSize = 45;
constexpr Color MissRed{0.9F, 0, 0, 1};
constexpr float AboveBar = 0.8F;
constexpr float HighestText = 5.2F;  // over the feet; a boss's would rise behind the stage's box
constexpr float BesideHeroBar = 2.7F;
constexpr float WoundHeight = 0.9F;
constexpr float DuelHeight = -1.4F;  // many come at once there, and pile up

Vector3 ClearOfHero(Vector3 place) {
    const Entity* hero = KxEntity::GetHero();
    if (!hero) return place;
    const Vector3 way = place - hero->GetShownPosition();
    if (way.Y < 0 || way.Y > hero->GetFigureSize().Y + AboveBar) return place;
    place.X += std::copysign(std::max(BesideHeroBar - std::abs(way.X), 0.0F), way.X);
    return place;
}

// The hero's wounds show on his body, below his face and the numbers that he deals.
Vector3 PlaceOfTexts(const Entity& target) {
    if (target.IsHeroLike()) {
        const float height = IsMode(eStageType::Pvp) ? DuelHeight : WoundHeight;
        return target.GetShownPosition() + Vector3{0, height, 0};
    }
    const Vector3 head = target.GetDamageTextTransform().WorldPosition();
    return ClearOfHero(
        {head.X, std::min(head.Y + AboveBar, target.GetShownPosition().Y + HighestText), 0});
}

// A text drifts away from the attacker.
void ShowText(std::string_view text, const HitInfo& hit, const Entity& target, int size,
              float lift) {
    const Entity* attacker = hit._entity.Get();
    const int direction = !attacker                                            ? 0
                          : attacker->GetPosition().X > target.GetPosition().X ? -1
                                                                               : 1;
    DamageText* shown = DamageText::CreateDamageText(text, hit, size, direction);
    if (shown) shown->SetPosition(PlaceOfTexts(target) + Vector3{0, lift, 0});
}

}  // namespace

void HitSigns::PlaySound(const HitInfo& hit) {
    if (!hit._hitSound.empty()) {
        Sound::Play(hit._hitSound);
    } else if (hit._weaponType != NoWeapon) {
        Sound::Play(hit._weaponType == eWeaponType::dagger ? "daggerHit" : "bowHit");
    }
}

void HitSigns::PlayCritical(const Entity& target) {
    Sound::Play(target.GetUnitType() == eUnitType::Boss ? "criticalBoss" : "critical", 0.7F);
}

void HitSigns::ShowEffect(const HitInfo& hit, const Entity& target) {
    if (hit._hitFx.empty() || Application::IsHeadless) return;
    const Vector3 centre = target.GetCenterPos();
    GameObject* effect = Utils::CreateFx(hit._hitFx, nullptr, centre + target.GetShownShift());
    if (!effect || !hit._entity) return;
    effect->IsTurned = hit._entity->GetShownPosition().X > target.GetShownPosition().X;
}

void HitSigns::ShowNumber(const HitInfo& hit, const Entity& target) {
    if (KxUserData::GetKeyValue("ShowDamageText", 1).valueInt == 0 || !DamageText::IsSeen()) return;
    const int size = hit._fontSize == 0 ? NumberSize : hit._fontSize;
    ShowText(Utils::GetNumberByKMBTBig(hit._damage), hit, target, size, 0);
}

// On a copy, or the next target of the same record would get its number in this colour.
void HitSigns::ShowMiss(const HitInfo& hit, const Entity& target) {
    if (!DamageText::IsSeen()) return;
    HitInfo miss = hit;
    miss._isDamageTextBgShow = false;
    miss._damageFontColor = hit._entity->GetTeamType() == target.GetTeamType() ? Yellow : MissRed;
    ShowText("Miss", miss, target, MissSize, 1);
}

}  // namespace game
