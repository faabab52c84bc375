#pragma once

#include <functional>
#include <memory>
#include <string>

#include "backend/BackendReply.h"

namespace game {

struct BackendRequest {
    std::string Name;         // "rows.update"
    std::string AccessToken;  // "" before signing in; nothing else says who asks
    engine::JsonValue Arguments;
    std::string Language{};  // the reader's: "en"
};

// The way to a service. It is all that a hosted server must replace.
class Connection {
public:
    using Answer = std::function<void(BackendReply)>;

    virtual ~Connection() = default;

    // Requests are carried out in the order of sending. `answer` is called on the game's thread in
    // a later frame, at most once.
    virtual void Send(BackendRequest request, Answer answer) = 0;
};

namespace Backend {
// The token that signs in again is kept in the folder, or in memory when that is "".
void Open(std::unique_ptr<Connection> connection, const std::string& folder);
// Tells the language that requests carry. Whoever knows the texts sets it.
inline std::string (*ReadersLanguage)() = nullptr;
}  // namespace Backend

}  // namespace game
