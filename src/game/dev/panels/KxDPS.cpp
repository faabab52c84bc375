// A developer's overlay with the damage of the last real second and of the average hit.

#include "core/text/NumberText.h"
#include "engine/dev/Commands.h"
#include "engine/ui/Widgets.h"
#include "game/GameState.h"
#include "game/dev/Shortcuts.h"

namespace game {

// Sums up hits as they come and redraws once a second. Hits of 100 and 300 make _thisSecond 400;
// the tick moves that to _lastSecond and starts again from 0, while the average stays at 400 / 2 =
// 200 until another hit or a reset.
class KxDPS : public Component {
public:
    DESCRIBE(KxDPS);

private:
    FIELD(Ref<GameObject>, _goShown);
    FIELD(Ref<Text>, _txtDps);
    FIELD(Ref<Text>, _txtAverage);

    HANDLER(ResetDPS) {
        _lastSecond = _thisSecond = _totalDamage = 0;
        _totalDamageCount = 0;
        Redraw();
    }

    void OnCreate() override {
        gameState.AddDamageData.Add(this, [this](int, const BigInt& damage) {
            _thisSecond += damage;
            _totalDamage += damage;
            ++_totalDamageCount;
        });
        Tween::Every(1, this, [this] {
            _lastSecond = std::exchange(_thisSecond, 0);
            Redraw();
        }).RealTime();
    }

    void Redraw() {
        _goShown->SetActive(_totalDamageCount > 0);
        // Until the first hit, and again after a reset, the count is 0, and the test keeps it from
        // being a divisor.
        const BigInt average = _totalDamageCount > 0 ? _totalDamage / _totalDamageCount : BigInt();
        _txtDps->Value = "dps: " + Utils::GetNumberByKMBTBig(_lastSecond);
        _txtAverage->Value = "average: " + Utils::GetNumberByKMBTBig(average);
    }

    BigInt _lastSecond;
    BigInt _thisSecond;
    BigInt _totalDamage;
    int _totalDamageCount = 0;
};
COMPONENT(KxDPS);

static Routine ToggleDps(Commands::Words) {
    static Ref<GameObject> overlay;
    co_await Shortcuts::EnsureGame();
    // Nothing here clears the variable after Destroy, so the toggle relies on a Ref that tests
    // false once its object is gone.
    if (overlay) {
        overlay->Destroy();
    } else {
        overlay = &Templates::Create("KxDPS");
    }
}

static const bool hasDps =
    Commands::Add("dps", "shows or hides the damage of a second and of a hit", &ToggleDps);

}  // namespace game
