/*
 * Holds the player's one guild object and the answers given without a guild: both requests call
 * back at once, with null or false.
 */
#include "core/online/MyGuildData.h"

#include "backend/Backend.h"

namespace game {

static std::unique_ptr<MyGuildData> myGuild;

int GuildGoods::GetMyAmount() const {
    for (const Member& member : Members) {
        if (Backend::IsMe(member.inDate, member.nickname)) return member.totalAmount;
    }
    return 0;
}

// Makes a guildless object when there is none, also after Set(null). Set destroys the former
// object, so a reference from here must not be kept across it.
MyGuildData& MyGuildData::Get() {
    if (!myGuild) myGuild = std::make_unique<MyGuildData>();
    return *myGuild;
}

void MyGuildData::Set(std::unique_ptr<MyGuildData> guild) { myGuild = std::move(guild); }

void MyGuildData::GetGoodsData(bool, std::function<void(const GuildGoodsData*)> onResult) {
    onResult(nullptr);
}

void MyGuildData::LoadGoodsContribute(std::string_view, eGuildGoods, int,
                                      std::function<void(bool)> onResult) {
    onResult(false);
}

}  // namespace game
