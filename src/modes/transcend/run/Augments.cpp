/*
 * Keeps the gifts chosen in the current run, draws new offers from the tables and shows the popup
 * in which one is taken. The list itself lives in the global game state; adding to it and clearing
 * it both end in the same notice, sent after the change, so that listeners find the new list. An
 * offer goes from the draw into the popup, whose cards look up their table rows, and the confirmed
 * row number returns through AddAgumentation. The popup stops game time, so its tweens and its
 * waiting routine run on real time.
 */
#include "modes/transcend/run/Augments.h"

#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "core/online/GameLogs.h"
#include "engine/base/Random.h"
#include "engine/time/Time.h"
#include "engine/ui/input/Touches.h"
#include "game/GameState.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "tables/modes/TranscendTables.h"

namespace game {

static std::vector<int>& ChosenAugments() {
    return gameState._transcendDungeonAugmentation._augmentationIds;
}

// The list is also cleared while the map opens and closes, when there may be no hero, hence the
// check.
static void TellOfAugments() {
    KxEventHandler::CallDungeonTranscendStatsRefresh();
    if (HeroEntity* hero = KxEntity::GetHeroEntity()) hero->RefreshMaxMp();
}

const std::vector<int>& Augments::Chosen() { return ChosenAugments(); }

// Gathers the first levels and the next levels of what was chosen, shuffles them and deals the
// front three. With only 7 and 9 to offer the result may be {9, 7, None}; with nothing to offer
// its first entry is None, which callers can test.
Augments::Offer Augments::DrawRandomAugmentationId() {
    std::vector<int> candidates;
    // Lower levels stay in the chosen list, so the successor of an old level may have been taken
    // already. Such a row is dropped here, as are 0 and repeats.
    const auto consider = [&](int rNo) {
        const bool isKnown =
            std::ranges::count(Chosen(), rNo) + std::ranges::count(candidates, rNo) > 0;
        if (rNo != 0 && !isKnown) candidates.push_back(rNo);
    };
    for (const int rNo : KxSpecData::GetAugmentationRnos(1)) consider(rNo);
    for (const int rNo : Chosen()) consider(KxSpecData::GetAugmentationNextLevelRno(rNo));
    Random::Shuffle(candidates);
    // Cuts a long list to three or pads a short one. It has to follow the shuffle, or the padding
    // would be mixed in among the real rows.
    candidates.resize(std::tuple_size_v<Offer>, None);
    return {candidates[0], candidates[1], candidates[2]};
}

void Augments::AddAgumentation(int rNo) {
    ChosenAugments().push_back(rNo);
    TellOfAugments();
}

void Augments::Clear() {
    ChosenAugments().clear();
    TellOfAugments();
}

// A card of the offer.
class CellTranscendDungeonAug : public ListCell<int> {
public:
    DESCRIBE(CellTranscendDungeonAug);

    // The row is used without a check, so None must be taken out before the cards are shown.
    void Show(const int& rNo) override {
        const auto& row = *KxSpecData::GetAugmentation(rNo);
        const int stars = static_cast<int>(_stars.size());
        // One skin more than there are stars: with three stars, level 4 gets "augment-4", and so
        // does any higher level.
        _imgCard->Skin = "augment-" + ToText(std::clamp(row.level, 1, stars + 1));
        _imgIcon->Sprite = KxRes::GetAugmentationSprite(row.sprite_name);
        _txtTitle->Key = row.name_key;
        const auto green = [](double value) { return Format("<color=green>{0}</color>", value); };
        _txtDesc->Value =
            ToLocalizedStringFormat(row.desc_key, green(row.option_value0),
                                    green(row.option_value1), green(row.option_value2));
        // A level beyond the last star swaps the row of stars for the master panel.
        _goMasterPanel->SetActive(row.level > stars);
        _starPanel->SetActive(row.level <= stars);
        for (int i = 0; i < stars; ++i)
            _stars[i]->Tint = i < row.level ? White : Color{0.1F, 0.1F, 0.2F, 1};
        Deal();
    }

    void SetSelected(bool isSelected) override {
        if (_goChosen->IsActiveSelf() == isSelected) return;
        _goChosen->SetActive(isSelected);
        // A lift still running towards the other height would pull against the new one.
        Tween::Kill("Lift", this);
        Tween::Start(this).Id("Lift").RealTime().MoveY(*_goLift, isSelected ? 24 : 0, 0.15,
                                                       eEase::OutBack);
    }

private:
    FIELD(Ref<Image>, _imgCard);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(std::vector<Ref<Image>>, _stars);
    FIELD(Ref<GameObject>, _starPanel);
    FIELD(Ref<GameObject>, _goMasterPanel);
    FIELD(Ref<GameObject>, _goChosen);
    FIELD(Ref<GameObject>, _goLift);

    // The cards turn over one after the other.
    void Deal() {
        // Starts edge-on, with no width. Index 0 begins to turn after 0.15 seconds, index 2 after
        // 0.35.
        _goLift->Scale = Vector3{0, 1, 1};
        Tween::Kill("Deal", this);
        Tween::Start(this)
            .Id("Deal")
            .RealTime()
            .Wait(0.15 + 0.1 * Index())
            .To(_goLift, &Transform::Scale, {1, 1, 1}, 0.2, eEase::OutBack);
    }
};
COMPONENT(CellTranscendDungeonAug);
COMPONENT(PopupTranscendDungeonSelect);

void PopupTranscendDungeonSelect::Init(const Augments::Offer& offer) {
    _pause = Time::Pause();
    _backKey = KxUi::TakeBackKey();
    std::vector<int> cards(offer.begin(), offer.end());
    std::erase(cards, Augments::None);
    _cells->Select(ItemList::None);
    _cells->Show(std::move(cards));
    // The button still takes taps while it looks disabled; a confirm without a selection is
    // answered with an alert.
    _btnConfirm->LooksEnabled = false;
    StartRoutine(ChooseForTheAbsent());
}

// Looks every 3 seconds whether the last touch is 300 seconds old. That touch may be from before
// the popup opened: if it was 290 seconds ago then, the first card is taken after 12 seconds. The
// wait comes before the test, so the cards are in view for at least 3 seconds.
Routine PopupTranscendDungeonSelect::ChooseForTheAbsent() {
    constexpr double Patience = 300;
    constexpr double SecondsInSight = 3;
    do co_await RealSeconds(SecondsInSight);
    while (Time::RealNow() - Touches::LastTouchTime() < Patience);
    _cells->Select(0);
    OnclickConfirm();
}

// Reached from the button and from the routine; a call on an inactive popup must not add another
// gift.
void PopupTranscendDungeonSelect::OnclickConfirm() {
    if (!IsActive()) return;
    if (_cells->SelectedIndex() == ItemList::None)
        return KxUi::ShowAlert(ToLocalizedString("popup_transcend_dungeon_select"));
    const int rNo = _cells->Items<int>()[_cells->SelectedIndex()];
    Debug::FBLog(Format("trans_select_rNo_{0}", rNo));
    Augments::AddAgumentation(rNo);
    Celebrate({.Sparks = &_btnConfirm->GetGameObject(), .Sound = "eqLevelUp"});
    Popup::ClosePopup();
}

static void ChooseFirstAugment() { Finger::Tap(Finger::Find<CellTranscendDungeonAug>()); }

// The flag exists so that these registrations run during static initialisation.
static const bool areAugmentsShown =
    Showcase::Add("PopupTranscendDungeonSelect/first",
                  [] {
                      KxUi::Open<PopupTranscendDungeonSelect>(Augments::Offer{3004, 901, 3001});
                  }) &&
    Showcase::Add("PopupTranscendDungeonSelect/chosen",
                  [] {
                      KxUi::Open<PopupTranscendDungeonSelect>(Augments::Offer{602, 803, 1104});
                      ChooseFirstAugment();
                  }) &&
    Errands::Answer(ePopup::PopupTranscendDungeonSelect, [] {
        ChooseFirstAugment();
        Finger::Tap("btnConfirm");
    });

}  // namespace game
