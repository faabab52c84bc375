#include "modes/dungeons/ScoreRun.h"

#include "core/rewards/Grants.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "shell/overlay/Toasts.h"
#include "tables/modes/DungeonTables.h"

namespace game {

COMPONENT(ScoreRun);

std::string ScoreRun::GetBestText(eStageType dungeon, const BigInt& score) {
    const DungeonRewardSpecData* level = KxSpecData::GetDungeonRewardData(dungeon, score);
    return ToLocalizedStringFormat(
        "label_value", Format("<color=green>{0}</color>", ToLocalizedString("best_rec")),
        Format("<color=yellow>{0}</color>",
               ToLocalizedStringFormat("dungeon_level", level ? level->difficulty : 0)));
}

void ScoreRun::OnOpen() {
    DungeonRun::OnOpen();
    _score = 0;
    _level = KxSpecData::GetDungeonRewardData(_stageType, _score);
    const BigInt& best = GetDungeonRecord(_stageType);
    _txtBest->Value = GetBestText(_stageType, best) + " · " + Describe(best);
    _txtBest->GetGameObject().SetActive(true);
    if (!_level) return Finish(eOutcome::Left);
    ShowProgress();
}

bool ScoreRun::AddScore(const BigInt& points) {
    if (!IsUndecided()) return false;
    _score += points;
    Redraw();
    if (_score < _level->need_power) return false;
    const int before = _level->difficulty;
    _level = KxSpecData::GetDungeonRewardData(_stageType, _score);
    if (_level->difficulty <= before) return false;
    Celebrate();
    return true;
}

void ScoreRun::Celebrate() {
    constexpr TweenId Flash = "goldNexDiff";
    Tween::Kill(Flash, this);
    _imgDiffFx->Alpha = 0;
    Tween::Start(this)
        .Id(Flash)
        .To(_imgDiffFx, &Group::Alpha, 1, 0.25)
        .To(_imgDiffFx, &Group::Alpha, 0, 0.25);
}

void ScoreRun::ShowProgress() {
    if (!_level) return;
    _txtTitle->Value = Format("{0} <color=yellow>{1}</color>", ToLocalizedString(_titleKey),
                              ToLocalizedStringFormat("diff", _level->difficulty));
    const BigInt from = _level->_beforeSpecData ? _level->_beforeSpecData->need_power : BigInt();
    const BigInt way = _level->need_power - from;
    const bool isFull = way <= 0 || _score >= _level->need_power;
    ShowBar(isFull ? 1 : ((_score - from) * 100 / way).ToInt() * 0.01, Describe(_score));
}

// The run pays all the same, so only these words tell why it ends before its time.
void ScoreRun::OnHeroDeath() {
    Toasts::Announce(ToLocalizedString("dungeon_hero_down"));
    Finish(eOutcome::Won);
}

void ScoreRun::PayScore() {
    _txtBest->GetGameObject().SetActive(false);  // the rewards show in its place
    Utils::SetDungeonReward(_stageType, _score);
}

}  // namespace game
