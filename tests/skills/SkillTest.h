#pragma once

#include <map>

#include "battle/HeroTest.h"
#include "battle/summons/SummonsEntity.h"
#include "core/pools/KxPool.h"
#include "skills/HeroSkillEntity.h"

namespace game {

// A hero who stands still and attacks only as a test tells him to, until he is unpaused.
class SkillTest : public HeroTest {
protected:
    SkillTest() : Skills(*Hero->GetSkillEntity()) {
        Hero->SetPause(true);
        Buff("hit", 1e6);
    }

    // The rows of the shipped tables serve all tests.
    ~SkillTest() override {
        for (const auto& [row, value] : _changedRunes) row->grade_c = value;
        for (const auto& [row, before] : _changedSkills) *row = before;
    }

    // Owns the skills, and equips them ready to use.
    void Equip(const std::vector<int>& dagger, const std::vector<int>& bow = {}) {
        for (const auto& ids : {dagger, bow}) {
            for (const int id : ids) {
                if (KxSpecData::GetSkill(id)) KxUserData::AddSkill(id, 1);
            }
        }
        Record().GetEquipSkills(eSkillType::dagger) = dagger;
        Record().GetEquipSkills(eSkillType::bow) = bow;
        KxEventHandler::CallEquipSkillRefresh();
        Skills.AllSkillCoolReset();
    }

    // As the only skill, with its weapon in hand.
    SkillData& Ready(int id) {
        Equip({id});
        Hero->SetWeapon(Skills.GetSkillData(id)->IsFor(eWeaponType::bow), false);
        return *Skills.GetSkillData(id);
    }

    bool Cast(int id) { return Skills.UseSkill(&Ready(id), false); }

    // Gives its skill a rune, of any value.
    void Rune(int id, float value) {
        auto& row = const_cast<SkillRuneSpecData&>(*KxSpecData::GetSkillRune(id));
        _changedRunes.try_emplace(&row, row.grade_c);
        row.grade_c = value;
        Record().GetSkill(row.skill_id).GetSkillRuneList().push_back({._runeId = id, ._grade = 1});
    }

    // Gives a skill other values.
    void Design(int id, float value0, float value1, float value2) {
        auto& row = const_cast<SkillSpecData&>(*KxSpecData::GetSkill(id));
        _changedSkills.try_emplace(&row, row);
        row.value_0 = value0;
        row.value_1 = value1;
        row.value_2 = value2;
    }

    Entity& Target(Vector3 place) {
        Entity& dummy = Dummy(place);
        dummy.SetProtected(true);
        Hero->SetTarget(&dummy);
        return dummy;
    }

    int CountHits(int idx, const Entity* target = nullptr) const {
        return static_cast<int>(std::ranges::count_if(Hits, [&](const HitInfo& hit) {
            return hit._idx == idx && (!target || hit._target.Get() == target);
        }));
    }

    static int CountOut(std::string_view name) {
        const PooledObject& entry = *KxObjectPool::instance->GetPoolItem(name);
        return entry.CreatedCount() - entry.IdleCount();
    }

    static int CountWolves() {
        const auto wolves = Scene::Root().GetComponentsInChildren<SummonsEntity>();
        return static_cast<int>(std::ranges::count_if(wolves, &Entity::IsTargetable));
    }

    static void Play(double seconds) {
        for (double time = 0; time < seconds; time += 0.02) Scene::RunFrame(0.02);
    }

    HeroSkillEntity& Skills;

private:
    std::map<SkillRuneSpecData*, float> _changedRunes;
    std::map<SkillSpecData*, SkillSpecData> _changedSkills;
};

}  // namespace game
