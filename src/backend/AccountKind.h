#pragma once

namespace game::Backend {

// The account mode of whoever is signed in, as the service has told it: 0 is a guest.
int AccountKind();

}  // namespace game::Backend
