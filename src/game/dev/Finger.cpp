#include "game/dev/Finger.h"

#include <set>

#include "engine/app/FrameLoop.h"
#include "engine/dev/Script.h"
#include "engine/ui/input/Reach.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/tools/ShownFaults.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ListView.h"
#include "shell/CvsLoading.h"
#include "shell/CvsSafeMode.h"
#include "shell/KxNoti.h"
#include "shell/KxUi.h"
#include "shell/PopupReward.h"
#include "shell/guide/TutorialDialogue.h"
#include "shell/guide/UiUnlockBtn.h"
#include "shell/hud/CvsInGame.h"
#include "shell/widgets/UIRedDot.h"

namespace game::Finger {

namespace {

constexpr double SecondsAfterTouch = 0.4;
constexpr double MostOverlaySeconds = 15;
constexpr double SecondsOfPatience = 2;  // before he wonders what is in the way
constexpr int MostTries = 5;
constexpr int MostLinesToHear = 400;
constexpr int MostDots = 100;

GameObject* InReach(const Target& target) {
    if (target.IsAnywhere) return Reach::Find(target.Name);
    if (!target.Inside) return nullptr;
    if (target.Name.empty()) return Reach::FindBelow(*target.Inside);
    return Reach::Find(target.Name, target.Inside.Get());
}

GameObject* Approach(const Target& target) {
    if (GameObject* widget = InReach(target)) return widget;
    ClearTheWay();
    return InReach(target);
}

bool HasShutLock(const GameObject* object) {
    const auto* lock = object ? object->GetComponent<UiUnlockBtn>() : nullptr;
    return lock && lock->IsLocked();
}

// The cover of a locked control is a widget too, and its child.
bool LooksUsable(const GameObject* widget) {
    if (!widget || HasShutLock(widget) || HasShutLock(widget->Parent())) return false;
    const Button* button = widget->GetComponent<Button>();
    return !button || button->LooksEnabled;
}

void Touch(GameObject& widget) {
    Reach::Tap(widget);
    Wait(SecondsAfterTouch);
    Settle();
}

bool IsNodkinSpeaking() { return TutorialDialogue::ins && TutorialDialogue::ins->IsShown(); }

GameObject* TopObject() {
    const Popup* top = KxUi::GetOpenPopup(TopPopup());
    return top ? &top->GetGameObject() : nullptr;
}

bool IsUnderTopPopup(const Target& target) {
    const GameObject* top = TopObject();
    const GameObject* shown = target.IsAnywhere
                                  ? ShownFaults::FindShown(Split(target.Name, '/').back())
                                  : target.Inside.Get();
    return top && shown && !Reach::IsInside(*shown, *top);
}

GameObject& Insist(const Target& target) {
    for (int tries = 0; tries < MostTries; ++tries) {
        GameObject* widget = Approach(target);
        if (widget || WaitUntil([&] { return widget = InReach(target); }, SecondsOfPatience)) {
            return *widget;
        }
        ClearTheWay();
        if (!InReach(target) && IsUnderTopPopup(target)) CloseTop();
    }
    const std::string outer = target.Inside ? target.Inside->Name : "a missing cell";
    throw DataError("no finger can reach " + (target.IsAnywhere ? "" : outer + "/") + target.Name);
}

GameObject* SearchList(ListView& list, const std::function<bool(GameObject&)>& isWanted) {
    const Vector2 position = list.Position();
    for (int next = 0, first = -1; next > first;) {
        list.ScrollTo(first = next);
        for (GameObject* widget : Reach::All()) {
            const bool isInRow =
                widget->Parent() && Reach::IsInside(*widget->Parent(), list.GetGameObject());
            if (isInRow && isWanted(*widget)) return widget;
        }
        list.ForEachRow([&](GameObject&, int index) { next = std::max(next, index + 1); });
    }
    list.SetPosition(position);
    return nullptr;
}

// "" for a widget without a dot that shows.
std::string LitPath(const GameObject& widget) {
    const GameObject* top = TopObject();
    if (!top || !widget.GetComponent<Button>() || !Reach::IsInside(widget, *top)) return "";
    for (const UIRedDot* dot : widget.GetComponentsInChildren<UIRedDot>()) {
        if (dot->IsActiveAndEnabled() && dot->IsLit()) return dot->Path();
    }
    return "";
}

GameObject* NextDot(std::set<std::string>& visited) {
    std::string innermost;
    const auto depth = [](const std::string& path) { return std::ranges::count(path, '/'); };
    Search([&](GameObject& widget) {
        const std::string path = LitPath(widget);
        if (path.empty() || visited.contains(path)) return false;
        if (innermost.empty() || depth(path) > depth(innermost)) innermost = path;
        return false;
    });
    if (innermost.empty()) return nullptr;
    visited.insert(innermost);
    return Search([&](GameObject& widget) { return LitPath(widget) == innermost; });
}

}  // namespace

Target::Target(const GameObject* object, std::string name)
    : Name(std::move(name)), Inside(object), IsAnywhere(false) {}

Target::Target(const Component* component, std::string name)
    : Target(component ? &component->GetGameObject() : nullptr, std::move(name)) {}

bool CanTap(const Target& target) { return LooksUsable(InReach(target)); }

bool TryTap(const Target& target) {
    GameObject* widget = Approach(target);
    if (!LooksUsable(widget)) return false;
    Touch(*widget);
    return true;
}

void Tap(const Target& target) { Touch(Insist(target)); }

bool HoldUntil(const Target& target, const std::function<bool()>& isDone, double mostSeconds) {
    const Ref<GameObject> widget = Approach(target);
    if (!LooksUsable(widget.Get())) return false;
    Reach::Press(*widget);
    const auto letsGo = [&] {
        return isDone() || !LooksUsable(widget.Get()) || !Reach::CanTouch(*widget);
    };
    WaitUntil(letsGo, mostSeconds);
    if (widget) Reach::Release(*widget);
    Wait(SecondsAfterTouch);
    Settle();
    return true;
}

void Type(const Target& field, const std::string& text) {
    GameObject& widget = Insist(field);
    Ref(widget.GetComponent<InputField>())->Value = "";
    Reach::Tap(widget);
    Touches::Text(text);
    Wait(SecondsAfterTouch);
}

// A reward that is about to leave by itself would take the key from the page below it.
void Back() {
    WaitUntil([] { return !PopupReward::Window() || Reach::Find("btnRewardOk"); },
              MostOverlaySeconds);
    Touches::Back(true);
    Script::RunFrame();
    Touches::Back(false);
    Wait(SecondsAfterTouch);
    Settle();
}

void Wait(double seconds) {
    WaitUntil([] { return false; }, seconds);
}

void Swipe(Vector2 start, Vector2 way) {
    constexpr int Id = -3;
    constexpr int Steps = 8;
    Touches::Press(Id, start);
    for (int i = 1; i <= Steps; ++i) {
        Script::RunFrame();
        Touches::Move(Id, start + way * (static_cast<float>(i) / Steps));
    }
    Script::RunFrame();
    Touches::Release(Id, start + way);
}

void Sleep(double seconds) {
    FrameLoop::Sleep(seconds);
    Wait(SecondsAfterTouch);
    Settle();
}

// Somebody is watching, so the power-saving screen stays off.
bool WaitUntil(const std::function<bool()>& isDone, double mostSeconds) {
    const auto watch = [&] {
        if (CvsSafeMode::ins) CvsSafeMode::ins->StayOff();
        return isDone();
    };
    return Script::RunUntil(watch, mostSeconds);
}

void Settle() {
    if (!WaitUntil([] { return !Touches::IsBlocked(); }, MostOverlaySeconds)) {
        throw DataError("an overlay or a lock has stayed for 15 s");
    }
}

void ClearTheWay() {
    for (int line = 0; line < MostLinesToHear; ++line) {
        Settle();
        if (CvsLoading::IsForceError()) throw DataError(CvsLoading::NetworkErrorText());
        GameObject* button = CvsLoading::HasPanel() ? Reach::Find("btnRetry") : nullptr;
        if (!button) button = Reach::Find("btnRewardOk");
        if (!button && !IsNodkinSpeaking() && !PopupReward::Window()) return;
        if (!button) button = Reach::Find("btnTutorialNext");
        button ? Touch(*button) : Wait(SecondsAfterTouch);
    }
    throw DataError("a dialogue or a reward never ends");
}

GameObject* Search(const std::function<bool(GameObject& widget)>& isWanted) {
    ClearTheWay();
    for (GameObject* widget : Reach::All()) {
        if (widget->Parent() && widget->Parent()->GetComponentInParent<ListView>()) continue;
        ListView* list = widget->GetComponent<ListView>();
        if (GameObject* found = list ? SearchList(*list, isWanted) : nullptr) return found;
        if (!list && isWanted(*widget)) return widget;
    }
    return nullptr;
}

int TapAll(const std::string& name, int most) {
    const auto isWanted = [&](GameObject& widget) {
        return widget.Name == name && LooksUsable(&widget);
    };
    int taps = 0;
    for (GameObject* next; taps < most && (next = Search(isWanted)); ++taps) Touch(*next);
    return taps;
}

int FollowDots(const std::function<void()>& atEach) {
    const int popups = KxUi::GetPopupCount();
    std::set<std::string> visited;
    for (int step = 0; step < MostDots && KxUi::GetPopupCount() >= popups; ++step) {
        if (GameObject* widget = NextDot(visited)) {
            Touch(*widget);
            if (atEach) atEach();
        } else if (KxUi::GetPopupCount() > popups) {
            CloseTop();
        } else {
            break;
        }
    }
    return static_cast<int>(visited.size());
}

}  // namespace game::Finger
