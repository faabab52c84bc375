#pragma once

// Keys, ids and addresses of the services outside. They are given to CMake (`-DADS_KEY=...`), never
// kept in the repository, and are "" otherwise.
namespace game::ServiceSettings {

extern const char* const AdsKey;
extern const char* const AdsUnitId;
extern const char* const SignInServiceId;
extern const char* const SupportMailKorea;
extern const char* const SupportMailGlobal;
extern const char* const PrivacyLinkKorea;
extern const char* const PrivacyLinkGlobal;
extern const char* const TermsLinkKorea;
extern const char* const TermsLinkGlobal;
extern const char* const ForumLink;
extern const char* const ChatServerLink;
extern const char* const DeviceCountry;

}  // namespace game::ServiceSettings
