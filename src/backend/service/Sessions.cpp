// Tokens, of which only hashes are kept. They do not end with time, since the game is left running
// for days.

#include "backend/service/Sessions.h"

#include "engine/base/Codecs.h"
#include "engine/base/Secrets.h"

namespace game::service {

using engine::Sha256;

// More than one, so that requests that are under way outlive a new sign-in.
static constexpr int SessionsOfOneAccount = 4;

JsonValue OpenSession(Call& call, const std::string& account, const std::string& refreshToken) {
    const JsonValue row =
        call.Db.First("SELECT nickname, kind, isBlocked FROM accounts WHERE inDate = ?", {account});
    if (row["isBlocked"].ToWhole() != 0) throw Refusal{403, "Blocked", "the account is blocked"};

    const std::string accessToken = engine::MakeSecret();
    call.Db.Run("INSERT INTO sessions (owner, accessHash, refreshHash) VALUES (?, ?, ?)",
                {account, Sha256(accessToken), Sha256(refreshToken)});
    call.Db.Run(
        "DELETE FROM sessions WHERE id IN "
        "(SELECT id FROM sessions WHERE owner = ? ORDER BY id DESC LIMIT -1 OFFSET ?)",
        {account, SessionsOfOneAccount});
    call.Db.Run("UPDATE accounts SET lastLogin = ? WHERE inDate = ?",
                {ToInDate(call.Now), account});
    return JsonValue::Object({{"inDate", account},
                              {"nickname", row["nickname"].ToText()},
                              {"kind", row["kind"]},
                              {"accessToken", accessToken},
                              {"refreshToken", refreshToken}});
}

void EndSessions(Call& call, const std::string& account) {
    call.Db.Run("DELETE FROM sessions WHERE owner = ?", {account});
}

std::string OwnerOfAccessToken(Call& call, const std::string& token) {
    return call.Db
        .First("SELECT owner FROM sessions WHERE accessHash = ?", {Sha256(token)})["owner"]
        .ToText();
}

static JsonValue SignInWithToken(Call& call) {
    const std::string token = call.Args.Text("refreshToken");
    const JsonValue session =
        call.Db.First("SELECT owner FROM sessions WHERE refreshHash = ?", {Sha256(token)});
    if (session.IsNull()) throw Forbidden("bad refreshToken");
    return OpenSession(call, session["owner"].ToText(), token);
}

// Whoever is not signed in any more has what was asked for.
static JsonValue SignOut(Call& call) {
    EndSessions(call, call.Player);
    return {};
}

// The refresh tokens stay, so that the player learns why signing in fails.
static JsonValue SetBlocked(Call& call) {
    const std::string account = call.Args.Name("owner");
    if (call.Db.Run("UPDATE accounts SET isBlocked = ? WHERE inDate = ?",
                    {call.Args.Flag("isBlocked") ? 1 : 0, account}) == 0) {
        throw NotFound("account");
    }
    if (call.Args.Flag("isBlocked")) {
        call.Db.Run("UPDATE sessions SET accessHash = NULL WHERE owner = ?", {account});
    }
    return {};
}

static const Topic topic(R"(
    CREATE TABLE IF NOT EXISTS sessions (
        id INTEGER PRIMARY KEY,
        owner TEXT NOT NULL REFERENCES accounts ON DELETE CASCADE,
        accessHash TEXT UNIQUE,
        refreshHash TEXT NOT NULL))",
                         {{"account.signInWithToken", eAccess::Anyone, &SignInWithToken},
                          {"account.refreshToken", eAccess::Anyone, &SignInWithToken},
                          {"account.signOut", eAccess::Anyone, &SignOut},
                          {"account.setBlocked", eAccess::Operator, &SetBlocked}});

}  // namespace game::service
