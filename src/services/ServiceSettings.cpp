#include "services/ServiceSettings.h"

namespace game::ServiceSettings {

const char* const AdsKey = ADS_KEY;
const char* const AdsUnitId = ADS_UNIT_ID;
const char* const SignInServiceId = SIGN_IN_SERVICE_ID;
const char* const SupportMailKorea = SUPPORT_MAIL_KOREA;
const char* const SupportMailGlobal = SUPPORT_MAIL_GLOBAL;
const char* const DeviceCountry = DEVICE_COUNTRY;

}  // namespace game::ServiceSettings
