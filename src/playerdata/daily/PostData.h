#pragma once

#include <list>

#include "Prelude.h"
#include "core/rewards/RewardData.h"
#include "engine/base/DateTime.h"

namespace game {

struct PostItemData {
    SAVED(PostItemData);
    FIELD(std::string, itemType);
    FIELD(std::string, itemType2);  // a product key, or empty
    FIELD(double, itemCount) = 0;
};

// One mail. Those that the game sends itself are kept in the player's record.
struct PostData {
    static constexpr int Plain = 0, Voucher = 1;

    SAVED(PostData);
    FIELD(std::string, title);
    FIELD(std::string, content);
    FIELD(std::string, strExpirationDate);  // of a local mail
    FIELD(std::string, inDate);             // names a mail of the server, empty for a local one
    FIELD(std::vector<PostItemData>, items);
    FIELD(int, _type) = Plain;

    DateTime expirationDate = MinimumDateTime;  // of a mail of the server
};

using PostList = std::list<PostData>;

// Without those that name nothing.
std::vector<RewardData> RewardsOf(const std::vector<PostItemData>& items);
std::vector<PostItemData> ItemsOf(const std::vector<RewardData>& rewards);

namespace KxUserData {

// Comes before the items of a coupon or of a mail of the server are granted, in the same frame.
// False when the record has had them. Each upload tells the service what was taken.
[[nodiscard]] bool TakeMail(const std::string& inDate);

void AddLocalPost(PostData post);
void RemoveLocalPost(const PostData& post);  // one of `GetLocalPosts`, not a copy of it
void ClearLocalPost();
PostList& GetLocalPosts();
void ExpireLocalPostCheck();

}  // namespace KxUserData
}  // namespace game
