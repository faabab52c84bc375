// Requests about the account, and what the client remembers of their answers.

#include "Prelude.h"
#include "backend/AccountKind.h"
#include "backend/Client.h"
#include "engine/base/Background.h"
#include "engine/base/Files.h"

namespace game::Backend {

static void StoreToken(const std::string& token) {
    if (token == Client().StoredToken) return;
    Client().StoredToken = token;
    if (Client().Folder.empty()) return;
    Background::Run(
        [token, path = StoredTokenPath()] { WriteFile(path, token, eReaders::UserOnly); });
}

// The tokens go no further than here, so that no log can show them.
static void BeginSession(JsonValue& body) {
    const std::string inDate = body["inDate"].ToText();
    if (IsSignedIn() && inDate != UserInDate()) EndSession();
    Client().SignedIn = {inDate, body["nickname"].ToText(), body["accessToken"].ToText(),
                         static_cast<int>(body["kind"].ToWhole())};
    StoreToken(body["refreshToken"].ToText());
    body = {};
}

static void ForgetAccount() {
    EndSession();
    StoreToken("");
}

static JsonValue StoredToken() {
    return JsonValue::Object({{"refreshToken", Client().StoredToken}});
}

Request SignUp(const std::string& id, const std::string& password) {
    return Send("account.signUp", JsonValue::Object({{"id", id}, {"password", password}}),
                &BeginSession);
}

Request SignIn(const std::string& id, const std::string& password, const std::string& label) {
    return Send("account.signIn",
                JsonValue::Object({{"id", id}, {"password", password}, {"label", label}}),
                &BeginSession);
}

Request SignInWithToken() { return Send("account.signInWithToken", StoredToken(), &BeginSession); }

Request RefreshToken() { return Send("account.refreshToken", StoredToken(), &BeginSession); }

Request SignInOutside(const std::string& token, int kind) {
    return Send("account.signInOutside", JsonValue::Object({{"token", token}, {"kind", kind}}),
                &BeginSession);
}

Request LinkOutside(const std::string& token, int kind) {
    return Send("account.linkOutside", JsonValue::Object({{"token", token}, {"kind", kind}}),
                [kind](JsonValue&) { Client().SignedIn.Kind = kind; });
}

Request SignOut() {
    const Request request =
        Dispatch({"account.signOut", Client().SignedIn.AccessToken, {}}, {}, true);
    ForgetAccount();
    return request;
}

Request Withdraw() {
    return Send("account.withdraw", {}, [](JsonValue&) { ForgetAccount(); });
}

Request ChangeNickname(const std::string& nickname) {
    return Send("account.setNickname", JsonValue::Object({{"nickname", nickname}}),
                [nickname](JsonValue&) { Client().SignedIn.Nickname = nickname; });
}

Request SetCountry(const std::string& country) {
    return Send("account.setCountry", JsonValue::Object({{"country", country}}));
}

Request PutDeviceToken(const std::string& token) {
    return Send("account.setDeviceToken", JsonValue::Object({{"token", token}}));
}

Request DeleteDeviceToken() { return PutDeviceToken(""); }

bool IsSignedIn() { return !UserInDate().empty(); }
int AccountKind() { return Client().SignedIn.Kind; }
const std::string& Nickname() { return Client().SignedIn.Nickname; }
const std::string& UserInDate() { return Client().SignedIn.InDate; }

}  // namespace game::Backend
