#pragma once

#include <functional>
#include <string>

// What the service tells a running game by itself. The client asks for it every two seconds, which
// `BackendFaults` neither counts nor spoils. Callbacks come on the game's thread, in the order of
// the messages; one that throws is reported, and the others still come.
namespace game::Realtime {

enum class eServerStatus { Online = 0, Offline = 1, Maintenance = 2 };

// Any may be empty. Assigning one replaces the old one, also from inside a callback.
struct Callbacks {
    std::function<void(bool isSuccess, const std::string& reason)> OnAuthorize;
    // After `Disconnect`, and when the connection cannot be made again. A sign-out just ends it.
    std::function<void(const std::string& reason)> OnDisconnect;

    // These reach only those who are connected at the time.
    std::function<void(eServerStatus)> OnServerStatus;  // when it changes
    // Nobody but the operator can make an event.
    std::function<void(const std::string& title, const std::string& content)> OnEvent;
    std::function<void(int repeatType, const std::string& title, const std::string& content,
                       const std::string& author)>
        OnMail;  // 0: it is sent once
    std::function<void(const std::string& title, const std::string& content)> OnNotice;

    // These wait for their receiver's next connection. Several of one kind may come as one.
    std::function<void()> OnGuildApplicant;  // to the master and the vice masters
    std::function<void()> OnGuildApproved;
    std::function<void()> OnGuildRejected;
};

Callbacks& On();

struct Reconnection {
    bool IsOn = true;
    int FirstDelay = 1000;  // in milliseconds; it doubles with each try
    int LongestDelay = 5000;
    int Tries = 1000;  // in a row
};

// For whoever is signed in, in place of an earlier connection.
void Connect(const Reconnection& reconnection = {});
void Disconnect();

}  // namespace game::Realtime
