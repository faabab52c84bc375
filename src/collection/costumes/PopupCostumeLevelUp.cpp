/*
 * Raises one owned costume step by step, either by a level or, at the top level of its grade, by
 * an attempt to transcend. Refresh reads the record anew after each step and picks which of the
 * two faces to show, or closes the popup when no step is left. The hero's stats are told only when
 * the popup has gone, and failed attempts are uploaded then too, while a success is uploaded at
 * once.
 */
#include "collection/costumes/PopupCostumeLevelUp.h"

#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

COMPONENT(PopupCostumeLevelUp);

void PopupCostumeLevelUp::Init(const CostumeSpecData& row) {
    // Left before the row is stored, so nothing on this path may rely on it.
    if (!RecordOf(row)._isHave) return ClosePopup();
    _row = &row;
    if (const auto data = KxRes::GetUICostumeData(row.costume_id)) _charAnim->Show(data->Figure);
    _imgRays->Tint = row.ui_bg_color;
    _txtName->Key = row.name_key;
    _cloth->Show(row.level_item_type);
    Refresh();
}

// Levels reach the stats only now.
void PopupCostumeLevelUp::OnHidden() {
    _levelupAnim->GetGameObject().SetActive(false);
    KxEventHandler::CallCostumeStatsRefresh();
    UploadAttempts();
}

void PopupCostumeLevelUp::UploadAttempts() {
    // The flag is cleared as it is read, so a success followed by closing uploads once and not
    // twice.
    if (std::exchange(_isSaveServer, false)) KxUserData::SaveServerData();
}

void PopupCostumeLevelUp::Refresh() {
    const CostumeUserData costume = RecordOf(*_row);
    const bool transcends = TranscendCostume(*_row).IsDue();
    // Transcending is asked first: at the top level of a grade a refused level-up is no reason to
    // close. Otherwise the button is stopped before the alert, so that holding it does not go on.
    if (const LevelUpCostume step(*_row); !transcends && !step.Obstacle().empty()) {
        _btnLevelUp->Stop();
        KxUi::ShowAlert(step.RefusalText());
        return ClosePopup();
    }
    _txtTitle->Key = transcends ? "costume_transcend_title" : "costume_level_up_title";
    _txtGrade->Value = costume.GetGradeText(true);
    // Level 12 of 30 fills 0.4 of the bar. The lower bound of 1 keeps a top level of 0 from
    // dividing by zero.
    _levels->ShowShare(static_cast<double>(costume._level) / std::max(costume.GetMaxLevel(), 1),
                       Format("Lv.{0}/{1}", costume._level, costume.GetMaxLevel()));
    _txtProb->GetGameObject().SetActive(transcends);
    _btnLevelUp->GetGameObject().SetActive(!transcends);
    _btnTranscend->GetGameObject().SetActive(transcends);
    transcends ? ShowTranscend(costume) : ShowLevelUp(costume);
}

// Reads the rows of this level and the next without a check, so it may be called only when the
// level-up has no obstacle, as Refresh sees to.
void PopupCostumeLevelUp::ShowLevelUp(const CostumeUserData& costume) {
    const CostumeLevelSpecData& now = *costume.GetLevelInfo();
    const CostumeLevelSpecData& next =
        *KxSpecData::GetCostumeLevelInfo(costume._costumeId, costume._level + 1);
    const Stat& hero = HeroView::GetStats();
    // The hero's percentage for this weapon goes on both sides of the line, so that the player
    // sees what the costume gives him and not the bare table values.
    const double factor =
        1 + (_row->weapon_type == eWeaponType::bow ? hero.add_bow_costume_have_effect_per
                                                   : hero.add_dagger_costume_have_effect_per) /
                100;
    std::vector<StatText> lines{
        {ToLocalizedString("costume_level"), ToText(now.level), ToText(next.level)}};
    if (!next.basic_stat_type.empty()) {
        lines.push_back(StatText::Of(next.basic_stat_type, factor * now.basic_stat_value,
                                     factor * next.basic_stat_value));
    }
    _changes->Show(std::move(lines));

    // The effect is shown only when this level changes its text.
    _goEffect->SetActive(now.GetSkillOptionToString() != next.GetSkillOptionToString());
    _txtEffectName->Value = _row->GetCostumeSkillName(true);
    _txtEffect->Value = Format("{0}\n<color=green>→ {1}</color>", now.GetSkillOptionToString(),
                               next.GetSkillOptionToString());
    _goTranscendMat->SetActive(next.need_transcend_amount != 0);
    _btnLevelUp->Show(LevelUpCostume(*_row));
}

void PopupCostumeLevelUp::ShowTranscend(const CostumeUserData& costume) {
    const auto top = [](std::string_view side, int level) {
        return ToLocalizedStringFormat(Format("popup_costume_transcend_max_level_{0}", side),
                                       level);
    };
    _changes->Show(std::vector<StatText>{
        {ToLocalizedString("costume_level"), top("left", costume.GetMaxLevel()),
         top("right", costume.GetNextMaxLevel())},
        {ToLocalizedString("transcend"), costume.GetGradeText(true),
         costume.GetNextGradeText(true)}});

    // The special effect is announced on the step up from grade 1 only, and only for a costume
    // that began there and has such an effect.
    const bool opensEffect = _row->default_transcend_grade == 1 && costume._transcendGrade == 1 &&
                             _row->new_special_stat_type != 0;
    _goEffect->SetActive(opensEffect);
    _txtEffectName->Value = ToLocalizedString("costume_special_effect");
    _txtEffect->Value = opensEffect ? _row->GetSpecialStatInfo() : "";
    _goTranscendMat->SetActive(true);
    const TranscendCostume attempt(*_row);
    _txtProb->Value = attempt.ChanceText();
    _btnTranscend->Show(attempt);
}

void PopupCostumeLevelUp::PlayLevelUp(PriceButton& button, std::string_view sound) {
    _levelupAnim->GetGameObject().SetActive(true);
    _levelupAnim->Play();
    _charAnim->Cheer();
    Celebrate({.Sparks = &button.GetGameObject(),
               .Flash = &_changes->GetGameObject(),
               .Pop = &_levels->GetGameObject(),
               .Sound = sound});
}

void PopupCostumeLevelUp::OnClickLevelUp() {
    if (!KxUi::Try(LevelUpCostume(*_row))) return _btnLevelUp->Stop();
    PlayLevelUp(*_btnLevelUp, "eqLevelUp");
    Refresh();
}

void PopupCostumeLevelUp::OnClickTranscend() {
    TranscendCostume attempt(*_row);
    if (!KxUi::TryChance(attempt)) return;
    // Set for failed attempts too. Three failures and then closing make one upload.
    _isSaveServer = true;
    if (attempt.HasSucceeded()) {
        PlayLevelUp(*_btnTranscend, "");
        UploadAttempts();
    }
    // After a success IsDue is asked again, which can turn the popup back to levels. After a
    // failure it redraws what is left for the next attempt.
    Refresh();
}

}  // namespace game
