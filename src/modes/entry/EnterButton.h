#pragma once

#include <functional>

#include "Prelude.h"
#include "core/enums/StageType.h"
#include "engine/ui/Widgets.h"

namespace game {

// `enter-button "verb" mode= advert= act=Handler`. The handler is called when the player has a
// ticket of the mode, or has got one for an advert; else he is told why not. It spends none.
class EnterButton : public Component {
public:
    DESCRIBE(EnterButton);

    static bool RequireNetwork();

    // Asked before any advert, for rules of the mode's own; it tells its reason itself.
    std::function<bool()> MayEnter;

    void SetDull(bool isDull);  // also with a ticket

private:
    FIELD(eStageType, Mode) = eStageType::None;
    FIELD(std::string, Advert);                      // its placement; none without one
    FIELD(std::string, Lack) = "need_ticket_alert";  // its "{0}" is the time to the next tickets
    FIELD(Event<>, Act);
    FIELD(Ref<Button>, _button);
    FIELD(Ref<GameObject>, _goTicket);
    FIELD(Ref<GameObject>, _goAdvert);

    HANDLER(OnClickEnter);

    void OnEnable() override;
    void Redraw();
    bool OffersAdvert() const;

    bool _isDull = false;
};

}  // namespace game
