#pragma once

#include "core/PlayerAction.h"

namespace game {

// An upgrade that is paid for whether or not it succeeds.
class ChanceAction : public PlayerAction {
public:
    // How the player hears of the outcome. An empty key or sound is left out.
    struct Words {
        std::string_view SuccessKey{};
        std::string_view FailureKey{};
        std::string_view SuccessSound = "eqOver1";
        std::string_view FailureSound = "eq";
        double Seconds = 0.85;
    };

    // It succeeds when a roll of 0 to 99 is below this.
    virtual double Percent() const = 0;
    virtual Words Wording() const { return {}; }

    // "Success 35%", and below it what a failure costs.
    std::string ChanceText(std::string_view key = "popupequiplevelup_over_per") const;
    bool HasSucceeded() const { return _hasSucceeded; }  // in the last run

private:
    virtual int Roll() const;  // 0 to 99
    virtual void OnSuccess() = 0;
    virtual void OnFailure() {}
    void Do() final;

    bool _hasSucceeded = false;
};

namespace KxUi {

// As `Try`, and tells the outcome. True when it was paid for, whatever came of it.
bool TryChance(ChanceAction& action);

}  // namespace KxUi
}  // namespace game
