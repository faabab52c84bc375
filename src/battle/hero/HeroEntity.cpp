#include "battle/hero/HeroEntity.h"

#include "battle/AnimationModul.h"
#include "battle/AtkColl.h"
#include "battle/KxEntity.h"
#include "battle/MpBar.h"
#include "battle/hits/Percent.h"
#include "core/KxEventHandler.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Numbers.h"
#include "engine/device/Application.h"
#include "engine/draw/Sprite.h"
#include "engine/figure/Figure.h"
#include "engine/time/Time.h"
#include "engine/ui/widgets/Joystick.h"
#include "playerdata/KxUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "skills/HeroSkillEntity.h"
#include "tables/collection/CostumeTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

COMPONENT(HeroEntity);

constexpr float DaggerReach = 1.5F;
constexpr float BowReach = 7.5F;
constexpr int SlowerManaSkill = 41;

void HeroEntity::OnCreate() {
    if (_isRealHero) {
        _userData = &KxUserData::Mine();
        HeroView::SetSource(*this, *this);
        _moveJoystick = Templates::Create("HeroJoystick").GetComponentInChildren<Joystick>();
    }
    WendixAgent::OnCreate();
    _skillEntity = GetGameObject().GetComponent<HeroSkillEntity>();
    _animationModul->SetShadow(_shadowClone.Get());
    _goHeadArrow->GetComponent<Sprite>()->Image = _isRealHero ? "fill-blue" : "fill-red";
    if (_teamType == eTeamType::My) Application::FrameRate = Utils::GetGameFrame();
}

// Not on creation, when the bars and the skills below have not been created yet.
void HeroEntity::OnEnable() {
    WendixAgent::OnEnable();
    RefreshWing();
    if (_areStatsLoaded) return;
    WhenReady([] { return static_cast<bool>(KxEventHandler::ins); }, [this] { LoadStats(); });
}

void HeroEntity::LoadStats() {
    _areStatsLoaded = true;
    _heroStats.Init(*this);
    Init();
    KxEventHandler::CallEquipStatsRefresh.Add(this, [this](bool) { RefreshMaxMp(); });
}

void HeroEntity::OnDestroy() {
    _heroStats.RemoveEvent();
    DestroyPets();
    if (_moveJoystick) _moveJoystick->GetGameObject().Parent()->Destroy();
}

void HeroEntity::Init() {
    WendixAgent::Init();
    _mpBar->SetAddMaxMp(0);
    _mpBar->SetMultiplyMaxMp(0);
    _skillEntity->SetFullSwapCool();
    ReadArenaSkills();
    _weaponType = _userData->GetWeaponType();
    RefreshWeapon();
    _goHeadArrow->SetActive(IsMode(eStageType::Pvp));
    _isActiveSkillFree = false;
    _mpBar->ResetMp();
    _skillEntity->ResetProperty();
    _battleDuration = 0;
    _remainResurrectionCount = 1;
    _nextMasteryBattleBuffSec = std::min(1.0, GetMasteryBuffInterval());
}

void HeroEntity::OnUpdate() {
    if (_killWindowSec > 0) _killWindowSec -= static_cast<float>(Time::Delta());
    _battleDuration += Time::Delta();
    if (_areStatsLoaded && _battleDuration >= _nextMasteryBattleBuffSec) GrowWithBattle();
}

HeroSkillEntity* HeroEntity::GetSkillEntity() const { return _skillEntity.Get(); }

// What is still in the air when the last opponent has gone does no harm.
bool HeroEntity::BeHit(const HitInfo& hit) {
    return KxEntity::ins && !KxEntity::ins->IsEnemyEmpty() && WendixAgent::BeHit(hit);
}

void HeroEntity::SetAddValueByKey(std::string_view key, double value) {
    _heroStats.GetSource(eStatSource::Buff).ChangeStat().SetAddValueByKey(key, value);
}

const WingLevelSpecData* HeroEntity::GetWingLevelSpecData(int optionType) const {
    return _heroStats.GetSource(eStatSource::Wing).GetWingLevelSpecData(optionType);
}

void HeroEntity::SetAnimation(eState state, bool isForce) {
    const eState before = _state;
    WendixAgent::SetAnimation(state, isForce);
    if (_state == before && !isForce) return;
    MoveWings();
    const bool isShooting = _state == eState::Attack || _state == eState::LaserShot;
    if (!isShooting || _weaponType != eWeaponType::bow) _spriteRenderer->Twist({}, 0);
}

void HeroEntity::SetWeapon(int weaponType, bool sendCallBack) {
    const eWeaponType other =
        _weaponType == eWeaponType::dagger ? eWeaponType::bow : eWeaponType::dagger;
    _weaponType = weaponType == OtherWeapon ? other : eWeaponType{weaponType};
    _userData->SetWeaponType(_weaponType);
    RefreshWeapon();
    if (sendCallBack) KxEventHandler::CallWeaponSwap(this);
    if (_weaponType == eWeaponType::dagger) {
        PvpSkill9();
    } else {
        _skillEntity->PvpSkill38();
    }
}

void HeroEntity::RefreshWeapon() {
    if (!_updateLock && !IsDeath()) SetAnimation(_state, true);
    const bool isBow = _weaponType == eWeaponType::bow;
    if (isBow) SetActiveShadow({});

    const bool reachesFurther = _pvpSkill10 && IsMode(eStageType::Pvp);
    const float scale =
        reachesFurther ? static_cast<float>(_pvpSkill10->special_stat_value_01) * 0.01F + 1 : 1;
    _atkColl->SetCollSize(scale * (isBow ? BowReach : DaggerReach));
    RefreshMaxMp();
}

void HeroEntity::RefreshMaxMp() {
    EquipmentUserData* weapon =
        _userData->GetEquippedWeapon(_weaponType, _userData->GetPresetIdx());
    const EnhanceSkillSpecData* enhanced = weapon ? weapon->GetEnhanceSkillSpecData() : nullptr;
    if (!enhanced) return _mpBar->SetMaxMp(0);

    int count = enhanced->attack_cnt;
    if (const SkillStatData* passive = _heroStats.GetSkillStatData(SlowerManaSkill)) {
        count += Truncate<int>(passive->_spec->value_1 * 0.01F * static_cast<float>(count));
    }
    if (IsMode(eStageType::DungeonTranscend)) {
        count += Truncate<int>(GetStats().transcend_dungeon_enhance_attack_count_reduction);
    }
    _mpBar->SetMaxMp(std::max(1, count));
}

void HeroEntity::AddMp(int count) { _mpBar->AddMp(count); }

void HeroEntity::RefreshWing() {
    const int id = _userData->GetWingEquipId();
    if (id != 0) _wings->ModelName = Format("wing_{0}", id);
    _wings->GetGameObject().SetActive(id != 0);
    MoveWings();
}

void HeroEntity::MoveWings() {
    if (!_wings->IsActiveAndEnabled()) return;
    const char* clip = _state == eState::Idle || _state == eState::Death ? "idle"
                       : _state == eState::Move                          ? "run"
                                                                         : "attack";
    if (_wings->StateName() != clip) _wings->Play(clip);
}

}  // namespace game
