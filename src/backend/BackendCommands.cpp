// The words of `--do` that spoil requests and storage, and those of the service's operator.

#include "Prelude.h"
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "engine/base/Errors.h"
#include "engine/base/Numbers.h"
#include "engine/dev/Commands.h"
#include "engine/storage/StorageFaults.h"

namespace game {

using Words = Commands::Words;

static constexpr double LateSeconds = 5;

static int ToCount(const std::string& word) {
    const int count = Truncate<int>(Commands::ToNumber(word));
    if (count < 1) throw DataError(word + " is less than 1");
    return count;
}

// True for the first of the two words.
static bool Choose(const std::string& word, const std::string& yes, const std::string& no) {
    if (word != yes && word != no) throw DataError(word + " is neither " + yes + " nor " + no);
    return word == yes;
}

static Routine Fail(Words words) {
    static const std::map<std::string, eFailure> classes = {{"client", eFailure::Client},
                                                            {"server", eFailure::Server},
                                                            {"storage", eFailure::Storage},
                                                            {"maintenance", eFailure::Maintenance},
                                                            {"toomany", eFailure::TooManyRequests},
                                                            {"token", eFailure::BadAccessToken},
                                                            {"other", eFailure::Other}};
    const int number = ToCount(words[0]);
    if (words[1] == "late") {
        BackendFaults::Delay(number, LateSeconds);
    } else if (words[1] == "never") {
        BackendFaults::LoseAnswer(number);
    } else if (classes.contains(words[1])) {
        BackendFaults::Fail(number, classes.at(words[1]));
    } else {
        throw DataError(words[1] + " is no class of failure");
    }
    co_return;
}

static Routine FailStorage(Words words) {
    const bool isFatal = Choose(words[1], "exit", "error");
    (isFatal ? StorageFaults::EndProcess : StorageFaults::Fail)(ToCount(words[0]));
    co_return;
}

static Routine Expect(Backend::Request request) {
    const BackendReply reply = co_await request;
    if (!reply.IsSuccess()) throw DataError(reply.Message);
}

// From the second word on: KIND COUNT [KEY].
static std::vector<Operator::Item> ItemsOf(const Words& words) {
    return {{words[1], ToCount(words[2]), words.size() > 3 ? words[3] : ""}};
}

static Routine AddCoupon(Words words) {
    return Expect(Operator::AddCoupon(words[0], ItemsOf(words)));
}

static Routine SendMail(Words words) {
    return Expect(Operator::SendMail(words[0], words[0], ItemsOf(words)));
}

static Routine PostNotice(Words words) { return Expect(Operator::PostNotice(words[0], words[1])); }

static Routine SetMaintenance(Words words) {
    return Expect(Operator::SetMaintenance(Choose(words[0], "on", "off")));
}

static Routine SetVersion(Words words) {
    return Expect(Operator::SetLatestVersion(words[0], Choose(words[1], "needed", "offered")));
}

static Routine SendRealtime(Words words) {
    return Expect(Operator::SendRealtime(words[0], words.size() > 1 ? words[1] : ""));
}

static Routine BanFromChat(Words words) {
    return Expect(Operator::BanFromChat(Backend::UserInDate(), ToCount(words[0])));
}

static const bool areAdded[] = {
    Commands::Add(
        "fail N CLASS",
        "request N from now fails: client, server, storage, maintenance, toomany, token, other; or "
        "is answered late, or never",
        &Fail),
    Commands::Add("failstorage N error|exit", "storage operation N from now fails or ends the run",
                  &FailStorage),
    Commands::Add("coupon CODE KIND COUNT [KEY]", "issues a coupon", &AddCoupon),
    Commands::Add("mail TITLE KIND COUNT [KEY]", "sends every player a mail", &SendMail),
    Commands::Add("notice TITLE TEXT", "posts a notice", &PostNotice),
    Commands::Add("realtime KIND [TITLE]",
                  "tells running games: offline, applicant, approved, rejected; or event with the "
                  "title exit, quit_NICKNAME or spec_TABLE",
                  &SendRealtime),
    Commands::Add("chatban SECONDS", "bans the player from the chat", &BanFromChat),
    Commands::Add("maintenance on|off", "closes or opens the service", &SetMaintenance),
    Commands::Add("version NUMBER offered|needed", "announces the latest version", &SetVersion)};

}  // namespace game
