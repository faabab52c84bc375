/*
 * Sends named requests to the service and gives each asker a Request that is later delivered or
 * abandoned. Send and SendOpenly pass through Dispatch, which takes the fault planned for that
 * request; Poll goes straight to Carry without one. Carry keeps each request in a shared
 * OpenRequest, which both the connection's callback and a routine that looks every frame try to
 * settle. Two counters tell which requests are still wanted after a sign-out or a closing.
 */
#include "backend/Client.h"

#include <optional>

#include "Prelude.h"
#include "backend/BackendFaults.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"

namespace game::Backend {
namespace {

constexpr double TimeOutSeconds = 10;

// Both stay outside ClientState, because Close replaces that state and a number must not come back
// while old requests still hold it.
int sessionNumber = 0;
int openingNumber = 0;

// A request from its sending to its one answer.
struct OpenRequest {
    Request Answer;
    OnSuccess Succeed;
    std::optional<int> Session;  // with which it ends
    int Opening = openingNumber;
    double SentAt = Time::RealNow();
    double Delay = 0;
    std::optional<BackendReply> Reply;  // has come, and is not yet passed on
    bool IsOver = false;

    // Ends the request, if it is time to.
    void Settle() {
        // The connection's callback and Watch both call this, so whoever comes second must find
        // the request over, or it would be answered twice.
        if (IsOver) return;
        if (Opening != openingNumber || (Session && *Session != sessionNumber)) {
            IsOver = true;
            return Answer.Abandon();
        }
        const double waited = Time::RealNow() - SentAt;
        // With a Delay of 3, a reply that came after 0.2 seconds waits for the first check at 3
        // seconds or later. With a Delay of 12, the time-out at 10 seconds comes first.
        if (Reply && waited >= Delay) return Finish(std::move(*Reply));
        if (waited >= TimeOutSeconds) Finish(MakeFailure(eFailure::Client, "no answer in time"));
    }

    void Finish(BackendReply reply) {
        IsOver = true;
        // Succeed works on the body in place, so what it takes out is also missing from the reply
        // delivered next.
        if (reply.IsSuccess() && Succeed) Succeed(reply.Body);
        Answer.Deliver(std::move(reply));
    }
};

Routine Watch(std::shared_ptr<OpenRequest> request) {
    while (!request->IsOver) {
        co_await NextFrame();
        request->Settle();
    }
}

Fault TakeFault() {
    // Counts first, then removes the fault, so that it strikes once. After 4 requests, Fail(2,
    // ...) is stored under 6 and meets the second request from then.
    const auto fault = Client().Faults.extract(++Client().RequestCount);
    return fault ? fault.mapped() : Fault();
}

}  // namespace

ClientState& Client() {
    // Never destroyed: closing needs the background thread, which may be gone when the process
    // ends.
    static ClientState& state = *new ClientState;
    return state;
}

void Open(std::unique_ptr<Connection> connection, const std::string& folder) {
    Close();
    Client().Service = std::move(connection);
    Client().Folder = folder;
    if (!folder.empty()) Client().StoredToken = ReadFile(StoredTokenPath()).value_or("");
}

void Close() {
    // Replacing the state also destroys the connection. Open requests are not touched here: they
    // find the changed number at their next Settle and are abandoned.
    Client() = {};
    ++openingNumber;
    ++sessionNumber;
}

std::string StoredTokenPath() { return Client().Folder + "/session"; }

int SessionNumber() { return sessionNumber; }

void EndSession() {
    Client().SignedIn = {};
    ++sessionNumber;
}

static Request Carry(BackendRequest request, OnSuccess onSuccess, bool outlivesSession,
                     Fault fault) {
    if (ReadersLanguage) request.Language = ReadersLanguage();
    const auto open = std::make_shared<OpenRequest>();
    open->Succeed = std::move(onSuccess);
    open->Delay = fault.Delay;
    if (!outlivesSession) open->Session = sessionNumber;

    // A planned failure never reaches the service. As with a missing connection, the reply only
    // waits in the request, and Watch passes it on in a later frame.
    if (fault.Failure != eFailure::None) {
        open->Reply = MakeFailure(fault.Failure, "a developer's switch");
    } else if (!Client().Service || !Device::IsNetworkReachable()) {
        open->Reply = MakeFailure(eFailure::Client, "no connection");
    } else {
        Client().Service->Send(std::move(request), [open, fault](BackendReply reply) {
            // The service has carried out the request by now, yet the asker hears only of the
            // time-out.
            if (fault.IsAnswerLost) return;
            open->Reply = std::move(reply);
            open->Settle();
        });
    }
    Routines::Start(Watch(open));
    return open->Answer;
}

Request Dispatch(BackendRequest request, OnSuccess onSuccess, bool outlivesSession) {
    return Carry(std::move(request), std::move(onSuccess), outlivesSession, TakeFault());
}

Request Poll(std::string name, JsonValue arguments) {
    return Carry({std::move(name), Client().SignedIn.AccessToken, std::move(arguments)}, {}, false,
                 {});
}

Request Send(std::string name, JsonValue arguments, OnSuccess onSuccess) {
    return Dispatch({std::move(name), Client().SignedIn.AccessToken, std::move(arguments)},
                    std::move(onSuccess), false);
}

Request SendOpenly(std::string name, JsonValue arguments, OnSuccess onSuccess) {
    return Dispatch({std::move(name), "", std::move(arguments)}, std::move(onSuccess), true);
}

}  // namespace game::Backend

namespace game {

BackendReply MakeFailure(eFailure failure, std::string message) {
    // This moves the message out, so it can serve only one call; every case returns at once.
    const auto reply = [&](int status, const char* code) {
        return BackendReply{status, code, std::move(message), failure, {}};
    };
    switch (failure) {
        case eFailure::Client:
            return reply(408, "RequestFailed");
        case eFailure::Server:
            return reply(500, "ServerError");
        case eFailure::Storage:
            return reply(507, "InsufficientStorage");
        case eFailure::Maintenance:
            return reply(503, "Maintenance");
        case eFailure::TooManyRequests:
            return reply(429, "TooManyRequests");
        case eFailure::BadAccessToken:
            return reply(401, "BadAccessToken");
        default:
            return reply(400, "BadArgument");
    }
}

static Backend::Fault& FaultOf(int number) {
    // Creates the entry if there is none, so Fail and Delay with the same number add up to one
    // fault.
    return Backend::Client().Faults[BackendFaults::RequestCount() + number];
}

void BackendFaults::Fail(int number, eFailure failure) { FaultOf(number).Failure = failure; }
void BackendFaults::Delay(int number, double seconds) { FaultOf(number).Delay = seconds; }
void BackendFaults::LoseAnswer(int number) { FaultOf(number).IsAnswerLost = true; }
void BackendFaults::Clear() { Backend::Client().Faults.clear(); }
int BackendFaults::RequestCount() { return Backend::Client().RequestCount; }

}  // namespace game
