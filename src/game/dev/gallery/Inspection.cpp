#include "game/dev/gallery/Inspection.h"

#include "core/pools/KxPool.h"
#include "core/rewards/Rewards.h"
#include "engine/base/ErrorCount.h"
#include "engine/dev/Script.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "engine/object/Scene.h"
#include "engine/ui/Translation.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/tools/ShownFaults.h"
#include "game/dev/gallery/Sandbox.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/KxUi.h"
#include "shell/hud/CvsInGame.h"
#include "shell/kinds/ItemList.h"
#include "shell/kinds/Tabs.h"
#include "shell/overlay/Toasts.h"
#include "tables/Localized.h"

namespace game {

namespace {

struct ScreenShape {
    int Width, Height;
    float Notch;

    void Apply() const {
        Screen::SetSize(Width, Height);
        Screen::SetUnsafeEdges({.Bottom = Notch / 2, .Top = Notch});
    }
};

constexpr ScreenShape ScreenShapes[] = {{720, 1280, 0}, {720, 1560, 90}, {960, 1280, 0}};
constexpr int MostTapsOfAName = 8;  // of the many cells of a grid
constexpr double SecondsAfterTap = 0.6;
constexpr double InspectedFrameSeconds = 1.0 / 15;
constexpr int QuietLooks = 8;
constexpr double SecondsOfQuietLook = 0.2;
constexpr double SecondsUnasked = 0.5;
constexpr double SecondsOfAnimation = 2;

std::string SubjectOf(const Showcase::State& state) {
    return std::string(Split(state.Name, '/').front());
}

std::string FullPathOf(const GameObject& object) {
    return (object.Parent() ? FullPathOf(*object.Parent()) : "") + "/" + object.Name;
}

std::map<std::pair<std::string, int>, GameObject*> ButtonsInReach() {
    std::map<std::pair<std::string, int>, GameObject*> buttons;
    std::map<std::string, int> counts;
    for (GameObject* widget : Reach::All()) {
        if (!widget->GetComponent<Button>()) continue;
        const std::string path = FullPathOf(*widget);
        buttons[{path, counts[path]++}] = widget;
    }
    return buttons;
}

// The tab that is open, or whatever else bears the mark of what is chosen.
bool IsChosen(const GameObject& button) {
    constexpr std::string_view Marks[] = {"tab-on", "cell-chosen", "node-chosen"};
    const auto isMark = [&](const Image* image) {
        return image->IsActiveAndEnabled() && (std::ranges::count(Marks, *image->Skin) > 0 ||
                                               image->GetGameObject().Name == "_goSelect");
    };
    const CellTab* tab = button.GetComponent<CellTab>();
    const AnyListCell* cell = button.GetComponent<AnyListCell>();
    const ItemList* list = button.GetComponentInParent<ItemList>();
    return (tab && tab->IsEnable()) || (cell && list && cell->Index() == list->SelectedIndex()) ||
           std::ranges::any_of(button.GetComponentsInChildren<Image>(), isMark);
}

void ReturnToasts() {
    if (Toasts::ins) Pooled::ReturnAllBelow(Toasts::ins->GetGameObject());
}

bool GoesOnIn(const std::string& scene) {
    return Scene::Name() == scene && !Application::IsQuitting();
}

}  // namespace

// A tap on "Quit" must not end the inspection, so it runs the frames itself.
void Inspection::Watch(const std::function<void()>& script) {
    const Token catching = CatchErrors([this](const std::string& text) { Fail("error: " + text); });
    const Token driving = Script::Drive([] { Scene::RunFrame(InspectedFrameSeconds); });
    Guard(script);
    Application::Reset();
}

void Inspection::Fail(const std::string& problem) {
    std::string pattern = problem;  // the same for a counter that runs on
    std::erase_if(pattern, [](char letter) { return letter >= '0' && letter <= '9'; });
    if (!_told.insert(pattern).second) return;
    const std::string language(ToName(KxSpecData::GetLanguage()));
    Faults.push_back(_state.Name + " [" + language + _doing + "] " + problem);
}

// The buttons of a state are those that it has brought, and those of its subject.
std::vector<Inspection::Address> Inspection::Open(double secondsBefore) {
    _doing = "";
    Sandbox::Start(_state.Who.Day);
    if (secondsBefore > 0) Finger::Wait(secondsBefore);
    const auto before = ButtonsInReach();
    Showcase::Enter(_state);

    const std::string subject = SubjectOf(_state);
    if (NamesOf<ePopup>().Find(subject)) {
        if (!ShownFaults::FindShown(subject)) throw DataError(subject + " is not shown");
        Popups.insert(subject);
    }
    for (const ePopup popup : shellState.OpenPopups) Popups.emplace(ToName(popup));

    std::vector<Address> buttons;
    for (const auto& [address, widget] : ButtonsInReach()) {
        const bool isOwn =
            !before.contains(address) || Contains(address.first, "/" + subject + "/");
        if (isOwn && address.second < MostTapsOfAName) buttons.push_back(address);
    }
    return buttons;
}

void Inspection::Look() {
    for (const std::string& fault : ShownFaults::InLayout()) Fail(fault);
    for (const std::string& fault : ShownFaults::InWords()) Fail(fault);
}

void Inspection::LookInAllShapes() {
    const Token restore([] { ScreenShapes[0].Apply(); });
    for (const ScreenShape& shape : ScreenShapes) {
        shape.Apply();
        _doing = Format(", {0}x{1}", shape.Width, shape.Height);
        Look();
    }
}

// What comes and goes by itself is no answer to a tap.
void Inspection::SeeWhatMoves() {
    _moving.clear();
    Sight before = Sight::Now();
    for (int i = 0; i < QuietLooks; ++i) {
        Finger::Wait(SecondsOfQuietLook);
        Sight now = Sight::Now();
        _moving.merge(now.ChangedSince(before));
        before = std::move(now);
    }
}

void Inspection::LookAtNew(const Pile& before) {
    for (const std::string& fault : before.FaultsOfNew()) Fail(fault);
    for (const std::string& fault : FaultsOfRewardStrip()) Fail(fault);
}

void Inspection::Tap(GameObject& button) {
    const std::string name = ShownFaults::PathOf(button);
    const Ref<GameObject> again(&button);
    _doing = ", after a tap on " + name;
    const bool mustAnswer = button.GetComponent<Button>()->LooksEnabled && !IsChosen(button);
    if (ShowsAnswer(button) || !mustAnswer) return;
    Finger::Wait(SecondsOfAnimation);  // it may have held the answer back
    if (again && Reach::CanTouch(*again) && !ShowsAnswer(*again))
        Fail(name + ": a tap shows nothing");
}

bool Inspection::ShowsAnswer(GameObject& button) {
    const GameObject* hud = CvsInGame::ins ? &CvsInGame::ins->GetGameObject() : nullptr;
    if (hud && Reach::IsInside(button, *hud)) hud = nullptr;
    ReturnToasts();
    const Pile pile = Pile::Now();
    const Sight before = Sight::Now(hud);
    const std::string scene = Scene::Name(), link = Device::LastLink();
    Reach::Tap(button);
    Finger::Wait(SecondsAfterTap);
    if (!GoesOnIn(scene)) return true;
    Finger::Settle();
    Look();
    LookAtNew(pile);
    const auto isAnswer = [this](std::size_t place) { return !_moving.contains(place); };
    return Device::LastLink() != link ||  // another program shows now
           std::ranges::any_of(Sight::Now(hud).ChangedSince(before), isAnswer);
}

// Whatever the player is looking at, these must show above it.
void Inspection::LetUnaskedCome() {
    const auto come = [this](const char* what, const std::function<void()>& open) {
        _doing = Format(", when {0} comes", what);
        const Pile before = Pile::Now();
        open();
        Finger::Wait(SecondsUnasked);
        LookAtNew(before);
    };
    if (!KxUi::AreRewardsShown()) {
        come("a level's gift", [] {
            KxUi::ShowRewards({*Utils::ReplaceRewardData("gem", 50),
                               *Utils::ReplaceRewardData("masteryPoint", 1)},
                              SecondsUnasked, "btn_level_up");
        });
        Finger::Wait(SecondsUnasked);
    }
    if (!KxUi::IsPopupActive(ePopup::PopupOfflineReward)) {
        come("the rest reward", [] { KxUi::OpenUnasked(ePopup::PopupOfflineReward); });
        shellState.ClosePopup(ePopup::PopupOfflineReward);
        Finger::Wait(SecondsUnasked);
    }
    come("a lost connection", [] { CvsLoading::ShowPopup({}); });
    CvsLoading::Retry();
}

// The state is opened anew only when the back key does not lead to the next button.
void Inspection::TapEach(const std::vector<Address>& buttons) {
    const int popups = KxUi::GetPopupCount();
    const std::string scene = Scene::Name();
    bool isFresh = true;
    SeeWhatMoves();
    for (const Address& address : buttons) {
        const auto find = [&] { return GoesOnIn(scene) ? ButtonsInReach()[address] : nullptr; };
        if (!find() && GoesOnIn(scene) && KxUi::GetPopupCount() > popups) Finger::Back();
        if (!find() && !std::exchange(isFresh, true)) Open();
        GameObject* button = find();
        if (!button || !Pile::CanFingerTouch(*button)) continue;
        isFresh = false;
        Tap(*button);
    }
}

void Inspection::Photograph(const Showcase::State& state, const std::string& file) {
    _state = state;
    Watch([&] {
        constexpr double SecondsToSlideIn = 2.5;  // of the stage's box
        Open(SecondsToSlideIn);
        Look();
        Display::SavePicture(file);
    });
}

void Inspection::Inspect(const Showcase::State& state) {
    _state = state;
    ScreenShapes[0].Apply();
    Watch([&] {
        Translation::ForEachLanguage([&](std::string_view language) {
            const std::vector<Address> buttons = Open();
            LookInAllShapes();
            if (language == ToName(eLanguage::en)) TapEach(buttons);
            if (language == ToName(eLanguage::kr)) LetUnaskedCome();
        });
    });
}

void Inspection::FindUnshownPopups(const std::vector<Showcase::State>& states,
                                   const std::string& prefixes) {
    for (const EnumNames::Member& popup : NamesOf<ePopup>().Members()) {
        const std::string name(popup.Name);
        const auto begins = [&](std::string_view prefix) { return name.starts_with(prefix); };
        if (!Templates::Has(name) || std::ranges::none_of(Split(prefixes, ','), begins)) continue;
        if (std::ranges::count(states, name, &SubjectOf) == 0) {
            Faults.push_back(name + " has a template, but no state (Showcase::Add)");
        }
    }
}

}  // namespace game
