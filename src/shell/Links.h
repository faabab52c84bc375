#pragma once

#include <string>

namespace game::Links {

// The player is told that a link which this build was not given opens later.
void Open(const std::string& link);
void OpenStorePage();

// Opens a mail to the support of his country, if there is one.
void WriteToSupport(const std::string& subject);
bool HasSupport();
// It tells them about device and account.
std::string MakeSupportMail(const std::string& address, const std::string& subject);

}  // namespace game::Links
