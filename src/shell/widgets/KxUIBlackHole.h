#pragma once

#include "Prelude.h"
#include "engine/data/Enum.h"

namespace game {

ENUM(eBlackHole, none, shopButton, missionButton, stageButton, removeAds, Day2Package);

// An offer that is closed flies into the button from which it can be opened again.
namespace KxUIBlackHole {

void Set(eBlackHole type, GameObject& anchor);
GameObject* Get(eBlackHole type);  // null when there is none, or no longer
eBlackHole OfProductType(std::string_view productType);

// `body` flies; then `done` is called and `popup` is hidden. Without an anchor `done` is called at
// once and the popup stays.
void StartBlackHole(GameObject& popup, GameObject& body, eBlackHole type,
                    std::function<void()> done);

}  // namespace KxUIBlackHole

// Makes its object the anchor of a kind.
class BlackHoleListener : public Component {
public:
    DESCRIBE(BlackHoleListener);

    void ChangeType(eBlackHole type);

private:
    FIELD(eBlackHole, _type) = eBlackHole::none;

    void OnStart() override;
};

}  // namespace game
