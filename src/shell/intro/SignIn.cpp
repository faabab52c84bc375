/*
 * Keeps the account mode and the remembered flag in the device's preferences, and builds the
 * sign-in requests for guests and outside accounts. The title screen asks here which way in to
 * take, and notes the result with SetAccountMode and Remember once a login has succeeded.
 */
#include "shell/intro/SignIn.h"

#include "engine/base/Codecs.h"
#include "engine/storage/DeviceId.h"
#include "engine/storage/Preferences.h"
#include "playerdata/store/LocalCopies.h"
#include "services/ServiceSettings.h"
#include "tables/Localized.h"

namespace game::SignIn {

namespace {

constexpr auto ModeKey = "AccountMode";
constexpr auto RememberedKey = "TOKEN_LOGIN";

std::string GuestIdentity() { return Sha256(DeviceId::Get()); }

}  // namespace

eAccountMode AccountMode() { return eAccountMode{Preferences::GetInt(ModeKey)}; }
void SetAccountMode(eAccountMode mode) { Preferences::SetInt(ModeKey, static_cast<int>(mode)); }

bool IsRemembered() { return Preferences::GetInt(RememberedKey) == 1; }
bool IsRememberedGuest() {
    // AccountMode gives a guest even when nothing is noted, so the key itself must be there too.
    return Preferences::Has(ModeKey) && AccountMode() == eAccountMode::Guest;
}
void Remember() { Preferences::SetInt(RememberedKey, 1); }

void ForgetDevice() {
    // The test names the keys that stay. The account mode and the remembered flag are not among
    // them, so the next start asks again.
    Preferences::DeleteAllBut([](std::string_view key) {
        return LocalCopies::IsKeyOfCopy(key) || key == KxSpecData::LanguagePreference;
    });
}

Backend::Request AsGuest() {
    return Backend::SignIn(GuestIdentity(), GuestIdentity(), "게스트 로그인");
}

Backend::Request SignUpAsGuest() { return Backend::SignUp(GuestIdentity(), GuestIdentity()); }

bool IsSupported(eAccountMode outside) {
    return OutsideSignIn::Get().IsSupported(static_cast<int>(outside));
}

bool CanLink() { return IsSupported(eAccountMode::Google) || IsSupported(eAccountMode::Apple); }

Pending<OutsideSignIn::Result> RequestIdentity(eAccountMode outside) {
    const bool needsServiceId = outside == eAccountMode::Apple;
    return OutsideSignIn::Get().Request(static_cast<int>(outside),
                                        needsServiceId ? ServiceSettings::SignInServiceId : "");
}

std::string OverlayKey(eAccountMode outside) {
    return outside == eAccountMode::Apple ? "APPLE_LOGIN" : "googleLogin";
}

bool IsBlocked(const BackendReply& refusal) {
    // A 403 counts as a block only if it carries an error code of its own. One with no code, or
    // with the general ForbiddenException, does not.
    return refusal.Failure == eFailure::Other && refusal.StatusCode == 403 &&
           !refusal.ErrorCode.empty() && refusal.ErrorCode != "ForbiddenException";
}

}  // namespace game::SignIn
