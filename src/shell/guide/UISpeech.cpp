#include "shell/guide/UISpeech.h"

#include <algorithm>

#include "core/enums/StageType.h"
#include "core/looks/KxRes.h"
#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Flow.h"
#include "engine/ui/widgets/Typewriter.h"
#include "game/GameState.h"
#include "playerdata/KxUserData.h"
#include "shell/guide/TutorialDialogue.h"
#include "tables/guide/GuideTables.h"

namespace game {

COMPONENT(UISpeech);

namespace {

constexpr float PlainMargin = 16;
constexpr float PortraitMargin = 64;
constexpr double SecondsBeforeSpeech = 0.03;
constexpr double SecondsToRead = 1.5;
constexpr double SecondsToFade = 0.3;

}  // namespace

void UISpeech::ShowSpeech(eSpeechType type, int condition) {
    const std::pair request(type, condition);
    if (gameState.StageType == eStageType::PvpPet || std::ranges::count(_list, request) > 0) return;
    _list.push_back(request);
    ShowNext();
}

void UISpeech::OnUpdate() {
    if (!_list.empty() && !_goRoot->IsActiveSelf()) ShowNext();
}

void UISpeech::OnDisable() { _goRoot->SetActive(false); }

// He lets Nodkin finish.
void UISpeech::ShowNext() {
    const bool isNodkinSpeaking = TutorialDialogue::ins && TutorialDialogue::ins->IsSpeaking();
    if (gameState.IsAllEntityStop || isNodkinSpeaking) return;
    const UserDataEntity& player = KxUserData::Mine();
    const int costumeId = player.GetEquipCostumeId(player.GetWeaponType());
    while (!_list.empty()) {
        const auto [type, condition] = _list.front();
        _list.erase(_list.begin());
        if (const SpeechSpecData* line = KxSpecData::GetSpeech(type, costumeId, condition)) {
            ShowLine(*line);
            return;
        }
    }
}

void UISpeech::ShowLine(const SpeechSpecData& line) {
    _textPlayer->Skip();
    Tween::Kill("", this);  // or the fading of the last line would take this one along
    _cg->Alpha = 1;
    _txt->Value = "";
    _goRoot->SetActive(true);

    const std::string& portrait = KxRes::GetProfileIcon(line.costume_id);
    _imgCharacter->Sprite = portrait;
    _imgCharacter->GetGameObject().SetActive(!portrait.empty());
    Box margins = _horizontalLayoutGroup->Pad;
    margins.Left = portrait.empty() ? PlainMargin : PortraitMargin;
    _horizontalLayoutGroup->Pad = margins;

    Tween::After(SecondsBeforeSpeech, this, [this, &line] {
        _textPlayer->Show(ToLocalizedString(line.local_key));
    }).RealTime();
}

void UISpeech::OnTextShowed() {
    Tween::Start(this)
        .Wait(SecondsToRead)
        .To(_cg, &Group::Alpha, 0, SecondsToFade)
        .Call([this] { _goRoot->SetActive(false); })
        .RealTime();
}

}  // namespace game
