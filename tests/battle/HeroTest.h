/*
 * Sets up a playable hero with the records of a new player, and the helpers tests use to equip him
 * and give him something to strike. Changes go into the shared user record or the loaded tables
 * first, and a refresh event or Init then makes the hero take them up. Monsters made by Dummy
 * report each blow to Hits, which tests read afterwards.
 */
#pragma once

#include "battle/BattleTest.h"
#include "battle/MpBar.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "engine/physics/Collider.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "tables/OptionSpecData.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/SkillTables.h"
#include "tables/modes/StageTables.h"

namespace game {

// The real hero of a new player, at the origin of an open field.
class HeroTest : public BattleTest {
protected:
    HeroTest() {
        Templates::Create("Pathfinder");
        Hero = Templates::Create("Hero").GetComponent<HeroEntity>();
        KxEntity::ins->SetHero(Hero);
        // High enough for a target to survive many ordinary blows; a test that wants a kill has to
        // deal more than this.
        _row.monster_hp = 1000000;
    }

    static UserDataEntity& Record() { return KxUserData::Mine(); }

    // A monster that sleeps through everything; what strikes it joins `Hits`.
    Entity& Dummy(Vector3 place) {
        // Asleep and without a collider, the monster neither acts nor gets in the way. The
        // callback stores a copy of the hit, so later changes to the original do not alter what
        // was recorded.
        Enemy& dummy = *Ref(Enemy::Spawn("EnemyDewSlime", _row, place));
        dummy.SetSleep(true);
        dummy.GetCircleColl()->SetEnabled(false);
        dummy.CallBackBeHit.Add(&dummy,
                                [this](Entity*, const HitInfo* hit) { Hits.push_back(*hit); });
        return dummy;
    }

    static void Wall(Vector3 middle, float width, float height) {
        // The wall gets its layer, place and size while inactive. The pathfinder recalculates
        // last, when the finished wall is active.
        GameObject& wall = GameObject::Create("Wall", nullptr, false);
        wall.Layer = Layers::Wall;
        wall.Position = middle;
        Collider& box = wall.AddComponent<Collider>();
        box.Width = width;
        box.Height = height;
        wall.SetActive(true);
        WendixPathfinder::ins->CalculateColliders();
    }

    static HitInfo DeadlyHit(Entity& attacker) {
        HitInfo hit = attacker.GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack);
        // 10^12, a million times the hp that Dummy gives a monster.
        hit._damage = BigInt::PowerOfTen(12);
        return hit;
    }

    using BattleTest::Buff;
    // Without the using declaration above, this overload would hide those of the base class,
    // including the one it calls.
    void Buff(std::string_view key, double value) { Buff(*Hero, key, key, value, 9999); }

    static void EquipPassives(const std::vector<int>& ids) {
        for (const int id : ids) KxUserData::AddSkill(id, 1);
        // The list replaces what was equipped before, so a second call does not add to the first.
        // The refresh goes out once the list is complete.
        Record().GetEquipSkills(eSkillType::passive) = ids;
        KxEventHandler::CallSkillStatsRefresh();
    }

    // Type serves as costume id, as special stat type and as the number put into the preset.
    struct ArenaSkill {
        int Type;
        double First;
        double Second = 0;
    };

    // Each comes with a costume of its own number.
    void EnterArenaWith(const std::vector<ArenaSkill>& skills) {
        // The first row of each table names the columns. A skill {7, 30} becomes costume 7 with
        // stat type 7, and a level 1 row holding 30 and 0.
        std::vector<Lines> costumes{{"rNo", "costume_id", "special_stat_type"}};
        std::vector<Lines> levels{{"costume_id", "level", "special_stat_type",
                                   "special_stat_value_01", "special_stat_value_02"}};
        for (const auto& [type, first, second] : skills) {
            const std::string id = ToText(type);
            costumes.push_back({id, id, id});
            levels.push_back({id, "1", id, ToText(first), ToText(second)});
        }
        // The tables are loaded before the costumes are handed out, so that the new ids already
        // have rows.
        LoadTable<CostumeSpecData>("Costume", costumes);
        LoadTable<CostumeLevelSpecData>("CostumeLevel", levels);
        for (const ArenaSkill& skill : skills) {
            KxUserData::AddCostume(skill.Type);
            Record().GetPvpSkillPresetData(Record().GetPVPPresetIdx()).Equip(skill.Type);
        }
        gameState.StageType = eStageType::Pvp;
        // Init comes last, when the preset is filled and the stage is already Pvp.
        Hero->Init();
    }

    HeroEntity* Hero = nullptr;
    std::vector<HitInfo> Hits;

private:
    // Passed to every spawn in Dummy; the constructor fills it before a test body runs.
    StageMonsterSpecData _row;
};

}  // namespace game
