#pragma once

#include <vector>

#include "backend/Backend.h"
#include "core/rewards/RewardData.h"
#include "playerdata/daily/PostData.h"

// What the mailbox reads and takes, without its screen. A mail is passed as a copy: one of the
// service is known by its in-date, a local one by all that it says.
namespace game::Mails {

using Backend::eMailKind;

// Both leave out what the record has taken already. The first ends at a mail that cannot be read.
std::vector<PostData> ReadList(eMailKind kind, const BackendReply& listed);
std::vector<PostData> ReadReceived(eMailKind kind, const BackendReply& allReceived);

DateTime ExpiryOf(const PostData& mail);  // by the server's clock
bool IsVoucher(const PostData& mail);
std::string DotPath(eMailKind kind);

// The text key of why its goods cannot be granted now, or "". Such a mail is kept.
std::string_view Obstacle(const PostData& mail);

// Takes the mail and grants its goods in one step, and answers them; nothing for a mail that is
// gone or has an obstacle. The caller uploads.
std::optional<std::vector<RewardData>> Take(const PostData& mail);
bool RemoveLocal(const PostData& mail);

// A product shows as its contents, and hours of rest show by themselves.
std::vector<RewardData> ToBeShown(const std::vector<RewardData>& granted);

}  // namespace game::Mails
