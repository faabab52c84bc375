#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "playerdata/GuildUserData.h"
#include "playerdata/UserData.h"
#include "playerdata/arena/PvpUserDatas.h"

namespace game {

// All that is saved of one player. Each record has a column of its own at the service.
struct PlayerRecords {
    std::unique_ptr<UserData> Save = std::make_unique<UserData>();
    std::unique_ptr<PvpUserDatas> Arena = std::make_unique<PvpUserDatas>();
    std::unique_ptr<GuildUserData> Guild = std::make_unique<GuildUserData>();
    std::string CountryCode;
};

// Each answers null for a text that is damaged, empty or far too long.
std::unique_ptr<UserData> DecodeSave(std::string_view saveText);
std::unique_ptr<GuildUserData> DecodeGuild(std::string_view saveText);
std::unique_ptr<PvpUserDatas> DecodeArena(std::string_view json);

}  // namespace game
