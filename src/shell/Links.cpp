/*
 * Opens links outside the game: the store page and the support mail both pass through `Open`,
 * which answers a link the device refuses with an alert. The support address follows the player's
 * country, and `HasSupport` tells whether there is one for him.
 */
#include "shell/Links.h"

#include "backend/Backend.h"
#include "core/rules/Country.h"
#include "core/text/Extensions.h"
#include "engine/app/Build.h"
#include "engine/device/Device.h"
#include "playerdata/KxUserData.h"
#include "services/ServiceSettings.h"
#include "shell/KxUi.h"
#include "shell/intro/SignIn.h"

namespace game::Links {

void Open(const std::string& link) {
    if (!Device::OpenLink(link)) KxUi::ShowAlert(ToLocalizedString("to_be_later"));
}

void OpenStorePage() { Open("market://details?id=" + Device::PackageId()); }

static std::string SupportAddress() {
    const std::string& stored = KxUserData::Mine().CountryCode();
    // The stored country wins over the local one: a player stored as "US" writes to the global
    // address even where `GetLocalCountry` says "KR".
    const bool isKorea = (stored.empty() ? Utils::GetLocalCountry() : stored) == "KR";
    return isKorea ? ServiceSettings::SupportMailKorea : ServiceSettings::SupportMailGlobal;
}

bool HasSupport() { return !SupportAddress().empty(); }

void WriteToSupport(const std::string& subject) {
    const std::string address = SupportAddress();
    Open(address.empty() ? "" : MakeSupportMail(address, subject));
}

std::string MakeSupportMail(const std::string& address, const std::string& subject) {
    const std::string body = Format(
        "이 곳에 내용을 작성해주세요.{0}________\n\nDevice Model : {1}\n\nDevice OS : {2}\n\n"
        "NickName : {3}\n\nCreated Date: {4}\n\nAccountType : {5}\n\nversion : {6}\n\n________",
        std::string(14, '\n'), Device::Model(), Device::OperatingSystem(), Backend::Nickname(),
        Backend::UserInDate(), ToName(SignIn::AccountMode()), Build::Version);
    // Line breaks, spaces or an `&` in subject or body would break the link's query, so both are
    // escaped.
    return "mailto:" + address + "?subject=" + UrlEscape(subject) + "&body=" + UrlEscape(body);
}

}  // namespace game::Links
