// The crystal dungeon: a crystal that cannot break. All damage counts, and knocks splinters out.

#include "battle/KxEntity.h"
#include "battle/view/DropItem.h"
#include "core/pools/KxPool.h"
#include "core/scene/Effects.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Random.h"
#include "engine/sound/Sound.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "modes/dungeons/ScoreRun.h"
#include "modes/dungeons/StillTarget.h"
#include "playerdata/store/AutoSave.h"

namespace game {

class BossCrystal : public StillTarget {
public:
    DESCRIBE(BossCrystal, StillTarget);

    void Init() override {
        StillTarget::Init();
        SetHideHpBar(true);
    }
};
COMPONENT(BossCrystal);

class MapCrystal : public Map {
public:
    DESCRIBE(MapCrystal, Map);

    void OpenMap() override {
        Map::OpenMap();
        Tween::After(0.5, this, [this] { CreateCrystal(); });
    }

    void CloseMap() override {
        if (_crystal) std::exchange(_crystal, {})->Remove();
        _drops.clear();
        Pooled::ReturnAllBelow(GetGameObject());
        Map::CloseMap();
    }

    // Sends the splinters to the hero, one after another. Answers when the last one arrives.
    double CollectDrops(double withinSeconds) {
        double arrival = 0;
        for (std::size_t i = 0; i < _drops.size(); ++i) {
            const double delay = withinSeconds * static_cast<double>(i) / std::ssize(_drops);
            FlyToHero(*_drops[i], delay);
            arrival = delay + FlightSeconds;
        }
        _drops.clear();
        return arrival;
    }

private:
    static constexpr int HpDigits = 1000;
    static constexpr std::size_t MostDrops = 500;
    static constexpr int DropsForNewLevel = 10;
    static constexpr double FlightSeconds = 0.6;

    static ScoreRun& Run() { return DungeonRun::Of<ScoreRun>(eStageType::DungeonCrystal); }

    void CreateCrystal() {
        _crystal = StillTarget::Spawn("BossCrystal", BigInt::PowerOfTen(HpDigits),
                                      _tsBossPos->WorldPosition());
        if (!_crystal) return Run().Finish(eOutcome::Left);
        _crystal->CallBackBeHit.Add(this, [this](Entity*, const HitInfo* hit) { CountHit(*hit); });
        _crystal->CallBackDeath.Add(this, [](Entity*) { Run().Finish(eOutcome::Left); });
    }

    void CountHit(const HitInfo& hit) {
        ScoreRun& run = Run();
        if (!run.IsUndecided()) return;
        if (_drops.size() > MostDrops) CollectDrops(0.5);
        const int count = run.AddScore(hit._damage) ? DropsForNewLevel : Random::Range(0, 2);
        for (int i = 0; i < count && !KxGame::IsEntityAllStop(); ++i) {
            GameObject* drop =
                Utils::CreateFx("DropCrystal", &GetGameObject(), _crystal->GetPosition());
            if (!drop) return;
            _drops.push_back(drop->GetComponent<DropCrystal>());
        }
    }

    static void FlyToHero(DropCrystal& drop, double delay) {
        const auto fly = [&drop, start = std::optional<Vector3>()](double share) mutable {
            GameObject& object = drop.GetGameObject();
            if (!start) start = object.WorldPosition();
            const Vector3 way = KxEntity::GetHero()->GetCenterPos() - *start;
            object.SetWorldPosition(*start + way * static_cast<float>(share));
        };
        Tween::Start(&drop)
            .Wait(delay)
            .Animate(0, 1, FlightSeconds, fly, eEase::InBack)
            .Call([&drop] {
                Sound::Play("coin", 0.3F);
                drop.RemoveObj();
            });
    }

    Ref<StillTarget> _crystal;
    std::vector<Ref<DropCrystal>> _drops;  // that lie on the ground
};
COMPONENT(MapCrystal);

class DungeonCrystalGauge : public ScoreRun {
public:
    DESCRIBE(DungeonCrystalGauge, ScoreRun);

private:
    static constexpr double SecondsToCollect = 2.5;

    std::string Describe(const BigInt& damage) const override {
        return ToLocalizedStringFormat("label_value", ToLocalizedString("total_damage"),
                                       Utils::GetNumberByKMBTBig(damage));
    }

    void Win() override {
        PayScore();
        KxUserData::UpdateCrystalRank();
        KxEntity::GetHero()->SetAnimation(eState::Idle);
        KxGame::SetEntityAllStop(true);
        auto* map = dynamic_cast<MapCrystal*>(KxGame::ins->_curMap.Get());
        Later(map ? map->CollectDrops(SecondsToCollect) : 0, [this] { ScoreRun::Win(); });
    }
};
COMPONENT(DungeonCrystalGauge);

static const bool isDungeonCrystalShown = Showcase::Add(
    "DungeonCrystal", {.Day = 365}, [] { Showcase::StartMode(eStageType::DungeonCrystal); });

}  // namespace game
