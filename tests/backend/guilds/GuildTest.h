#pragma once

#include "backend/BackendTest.h"
#include "backend/ChatClient.h"
#include "backend/Client.h"
#include "backend/Guilds.h"

namespace game {

// Several accounts that are signed in at once, as on several phones.
class GuildTest : public BackendTest {
protected:
    static constexpr char Ranking[] = "rank-guild-kr";
    static constexpr double Week = 7 * 24 * 3600;

    // What is asked from now on is asked by this account, which is made at its first use.
    std::string As(const std::string& name) {
        Backend::Account& signedIn = Backend::Client().SignedIn;
        if (!_accounts.contains(name)) {
            signedIn = {};
            Ask(Backend::SignUp(name, "secret"));
            Ask(Backend::ChangeNickname(name));
            _accounts[name] = signedIn;
        }
        signedIn = _accounts[name];
        return signedIn.InDate;
    }

    // A service without accounts, on the same Monday as the first.
    void StartAnew() {
        Clock::FollowFrames(MakeDateTime(2027, 1, 4));
        Backend::OpenInMemory();
        _accounts.clear();
    }

    std::string Id(const std::string& name) const { return _accounts.at(name).InDate; }

    // An open guild of a master and members, who join in this order. The master asks next.
    std::string Found(const std::string& name, const Lines& people) {
        As(people[0]);
        Ask(Backend::FoundGuild(name, {}, "KR"));
        Ask(Backend::SetGuildOpen(true));
        const std::string guild = Mine()["inDate"].ToText();
        for (std::size_t i = 1; i < people.size(); ++i) {
            As(people[i]);
            Ask(Backend::ApplyToGuild(guild));
        }
        As(people[0]);
        return guild;
    }

    static JsonValue Mine() { return Ask(Backend::GetMyGuild())["guild"]; }

    static Lines Members(const std::string& guild, std::string_view key = "nickname") {
        return Column(Ask(Backend::GetGuildMembers(guild))["rows"], key);
    }

    static std::int64_t Total(int number) {
        return Ask(Backend::GetGuildGoods())["goods"]["totalGoods" + ToText(number) + "Amount"]
            .ToWhole();
    }

    Backend::Request Give(int kind, int amount) {
        return Backend::GiveGuildGoods(ToText(++_gifts), kind, amount, kind == 1 ? Ranking : "");
    }

    static Backend::Request Write(const std::string& key, const JsonValue& value) {
        return Backend::ModifyGuild(JsonValue::Object({{key, value}}));
    }

    static Backend::Request Say(const std::string& guild, const std::string& text) {
        return Backend::Send("chat.send", JsonValue::Object({{"channel", guild}, {"text", text}}));
    }

private:
    std::map<std::string, Backend::Account> _accounts;
    int _gifts = 0;
};

}  // namespace game
