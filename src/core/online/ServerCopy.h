#pragma once

#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "Prelude.h"
#include "backend/Backend.h"
#include "core/online/BaseServerData.h"

namespace game {

// One thing that the service has, as it last told it. All who ask while a request is under way
// share its answer; whoever needs a newer one meanwhile shares the next request.
template <class Data>
class ServerCopy : public Object {
public:
    using Answer = std::function<void(const Data*)>;
    using Send = std::function<Backend::Request()>;
    using Reader = std::function<std::optional<Data>(const BackendReply&)>;

    ServerCopy(Send send, Reader read) : _send(std::move(send)), _read(std::move(read)) {}

    const Data* Get() const { return _data ? &*_data : nullptr; }
    Data* Get() { return _data ? &*_data : nullptr; }
    void Set(std::optional<Data> data) {
        _data = std::move(data);
        _timer.ResetTimer();
    }
    void Expire() { _timer.ModifyForceRefresh(); }

    // Answers once: at once while the copy is fresh, and with null when it cannot be read. What was
    // known before then stays, and is no longer fresh.
    void Load(bool isForce, Answer answer) {
        if (!isForce && _data && !_timer.IsRefresh()) return answer(Get());
        (isForce && _isAsking ? _later : _waiting).push_back(std::move(answer));
        if (!std::exchange(_isAsking, true)) Routines::Start(Ask(), {this, eSpan::Existence});
    }

private:
    Routine Ask() {
        for (bool isAskedAgain = true; isAskedAgain;) {
            const BackendReply reply = co_await _send();
            std::optional<Data> data = _read(reply);
            const bool isRead = data.has_value();
            isRead ? Set(std::move(data)) : Expire();
            const std::vector<Answer> asked = std::exchange(_waiting, std::exchange(_later, {}));
            // An answer that loads once more starts a routine of its own, unless this one goes on.
            isAskedAgain = _isAsking = !_waiting.empty();
            const Ref<ServerCopy> self = this;
            for (const Answer& answer : asked) {
                Guard([&] { answer(isRead ? Get() : nullptr); });
                if (!self) co_return;  // an answer has ended it
            }
        }
    }

    Send _send;
    Reader _read;
    std::optional<Data> _data;
    BaseServerData _timer;
    std::vector<Answer> _waiting;
    std::vector<Answer> _later;
    bool _isAsking = false;
};

}  // namespace game
