#pragma once

#include <map>

#include "core/enums/GearEnums.h"
#include "stats/StatSource.h"

namespace game {

class SkillData;
struct CardUserData;
struct HitInfo;

// One type of synergy, counted over the equipped cards. It has tiers at two, four and six.
struct SynergySet {
    int _synergyType = 0;
    int _cnt = 0;
};

std::map<int, SynergySet> CountSynergies(const UserDataEntity& owner);  // by type

// A synergy's value, raised by the card master's bonus and by the hero's stats.
double RaiseSynergy(double value, double masterPer, const Stat& hero);

// The equipped cards with their synergies.
class CardStats : public StatSource {
public:
    // The synergy that hastens the buff skills of a weapon and sharpens its normal attacks.
    static constexpr int SwiftSynergy(eWeaponType weapon) {
        return weapon == eWeaponType::bow ? 12 : 7;
    }

    static bool GivesSkillLevels(int synergyType, int setCnt);  // of which only whole ones count

    double GetSynergyValue0(int synergyType, int setCnt) const;
    const std::map<int, SynergySet>& GetSynergies() const { return _synergyDic; }

    // Synergies chosen by hand in place of the cards' own, for good. Only in a developer's build.
    void TestStart();
    void AddTestSynergy(int synergyType, int count);
    void ClearCardTest(int synergyType);

private:
    void FollowCombat() override;
    StatReads Reads() const override;
    void Compute() override;

    void AddCard(CardUserData& card, bool isLeader);
    void CountGrades();
    void ReadMasterBonus();
    void SetSynergyStatValue(const SynergySet& set);
    void RefreshTest();

    void Fire(int synergyType) const;
    void CallHeroAttack(Entity* owner, Entity* target, eWeaponType weapon);
    void CallHeroCriticalHit(Entity* owner, const HitInfo* hit, Entity* target);
    void CallHeroEnhanceAttack(Entity* owner, Entity* target, eWeaponType weapon);
    void CallUseSkill(Entity* owner, SkillData* skill);
    void CallWeaponSwap(Entity* owner);

    int _equipGradeA = 0;  // cards of that grade or a higher one
    int _equipGradeSS = 0;
    double _masterPer = 0;
    std::map<int, SynergySet> _synergyDic;
    Ref<Entity> _lastTarget;
    bool _isTest = false;
};

}  // namespace game
