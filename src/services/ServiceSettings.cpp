/*
 * Binds each setting to a name that the build must define as a text; a missing definition stops
 * the compilation. The header has to be included, since its `extern` makes these constants visible
 * to other sources.
 */
#include "services/ServiceSettings.h"

namespace game::ServiceSettings {

const char* const AdsKey = ADS_KEY;
const char* const AdsUnitId = ADS_UNIT_ID;
const char* const SignInServiceId = SIGN_IN_SERVICE_ID;
const char* const SupportMailKorea = SUPPORT_MAIL_KOREA;
const char* const SupportMailGlobal = SUPPORT_MAIL_GLOBAL;
const char* const PrivacyLinkKorea = PRIVACY_LINK_KOREA;
const char* const PrivacyLinkGlobal = PRIVACY_LINK_GLOBAL;
const char* const TermsLinkKorea = TERMS_LINK_KOREA;
const char* const TermsLinkGlobal = TERMS_LINK_GLOBAL;
const char* const ForumLink = FORUM_LINK;
const char* const ChatServerLink = CHAT_SERVER_LINK;
const char* const DeviceCountry = DEVICE_COUNTRY;

}  // namespace game::ServiceSettings
