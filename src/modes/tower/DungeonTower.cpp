// The pillow tower: on each floor some groups of monsters, and then a boss.

#include "battle/monsters/Enemy.h"
#include "core/scene/Places.h"
#include "core/text/Extensions.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "game/runs/Spawner.h"
#include "modes/dungeons/LevelRun.h"
#include "playerdata/modes/DungeonUserData.h"
#include "tables/OptionSpecData.h"

namespace game {

// Deaths drive the run: PointUp counts them, SummonNext orders the next group once the last is
// cleared, and a full count brings the boss. With 12 kills to make, the groups are 5, 5 and 2.
class DungeonTowerGauge : public LevelRun {
public:
    DESCRIBE(DungeonTowerGauge, LevelRun);

    // The floor that is played is always the next one, so the command moves the record.
    Routine Arrange(int level) override {
        co_await LevelRun::Arrange(level);
        KxUserData::GetDungeonRecordData(_stageType).SetRecordValue1(_curDiff);
    }

private:
    static constexpr int GroupSize = 5;
    static constexpr double SecondsBeforeBoss = 2;

    void OnOpen() override {
        // The counters must be set before ShowProgress, which divides by _maxKill and would
        // otherwise show what the last run left.
        _curDiff = GetLevelsWon(_stageType);
        _maxKill = KxSpecData::GetOptionInt("tower_dungeon_kill_cnt");
        _curKill = 0;
        _hasBoss = false;
        LevelRun::OnOpen();
        ShowProgress();
    }

    void OnBegin() override {
        BeginFight();
        _spawner = KxGame::ins->_curMap->GetGameObject().GetComponent<Spawner>();
        // The spawner belongs to the map, so handlers may remain from before. They are dropped so
        // that one death counts once.
        _spawner->CallDeath.Clear();
        _spawner->CallDeath.Add(this, [this](Entity*) { PointUp(); });
        SummonNext();
    }

    void OnTick() override {}  // the last seconds bring no buff here
    void OnEnd() override {
        // The spawner is unset until OnBegin, so an end before that has nothing to stop.
        if (_spawner) _spawner->Stop();
    }

    void PointUp() {
        // A death after the count is full must not pass, or SummonNext would order another boss.
        if (!IsUndecided() || _curKill == _maxKill) return;
        ++_curKill;
        Redraw();
        if (_spawner->IsCleared()) SummonNext();
    }

    void SummonNext() {
        if (_curKill >= _maxKill) return Later(SecondsBeforeBoss, [this] { OrderBoss(); });
        // The point is picked once and captured, so the whole group gathers around it; Summon adds
        // a random shift for each monster.
        const Vector3 point = _spawner->PickPoint();
        _spawner->Order(std::min(GroupSize, _maxKill - _curKill),
                        [=, this] { return Summon(KxGame::ins->_curMap->GetEnemyName(), point); });
    }

    void OrderBoss() {
        const Vector3 point = _spawner->PickPoint();
        _spawner->Order(1, [=, this] {
            Enemy* boss = Summon(KxGame::ins->_curMap->GetBossName(), point);
            if (boss) Watch(*boss);
            // The flag is set only once the boss really exists. From then on ShowProgress leaves
            // the bar to the base class, while a failed spawn keeps the tower's own text.
            _hasBoss = boss != nullptr;
            return boss;
        });
    }

    Enemy* Summon(std::string_view name, Vector3 point) const {
        const StageMonsterSpecData* monster = GetMonster();
        const Vector2 shift = Flat(Utils::GetRandomPos(0.5F, 1, 0.5F, 1.2F));
        // Without a monster row nothing is spawned, and callers must expect null.
        return monster ? Enemy::Spawn(name, *monster, point + WithZ(shift)) : nullptr;
    }

    void ShowProgress() override {
        if (_hasBoss) return LevelRun::ShowProgress();
        const int left = _maxKill - _curKill;
        if (left <= 0) return ShowBar(0, ToLocalizedString("boss_kill_desc"));
        // With 3 of 12 killed, 9 are left and the bar stands at 0.75. The cast prevents
        // whole-number division, and the return above keeps a _maxKill of 0 from being a divisor.
        ShowBar(static_cast<double>(left) / _maxKill,
                ToLocalizedStringFormat("label_value", ToLocalizedString("tower_desc1"),
                                        Format("<size=28><color=#FFA000>{0}</color>", left)));
    }

    Ref<Spawner> _spawner;
    int _maxKill = 0;
    int _curKill = 0;
    bool _hasBoss = false;
};
COMPONENT(DungeonTowerGauge);

static const bool isDungeonTowerShown = Showcase::Add(
    "DungeonTower", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonTower); });

}  // namespace game
