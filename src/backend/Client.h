#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "backend/Backend.h"
#include "backend/Connection.h"

// What the files of the client share. A new kind of request is one call of `Send`.
namespace game::Backend {

struct Account {
    std::string InDate;
    std::string Nickname;
    std::string AccessToken;
    int Kind = 0;
};

struct Fault {
    eFailure Failure = eFailure::None;
    double Delay = 0;
    bool IsAnswerLost = false;
};

struct ChartCopy {
    std::string FileId;
    engine::JsonValue Rows;
};

// All that closing forgets.
struct ClientState {
    std::unique_ptr<Connection> Service;
    std::string Folder;
    bool IsInitialized = false;
    Account SignedIn;
    std::string StoredToken;
    std::map<std::string, ChartCopy, std::less<>> Charts;
    int RequestCount = 0;
    std::map<int, Fault> Faults;  // by the count at which they strike
};

ClientState& Client();

// Runs before the asker hears of a success, and may take out of the body what is not for the game.
using OnSuccess = std::function<void(engine::JsonValue& body)>;

// Sends a request in the name of whoever is signed in.
Request Send(std::string name, engine::JsonValue arguments = {}, OnSuccess onSuccess = {});
// For what concerns no account: the answer also comes after signing out.
Request SendOpenly(std::string name, engine::JsonValue arguments = {}, OnSuccess onSuccess = {});
// For what is asked again and again by itself, and so would shift the numbers of `BackendFaults`.
Request Poll(std::string name, engine::JsonValue arguments);
Request Dispatch(BackendRequest request, OnSuccess onSuccess, bool outlivesSession);

void EndSession();  // drops the answers that are still to come for the account
std::string StoredTokenPath();

}  // namespace game::Backend
