/*
 * Turns the service's replies into mails, tells whether their goods can be granted, and takes
 * them. Replies pass through ReadEach, which drops mails already on record as taken; the popup
 * dots use the same reading. An empty in-date marks a local mail throughout, and decides where
 * Take removes it. Take checks for obstacles, removes the mail and only then grants.
 */
#include "shop/mail/Mails.h"

#include "core/clock/KxTimer.h"
#include "core/clock/ServerZone.h"
#include "core/online/GameLogs.h"
#include "core/online/Replies.h"
#include "playerdata/UserData.h"
#include "playerdata/common/Search.h"
#include "playerdata/shop/Orders.h"
#include "shell/Screen.h"

namespace game::Mails {

namespace {

constexpr int UnreadableMailLog = 54;
constexpr int PairsOfRankingItem = 4;

// A count that is no number throws, which ends the reading in ReadEach; a mail with an unclear
// amount is never listed.
PostItemData ReadItem(const JsonValue& type, const JsonValue& count,
                      const JsonValue& product = {}) {
    const std::optional<double> number = ParseDouble(count.ToText());
    if (!number) throw DataError("an item has no count");
    return {.itemType = type.ToText(), .itemType2 = product.ToText(), .itemCount = *number};
}

// The two kinds are laid out differently. An operator's entry has one item with the count beside
// it; a ranking entry holds up to four numbered pairs inside the item, item_type1 with item_count1
// and so on.
void ReadItems(eMailKind kind, const JsonValue& entries, PostData& mail) {
    for (const JsonValue& entry : entries.Elements()) {
        const JsonValue& item = entry["item"];
        if (item.IsNull()) continue;
        if (kind == eMailKind::Operator) {
            mail.items.push_back(ReadItem(item["itemType"], entry["itemCount"], item["itemType2"]));
            continue;
        }
        if (std::string rank = item["desc"].ToText(); !rank.empty()) {
            if (const std::string mode = item["mode"].ToText(); !mode.empty())
                rank = ToLocalizedStringFormat("label_value", ToLocalizedString(mode), rank);
            // The rank replaces the text that came with the mail; with several ranked entries the
            // last one stays.
            mail.content = ToLocalizedStringFormat("post_rank_reward_desc", rank);
        }
        for (int pair = 1; pair <= PairsOfRankingItem; ++pair) {
            const JsonValue& type = item["item_type" + ToText(pair)];
            const JsonValue& count = item["item_count" + ToText(pair)];
            // Unused pairs are empty, and half a pair is passed over too, where ReadItem would
            // throw for a missing count.
            if (!type.ToText().empty() && !count.ToText().empty())
                mail.items.push_back(ReadItem(type, count));
        }
    }
}

PostData ReadListed(eMailKind kind, const JsonValue& row) {
    PostData mail;
    mail.inDate = row["inDate"].ToText();
    const std::optional<DateTime> expiry = ParseAnyDateTime(row["expirationDate"].ToText());
    // Without an in-date the mail would pass for a local one in Take, so it is refused here.
    if (!expiry || mail.inDate.empty()) throw DataError("a mail has no date");
    mail.expirationDate = *expiry + KxTimer::ServerZone;
    // For a ranking mail this is a text key, not a text; Take passes every title through
    // ToLocalizedString.
    mail.title = kind == eMailKind::Ranking ? "post_rank_reward_title" : row["title"].ToText();
    mail.content = row["content"].ToText();
    ReadItems(kind, row["items"], mail);
    return mail;
}

// The service offers a mail until the upload that holds its goods has arrived.
std::vector<PostData> ReadEach(const BackendReply& reply, std::size_t count,
                               const std::function<PostData(std::size_t)>& read) {
    std::vector<PostData> mails;
    try {
        for (std::size_t i = 0; i < count; ++i) {
            PostData mail = read(i);
            if (!Holds(KxUserData::Mine().Data()._takenMails, mail.inDate))
                mails.push_back(std::move(mail));
        }
    } catch (const DataError& error) {
        // The mails read before the unreadable one are still returned; those after it are not
        // looked at.
        Utils::BugLog(Format("Ranking Post Error >>> {0}\n{1}", error.what(), reply.Body.ToJson()),
                      UnreadableMailLog);
    }
    return mails;
}

// A local mail has no id, so it is the same only if all its text, type, expiry and goods agree,
// with the goods in the same order.
bool IsSameLetter(const PostData& one, const PostData& other) {
    const auto goods = [](const PostItemData& item) {
        return std::tie(item.itemType, item.itemType2, item.itemCount);
    };
    return one.title == other.title && one.content == other.content && one._type == other._type &&
           one.strExpirationDate == other.strExpirationDate &&
           std::ranges::equal(one.items, other.items, {}, goods, goods);
}

// Replaces each product by what it holds and leaves other rewards in their order, so that Obstacle
// can count essences packed in products.
std::vector<RewardData> WithProductsOpened(const std::vector<RewardData>& rewards) {
    std::vector<RewardData> contents;
    for (const RewardData& reward : rewards) {
        if (reward._eItemType != eItemType::shop) {
            contents.push_back(reward);
        } else {
            std::ranges::move(Utils::ProductReward(reward._productKey, false),
                              std::back_inserter(contents));
        }
    }
    return contents;
}

Routine AskForMailDot(eMailKind kind) {
    const BackendReply reply = co_await Backend::GetMails(kind, 1);
    // After a failed request the dot stays as it was.
    if (!Utils::CommonError(reply)) co_return;
    // Local mails are looked up after the reply, since they may have changed during the wait. Only
    // one mail is asked for, and ReadList drops it if it was taken already.
    const bool hasLocal = kind == eMailKind::Operator && !KxUserData::GetLocalPosts().empty();
    KxNoti::Set(DotPath(kind), hasLocal || !ReadList(kind, reply).empty());
}

// Local mails settle the dot at once. The service is asked only when there are none and the caller
// wants it, and may light the dot later. Expired ones are cleared first, but only once the clock
// is known.
void CheckLetterDot(int asksService) {
    if (KxTimer::IsKnown()) KxUserData::ExpireLocalPostCheck();
    const bool hasLocal = !KxUserData::GetLocalPosts().empty();
    KxNoti::Set(DotPath(eMailKind::Operator), hasLocal);
    if (!hasLocal && asksService && Backend::IsSignedIn())
        Routines::Start(AskForMailDot(eMailKind::Operator));
}

void CheckRankingMailDot(int) {
    if (Backend::IsSignedIn()) Routines::Start(AskForMailDot(eMailKind::Ranking));
}

const bool hasMailRules =
    KxNoti::AddRule(eNoti::CheckPostNoti, &CheckLetterDot, {.AsksServer = true}) &&
    KxNoti::AddRule(eNoti::CheckRankPostNoti, &CheckRankingMailDot, {.AsksServer = true});

}  // namespace

std::vector<PostData> ReadList(eMailKind kind, const BackendReply& listed) {
    const JsonValue& rows = listed.Body["postList"];
    return ReadEach(listed, rows.Size(), [&](std::size_t i) { return ReadListed(kind, rows[i]); });
}

// The reply keeps in-dates and items in two lists matched by index. These mails have no title or
// expiry, only what is needed to know and grant them.
std::vector<PostData> ReadReceived(eMailKind kind, const BackendReply& allReceived) {
    const JsonValue& inDates = allReceived.Body["inDates"];
    return ReadEach(allReceived, inDates.Size(), [&](std::size_t i) {
        PostData mail;
        mail.inDate = inDates[i].ToText();
        ReadItems(kind, allReceived.Body["postItems"][i], mail);
        return mail;
    });
}

DateTime ExpiryOf(const PostData& mail) {
    // An expiry kept as text goes before the date field.
    return mail.strExpirationDate.empty() ? mail.expirationDate
                                          : ToDateTime(mail.strExpirationDate);
}

bool IsVoucher(const PostData& mail) {
    return mail.inDate.empty() && mail._type == PostData::Voucher;
}

std::string DotPath(eMailKind kind) {
    return kind == eMailKind::Ranking ? "btn_menu/btn_post/rank_tab"
                                      : "btn_menu/btn_post/normal_tab";
}

std::string_view Obstacle(const PostData& mail) {
    const std::vector<RewardData> rewards = RewardsOf(mail.items);
    const auto isNamed = [](const PostItemData& item) { return !item.itemType.empty(); };
    const auto isLost = [](const RewardData& reward) {
        return reward._eItemType == eItemType::shop && !Utils::CanGrantProduct(reward._productKey);
    };
    // An item that has a type but yields no reward is noticed by the count: three named items and
    // two rewards mean that one would be lost, so the mail is kept.
    if (std::ranges::count_if(mail.items, isNamed) > std::ssize(rewards) ||
        std::ranges::any_of(rewards, isLost)) {
        return "post_kept_desc";
    }
    return KxUserData::HasRoomForEssences(WithProductsOpened(rewards)) ? ""
                                                                       : "essence_max_inven_desc";
}

std::optional<std::vector<RewardData>> Take(const PostData& mail) {
    const bool isLocal = mail.inDate.empty();
    if (IsVoucher(mail) || !Obstacle(mail).empty()) return {};
    // Removal comes before the grant and must succeed, so a mail that is already gone, such as
    // after a second tap, grants nothing. The obstacle was checked before, as a removed mail could
    // not be kept.
    if (!(isLocal ? RemoveLocal(mail) : KxUserData::TakeMail(mail.inDate))) return {};
    const std::string title = mail.title.empty() ? "" : "_" + ToLocalizedString(mail.title);
    // The second argument names the source, such as "post_local_" followed by the title in the
    // player's language.
    return Grant(RewardsOf(mail.items), (isLocal ? "post_local" : "post_server") + title);
}

bool RemoveLocal(const PostData& mail) {
    const PostData* kept = FindIf(KxUserData::GetLocalPosts(),
                                  [&](const PostData& other) { return IsSameLetter(mail, other); });
    // Removes the record's own entry, not the caller's copy. False means that no local mail
    // matched, and Take then stops.
    if (kept) KxUserData::RemoveLocalPost(*kept);
    return kept != nullptr;
}

std::vector<RewardData> ToBeShown(const std::vector<RewardData>& granted) {
    std::vector<RewardData> shown = granted;
    std::erase_if(shown, [](const RewardData& reward) {
        return reward._eItemType == eItemType::offline_reward_1_hour;
    });
    return MergeRewards(shown);
}

}  // namespace game::Mails
