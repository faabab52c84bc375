/*
 * Takes each request through one transaction: Handle opens the database if need be, Carry tells
 * the time, checks the caller and runs the topic's handler, and Commit stores the result. Work
 * that a later refusal must not undo, such as putting the time right and catching up, is committed
 * before the handler runs. Handle turns exceptions into replies and rolls back whatever is still
 * open. After commits a good copy of the database is renewed now and then, and its failure does
 * not change the reply.
 */
#include "backend/service/Server.h"

#include <algorithm>
#include <cstdio>
#include <system_error>

#include "backend/service/DatabaseFile.h"
#include "backend/service/PlayedAccounts.h"
#include "backend/service/Seal.h"
#include "backend/service/Sessions.h"
#include "engine/base/DateTime.h"
#include "engine/storage/StorageFaults.h"
#include "engine/storage/StorageNotices.h"

namespace game::service {

static constexpr char ClockSetting[] = "clock";

// On the device's own clock: a run that plays hours in seconds need not copy more often.
static constexpr std::chrono::minutes GoodCopyInterval{10};

// The operator's requests and those of players do not see each other.
static const Route& FindRoute(std::string_view name, bool isOperator) {
    for (const Topic* topic : Topic::All()) {
        for (const Route& route : topic->Routes) {
            if (route.Name == name && isOperator == (route.Access == eAccess::Operator))
                return route;
        }
    }
    throw BadArgument("request");
}

// Runs a player's request on behalf of another account, within the caller's transaction: it
// neither begins nor commits one. Operator routes cannot be reached from here, and the access and
// flood checks of Carry are not repeated.
JsonValue RequestAs(Call& call, const std::string& account, Moment at, std::string_view request,
                    const JsonValue& arguments) {
    Call own{call.Db, call.Setup, call.ListedCharts, Arguments(arguments), at, account};
    own.Language = call.Language;
    return FindRoute(request, false).Handle(own);
}

Server::~Server() {
    if (_isCopyBehind) RenewGoodCopy();
}

void Server::Open() {
    auto database = OpenDatabase(_settings.Folder);
    database->RunScript("PRAGMA foreign_keys = ON; BEGIN");
    for (const Topic* topic : Topic::All()) database->RunScript(topic->Schema);
    Seal::Keep(*database);
    database->RunScript("COMMIT");
    _database = std::move(database);
    RenewGoodCopy();  // phones end the process without a word, often after a short visit
}

static bool IsDiskTrouble(const std::exception& error) {
    if (const auto* failure = dynamic_cast<const DatabaseError*>(&error))
        return failure->Trouble == eTrouble::Disk;
    return dynamic_cast<const std::system_error*>(&error) != nullptr;
}

BackendReply Server::Handle(const BackendRequest& request, const DeviceTime& device,
                            bool isOperator) {
    BackendReply reply;
    try {
        if (!_database) Open();
        reply = Carry(request, device, isOperator);
    } catch (const Refusal& refusal) {
        reply = {refusal.Status, refusal.Code, refusal.Message, eFailure::Other, {}};
    } catch (const std::exception& error) {
        const bool isDisk = IsDiskTrouble(error);
        if (isDisk) engine::StorageNotices::Tell(engine::StorageNotices::WriteFailed);
        reply = MakeFailure(isDisk ? eFailure::Storage : eFailure::Server, error.what());
    }
    // Commit leaves the transaction open when nothing was written, and a refusal may leave one
    // with writes. Either must end here, or the next BEGIN would fail.
    if (_database) _database->RollBack();
    return reply;
}

BackendReply Server::Carry(const BackendRequest& request, const DeviceTime& device,
                           bool isOperator) {
    const Route& route = FindRoute(request.Name, isOperator);
    _database->Run("BEGIN");
    Call call{*_database, _settings, _listedCharts, Arguments(request.Arguments), {}, ""};
    const std::optional<ClockMark> last = ClockMark::Read(call.Setting(ClockSetting));
    const ClockMark now = TellTime(last, device);
    call.Now = now.Told;
    // Only a service time that goes back needs this, and it comes before the topics see any
    // request at the new time.
    if (last && now.Told < last->Told) PutRight(call, now);
    // The operator skips all of this, which is how maintenance can be switched off again. Its Call
    // keeps an empty Player.
    if (!isOperator) {
        if (!call.Setting("maintenance").empty()) {
            return MakeFailure(eFailure::Maintenance, "the service is being maintained");
        }
        // An unknown token gives "", which is refused only on routes for players. Such requests
        // are counted together under the empty name.
        call.Player = OwnerOfAccessToken(call, request.AccessToken);
        if (IsFlooding(call.Player, call.Now)) {
            return MakeFailure(eFailure::TooManyRequests, "too many requests");
        }
        if (route.Access == eAccess::Player && call.Player.empty()) {
            return MakeFailure(eFailure::BadAccessToken, "bad accessToken");
        }
        call.Language = request.Language.empty() ? "en" : request.Language;
        CatchUpFor(route, call, now);
    }
    JsonValue body = route.Handle(call);
    Commit(call, now);
    const int status = body.IsNull() ? 204 : 200;
    return {status, "", "Success", eFailure::None, std::move(body)};
}

// On its own, so that no refusal takes it back.
void Server::PutRight(Call& call, const ClockMark& now) {
    for (const Topic* topic : Topic::All()) {
        if (topic->PutRight) topic->PutRight(call);
    }
    Commit(call, now);
    _database->Run("BEGIN");
}

// Runs the work that is due before this request, so that the handler already sees its results.
void Server::CatchUpFor(const Route& route, Call& call, const ClockMark& now) {
    for (const CatchUp* due : CatchUp::All()) {
        if (std::ranges::count(due->Requests, route.Name) == 0 || !HasVillagers(call)) continue;
        try {
            due->Run(call);
        } catch (const Refusal&) {
            // What is refused to a villager is no reason to refuse the player.
            _database->RollBack();
            _database->Run("BEGIN");
        }
    }
    // Without writes the transaction is still open and goes on to serve the handler; a second
    // BEGIN inside it would fail.
    if (!_database->HasUncommittedWrites()) return;
    Commit(call, now);
    _database->Run("BEGIN");
}

// Counts by whole minutes of the service's time, not over a sliding span: the 2000th request in
// 12:00 passes, the 2001st is refused, and at 12:01 every player starts from 0. Refused requests
// count too.
bool Server::IsFlooding(const std::string& player, Moment now) {
    const auto minute = std::chrono::floor<std::chrono::minutes>(now);
    if (minute != _minute) _requestsInMinute.clear();
    _minute = minute;
    return ++_requestsInMinute[player] > MostRequestsAMinute;
}

// The time is marked only along with other writes, so that reading stays free of them.
void Server::Commit(Call& call, const ClockMark& now) {
    if (!_database->HasUncommittedWrites()) return;
    // Written inside the same transaction, so the stored clock and the changes made at that time
    // are kept or lost together.
    call.SetSetting(ClockSetting, now.ToText());
    engine::StorageFaults::BeforeOperation();
    _database->Run("COMMIT");
    _isCopyBehind = true;
    if (call.NeedsGoodCopy || std::chrono::steady_clock::now() - _copiedAt > GoodCopyInterval) {
        RenewGoodCopy();
    }
}

// The request has been carried out, whatever becomes of the copy.
void Server::RenewGoodCopy() noexcept {
    // Set before the attempt, so that a failing copy is not tried again at every commit.
    // _isCopyBehind then stays true, and the destructor tries once more.
    _copiedAt = std::chrono::steady_clock::now();
    try {
        KeepGoodCopy(*_database, _settings.Folder);
        _isCopyBehind = false;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The database cannot be copied: %s.\n", error.what());
    }
}

}  // namespace game::service
