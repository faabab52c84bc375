#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/Backend.h"

namespace game {

struct ChatPlayer {
    std::string Name;
    std::string Avatar;
};

enum class eChatMessage { System = 0, Normal = 1 };

// A line in one of two forms. Their tags can be trusted; what follows them was typed by a player,
// and must be escaped before it meets markup.
//   <indate=PLAYER><write_date=2027-01-04 09:00:00>TEXT    in the server's time
//   <system>TEXT   or   <system><event=refresh_guild_ui>TEXT
struct ChatMessage {
    std::string Group;
    std::string Sender;                        // the present nickname
    std::uint64_t Index = 0;                   // grows, with gaps
    eChatMessage Kind = eChatMessage::Normal;  // of both forms; the embedded service sends no other
    std::string Text;
};

struct ChatChannelId {
    std::string Group;  // "guild"
    std::string Name;   // the guild's in-date
    std::uint64_t Number = 0;
};

struct ChatChannel : ChatChannelId {
    std::map<std::string, ChatPlayer> Players;  // who is there, by name; we are too
    std::vector<ChatMessage> Messages;          // the latest at the time of joining, oldest first
};

enum class eChatAction { Connect, Join, Leave, Send };

struct ChatError {
    eChatAction Action;
    BackendReply Reply;            // 403: not a member, or a system line that nothing allows
    std::uint64_t BanSeconds = 0;  // above 0 for a line that a ban has stopped
};

class ChatHandler {
public:
    virtual ~ChatHandler() = default;

    virtual void OnJoinChannel(const ChatChannel&) {}
    // After `LeaveGuildChannel`, and when the seat in the guild is lost: behind the line about
    // that, or without one if none comes within 15 s. So reload the guild here too.
    virtual void OnLeaveChannel(const ChatChannel&) {}
    virtual void OnJoinChannelPlayer(const ChatChannelId&, const ChatPlayer&) {}
    virtual void OnLeaveChannelPlayer(const ChatChannelId&, const ChatPlayer&) {}
    virtual void OnUpdatePlayerInfo(const ChatChannelId&, const ChatPlayer&) {}  // a new avatar
    // The embedded service never calls this and the four behind `OnChatMessage`. A renamed player
    // leaves under the old name and joins under the new one.
    virtual void OnChangeGamerName(const std::string& /*before*/, const std::string& /*now*/) {}
    virtual void OnChatMessage(const ChatMessage&) {}  // each line once, our own too
    virtual void OnWhisperMessage(const ChatMessage&) {}
    virtual void OnTranslateMessage(const ChatMessage&) {}
    virtual void OnHideMessage(const ChatMessage&) {}
    virtual void OnDeleteMessage(const ChatMessage&) {}
    virtual void OnSuccess(eChatAction) {}  // of `Connect` only
    virtual void OnError(const ChatError&) {}
};

// The connection of the signed-in account to the chat. Making it is answered by `OnSuccess` or
// `OnError`; destroying it disposes of it, and is safe inside a callback. Whoever does so without
// leaving counts as present for up to five minutes. After a sign-out it stays silent.
//
// In a channel it asks for news once a second, and catches up by itself after a lost connection.
// `BackendFaults` neither counts nor spoils that asking.
class ChatClient {
public:
    // `language` ("en") is that of the lines which the service words. The handler must outlive it.
    ChatClient(std::string avatar, ChatHandler& handler, std::string language);
    ChatClient(const ChatClient&) = delete;

    void Update();  // each frame; all callbacks come from here, in the order of the requests

    // `OnJoinChannel`, each time with the whole history, or `OnError`. It replaces any channel.
    void JoinGuildChannel();
    void LeaveGuildChannel();

    // Comes back through `OnChatMessage`, or `OnError` tells why not. The service puts the true
    // sender and time in place of those of a user line. No line ends; `GuildLimits` has the length.
    // A system line needs an action of ours that "allows a line" (`backend/Guilds.h`): one for
    // each, within five minutes, also after leaving the guild.
    void Send(const ChatChannelId& channel, const std::string& text);

private:
    struct Asked {
        std::optional<eChatAction> Action;  // none: for news
        Backend::Request Answer;
    };

    engine::JsonValue Arguments() const;
    void Ask(eChatAction action, std::string name, engine::JsonValue arguments = {});
    void Take(const Asked& asked, const BackendReply& reply);
    void TakeChannel(const engine::JsonValue& body);
    void TakeNews(const engine::JsonValue& body);
    void TakePlayers(const engine::JsonValue& rows);
    void DropChannel();

    std::string _avatar;
    std::string _language;
    ChatHandler& _handler;
    int _session = Backend::SessionNumber();

    std::deque<Asked> _asked;
    std::optional<ChatChannel> _channel;
    std::uint64_t _lastIndex = 0;
    double _listenAt = 0;

    std::deque<std::function<void(ChatHandler&)>> _callbacks;  // that are due
    std::shared_ptr<bool> _life = std::make_shared<bool>();
};

}  // namespace game
