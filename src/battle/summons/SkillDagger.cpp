#include "battle/summons/SkillDagger.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/projectiles/Arrow.h"
#include "core/Constants.h"
#include "core/scene/Places.h"
#include "skills/HeroSkillEntity.h"
#include "skills/SkillTools.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(SkillDagger);

namespace {

constexpr int TwoDaggersRune = 42;
constexpr int BossDaggerRune = 48;
constexpr double LyingSeconds = 20;
constexpr double HopSeconds = 0.5;
constexpr float HopHeight = 2.75F;

const SkillData* EquippedSkill(const HitInfo& hit) {
    const HeroEntity* hero = hit._heroEntity.Get();
    return hero ? hero->GetSkillEntity()->GetSkillData(SkillDagger::Skill) : nullptr;
}

// A strike of one of the other active dagger skills, by a hero who gathers daggers.
bool IsDroppingStrike(const HitInfo& hit) {
    if (hit._attackType != eAttackType::Skill || hit._subAttackType != eSubAttackType::None ||
        hit._weaponType != eWeaponType::dagger || hit._idx == SkillDagger::Skill) {
        return false;
    }
    if (!hit._heroEntity || !hit._heroEntity->GetSkillEntity()->_isCreateDagger) return false;
    const SkillSpecData* row = KxSpecData::GetSkill(hit._idx);
    return row && row->skill_type == Utils::SKILL_TYPE_ACTIVE;
}

}  // namespace

void SkillDagger::Drop(const Entity& caster, const Entity& from) {
    GameObject* object = Utils::CreateFx("FX_Dagger", nullptr, false);
    if (!object) return;
    auto& dagger = *object->GetComponent<SkillDagger>();
    dagger.Init(caster, eDagger::Normal);
    object->SetWorldPosition(from.GetCenterPos());
    dagger._tsDagger->Position = from.GetShownShift();  // it hops out of the figure
    object->SetActive(true);
}

void SkillDagger::RollDrops(const HitInfo& hit, const Entity& target) {
    if (hit._summonDaggerPer == 0) return;
    const bool isForced = hit._isForceDaggerSummon;
    if (!isForced && (!IsDroppingStrike(hit) || hit._entity->GetTeamType() == target.GetTeamType()))
        return;
    const SkillData* skill = EquippedSkill(hit);
    if (!skill || hit._summonDaggerPer < Random::Range(1, 101)) return;

    const double chanceOfTwo = isForced ? 0 : skill->GetSkillRuneValue(TwoDaggersRune);
    if (chanceOfTwo != 0 && chanceOfTwo >= Random::Range(1, 101)) Drop(*hit._heroEntity, target);
    Drop(*hit._heroEntity, target);
}

void SkillDagger::RollBossDrop(const HitInfo& hit, const Entity& target) {
    if (target.GetUnitType() != eUnitType::Boss || !IsDroppingStrike(hit)) return;
    const SkillData* skill = EquippedSkill(hit);
    const int chance = skill ? Truncate<int>(skill->GetSkillRuneValue(BossDaggerRune)) : 0;
    if (chance != 0 && DrawPercent() <= static_cast<float>(chance)) Drop(*hit._heroEntity, target);
}

void SkillDagger::Init(const Entity& caster, eDagger type) {
    daggerType = type;
    _team = caster.GetTeamType();
    KxEntity::ins->_daggerDic[_team].emplace_back(this);
}

void SkillDagger::OnEnable() {
    const Vector3 spot = WithZ(Flat(Utils::GetRandomPos(0.5F, 1.5F, 0.5F, 1.5F)));
    _tsDagger->Rotation = 0;
    Tween::Start(this)
        .Jump(*_tsDagger, spot, HopHeight, HopSeconds)
        .Join()
        .Turn(*_tsDagger, static_cast<float>(Random::Looks().Range(-970, -940)), HopSeconds)
        .At(LyingSeconds)
        .Call([this] { RemoveObj(); });
}

void SkillDagger::RemoveObj() {
    if (KxEntity::ins) std::erase(KxEntity::ins->_daggerDic[_team], Ref(this));
    ReturnToPool(*this);
}

void KxEntity::RemoveAllDagger() {
    for (auto& [team, daggers] : _daggerDic) {
        std::erase_if(daggers, [](const Ref<SkillDagger>& dagger) { return !dagger; });
        while (!daggers.empty()) daggers.back()->RemoveObj();
    }
}

Arrow* Utils::CreateDagger(const HitInfo& hit, Vector3 position, eDaggerType type,
                           Function<void(Entity*)> onHit) {
    const HeroEntity* hero = hit._heroEntity.Get();
    const bool isHoming = type == eDaggerType::Homming;
    if (!hero) return nullptr;
    Arrow* dagger = CreateEffect<Arrow>(isHoming ? "DaggerArrow_Homming" : "DaggerArrow", position);
    if (!dagger) return nullptr;
    if (isHoming) {
        dagger->ShotHoming(hero, hit, KxEntity::ins->GetRandomTarget(hero), 40, 600,
                           std::move(onHit));
    } else {
        const Vector3 way = Turned({0, 1}, static_cast<float>(Random::Range(-360, 360)));
        dagger->ShotNormal(hero, hit, 35, way, std::move(onHit));
        dagger->UpdateNormalMove();
    }
    return dagger;
}

}  // namespace game
