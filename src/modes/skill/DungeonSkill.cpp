// The skill dungeon: the camera flies along a library, where a boss wakes under each lamp that
// lights. Then all of them come at once.

#include <numeric>

#include "battle/KxEntity.h"
#include "battle/monsters/Enemy.h"
#include "battle/view/Follower.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "modes/dungeons/LevelRun.h"
#include "tables/OptionSpecData.h"

namespace game {

// Runs the camera flight and owns the lights. OpenMap sets the wide view at one end, StartStage
// flies to the other and zooms in, and CloseMap undoes both at whatever point the flight has
// reached. The tweens share the Flight id so that one Kill ends them.
class MapSkill : public Map {
public:
    DESCRIBE(MapSkill, Map);

    FIELD(std::vector<Vector2>, _bossPos);

    void OpenMap() override {
        Map::OpenMap();
        Follower::Instance->forceCorrectMode = true;
        Camera::ins->Size = FlightCameraSize;
        // The driver is about to put the camera on the hero.
        Tween::After(0, this, [] { Follower::Instance->SetPosition(FlightStart); }).Id(Flight);
    }

    void StartStage() override {
        // One second of rest, four of flight and 0.4 of zoom make 5.4 seconds, against the 6.5
        // that Appear waits before the fight. Keep the two in step when changing either.
        Tween::Start(this)
            .Id(Flight)
            .RealTime()
            .Wait(1)
            .MoveInWorld(Follower::Instance->GetGameObject(), FlightEnd, 4)
            .Call([] { Follower::Instance->forceCorrectMode = false; })
            .To(Camera::ins, &Camera::Size, FightCameraSize, 0.4);
    }

    void CloseMap() override {
        // Comes first, or a running zoom could overwrite the size set below. Killing the flight
        // also drops its Call, which is why forceCorrectMode is cleared here again.
        Tween::Kill(Flight, this);
        Follower::Instance->forceCorrectMode = false;
        Camera::ins->Size = FightCameraSize;
        // The exchange empties the member before the lights are destroyed, so closing twice does
        // not destroy a light twice.
        for (const Ref<GameObject>& light : std::exchange(_goLights, {})) light->Destroy();
        Map::CloseMap();
    }

    void SwitchLightOn(Vector2 point) {
        GameObject& light = _light.Create(&GetGameObject());
        // Placed before it is switched on, so that it does not light up elsewhere first.
        light.Position = WithZ(point);
        light.SetActive(true);
        _goLights.push_back(&light);
    }

private:
    static constexpr TweenId Flight = "Appear";
    static constexpr Vector3 FlightStart{-13.76F, 0, 0};
    static constexpr Vector3 FlightEnd{13.76F, 0, 0};
    static constexpr float FlightCameraSize = 25;
    static constexpr float FightCameraSize = 14;

    FIELD(TemplateName, _light);
    std::vector<Ref<GameObject>> _goLights;
};
COMPONENT(MapSkill);

// Leads the run from the pass to the last death. OnBegin starts Appear, which picks the points and
// schedules a light and then a boss at each; the bosses' own callbacks then redraw the bar and
// count down to the win. The exit button stays hidden until the fight begins.
class DungeonSkillGauge : public LevelRun {
public:
    DESCRIBE(DungeonSkillGauge, LevelRun);

private:
    static constexpr int MostBosses = 17;
    static constexpr double SecondsOfThePass = 3.5;
    static constexpr double SecondsBeforeFight = 3;

    FIELD(Ref<GameObject>, _goBtnExit);

    // Looks up the current map at each call and needs it to be a MapSkill; the cast gives null for
    // any other.
    static MapSkill& Library() { return *Ref(dynamic_cast<MapSkill*>(KxGame::ins->_curMap.Get())); }

    void OnOpen() override {
        _goBtnExit->SetActive(false);
        // SummonAt adds to both the list and the total, so what is left of an earlier run would be
        // counted into this one.
        _bossEntityList.clear();
        _bossMaxHp = 0;
        ShowBar(0, "");
        LevelRun::OnOpen();
    }

    void OnBegin() override { StartRoutine(Appear()); }

    // With values 3, 10 and 2, a _curDiff of 20 gives 3 + 20 / 10 * 2 = 7 bosses. A value_1 of 0
    // means no growth and avoids the division. The result is held between 1 and the smaller of 17
    // and the number of points, so there must be at least one point.
    int CountBosses(int points) const {
        const OptionSpecData* rule = KxSpecData::GetOption("skill_dungeon_boss_count");
        const bool grows = rule && rule->value_1 != 0;
        const double more = grows ? _curDiff / rule->value_1 * rule->value_2 : 0;
        return std::clamp(Truncate<int>((rule ? rule->value_0 : 0) + more), 1,
                          std::min(MostBosses, points));
    }

    Routine Appear() {
        const std::vector<Vector2> points = Library()._bossPos;
        const int count = static_cast<int>(points.size());
        // The full count is set before the first boss appears. Killing an early one therefore
        // cannot win the run while others are still to come.
        _remainBossCnt = _totalBossCnt = CountBosses(count);
        std::vector<int> chosen(points.size());
        std::iota(chosen.begin(), chosen.end(), 0);
        // Shuffling the indices and cutting the list picks different points at random, with no
        // point used twice.
        Random::Shuffle(chosen);
        chosen.resize(_totalBossCnt);

        // Every point has two slots, one for its lamp and one for its boss. With 7 points a step
        // is 0.25 seconds, so index 3 lights at 1.5 and wakes at 1.75. Points that were not chosen
        // keep their time empty, and the pace along the library stays even.
        const double step = SecondsOfThePass / count / 2;
        for (int i = 0; i < count; ++i) {
            if (std::ranges::count(chosen, i) == 0) continue;
            Later(2 * i * step, [point = points[i]] { Library().SwitchLightOn(point); });
            Later((2 * i + 1) * step, [this, point = points[i]] { SummonAt(point); });
        }
        co_await Seconds(SecondsOfThePass + SecondsBeforeFight);
        KxGame::SetEntityAllStop(false);
        _goBtnExit->SetActive(true);
        BeginFight();
    }

    void SummonAt(Vector2 point) {
        const StageMonsterSpecData* row = GetMonster();
        Enemy* boss = row ? Enemy::Spawn(Library().GetBossName(), *row, WithZ(point)) : nullptr;
        // A boss that cannot be made would never die, and the count could not reach 0, so the run
        // ends here.
        if (!boss) return Finish(eOutcome::Left);
        _bossEntityList.push_back(boss);
        _bossMaxHp += boss->GetMaxHp();
        boss->CallBackBeHit.Add(this, [this](Entity*, const HitInfo*) { Redraw(); });
        boss->CallBackDeath.Add(this, [this](Entity* dead) {
            // Taken out before the redraw, so the bar no longer reads the dead boss. The count
            // falls last, and the win follows a bar that is already up to date.
            std::erase(_bossEntityList, Ref(dead));
            Redraw();
            if (--_remainBossCnt == 0) Finish(eOutcome::Won);
        });
        Redraw();
    }

    void ShowProgress() override {
        double rates = 0;
        BigInt hp;
        for (const Ref<Entity>& boss : _bossEntityList) {
            rates += boss->GetHpRate();
            hp += boss->GetHp();
        }
        // Divided by all the bosses and not by those alive: of 4 with one dead and the others at
        // 1, 0.5 and 0.5, the bar shows 2 / 4. It also climbs as they are summoned. The max avoids
        // a division by 0 before the count is set.
        ShowLife(rates / std::max(_totalBossCnt, 1), hp, _bossMaxHp);
    }

    EntityList _bossEntityList;  // that live
    BigInt _bossMaxHp;
    int _totalBossCnt = 0;
    int _remainBossCnt = 0;
};
COMPONENT(DungeonSkillGauge);

static const bool isDungeonSkillShown = Showcase::Add(
    "DungeonSkill", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonSkill); });

}  // namespace game
