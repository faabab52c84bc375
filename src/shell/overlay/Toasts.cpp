/*
 * Shows short lines of text above the game and takes them away again. A request goes through
 * TakeCell, which pops a pooled cell under the Toasts object; the cell's Show then resets it and
 * starts a wait, a fade and a drift. When that tween completes, the cell returns itself to the
 * pool, so the caller has nothing to hold or free. While there is no Toasts manager or no pool, a
 * request is dropped without a word.
 */
#include "shell/overlay/Toasts.h"

#include <algorithm>

#include "core/pools/KxPool.h"
#include "engine/time/Time.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/input/Touches.h"
#include "shell/KxUi.h"
#include "shell/PopupReward.h"

namespace game {

namespace {

constexpr double FadeSeconds = 0.74;
constexpr double DriftSeconds = 0.75;
constexpr float Drift = 100;

// A sentence takes longer to read than a word. Bytes weigh a syllable as three letters.
double ReadingSeconds(const std::string& text) {
    // Fifty bytes stand for 2 seconds.
    constexpr double SecondsAByte = 0.04;
    return static_cast<double>(text.size()) * SecondsAByte;
}

}  // namespace

// A line that stands for a moment, drifts off and goes back to its pool. It runs on real time, or
// it would never leave during a pause.
class CellAlert : public Component {
public:
    DESCRIBE(CellAlert);

    void Show(const std::string& text, double seconds, float drift = Drift) {
        _txt->Value = text;
        // A cell ends its last flight at alpha 0 and moved by the drift, so both are set back
        // before it shows again.
        _cg->Alpha = 1;
        _rt->At = Vector2{};
        GetGameObject().SetActive(true);
        if (seconds != KxUi::UntilTouched) return Leave(seconds, drift);
        StartRoutine(StayUntilTouched());
    }

protected:
    FIELD(Ref<Text>, _txt);

private:
    FIELD(Ref<Rect>, _rt);
    FIELD(Ref<Group>, _cg);

    Routine StayUntilTouched() {
        // Only a touch later than this moment counts, so the tap that brought the line up does not
        // send it off.
        const double shown = Time::RealNow();
        while (Touches::LastTouchTime() <= shown) co_await NextFrame();
        Leave(0, Drift);
    }

    void Leave(double seconds, float drift) {
        Tween::Start(this)
            .RealTime()
            .Wait(seconds)
            .To(_cg, &Group::Alpha, 0, FadeSeconds)
            .Join()
            .To(_rt, &Rect::At, {0, drift}, DriftSeconds)
            .OnComplete([this] { GetGameObject().GetComponent<Pooled>()->Return(); });
    }
};

class CellPower : public CellAlert {
public:
    DESCRIBE(CellPower, CellAlert);

    void Show(const std::string& text, bool isUp, double seconds) {
        const Color color = isUp ? _colorUp : _colorDown;
        _txt->Tint = color;
        for (const Ref<Image>& image : _imgs) image->Tint = color;
        _tsArrow->Rotation = isUp ? 0.0F : 180.0F;
        // The middle belongs to the rewards while their window shows.
        _panel->Bottom = PopupReward::Window() ? 168 : 648;
        // A fall drifts the other way, by -100 instead of 100.
        CellAlert::Show(text, seconds, isUp ? Drift : -Drift);
    }

private:
    FIELD(Color, _colorUp);
    FIELD(Color, _colorDown);
    FIELD(Ref<Rect>, _panel);
    FIELD(Ref<GameObject>, _tsArrow);
    FIELD(std::vector<Ref<Image>>, _imgs);
};

COMPONENT(CellAlert);
COMPONENT(CellPower);
COMPONENT(Toasts);

// The pool entry is named after the class unless a name is given: "CellNotice" is an entry of its
// own that also holds a CellAlert.
template <class Cell>
static Cell* TakeCell(std::string_view name = Cell::TypeName) {
    if (!Toasts::ins || !KxUiPool::instance) return nullptr;
    GameObject* cell = KxUiPool::instance->PopFromPool(name, &Toasts::ins->GetGameObject());
    return cell ? cell->template GetComponent<Cell>() : nullptr;
}

void Toasts::Announce(const std::string& text) {
    if (CellAlert* cell = TakeCell<CellAlert>("CellNotice")) cell->Show(text, ReadingSeconds(text));
}

void Toasts::OnPublished() {
    shellState.ShowAlert.Add(this, [this](const std::string& text, double seconds) {
        if (CellAlert* cell = TakeCell<CellAlert>()) {
            // The asked time is a lower bound: 100 bytes with 2 seconds asked stand for 4.
            cell->Show(text, std::max(seconds, ReadingSeconds(text)));
            _newest = &cell->GetGameObject().GetComponentInChildren<Text>()->GetGameObject();
        }
    });
}

// The reference outlasts the toast, so it is the activity of the text object that decides.
const GameObject* Toasts::ShownAlert() {
    return ins && ins->_newest && ins->_newest->IsActive() ? ins->_newest.Get() : nullptr;
}

// The seconds are taken as given, without the lengthening that alerts get.
void KxUi::ShowPower(const std::string& text, bool isUp, double seconds) {
    if (CellPower* cell = TakeCell<CellPower>()) cell->Show(text, isUp, seconds);
}

}  // namespace game
