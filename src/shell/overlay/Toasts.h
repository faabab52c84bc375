#pragma once

#include "Prelude.h"
#include "engine/object/Manager.h"

namespace game {

// The place of all toasts, above everything else and in every scene.
class Toasts : public Manager<Toasts> {
public:
    DESCRIBE(Toasts);

    // What the guide has to say meanwhile, at a place of its own.
    static void Announce(const std::string& text);

    static const GameObject* ShownAlert();  // the line of the newest; null when it has gone

private:
    Ref<GameObject> _newest;

    void OnPublished() override;
};

}  // namespace game
