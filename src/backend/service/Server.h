#pragma once

#include <chrono>
#include <map>
#include <memory>
#include <string>

#include "backend/Connection.h"
#include "backend/service/Call.h"
#include "backend/service/ServiceClock.h"

namespace game::service {

// The service: it decides who asks and whether they may, and has the topic carry out the request,
// whole or not at all. For one thread at a time. The first request opens the database.
class Server {
public:
    static constexpr int MostRequestsAMinute = 2000;  // of one player

    explicit Server(Settings settings) : _settings(std::move(settings)) {}
    ~Server();

    BackendReply Handle(const BackendRequest& request, const DeviceTime& device, bool isOperator);

private:
    void Open();
    BackendReply Carry(const BackendRequest& request, const DeviceTime& device, bool isOperator);
    void PutRight(Call& call, const ClockMark& now);
    void CatchUpFor(const Route& route, Call& call, const ClockMark& now);
    bool IsFlooding(const std::string& player, Moment now);
    void Commit(Call& call, const ClockMark& now);
    void RenewGoodCopy() noexcept;

    Settings _settings;
    std::unique_ptr<Database> _database;
    std::map<std::string, std::string> _listedCharts;

    std::chrono::sys_time<std::chrono::minutes> _minute;
    std::map<std::string, int> _requestsInMinute;

    bool _isCopyBehind = false;
    std::chrono::steady_clock::time_point _copiedAt = std::chrono::steady_clock::now();
};

}  // namespace game::service
