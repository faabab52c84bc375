#pragma once

#include <string>

#include "backend/service/Call.h"

namespace game::service {

// Signs the account in, unless it is blocked, and answers what the client is to remember.
JsonValue OpenSession(Call& call, const std::string& account, const std::string& refreshToken);
void EndSessions(Call& call, const std::string& account);

// The account's in-date; "" for a token that is unknown or has ended.
std::string OwnerOfAccessToken(Call& call, const std::string& token);

}  // namespace game::service
