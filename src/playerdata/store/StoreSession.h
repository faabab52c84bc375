#pragma once

#include <string>
#include <vector>

#include "Prelude.h"
#include "playerdata/KxUserData.h"
#include "playerdata/arena/MyRank.h"

namespace game {

// Operators correct a player through columns whose names begin with "change". One that was taken
// must be emptied, or the next load would take it again.
struct Corrections {
    bool UserData = false;
    bool PvpData = false;
    bool CountryCode = false;
    bool GuildData = false;
};

// What the store knows from a load to the logout. Its routines and timers end with it, so that no
// late answer reaches the record of the next player.
class StoreSession : public Object {
public:
    bool IsLoaded = false;
    bool IsNewUser = false;
    bool IsLeaving = false;  // the way to the intro has begun
    Corrections ToClear;
    MyRanks Ranks;
    std::string UploadedGuild;  // the guild record that the service has, as JSON

    int LocalWriter = 0;        // the routine that waits to write
    bool IsWriteDue = false;    // it need only wait for the end of the frame
    int Storing = 0;            // the routine that waits for the disk
    double UploadingUntil = 0;  // in real time; until then delayed uploads are dropped
    std::vector<int> Timers;

    // What the device was given last.
    int StoredFrame = -1;
    std::string StoredSave;
    std::string StoredArena;
    std::vector<std::string> StoredMails;

    int Start(Routine routine) {
        return Routines::Start(std::move(routine), {this, eSpan::Existence});
    }
};

namespace KxUserData {

StoreSession& Session();

// Sets the time of a save to now. It never goes back with the clock, so that no day passes twice
// and no save loses against an older one; only a time far ahead is taken for the wrong one.
void Stamp(std::string& offlineTime);

}  // namespace KxUserData
}  // namespace game
