/*
 * Keeps the lists of equipped skills and the enhanced attacks of both weapons. SetUp waits for the
 * player's data, listens for changes and then fills everything once; later events rebuild the
 * lists through the same methods. One list owns the skill objects, and the others point into it.
 * Cooldowns, automatic use and the weapon swap work on these lists.
 */
#include "skills/HeroSkillEntity.h"

#include <algorithm>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/KxEventHandler.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "playerdata/growth/SkillUserData.h"
#include "shell/KxNoti.h"
#include "tables/OptionSpecData.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

constexpr std::size_t SlotCount = 6;
constexpr int GroundDaggerSkill = 5;

// Serves the owning list and the lists of plain pointers alike: dereferencing twice and taking the
// address gives a plain pointer from either. Null if the skill is not there.
template <class List>
SkillData* FindSkill(const List& skills, int skillIdx) {
    const auto found = std::ranges::find(skills, skillIdx, &SkillData::_skillIdx);
    return found == skills.end() ? nullptr : &**found;
}

}  // namespace

COMPONENT(HeroSkillEntity);

void HeroSkillEntity::OnCreate() { _heroEntity = GetGameObject().GetComponent<HeroEntity>(); }

void HeroSkillEntity::OnEnable() {
    ReadSwapCoolTime();
    StartRoutine(SetUp());
}

void HeroSkillEntity::OnUpdate() {
    UpdateSwapCool();
    UpdateCool();
}

// The refresh methods use the player's data without a check, so the wait must come before them and
// before the events are subscribed.
Routine HeroSkillEntity::SetUp() {
    while (!KxEntity::ins || !_heroEntity->GetUserData()) co_await NextFrame();
    ReadSwapCoolTime();

    const auto refreshSkills = [this] {
        KxNoti::Check(eNoti::SkillDiceNoti);
        RefreshEquipmentSkill();
    };
    KxEventHandler::CallEquipSkillRefresh.Add(this, refreshSkills, eSpan::Enabled);
    KxEventHandler::CallEquipStatsRefresh.Add(
        this, [this](bool) { RefreshEquip(); }, eSpan::Enabled);
    // The events tell of later changes only, so the first fill is done by hand.
    refreshSkills();
    RefreshEquip();

    StartRoutine(WatchAllCooling());
    StartRoutine(UseSkillsByItself());
}

void HeroSkillEntity::ReadSwapCoolTime() {
    const int seconds =
        KxSpecData::GetOptionInt("change_weapon_time", Truncate<int>(_swapCoolTime));
    _swapCoolTime = static_cast<float>(seconds);
}

void HeroSkillEntity::RefreshEquipmentSkill() {
    // Must come first, since the equipped ids are looked up among the owned skills. An id that is
    // not found there is left out.
    AddOwnedSkills();
    _mySkillList.clear();
    for (const eSkillType tab : {eSkillType::dagger, eSkillType::bow}) {
        for (const int id : _heroEntity->GetUserData()->GetEquipSkills(tab)) {
            if (SkillData* skill = FindSkill(_allSkillList, id)) _mySkillList.push_back(skill);
        }
    }
    SplitByWeapon();
    // Raised after the split, so that listeners read the new lists.
    if (_heroEntity->GetTeamType() == eTeamType::My) CallBackSkillButtons();
}

void HeroSkillEntity::AddOwnedSkills() {
    for (SkillUserData& owned : _heroEntity->GetUserData()->Skills()._list) {
        const SkillSpecData* row =
            owned._skillId == 0 ? nullptr : KxSpecData::GetSkill(owned._skillId);
        // A skill that is present already keeps its object, and with it the running cooldown.
        if (!row || FindSkill(_allSkillList, row->rNo)) continue;
        // Held by pointer, so when the vector grows the objects stay in place and the other lists
        // remain valid.
        _allSkillList.push_back(std::make_unique<SkillData>());
        _allSkillList.back()->InitData(*row, owned, *_heroEntity);
    }
}

// The design row decides on the weapon, not the slot in which the skill was found.
void HeroSkillEntity::SplitByWeapon() {
    _daggerEquipmentSkillList.clear();
    _bowEquipmentSkillList.clear();
    for (SkillData* skill : _mySkillList) {
        skill->_heroSkillEntity = this;
        // The skill objects outlive a refresh. Without the check for an empty event each refresh
        // would add a handler, and one press would use the skill several times.
        if (_heroEntity->GetTeamType() == eTeamType::My && skill->CallBackUseSkill.IsEmpty()) {
            skill->CallBackUseSkill.Add(this, [this](SkillData* pressed) { UseSkill(pressed); });
        }
        // Dagger is tested first, so a skill that fits both weapons would go to the dagger list
        // alone.
        SkillList* list = skill->IsFor(eWeaponType::dagger) ? &_daggerEquipmentSkillList
                          : skill->IsFor(eWeaponType::bow)  ? &_bowEquipmentSkillList
                                                            : nullptr;
        // A skill that finds no room here still stays in the list of equipped skills and goes on
        // cooling.
        if (list && list->size() < SlotCount && !FindSkill(*list, skill->_skillIdx)) {
            list->push_back(skill);
        }
    }
    // Asks the finished list, so the skill does not count if the slot limit kept it out.
    _isCreateDagger = FindSkill(_daggerEquipmentSkillList, GroundDaggerSkill) != nullptr;
}

void HeroSkillEntity::RefreshEquip() {
    const UserDataEntity& data = *_heroEntity->GetUserData();
    const auto rowOf = [&](eWeaponType type) {
        EquipmentUserData* weapon = data.GetEquippedWeapon(type, data.GetPresetIdx());
        // Without an equipped weapon the row is null, which also clears the one from before.
        return weapon ? weapon->GetEnhanceSkillSpecData() : nullptr;
    };
    _daggerEnhanceSkill = rowOf(eWeaponType::dagger);
    _bowEnhanceSkill = rowOf(eWeaponType::bow);
}

SkillData* HeroSkillEntity::GetSkillData(int skillIdx) const {
    return FindSkill(_mySkillList, skillIdx);
}

const HeroSkillEntity::SkillList& HeroSkillEntity::GetSkillList(eWeaponType weapon) const {
    return weapon == eWeaponType::dagger ? _daggerEquipmentSkillList : _bowEquipmentSkillList;
}

const HeroSkillEntity::SkillList& HeroSkillEntity::GetCurrentSkillList() const {
    return GetSkillList(_heroEntity->GetWeaponType());
}

const EnhanceSkillSpecData* HeroSkillEntity::GetEnhanceSkill(eWeaponType weapon) const {
    return weapon == eWeaponType::dagger ? _daggerEnhanceSkill : _bowEnhanceSkill;
}

}  // namespace game
