// Accounts, and the one identity that opens each: a guest's id with its password, or an account of
// another company.

#include "backend/service/Mail.h"
#include "backend/service/Sessions.h"
#include "backend/service/guilds/Members.h"
#include "engine/base/Secrets.h"
#include "engine/base/Text.h"
#include "services/OutsideSignIn.h"

namespace game::service {

using namespace engine;

static constexpr int Guest = 0;
static constexpr std::size_t MostTokenBytes = 4096;

// A guest's id is as secret as the password, so identities are kept as salted hashes too.
static std::string HashIdentity(Call& call, const std::string& identity) {
    if (call.Setting("identitySalt").empty()) call.SetSetting("identitySalt", MakeSecret());
    return HashPassword(identity, call.Setting("identitySalt"));
}

static JsonValue FindAccount(Call& call, std::int64_t kind, const std::string& identity) {
    return call.Db.First(
        "SELECT inDate, salt, passwordHash FROM accounts WHERE kind = ? AND identity = ?",
        {kind, identity});
}

static std::string AddAccount(Call& call, std::int64_t kind, const std::string& identity) {
    const std::string inDate = call.NewInDate();
    call.Db.Run("INSERT INTO accounts (inDate, kind, identity) VALUES (?, ?, ?)",
                {inDate, kind, identity});
    call.NeedsGoodCopy = true;
    return inDate;
}

static JsonValue SignUp(Call& call) {
    const std::string identity = HashIdentity(call, call.Args.Name("id"));
    if (!FindAccount(call, Guest, identity).IsNull()) throw Taken("the id");
    const std::string account = AddAccount(call, Guest, identity), salt = MakeSecret();
    call.Db.Run("UPDATE accounts SET salt = ?, passwordHash = ? WHERE inDate = ?",
                {salt, HashPassword(call.Args.Name("password"), salt), account});
    return OpenSession(call, account, MakeSecret());
}

static JsonValue SignIn(Call& call) {
    const JsonValue account = FindAccount(call, Guest, HashIdentity(call, call.Args.Name("id")));
    const std::string hash = HashPassword(call.Args.Name("password"), account["salt"].ToText());
    if (!IsSameSecret(hash, account["passwordHash"].ToText()))
        throw Forbidden("bad id or password");
    const std::string inDate = account["inDate"].ToText();
    call.Db.Run("UPDATE accounts SET label = ? WHERE inDate = ?",
                {call.Args.Text("label"), inDate});
    return OpenSession(call, inDate, MakeSecret());
}

// There is nobody here to ask whether a token is genuine, so only test identities are accepted.
static std::string OutsideIdentity(Call& call) {
    const std::string token = call.Args.Name("token", MostTokenBytes);
    if (!call.Setup.AcceptsTestIdentities || !token.starts_with(OutsideSignIn::TestToken)) {
        throw Forbidden("the token cannot be verified");
    }
    return HashIdentity(call, token);
}

static std::int64_t OutsideKind(Call& call) { return call.Args.Whole("kind", 1, 2); }

static JsonValue SignInOutside(Call& call) {
    const std::string identity = OutsideIdentity(call);
    std::string account = FindAccount(call, OutsideKind(call), identity)["inDate"].ToText();
    if (account.empty()) account = AddAccount(call, OutsideKind(call), identity);
    return OpenSession(call, account, MakeSecret());
}

static JsonValue LinkOutside(Call& call) {
    const std::string identity = OutsideIdentity(call);
    const JsonValue owner = FindAccount(call, OutsideKind(call), identity);
    if (owner["inDate"].ToText() == call.Player) return {};  // asked again after a lost answer
    if (!owner.IsNull()) throw Taken("the identity");
    if (call.Db.Run("UPDATE accounts SET kind = ?, identity = ?, salt = NULL, passwordHash = NULL "
                    "WHERE inDate = ? AND kind = ?",
                    {OutsideKind(call), identity, call.Player, Guest}) == 0) {
        throw NotNow("only a guest can be linked");
    }
    call.NeedsGoodCopy = true;
    return {};
}

static JsonValue Withdraw(Call& call) {
    VacateSeat(call);
    call.Db.Run("DELETE FROM accounts WHERE inDate = ?", {call.Player});
    call.NeedsGoodCopy = true;
    return {};
}

static JsonValue SetNickname(Call& call) {
    const std::string name = call.Args.Name("nickname");
    if (!IsValidName(name)) throw BadArgument("nickname");
    if (!call.Db
             .First("SELECT 1 FROM accounts WHERE nickname = ? AND inDate != ?",
                    {name, call.Player})
             .IsNull()) {
        throw Taken("the nickname");
    }
    call.Db.Run("UPDATE accounts SET nickname = ? WHERE inDate = ?", {name, call.Player});
    return {};
}

static JsonValue SetCountry(Call& call) {
    call.Db.Run("UPDATE accounts SET country = ? WHERE inDate = ?",
                {call.Args.Text("country"), call.Player});
    return {};
}

static JsonValue SetDeviceToken(Call& call) {
    call.Db.Run("UPDATE accounts SET deviceToken = ? WHERE inDate = ?",
                {call.Args.Text("token", MostTokenBytes), call.Player});
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS accounts (
        inDate TEXT PRIMARY KEY,
        kind INTEGER NOT NULL,
        identity TEXT NOT NULL,
        salt TEXT,
        passwordHash TEXT,
        nickname TEXT UNIQUE,
        label TEXT,
        country TEXT,
        deviceToken TEXT,
        lastLogin TEXT,
        isBlocked INTEGER NOT NULL DEFAULT 0,
        UNIQUE (kind, identity)))",
                         {{"account.signUp", eAccess::Anyone, &SignUp},
                          {"account.signIn", eAccess::Anyone, &SignIn},
                          {"account.signInOutside", eAccess::Anyone, &SignInOutside},
                          {"account.linkOutside", eAccess::Player, &LinkOutside},
                          {"account.withdraw", eAccess::Player, &Withdraw},
                          {"account.setNickname", eAccess::Player, &SetNickname},
                          {"account.setCountry", eAccess::Player, &SetCountry},
                          {"account.setDeviceToken", eAccess::Player, &SetDeviceToken}});

}  // namespace game::service
