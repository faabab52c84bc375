#pragma once

#include <string>

#include "backend/Backend.h"
#include "core/enums/AccountMode.h"
#include "services/OutsideSignIn.h"

// What the device knows of the player's account.
namespace game::SignIn {

eAccountMode AccountMode();  // a guest unless another one is noted
void SetAccountMode(eAccountMode mode);

// Whether somebody has signed in here, so that the next start need not ask.
bool IsRemembered();
bool IsRememberedGuest();
void Remember();
// Clears the preferences. Save copies stay, since they may hold play that was never uploaded, and
// so does the language.
void ForgetDevice();

// A guest's id and password both come from the device's secret id.
Backend::Request AsGuest();
Backend::Request SignUpAsGuest();

bool IsSupported(eAccountMode outside);
bool CanLink();  // to any outside account
engine::Pending<OutsideSignIn::Result> RequestIdentity(eAccountMode outside);
std::string OverlayKey(eAccountMode outside);

bool IsBlocked(const BackendReply& refusal);

}  // namespace game::SignIn
