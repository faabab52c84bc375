#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

struct BackendReply;

// The service's tables, each with one row for a player, and the columns that hold records.
namespace Cloud {

constexpr char SaveTable[] = "NewUserData";
constexpr char PublicTable[] = "UserData";
constexpr char ArenaTable[] = "PvpUserData";
constexpr char AnalysisTable[] = "AnalysisData";

constexpr char SaveColumn[] = "UserDataJson";  // in the public row it is the old place of the save
constexpr char GuildColumn[] = "GuildUserDataJson";
constexpr char CountryColumn[] = "CountryCode";
constexpr char ArenaColumn[] = "pvpUserDatas";

constexpr char SaveCorrection[] = "changeUserData";
constexpr char GuildCorrection[] = "changeGuildUserData";
constexpr char CountryCorrection[] = "changeCountryCode";
constexpr char ArenaCorrection[] = "changePvpUserDatas";

}  // namespace Cloud

// The one way by which records reach the service.
namespace CloudWriter {

struct Rows {
    bool Save = false;
    bool Public = false;
    bool Arena = false;
};
constexpr Rows AllRows{true, true, true};

// Writes the rows, all or none, as they are when the frame ends; the device gets the same first.
// The save, the arena record and a changed guild record bring all rows along, since one action may
// change all three.
// Writes arrive in the order of the calls. Without a player, and after a logout, nothing is
// written and the callback is dropped.
void Write(Rows rows, std::function<void(const BackendReply&)> onReply = {});

// Tells the operators when an update found no row.
void LogMissingRow(const BackendReply& reply);

}  // namespace CloudWriter
}  // namespace game
