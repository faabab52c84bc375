// The transcend dungeon: wave after wave until the time is up or the hero falls, with a gift to
// choose after some of them.

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "battle/monsters/Enemy.h"
#include "core/enums/ShopEnums.h"
#include "core/online/GameLogs.h"
#include "core/online/Rankings.h"
#include "engine/base/Random.h"
#include "game/KxGame.h"
#include "game/Map.h"
#include "game/dev/Showcase.h"
#include "game/runs/Spawner.h"
#include "modes/dungeons/DungeonRun.h"
#include "modes/transcend/TranscendRecord.h"
#include "modes/transcend/run/Augments.h"
#include "playerdata/progress/QuestUserData.h"
#include "shell/frames/Felt.h"
#include "tables/live/QuestTables.h"
#include "tables/modes/DungeonTables.h"
#include "tables/modes/TranscendTables.h"

namespace game {

// The chosen gifts are global state, so the map empties them at both ends of its life to keep them
// from leaking into another run.
class MapTranscend : public Map {
public:
    DESCRIBE(MapTranscend, Map);

    FIELD(Ref<Spawner>, _spawner);

    // The names repeat in a cycle: with five of them, wave 5 takes index 0 and wave 7 index 2. The
    // list must not be empty, since the remainder by zero is undefined.
    const std::string& GetEnemyOfWave(int wave) const {
        return _enemyNames[wave % _enemyNames.size()].Name;
    }

    void OpenMap() override {
        // Cleared before the base opens the map, so that parts which read the list on being
        // enabled do not pick up old gifts.
        Augments::Clear();
        Map::OpenMap();
    }

    void Stop() override {
        // The spawner stops first, so that an order still being filled does not bring new monsters
        // after the kill.
        _spawner->Stop();
        KxEntity::ins->EnemyAllKill();
    }

    void CloseMap() override {
        Map::CloseMap();
        Augments::Clear();
    }
};
COMPONENT(MapTranscend);

// Runs the waves on top of the common dungeon run. Opening resets the counters, the beginning
// hooks into the map's spawner, and each tick looks whether the ground is clear and the next wave
// is due. The wave number doubles as the level: it picks the reward row whose difficulty equals
// it.
class DungeonTranscendGauge : public DungeonRun {
public:
    DESCRIBE(DungeonTranscendGauge, DungeonRun);

    const DungeonRewardSpecData* GetLevel() const override { return FindWave(_waveNum); }

private:
    FIELD(Ref<Text>, _txtBest);
    FIELD(Ref<Group>, _imgDiffFx);

    // Null means that there is no such wave, which is how NextWave() notices the end and
    // StockWave() knows to do nothing.
    const DungeonRewardSpecData* FindWave(int wave) const {
        for (const DungeonRewardSpecData* row : KxSpecData::GetDungeonRewardList(_stageType)) {
            if (row->difficulty == wave) return row;
        }
        return nullptr;
    }

    void OnOpen() override {
        DungeonRun::OnOpen();
        // Wave 0 stands for a run whose first wave has not come yet.
        _waveNum = _killCnt = _waveSize = _waveKills = _transOptionWaveRewardCnt = 0;
        _addRewardCnt = 0;
        ShowProgress();
    }

    void OnBegin() override {
        // The current map has to be a MapTranscend here, as the result is used at once.
        _map = dynamic_cast<MapTranscend*>(KxGame::ins->_curMap.Get());
        // Drops listeners left from before, so that a death is counted once.
        _map->_spawner->CallDeath.Clear();
        _map->_spawner->CallDeath.Add(this, [this](Entity*) { CountKill(); });
        StartRoutine(Begin());
    }

    Routine Begin() {
        // The first monsters are stocked during the countdown, ahead of the fight that needs them.
        StockWave(1);
        co_await CountIn();
        BeginFight();
    }

    void CountKill() {
        // Deaths after the outcome is settled leave the score alone.
        if (!IsUndecided()) return;
        ++_killCnt;
        ++_waveKills;
        Redraw();
    }

    void OnTick() override {
        // Wave 1 starts here as well, since nothing else orders monsters.
        if (SecondsLeft() > 0 && _map->_spawner->IsCleared()) NextWave();
    }

    // Looks ahead before it counts up: if the last row is wave 50, clearing it finds no wave 51
    // and the run ends with the number still at 50.
    void NextWave() {
        if (!FindWave(_waveNum + 1)) return Finish(eOutcome::Won);  // that was the last
        // Asked before the increment, so the table is tested with the wave just cleared, and with
        // 0 ahead of the first.
        if (KxSpecData::IsTranscendDungeonAugmentationDrawWave(_waveNum)) OfferAugments();
        ++_waveNum;
        RollBonus();
        const StageMonsterSpecData* monster = GetMonster();
        if (!monster) return Finish(eOutcome::Won);

        // The row exists, as the look ahead at the top found it. Its need_power serves as the
        // number of monsters.
        _waveSize = GetLevel()->need_power.ToInt();
        _waveKills = 0;
        _map->_spawner->Order(_waveSize, [this, monster] {
            // One shift serves both axes, so monsters scatter along a diagonal: 0.3 moves one 0.3
            // right and 0.3 up.
            const float shift = Random::Range(-0.5F, 0.5F);
            return Enemy::Spawn(_map->GetEnemyOfWave(_waveNum), *monster,
                                _map->_spawner->PickPoint() + Vector3{shift, shift, 0});
        });
        // Prepares the following wave a little later, apart from the work of starting this one.
        // After the last wave it finds no row and does nothing.
        Later(0.2, [this] { StockWave(_waveNum + 1); });
        PlayNextWaveEffect();
        Redraw();
    }

    void StockWave(int wave) const {
        if (const DungeonRewardSpecData* row = FindWave(wave))
            Spawner::Stock(_map->GetEnemyOfWave(wave), row->need_power.ToInt());
    }

    static void OfferAugments() {
        const Augments::Offer offer = Augments::DrawRandomAugmentationId();
        // Padding sits at the end of an offer, so None in front means that nothing is left to give
        // and no popup is needed.
        if (offer[0] == Augments::None) return;
        KxUi::SleepAtFirst();
        KxUi::Open<PopupTranscendDungeonSelect>(offer);
    }

    // With the gift for it, every second wave has an even chance.
    void RollBonus() {
        const double bonus =
            KxEntity::GetHero()->GetStats().transcend_dungeon_wave_clear_random_reward;
        // The order of the tests matters: the counter moves only while the bonus is held, and the
        // dice roll only on its odd values. Over four such waves it reads 0, 1, 2, 3, so the
        // second and fourth roll; if both hit with a bonus of 5, the run has earned 10.
        if (bonus > 0 && _transOptionWaveRewardCnt++ % 2 == 1 && Random::Range(0, 2) == 0)
            _addRewardCnt += bonus;
    }

    void PlayNextWaveEffect() {
        // A flash still fading would fight over the same alpha.
        Tween::Kill("Flash", this);
        Tween::Start(this)
            .Id("Flash")
            .To(_imgDiffFx, &Group::Alpha, 1, 0.25)
            .To(_imgDiffFx, &Group::Alpha, 0, 0.25);
    }

    void ShowProgress() override {
        _txtTitle->Value =
            ToLocalizedStringFormat("trans_desc1", Format("<color=yellow>{0}</color>", _waveNum),
                                    "<size=20>" + Utils::GetThousandCommaText(_killCnt));
        // Works on a copy: the best shown climbs along with the run once it is passed, while the
        // stored record waits for Win().
        TranscendRecord best = TranscendRecord::Mine();
        best.Wave = std::max(best.Wave, _waveNum);
        best.Kills = std::max(best.Kills, _killCnt);
        _txtBest->Value = best.ToText();
        // Also keeps the division from a size of 0 before the first wave. With 12 of 20 the bar
        // stands at 0.6; at 20 of 20 it is emptied and its text removed.
        const bool isUnderWay = _waveKills < _waveSize;
        ShowBar(isUnderWay ? static_cast<double>(_waveKills) / _waveSize : 0,
                isUnderWay ? Format("{0} / {1}", _waveKills, _waveSize) : "");
    }

    // Neither running out of time nor falling is a defeat here: Win() pays for whatever was
    // reached.
    void OnTimeOut() override { Finish(eOutcome::Won); }
    void OnHeroDeath() override { Finish(eOutcome::Won); }

    void OnEnd() override {
        // An offer may still be open when the run ends; closing it also releases its hold on the
        // game.
        shellState.ClosePopup(ePopup::PopupTranscendDungeonSelect);
        DungeonRun::OnEnd();
    }

    // The way back does not wait for the upload.
    void Win() override {
        // Kills alone decide a record. With 500 stored, another 500 uploads nothing, even if more
        // waves were reached.
        if (TranscendRecord::Mine().Kills < _killCnt) {
            Utils::UpdateTranscendenceScore(_killCnt, _waveNum);
            GameObject& best = _txtBest->GetGameObject();
            Celebrate({.Sparks = &best, .Pop = &best, .Sound = "eqLevelUp"});
        }
        RaiseQuests();
        Utils::SetTranscendDungeonReward(_waveNum, _killCnt, _addRewardCnt);
        RefreshTranscendDots();
        Debug::FBLog("transcend_dungeon_result");
        KxUserData::SaveServerData();
        // Rewards and quests are booked and the save is requested before this delay, so they do
        // not depend on the exit.
        Later(SecondsToLookAtReward, [this] {
            ExitStage(true);
            TellResult();
        });
    }

    void TellResult() const {
        constexpr double Seconds = 3;
        const std::string score =
            ToLocalizedStringFormat("trans_desc1", _waveNum, Utils::GetThousandCommaText(_killCnt));
        KxUi::ShowAlert(
            ToLocalizedStringFormat("label_value", ToLocalizedString("DungeonTranscend"), score) +
                "\n" + TranscendRecord::Mine().ToText(),
            Seconds);
    }

    // A shorter run takes no progress back.
    void RaiseQuests() const {
        constexpr eQuestCondiType Waves = eQuestCondiType::dungeon_transcend_wave;
        // With a quest already at 30, a run to wave 12 writes 30 again.
        int reached = _waveNum;
        for (const QuestSpecData* quest : KxSpecData::GetQuestsCondi(static_cast<int>(Waves)))
            reached = std::max(reached, KxUserData::GetQuestValue(quest->rNo).cnt);
        KxUserData::SetQuestValue(Waves, reached);
    }

    Ref<MapTranscend> _map;
    int _waveNum = 0;
    int _killCnt = 0;
    int _waveSize = 0;
    int _waveKills = 0;
    int _transOptionWaveRewardCnt = 0;  // waves begun with the bonus
    double _addRewardCnt = 0;           // coins that it has brought
};
COMPONENT(DungeonTranscendGauge);

static const bool isDungeonTranscendShown =
    Showcase::Add("DungeonTranscend/count", {.Day = 30},
                  [] { Showcase::StartMode(eStageType::DungeonTranscend); }) &&
    Showcase::Add("DungeonTranscend/gifts", {.Day = 30}, [] {
        // The mode comes first: opening its map clears the list, and gifts added earlier would be
        // lost.
        Showcase::StartMode(eStageType::DungeonTranscend);
        for (const int rNo : {3001, 3004, 101, 102, 103, 104, 401, 501, 901, 1001})
            Augments::AddAgumentation(rNo);
        Finger::Wait(3.5);
        Finger::Tap("btnRules");
    });

}  // namespace game
