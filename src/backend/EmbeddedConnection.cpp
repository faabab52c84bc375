/*
 * Runs the service inside the game's process. Both ways of sending end in Queue, which has the
 * server handle the request in the background and then passes the reply to the asker's callback.
 * The functions at the end build the settings and the connection, and hand them to the general
 * Backend::Open.
 */
#include "backend/EmbeddedConnection.h"

#include "Prelude.h"
#include "backend/Backend.h"
#include "backend/service/Server.h"
#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/device/Folders.h"

namespace game {

EmbeddedConnection::EmbeddedConnection(service::Settings settings)
    : _server(std::make_unique<service::Server>(std::move(settings))) {}

// Queued work holds a plain pointer to the server, so it must be done before _server is destroyed,
// which happens after this body.
EmbeddedConnection::~EmbeddedConnection() { Background::Finish(); }

void EmbeddedConnection::Send(BackendRequest request, Answer answer) {
    Queue(std::move(request), std::move(answer), false);
}

void EmbeddedConnection::SendAsOperator(BackendRequest request, Answer answer) {
    Queue(std::move(request), std::move(answer), true);
}

// The clock is read here, so that the answer does not depend on when the thread gets to it.
void EmbeddedConnection::Queue(BackendRequest request, Answer answer, bool isOperator) {
    // Shared by the two steps: the first fills it, the second moves it out.
    const auto reply = std::make_shared<BackendReply>();
    Background::Run(
        [server = _server.get(), request = std::move(request), now = service::DeviceTime::Now(),
         isOperator, reply] { *reply = server->Handle(request, now, isOperator); },
        [answer = std::move(answer), reply] { answer(std::move(*reply)); });
}

static void OpenEmbedded(const std::string& folder, const std::string& assets,
                         bool hasVillagers = false) {
    // Backend::Open closes too, but only after its argument, the new server, has been built.
    // Closing here ends the old server first, so that the two never exist together.
    Backend::Close();
    const service::Settings settings{folder, assets.empty() ? Folders::Assets() : assets,
                                     Build::Version, Build::IsDeveloper, hasVillagers};
    Backend::Open(std::make_unique<EmbeddedConnection>(settings), folder);
}

void Backend::Open(const std::string& folder) { OpenEmbedded(folder, ""); }
void Backend::OpenWithVillagers(const std::string& folder) { OpenEmbedded(folder, "", true); }
void Backend::OpenInMemory(const std::string& assets) { OpenEmbedded("", assets); }

}  // namespace game
