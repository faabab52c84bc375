/*
 * Converts between mail items and rewards, and keeps two lists in the player's data: the names of
 * the mails that were taken, with which TakeMail refuses a second payment, and the local mails,
 * from which ExpireLocalPostCheck drops what has run out.
 */
#include "playerdata/daily/PostData.h"

#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "engine/data/Json.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Search.h"
#include "shell/KxNoti.h"

namespace game {

RECORD(PostItemData);
RECORD(PostData);

std::vector<RewardData> RewardsOf(const std::vector<PostItemData>& items) {
    std::vector<RewardData> rewards;
    for (const PostItemData& item : items) {
        if (item.itemType.empty()) continue;
        auto reward = Utils::ReplaceRewardData(item.itemType, item.itemCount, item.itemType2);
        if (reward && reward->_eItemType != eItemType::none) rewards.push_back(std::move(*reward));
    }
    return rewards;
}

// The product key goes into `itemType2`, where RewardsOf reads it back.
std::vector<PostItemData> ItemsOf(const std::vector<RewardData>& rewards) {
    std::vector<PostItemData> items;
    for (const RewardData& reward : rewards) {
        items.push_back({.itemType = reward._itemType,
                         .itemType2 = reward._productKey,
                         .itemCount = reward._cnt});
    }
    return items;
}

bool KxUserData::TakeMail(const std::string& inDate) {
    constexpr std::size_t MostRemembered = 300;  // more than the service offers between two uploads
    std::vector<std::string>& taken = Mine().Data()._takenMails;
    if (inDate.empty() || Holds(taken, inDate)) return false;
    taken.push_back(inDate);
    // Drops the oldest from the front: the 301st name pushes out the first, which would then be
    // accepted again.
    if (taken.size() > MostRemembered) taken.erase(taken.begin(), taken.end() - MostRemembered);
    return true;
}

void KxUserData::AddLocalPost(PostData post) {
    GetLocalPosts().push_back(std::move(post));
    KxNoti::Check(eNoti::CheckPostNoti, false);
}

void KxUserData::RemoveLocalPost(const PostData& post) {
    // Compared by address, so a mail with the same content is not removed along with it. The
    // caller's reference is dead afterwards.
    GetLocalPosts().remove_if([&](const PostData& kept) { return &kept == &post; });
}

void KxUserData::ClearLocalPost() { GetLocalPosts().clear(); }

PostList& KxUserData::GetLocalPosts() { return Mine().Data()._localPost; }

void KxUserData::ExpireLocalPostCheck() {
    const DateTime now = KxTimer::GetTime();
    // A mail that expires exactly now is kept.
    GetLocalPosts().remove_if(
        [&](const PostData& post) { return ToDateTime(post.strExpirationDate) < now; });
}

}  // namespace game
