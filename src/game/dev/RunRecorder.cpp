/*
 * Counts kills and bosses from events, notes when the first boss fell and when the hero reached
 * level 10, and hands these to a JSON report. Both times are measured from the moment the enemy
 * list is first seen filled, which a routine begun in OnStart waits for. OnUpdate keeps a separate
 * count of seconds without damage, which the damage event resets, and reports a fight that stands
 * still. The checksum needs no recorder: it is built from the player's record, the actors and the
 * state of the random numbers.
 */
#include "game/dev/RunRecorder.h"

#include <cmath>
#include <cstdio>
#include <utility>

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/KxEventHandler.h"
#include "engine/base/Codecs.h"
#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "engine/device/Application.h"
#include "engine/time/Time.h"
#include "game/GameState.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"

namespace game {

COMPONENT(RunRecorder);

static std::string Describe(const Entity& actor) {
    const Vector3 place = actor.GetPosition();
    return Format("|{0} {1} {2} {3}", actor.GetGameObject().Name, place.X, place.Y,
                  actor.GetHp().ToText());
}

// A time that was never reached becomes an empty value, since a 0 would read as reached at once.
static JsonValue ToJsonOrNull(std::optional<double> seconds) {
    return seconds ? JsonValue(*seconds) : JsonValue();
}

void RunRecorder::OnPublished() {
    KxEventHandler::CallEnemyDeath.Add(this, [this](Enemy* enemy, bool isForce) {
        // Forced deaths, such as those of a field being cleared, count neither as kills nor as
        // bosses.
        if (isForce) return;
        ++_kills;
        if (enemy->GetUnitType() != eUnitType::Boss) return;
        ++_bosses;
        NoteOnce(_firstBoss);
    });
    gameState.AddDamageData.Add(this, [this](int, const BigInt&) { _lull = 0; });
    KxEventHandler::CallHeroLevelUp.Add(this, [this] {
        // At least 10 rather than exactly 10, so a jump from 9 to 11 is still noted. Later levels
        // change nothing, as NoteOnce keeps the first time.
        if (KxUserData::GetHeroLevel() >= 10) NoteOnce(_level10);
    });
}

void RunRecorder::OnStart() { StartRoutine(AwaitFirstFight()); }

// In a match of pets the hero only watches.
static bool CanFight(const HeroEntity* hero) {
    return hero && !hero->IsDeath() && IsZero(hero->GetInputDirection()) &&
           !gameState.IsAllEntityStop && gameState.StageType != eStageType::PvpPet;
}

void RunRecorder::OnUpdate() {
    constexpr double LongestLull = 8;
    if (!WatchesFight || !Application::IsHeadless) return;
    const HeroEntity* hero = KxEntity::GetHeroEntity();
    // Without a hero who can fight the lull falls back to 0. The check below then returns, which
    // is why hero can be used after it without a test for null.
    const double before = std::exchange(_lull, CanFight(hero) ? _lull + Time::Delta() : 0);
    // Goes on only in the frame that crosses the limit: from 7.99 to 8.01 it reports, from 8.01 to
    // 8.03 it does not. A new report needs the lull to be reset first.
    if (before >= LongestLull || _lull < LongestLull) return;
    const Entity* target = hero->GetTarget();
    ReportError("the fight stands still: " + Describe(*hero) + (target ? Describe(*target) : ""));
}

Routine RunRecorder::AwaitFirstFight() {
    while (KxEntity::GetEnemyList().empty()) co_await NextFrame();
    _firstFight = Time::RealNow();
}

void RunRecorder::NoteOnce(std::optional<double>& seconds) const {
    if (!seconds) seconds = std::round(Time::RealNow() - _firstFight);
}

void RunRecorder::Report(JsonValue& report) {
    if (!ins) return;
    report.Set("stage", KxUserData::GetStage());
    report.Set("hero_level", KxUserData::GetHeroLevel());
    report.Set("kills", ins->_kills);
    report.Set("bosses", ins->_bosses);
    report.Set("gold", std::floor(KxUserData::GetGold()));
    report.Set("first_boss_s", ToJsonOrNull(ins->_firstBoss));
    report.Set("level_10_s", ToJsonOrNull(ins->_level10));
    report.Set("checksum", Checksum());
}

std::string RunRecorder::Checksum() {
    std::string state = KxUserData::GetUserDataString();
    if (const Entity* hero = KxEntity::GetHero()) state += Describe(*hero);
    // The enemies go in by the order of the list, so the same monsters in another order give
    // another checksum.
    for (const Ref<Entity>& enemy : KxEntity::GetEnemyList()) state += Describe(*enemy);
    return Sha256(state + "|" + std::to_string(Random::State()));
}

}  // namespace game
