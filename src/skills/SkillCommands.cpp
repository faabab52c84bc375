// Commands for looking at skills. Those that attack return in the frame in which the attack begins.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/summons/SkillDagger.h"
#include "core/KxEventHandler.h"
#include "engine/dev/Commands.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

// Bounds the waiting loops of `Cast` and `Enhance`: each pass gives up one frame, so a command
// that never gets its chance ends in an error after 3600 frames instead of waiting forever.
constexpr int MostFrames = 3600;

// Every weapon word other than "bow" counts as the dagger. The weapon is set only if it differs,
// but the two swap calls run each time.
HeroEntity& HeroWith(std::string_view weapon) {
    HeroEntity* hero = KxEntity::GetHeroEntity();
    if (!hero) throw DataError("there is no hero on the field");
    const eWeaponType type = weapon == "bow" ? eWeaponType::bow : eWeaponType::dagger;
    if (hero->GetWeaponType() != type) hero->SetWeapon(static_cast<int>(type), true);
    hero->GetSkillEntity()->ResetSwapCool();
    hero->GetSkillEntity()->CallBackSwap();
    return *hero;
}

Routine Cast(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    const int id = Truncate<int>(Commands::ToNumber(words[0]));
    // The table is asked only for ids that have a behaviour, so a skill that has a row but could
    // never run is refused here as well.
    const SkillSpecData* row = HasBehaviour(id) ? KxSpecData::GetSkill(id) : nullptr;
    if (!row) throw DataError("skill " + words[0] + " cannot be cast");
    // Held by a `Ref` because the loop below runs over many frames, in which the hero might let go
    // of his controller.
    const Ref<HeroSkillEntity> skills = HeroWith(row->weapon_type).GetSkillEntity();
    KxUserData::AddSkill(id, 1);
    if (!skills->GetSkillData(id)) KxUserData::SetEquipSkills(row->weapon_type, 1, id);
    KxEventHandler::CallEquipSkillRefresh();

    if (id == SkillDagger::Skill) {
        for (const Ref<Entity>& enemy : KxEntity::GetEnemyList())
            SkillDagger::Drop(skills->GetHero(), *enemy);
        co_await Seconds(0.7);
    }

    for (int frame = 0; frame < MostFrames; ++frame) {
        // Looked up anew in each frame, as the data may appear only after the refresh. Null is
        // fine: `UseSkill` answers false to it and the loop waits on.
        SkillData* skill = skills->GetSkillData(id);
        // Fills the cooldown to its present maximum, so that `IsCoolMax` holds and only the other
        // conditions, such as a stun or a missing target, can still delay the use.
        if (skill) skill->_curCool = skill->GetMaxCoolTime();
        if (skills->UseSkill(skill, false)) co_return;
        co_await NextFrame();
    }
    throw DataError("skill " + words[0] + " found no target");
}

Routine Enhance(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    const auto* row = KxSpecData::GetEnhanceSkill(Truncate<int>(Commands::ToNumber(words[0])));
    if (!row) throw DataError("there is no enhanced attack " + words[0]);
    const Ref<HeroEntity> hero = &HeroWith(row->equipment_type);
    // The enhanced attack is stored in the preset of the equipped weapon. A hero without one first
    // gets the first row of the table for his weapon type.
    if (!hero->GetUserData()->GetEquippedWeapon(hero->GetWeaponType())) {
        const bool isBow = hero->GetWeaponType() == eWeaponType::bow;
        const eEquipmentType type = isBow ? eEquipmentType::bow : eEquipmentType::dagger;
        const int first = KxSpecData::GetEquipments(type).front()->rNo;
        KxUserData::AddEquipment(first, 1);
        KxUserData::SetEquipmentUserData(type, first);
    }
    // Asked again, since the block above may have equipped a weapon only now.
    EquipmentUserData* weapon = hero->GetUserData()->GetEquippedWeapon(hero->GetWeaponType());
    if (!weapon) throw DataError("the hero has no " + row->equipment_type);
    weapon->GetEquipEnhancePreset()._enhanceSkillId = row->rNo;
    // Comes after the id is written, so that whoever answers the refresh already finds the new
    // one.
    KxEventHandler::CallEquipStatsRefresh(true);

    for (int frame = 0; frame < MostFrames; ++frame) {
        if (hero->GetState() == eState::Attack) {
            hero->AddMp(100);
            hero->NormalAttack(true);
            co_return;
        }
        co_await NextFrame();
    }
    throw DataError("the hero found no target");
}

Routine GatherCrowd(Commands::Words) {
    constexpr int Toughness = 1000;
    constexpr float GoldenAngle = 137.5F;
    co_await Shortcuts::EnsureGame();
    Entity* hero = KxEntity::GetHero();
    if (!hero) throw DataError("there is no hero on the field");
    hero->SetPosition({0, -0.5F, 0});
    hero->SetHp(hero->GetMaxHp() * Toughness);
    float count = 0;
    for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) {
        // Lays the monsters out in a flattened spiral. Number 0 stands 2 units from the origin;
        // number 4 is turned by 550 degrees, which is 190, at a distance of 3. The count is a
        // float, because with an integer `count / 4` would stay 0 for the first four.
        const Vector3 way = Turned({1, 0, 0}, GoldenAngle * count) * (2 + count / 4);
        enemy->SetPosition({way.X, way.Y / 2, 0});
        enemy->SetHp(enemy->GetMaxHp() * Toughness);
        ++count;
    }
}

// Runs while the program's static objects are set up. The `&&` would skip the later commands if an
// earlier `Add` answered false.
const bool areAdded =
    Commands::Add("crowd", "puts the monsters around the hero, and makes all tough",
                  &GatherCrowd) &&
    Commands::Add("cast SKILL", "equips a skill and uses it as soon as it can", &Cast) &&
    Commands::Add("enhance ROW", "makes the next attack that of a row of EnhanceSkill", &Enhance);

}  // namespace
}  // namespace game
