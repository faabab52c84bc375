#pragma once

#include <string>

namespace game::Links {

// A link that this build was not given is locked like a missing screen.
void Open(const std::string& link);
void OpenStorePage();

// A mail to the support, which tells them about device and account.
std::string MakeSupportMail(const std::string& address, const std::string& subject);

}  // namespace game::Links
