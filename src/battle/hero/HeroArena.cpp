// The arena skills that act on the hero's body.

#include "battle/KxEntity.h"
#include "battle/Walls.h"
#include "battle/hero/HeroEntity.h"
#include "battle/hits/Percent.h"
#include "core/KxEventHandler.h"
#include "engine/base/Random.h"
#include "playerdata/UserDataEntity.h"
#include "playerdata/arena/PVPUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "skills/HeroSkillEntity.h"
#include "tables/collection/CostumeTables.h"

namespace game {
namespace {

constexpr int ProtectionItem = 2;

constexpr float EscapesWithin = 4;
constexpr int EscapeTries = 50;
constexpr float FirstEscapeReach = 7.5F;
constexpr float LaterEscapeReach = 7.25F;
constexpr float EscapeSlowSeconds = 2.5F;
constexpr float OpeningSlowSeconds = 40;
constexpr float TeleportSpeechSeconds = 0.65F;

bool IsArena() { return IsMode(eStageType::Pvp); }

// Away from the opponent, or else in ever wider turns around the hero.
std::optional<Vector3> FindEscape(const Entity& hero, const Entity& opponent) {
    Vector2 way = Normalized(Flat(hero.GetPosition() - opponent.GetCenterPos()));
    const int firstTurn = Random::Range(-30, 30);
    for (int i = 0; i < EscapeTries; ++i) {
        way = Normalized(Matrix::Turn(static_cast<float>(firstTurn + 25 * i)) * way);
        const float reach = i == 0 ? FirstEscapeReach : LaterEscapeReach;
        if (FindWall(hero.GetCircleCollPos(), hero.GetCircleCollSize(), WithZ(way), reach))
            continue;
        const Vector3 spot = hero.GetPosition() + WithZ(way * reach);
        if (hero.IsWalkableTile(spot)) return spot;
    }
    return std::nullopt;
}

}  // namespace

const CostumeLevelSpecData* HeroEntity::FindPvpSkill(int type) const {
    const PvpSkillPresetData& preset =
        _userData->GetPvpSkillPresetData(_userData->GetPVPPresetIdx());
    if (!preset.IsEquipPvpSkill(type)) return nullptr;
    const CostumeUserData* costume = _userData->GetCostume(preset.GetCostumeId(type));
    return costume ? KxSpecData::GetCostumeLevelInfoSpecialStat(type, costume->_level) : nullptr;
}

void HeroEntity::ReadArenaSkills() {
    _pvpSkill8 = FindPvpSkill(8);
    _pvpSkill9 = FindPvpSkill(9);
    _pvpSkill10 = FindPvpSkill(10);
    if (IsArena())
        SetProtected(_userData->IsPVPItemInfinity() || _userData->IsOnPVPItem(ProtectionItem));
}

// The archer slips away from whoever comes close.
void HeroEntity::PvpSkill8() {
    if (!_pvpSkill8 || !IsArena() || !_target) return;
    if (Distance(GetPosition(), _target->GetPosition()) > EscapesWithin) return;
    if (_pvpSkill8Cool < _pvpSkill8->special_stat_value_01) return;
    _pvpSkill8Cool = 0;

    const std::optional<Vector3> spot = FindEscape(*this, *_target);
    if (!spot) return;
    KxEventHandler::CallAddBuffNesting(_target.Get(), "PvpSkill8_Slow", "slow",
                                       _pvpSkill8->special_stat_value_02, EscapeSlowSeconds, 1,
                                       nullptr);
    SetPosition(*spot);
    _skillEntity->SpeechSkill("순간이동!", TeleportSpeechSeconds);
}

// Drawing the dagger, he leaps upon the opponent.
void HeroEntity::PvpSkill9() {
    if (!_pvpSkill9 || !IsArena() || !_target) return;
    const Vector3 beside = _target->GetPosition() + Vector3{1, 1, 1} * Random::Range(-1.0F, 1.0F);
    SetPosition(IsWalkableTile(beside) ? beside : _target->GetPosition());
    KxEventHandler::CallAddBuffNesting(_target.Get(), "PvpSkill9_Stun", "force_stun", 1,
                                       static_cast<float>(_pvpSkill9->special_stat_value_01), 1,
                                       nullptr);
}

void HeroEntity::PvpSkill13Check() {
    const CostumeLevelSpecData* skill = FindPvpSkill(13);
    if (!skill) return;
    _target = KxEntity::ins->GetTarget(this);
    if (!_target) return;
    KxEventHandler::CallAddBuffNesting(_target.Get(), "pvpSkill13_slow", "slow",
                                       skill->special_stat_value_01, OpeningSlowSeconds, 1,
                                       nullptr);
}

}  // namespace game
