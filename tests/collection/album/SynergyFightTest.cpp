// Each tier of each synergy changes in the fight what its text names.

#include "playerdata/collection/CardUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "skills/SkillTest.h"
#include "tables/collection/CardTables.h"
#include "tables/hero/EquipmentTables.h"

namespace game {
namespace {

// Measures a synergy by wearing different numbers of its cards and comparing what one probe
// returns for each. Wear sets the cards, Provoke raises the events that some tiers wait for, and
// the probe then makes its blow or reads its value, so a result always belongs to the cards worn
// last.
class SynergyFightTest : public SkillTest {
protected:
    enum eBlow { Normal, Power, AttackSkill, BuffSkill };
    using Probe = std::function<double()>;

    SynergyFightTest() {
        const int bow = KxSpecData::GetEquipments(eEquipmentType::bow).front()->rNo;
        KxUserData::AddEquipment(bow, 1);
        KxUserData::SetEquipmentUserData(eEquipmentType::bow, bow);
        Buff("attack_damage", 1e9);
        Buff("hp", 1e9);
    }

    // Fills every slot, so the cards of an earlier call never linger. Wear(3, 2) gives slots 1 and
    // 2 the list {3} and the other slots an empty one. The refresh comes after the loop, when the
    // whole set is in place.
    void Wear(int type, int count) {
        for (int slot = 1; slot <= CardEquipList::SlotCount; ++slot) {
            const int id = KxSpecData::GetCards("ss").at(slot)->rNo;
            // The comparison serves as the length of the list: true makes one entry of type, false
            // makes none.
            KxUserData::AddCard(id, 1)._synergy.assign(slot <= count, type);
            KxUserData::SetEquipCard(id, ActivePreset, slot);
        }
        KxEventHandler::CallCardStatsRefresh();
    }

    // Takes the first row of the wanted kind for the weapon in hand. The result of the search is
    // dereferenced unchecked, so both skill tables need a "buff" and an "active" row.
    SkillData& SkillOf(eBlow blow) {
        const auto& rows = KxSpecData::GetSkills(IsBow ? eSkillType::bow : eSkillType::dagger);
        const auto kind = blow == BuffSkill ? "buff" : "active";
        return Ready((*std::ranges::find(rows, kind, &SkillSpecData::skill_type))->rNo);
    }

    HitInfo Blow(eBlow blow) {
        const eWeaponType weapon = IsBow ? eWeaponType::bow : eWeaponType::dagger;
        if (blow == Normal) return Hero->GetHitInfo(0, weapon, eAttackType::NormalAttack);
        if (blow == Power) return Hero->GetHitInfo(0, weapon, eAttackType::EnhanceAttack);
        SkillData& skill = SkillOf(blow);
        return Hero->GetHitInfo(skill._skillSpecData->rNo, weapon, eAttackType::Skill, 1, &skill);
    }

    // The hit is a copy, so the caller's own stays unchanged, and its damage is read only after
    // the target has taken it.
    static double Landed(HitInfo hit, Entity& target) {
        target.BeHitDamage(hit);
        return hit._damage.ToDouble();
    }

    // The blow is made when the probe is called, not here, so it uses the cards worn at that
    // moment. The target is held by reference and must outlive the probe.
    Probe Damage(eBlow blow, Entity& target) {
        return [this, blow, &target] { return Landed(Blow(blow), target); };
    }
    Probe Chance(eBlow blow) {
        return [this, blow] { return Hero->GetCriticalPer(Blow(blow)); };
    }

    // What the tiers of six cards wait for, with the weapon in hand.
    void Provoke(Entity& target) {
        HitInfo hit = Blow(Normal);
        for (int i = 0; i < 2; ++i) KxEventHandler::CallHeroAttack(Hero, &target, hit._weaponType);
        KxEventHandler::CallHeroCriticalHit(Hero, &hit, &target);
        KxEventHandler::CallHeroEnhanceAttack(Hero, &target, hit._weaponType);
        KxEventHandler::CallUseSkill(Hero, &SkillOf(AttackSkill));
        KxEventHandler::CallWeaponSwap(Hero);
    }

    // Chooses the weapon for Blow, SkillOf and Provoke. The probes read it when called, so the
    // same row of probes serves both weapons.
    bool IsBow = false;
};

TEST_F(SynergyFightTest, EveryTierRaisesWhatItsTextNames) {
    Entity &monster = Dummy({1, 0}), &ailing = Dummy({2, 0});
    Entity& boss = AddEnemy({3, 0}, eUnitType::Boss);
    Buff(ailing, "slow", "slow", 10, 9999);
    const Probe attack = Damage(Normal, monster), power = Damage(Power, monster),
                skill = Damage(AttackSkill, monster), buff = Damage(BuffSkill, monster),
                life = [&] { return Hero->GetMaxHp().ToDouble(); },
                critical = [&] { return Hero->GetCriticalDamagePer(Blow(Normal)); },
                level = [&] { return SkillOf(AttackSkill).GetSkillValue(); };
    const Probe recovery = [&] {
        SkillData& cooling = SkillOf(BuffSkill);
        // Zeroed after SkillOf has passed the skill through Ready, so the value returned is only
        // what one frame of 0.1 seconds added.
        cooling._curCool = 0;
        Scene::RunFrame(0.1);
        return cooling._curCool;
    };
    const Probe toughness = [&] {
        HitInfo hit = monster.GetHitInfo(0, eWeaponType::dagger, eAttackType::NormalAttack);
        hit._damage = 1000;
        // Negated because the test expects growth: taking 900 instead of 1000 gives -900, which is
        // the greater number.
        return -Landed(hit, *Hero);
    };

    using Tiers = std::array<Probe, 3>;
    const Tiers ofWeapon[] = {{buff, buff, buff},
                              {recovery, Chance(Normal), critical},
                              {skill, skill, skill},
                              {Chance(AttackSkill), Chance(AttackSkill), level},
                              {power, power, power}};
    // The position is the number of the synergy less one, so the order of insertion matters: 1 to
    // 5 repeat one probe, 6 to 10 are ofWeapon with the dagger, 11 to 15 the same with the bow,
    // and 16 to 20 follow singly.
    std::vector<Tiers> synergies;
    for (const Probe& probe : {attack, life, buff, skill, power})
        synergies.push_back({probe, probe, probe});
    for (int weapon = 0; weapon < 2; ++weapon)
        synergies.insert(synergies.end(), std::begin(ofWeapon), std::end(ofWeapon));
    synergies.push_back({critical, Chance(Normal), buff});
    synergies.push_back({Damage(Power, ailing), Chance(Power), power});
    synergies.push_back({Damage(AttackSkill, ailing), Chance(AttackSkill), skill});
    synergies.push_back({life, toughness, attack});
    synergies.push_back({attack, Damage(Normal, boss), Damage(Normal, ailing)});

    for (int type = 1; type <= std::ssize(synergies); ++type) {
        IsBow = type >= 11 && type <= 15;
        // The three probes stand for 2, 4 and 6 cards. Each is compared with one card fewer, 1, 3
        // and 5, so a rise must come from the tier just reached.
        for (int count = 2; const Probe& probe : synergies[type - 1]) {
            const auto with = [&](int cards) {
                Wear(type, cards);
                Provoke(monster);
                return probe();
            };
            const double below = with(count - 1);
            EXPECT_GT(with(count), below) << "synergy " << type << " with " << count;
            count += 2;
        }
        // Eleven seconds pass between synergies, so that effects with a shorter life do not reach
        // into the next measurement.
        for (int second = 0; second < 11; ++second) Scene::RunFrame(1);
    }
}

}  // namespace
}  // namespace game
