#pragma once

#include <functional>

#include "core/Claim.h"

namespace game::KxUi {

// As `Try`, after an advert if the claim asks for one. That may outlast the screen: the claim is
// paid all the same, and `onTaken` runs only if the asker still exists.
void TryClaim(std::shared_ptr<Claim> claim, const Object* asker = nullptr,
              std::function<void()> onTaken = {});

}  // namespace game::KxUi
