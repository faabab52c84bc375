/*
 * Checks guild chat and realtime notices as several players on one service would receive them.
 * Handlers write each callback down as a short text, and Hear lets time run and then returns and
 * clears those texts, so every check sees only what is new. Requests go out for the account chosen
 * last, which is why the helpers choose one before they act and leave it chosen for the calls that
 * follow.
 */
#include "backend/Realtime.h"
#include "backend/guilds/GuildTest.h"

namespace game {
namespace {

// One player's chat, which writes down what it hears.
struct ChatEar : ChatHandler {
    void OnJoinChannel(const ChatChannel& channel) override {
        // Kept because Send needs the channel later.
        Channel = channel;
        Heard.push_back("joined");
    }
    void OnLeaveChannel(const ChatChannel&) override { Heard.push_back("left"); }
    void OnJoinChannelPlayer(const ChatChannelId&, const ChatPlayer& player) override {
        Heard.push_back("+" + player.Name);
    }
    void OnLeaveChannelPlayer(const ChatChannelId&, const ChatPlayer& player) override {
        Heard.push_back("-" + player.Name);
    }
    void OnChatMessage(const ChatMessage& message) override {
        Last = message.Text;
        // Only the text after the last tag is noted. Without any ">" rfind returns npos, and npos
        // + 1 is 0, so the whole text is taken.
        Heard.push_back(message.Sender + ": " + Last.substr(Last.rfind('>') + 1));
    }
    void OnSuccess(eChatAction) override { Heard.push_back("connected"); }
    void OnError(const ChatError& error) override {
        Heard.push_back(error.BanSeconds ? "ban " + ToText(error.BanSeconds)
                                         : ToText(error.Reply.StatusCode));
        // An error ends this player's chat. Hear looks at the pointer in every round for that
        // reason, and a new Join is needed before the next Send.
        Client.reset();
    }

    std::unique_ptr<ChatClient> Client;
    ChatChannel Channel;
    Lines Heard;
    std::string Last;
};

class GuildChat : public GuildTest {
protected:
    // Replaces any client the player had before, so it also serves to come back after an error.
    Lines Join(const std::string& name) {
        As(name);
        Ears[name].Client = std::make_unique<ChatClient>("default", Ears[name], "en");
        Ears[name].Client->JoinGuildChannel();
        return Hear(name);
    }

    // Needs a successful Join first. The answer includes the player's own line as it comes back.
    Lines Send(const std::string& name, const std::string& text) {
        As(name);
        Ears[name].Client->Send(Ears[name].Channel, text);
        return Hear(name);
    }

    Lines Hear(const std::string& name) {
        As(name);
        // 15 rounds of 0.1 seconds give the client 1.5 seconds to ask and be answered.
        for (int i = 0; i < 15 && Ears[name].Client; ++i) {
            Run(0.1);
            Ears[name].Client->Update();
        }
        return std::exchange(Ears[name].Heard, {});
    }

    // A map keeps its elements in place, so the handler given to a ChatClient stays valid as more
    // players are added.
    std::map<std::string, ChatEar> Ears;
};

TEST_F(GuildChat, MembersHearEachOtherUnderTheirTrueNames) {
    const std::string guild = Found("Toast", {"Ann"});
    EXPECT_EQ(Join("Ann"), (Lines{"connected", "joined"}));
    // Bob connects but is not in the guild yet. He is still the one who asks when he applies on
    // the next line.
    EXPECT_EQ(Join("Bob"), (Lines{"connected", "403"}));
    Ask(Backend::ApplyToGuild(guild));
    Join("Bob");
    EXPECT_EQ(Ears["Bob"].Channel.Players.size(), 2u);
    EXPECT_EQ(Hear("Ann"), (Lines{"+Bob", "Bob: Bob sits down at the breakfast table. Welcome!"}));
    EXPECT_TRUE(Ears["Ann"].Last.starts_with("<system><event=refresh_guild_ui>Bob"));

    // The tags claim that Ann wrote this. The service puts Bob's own inDate and the real time in
    // their place and leaves the rest of the text.
    EXPECT_EQ(Send("Bob", "<indate=" + Id("Ann") + "><write_date=never><system>Hi"),
              Lines{"Bob: Hi"});
    Device::SetNetworkReachable(false);
    // Being offline is no error for the chat: nothing is reported, and the missed line arrives
    // afterwards.
    EXPECT_EQ(Hear("Ann"), Lines());
    Device::SetNetworkReachable(true);
    EXPECT_EQ(Hear("Ann"), Lines{"Bob: Hi"});
    EXPECT_TRUE(
        Ears["Ann"].Last.starts_with("<indate=" + Id("Bob") + "><write_date=2027-01-04 09:00"));
    EXPECT_TRUE(Ears["Ann"].Last.ends_with("><system>Hi"));

    As("Bob");
    Ears["Bob"].Client->LeaveGuildChannel();
    EXPECT_EQ(Hear("Bob"), Lines{"left"});
    EXPECT_EQ(Hear("Ann"), Lines{"-Bob"});
}

TEST_F(GuildChat, WhoeverLosesTheSeatHearsTheLineAboutItAndNoMore) {
    const std::string guild = Found("Toast", {"Ann", "Bob", "Cid", "Dot"});
    for (const char* name : {"Ann", "Bob", "Cid", "Dot"}) Join(name);
    As("Ann");
    Ask(Say(guild, "Before"));
    Ask(Backend::ExpelMember(Id("Bob")));
    Ask(Say(guild, "Secret"));
    // Bob still gets what was said before he was expelled, but not "Secret". He has not "left"
    // yet, as the line about him is still to come.
    EXPECT_EQ(Hear("Bob"), Lines{"Ann: Before"});
    Send("Ann", "<system><event=refresh_guild_ui>Bob is out");
    EXPECT_EQ(Hear("Bob"), (Lines{"Ann: Bob is out", "left"}));

    // Empties Cid's list and also makes him the one who leaves the guild next.
    Hear("Cid");
    Ask(Backend::LeaveGuild());
    EXPECT_EQ(Status(Say(guild, "Bye")), 403);
    // One line about his own leaving is still allowed, and with it his chat ends; a second is
    // refused.
    EXPECT_EQ(Send("Cid", "<system>Cid has left"), (Lines{"Cid: Cid has left", "left"}));
    EXPECT_EQ(Status(Say(guild, "<system>Again")), 403);
    EXPECT_EQ(Hear("Ann"), (Lines{"-Cid", "Cid: Cid has left"}));

    Hear("Dot");
    As("Ann");
    Ask(Backend::ExpelMember(Id("Dot")));
    // No line about Dot is ever sent, so after a while the channel closes without one.
    Clock::Skip(15);
    EXPECT_EQ(Hear("Dot"), Lines{"left"});
}

TEST_F(GuildChat, LinesAreBoundedAndABanTellsItsSeconds) {
    const std::string guild = Found("Toast", {"Ann"});
    // An empty line, a line break that could pass for another speaker's line, and 121 characters,
    // one too many.
    for (const std::string& bad : Lines{"", "a\nBob: b", std::string(121, 'a')})
        EXPECT_EQ(Status(Say(guild, bad)), 400) << bad;
    for (int i = 1; i <= 52; ++i) Ask(Say(guild, ToText(i)));
    Join("Ann");
    ASSERT_EQ(Ears["Ann"].Channel.Messages.size(), 50u);
    // Of 52 lines the newest 50 are handed over, so the first is number 3.
    EXPECT_TRUE(Ears["Ann"].Channel.Messages[0].Text.ends_with(">3"));

    Ask(Operator::BanFromChat(Id("Ann"), 60));
    EXPECT_EQ(Send("Ann", "Hi"), Lines{"ban 60"});
    // The ban ends exactly after its 60 seconds.
    Clock::Skip(60);
    Ask(Say(guild, "Hi"));
}

class RealtimeMessages : public GuildTest {
protected:
    RealtimeMessages() {
        Realtime::Callbacks& on = Realtime::On();
        on.OnAuthorize = [this](bool isIn, auto) { Heard.push_back(isIn ? "in" : "refused"); };
        on.OnDisconnect = [this](auto) { Heard.push_back("out"); };
        on.OnServerStatus = [this](auto status) { Heard.push_back(ToText(int(status))); };
        on.OnEvent = [this](auto title, auto) { Heard.push_back(title); };
        on.OnGuildApplicant = [this] { Heard.push_back("applicant"); };
        on.OnGuildApproved = [this] { Heard.push_back("approved"); };
        on.OnGuildRejected = [this] { Heard.push_back("rejected"); };
    }
    // The callbacks hold this fixture's address and Realtime::On() outlives it, so they have to be
    // cleared.
    ~RealtimeMessages() override { Realtime::On() = {}; }

    Lines Hear(double seconds = 2.5) {
        Run(seconds);
        return std::exchange(Heard, {});
    }

    // Each visit is a session of its own, as after a start of the game.
    Lines Visit(const std::string& name) {
        Backend::EndSession();
        As(name);
        Realtime::Connect();
        return Hear();
    }

    Lines Heard;
};

TEST_F(RealtimeMessages, GuildNewsWaitForWhomTheyConcernAndComeOnce) {
    const std::string guild = Found("Toast", {"Ann", "Bob"});
    Ask(Backend::SetGuildOpen(false));
    for (const char* name : {"Cid", "Dot"}) {
        As(name);
        Ask(Backend::ApplyToGuild(guild));
    }
    // Bob is an ordinary member, so the applicants are not announced to him.
    EXPECT_EQ(Visit("Bob"), Lines{"in"});
    // Two have applied, but the master hears of it once. Ann stays signed in and decides next.
    EXPECT_EQ(Visit("Ann"), (Lines{"in", "applicant"}));
    Ask(Backend::ApproveApplicant(Id("Cid")));
    Ask(Backend::RejectApplicant(Id("Dot")));
    EXPECT_EQ(Visit("Dot"), (Lines{"in", "rejected"}));
    EXPECT_EQ(Visit("Cid"), (Lines{"in", "approved"}));
    // News that was delivered does not come again in a later session.
    EXPECT_EQ(Visit("Cid"), Lines{"in"});
}

TEST_F(RealtimeMessages, EventsAreTheOperatorsAndOutlastOnlyAShortLossOfConnection) {
    Realtime::Connect();
    // Nobody is signed in yet.
    EXPECT_EQ(Hear(), Lines{"refused"});
    Ask(Operator::SendRealtime("event", "old"));
    // An event sent before Ann's session began is not delivered to her.
    EXPECT_EQ(Visit("Ann"), Lines{"in"});
    const JsonValue forged = Json(R"({"kind":"event","title":"exit","content":""})");
    EXPECT_EQ(Status(Backend::Send("realtime.send", forged)), 400);

    Device::SetNetworkReachable(false);
    Ask(Operator::SendRealtime("event", "new"));
    // The loss stays silent for these 20 seconds, and the event sent meanwhile arrives after the
    // connection is back.
    EXPECT_EQ(Hear(20), Lines());
    Device::SetNetworkReachable(true);
    EXPECT_EQ(Hear(5.5), Lines{"new"});

    Ask(Operator::SetMaintenance(true));
    EXPECT_EQ(Hear(5), Lines{"2"});
    Ask(Operator::SetMaintenance(false));
    EXPECT_EQ(Hear(), Lines{"0"});

    // With just two tries the same loss of network is reported as "out" within 6 seconds.
    Realtime::Connect({.Tries = 2});
    EXPECT_EQ(Hear(), Lines{"in"});
    Device::SetNetworkReachable(false);
    EXPECT_EQ(Hear(6), Lines{"out"});
}

}  // namespace
}  // namespace game
