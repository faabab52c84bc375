#pragma once

#include <memory>

#include "backend/Connection.h"

namespace game {

namespace service {
class Server;
struct Settings;
}  // namespace service

// Leads to the service that runs inside the game, on the background thread.
class EmbeddedConnection : public Connection {
public:
    explicit EmbeddedConnection(service::Settings settings);
    ~EmbeddedConnection() override;  // waits for what has been sent

    void Send(BackendRequest request, Answer answer) override;
    void SendAsOperator(BackendRequest request, Answer answer);

private:
    void Queue(BackendRequest request, Answer answer, bool isOperator);

    std::unique_ptr<service::Server> _server;
};

namespace Backend {
// As `Open`, with the other players that the service plays itself.
void OpenWithVillagers(const std::string& folder);
}  // namespace Backend

}  // namespace game
