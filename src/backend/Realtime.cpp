/*
 * Keeps a connection alive by asking again and again. The routine Listen sends what Listener::Ask
 * makes and gives the reply to Take, which calls the callbacks and returns the pause before the
 * next question, or nothing when it is over. The first success turns "connect" questions into
 * "listen" ones. Connect allows one routine at a time, and a change of session ends the loop.
 */
#include "backend/Realtime.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "Prelude.h"
#include "backend/Client.h"
#include "engine/base/Errors.h"

namespace game::Realtime {
namespace {

constexpr double ListenSeconds = 2;

int listening = 0;  // the routine

// Outlasts a connection, so that a pause does not repeat what has arrived just before it.
struct {
    // Session numbers begin at 0, so this matches none and the first Connect sets both fields.
    int Session = -1;
    std::int64_t Id = 0;
} lastHeard;

// It calls a copy, since a callback may replace itself.
template <class Callback, class... Values>
void Tell(Callback callback, const Values&... values) {
    if (callback) Guard([&] { callback(values...); });
}

class Listener {
public:
    explicit Listener(const Reconnection& reconnection) : _reconnection(reconnection) {}

    bool IsOfThisSession() const { return _session == Backend::SessionNumber(); }

    Backend::Request Ask() const {
        if (!_since) return Backend::Poll("realtime.connect", {});
        return Backend::Poll("realtime.listen",
                             JsonValue::Object({{"since", *_since}, {"heard", lastHeard.Id}}));
    }

    // Answers the seconds until it asks again; none when the connection is over.
    std::optional<double> Take(const BackendReply& reply) {
        if (!reply.IsSuccess()) return TakeFailure(reply);
        // Makes Tries a limit on failures in a row, not on all failures of a connection.
        _failures = 0;
        if (!_since) {
            // Set once and kept through later failures, so OnAuthorize reports success once for
            // each Connect.
            _since = reply.Body["since"].ToWhole();
            Tell(On().OnAuthorize, true, reply.Message);
        }
        // Reads and clears the mark together, so Online is told only after Maintenance was.
        if (std::exchange(_isInMaintenance, false))
            Tell(On().OnServerStatus, eServerStatus::Online);
        for (const JsonValue& message : reply.Body["rows"].Elements()) Deliver(message);
        // The next question tells the service what has arrived.
        return reply.Body["rows"].Size() > 0 ? 0 : ListenSeconds;
    }

private:
    std::optional<double> TakeFailure(const BackendReply& reply) {
        if (reply.Failure == eFailure::Maintenance) {
            // Told once, however long it lasts. Maintenance does not raise _failures, so waiting
            // for its end never uses up the tries.
            if (!std::exchange(_isInMaintenance, true))
                Tell(On().OnServerStatus, eServerStatus::Maintenance);
            return ListenSeconds;
        }
        const bool isRefused = reply.Failure == eFailure::BadAccessToken;
        if (!isRefused && _reconnection.IsOn && _failures < _reconnection.Tries) {
            // With the default delays, failures in a row give 1, 2 and 4 seconds, then 5 each
            // time, since 8000 is cut to 5000. The limit of 30 keeps the doubling from growing
            // without end.
            const double delay = std::ldexp(_reconnection.FirstDelay, std::min(_failures++, 30));
            return std::min<double>(delay, _reconnection.LongestDelay) / 1000;
        }
        if (_since) {
            Tell(On().OnDisconnect, reply.Message);
        } else {
            Tell(On().OnAuthorize, false, reply.Message);
        }
        return std::nullopt;
    }

    static void Deliver(const JsonValue& message) {
        // Noted before the callbacks run, so a message whose callback throws, or whose kind is
        // unknown here, still counts as heard.
        lastHeard.Id = message["id"].ToWhole();
        const std::string kind = message["kind"].ToText(), title = message["title"].ToText(),
                          content = message["content"].ToText();
        if (kind == "event") Tell(On().OnEvent, title, content);
        if (kind == "offline") Tell(On().OnServerStatus, eServerStatus::Offline);
        if (kind == "mail") Tell(On().OnMail, 0, title, content, std::string("operator"));
        if (kind == "notice") Tell(On().OnNotice, title, content);
        if (kind == "applicant") Tell(On().OnGuildApplicant);
        if (kind == "approved") Tell(On().OnGuildApproved);
        if (kind == "rejected") Tell(On().OnGuildRejected);
    }

    Reconnection _reconnection;
    int _session = Backend::SessionNumber();
    std::optional<std::int64_t> _since;  // the service's last message when it let us in
    int _failures = 0;
    bool _isInMaintenance = false;
};

// The listener is taken by value, because the routine outlives the call of Connect that made it.
Routine Listen(Listener listener) {
    while (listener.IsOfThisSession()) {
        const Backend::Request request = listener.Ask();
        const BackendReply reply = co_await request;
        const std::optional<double> pause = listener.Take(reply);
        if (!pause) co_return;
        co_await RealSeconds(*pause);
    }
}

}  // namespace

Callbacks& On() {
    static Callbacks callbacks;
    return callbacks;
}

void Connect(const Reconnection& reconnection) {
    Routines::Stop(listening);
    // Connecting again within a session keeps the last id; a new session starts from 0.
    if (lastHeard.Session != Backend::SessionNumber()) lastHeard = {Backend::SessionNumber(), 0};
    listening = Routines::Start(Listen(Listener(reconnection)));
}

void Disconnect() {
    // A connection that ended by itself has already told its end, so nothing is told again.
    if (!Routines::IsRunning(listening)) return;
    // The number is cleared before the callback runs, so a callback that connects again keeps its
    // new routine.
    Routines::Stop(std::exchange(listening, 0));
    Tell(On().OnDisconnect, std::string("the game has disconnected"));
}

}  // namespace game::Realtime
