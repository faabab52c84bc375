#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "Prelude.h"
#include "backend/ChatClient.h"
#include "engine/base/DateTime.h"
#include "engine/object/Manager.h"

namespace game {

// A line of the guild's chat. `_message` was typed by a player: escape it before it meets markup.
struct ChatData {
    std::uint64_t _idx = 0;
    bool _isSystem = false;  // what a guild action tells; no sender shows
    bool _isOwner = false;   // our own
    std::string _nickname;
    std::string _indate;     // the sender's account
    std::string _writeDate;  // "2027-01-04 09:00:00", in the server's time
    std::string _message;
};

// The connection to the chat of our own guild, which lives as long as the game scene.
class KxBackendChat : public Manager<KxBackendChat>, public ChatHandler {
public:
    DESCRIBE(KxBackendChat);

    enum class eState { Off, Connecting, Joined, Failed };
    eState GetState() const { return _state; }

    // The latest `GuildLimits::ChatHistory` lines, oldest first.
    const std::deque<ChatData>& GetLines() const { return _lines; }

    Event<const ChatData*> CallNewLine;  // it is the last of the lines by then
    Event<> CallReset;                   // other lines altogether, or another state
    Event<> CallPlayers;                 // somebody came or went

    int GetInUserCount() const;
    bool IsInUser(const std::string& nickname) const;  // he is online

    void GuildJoinChannel();  // does nothing once joined; a failure is tried again by itself
    void Dispose();           // leaves the channel; the lines go

    // It shows when it comes back. False when nothing was sent: not joined, empty, or banned, which
    // the player is told.
    bool SendGuildMessage(const std::string& text);

    // Tells the members what a guild action has changed. All then read the guild anew; we do so at
    // once, also without a chat.
    static void SendGuildRefreshMessage(const std::string& text);

private:
    void OnPublished() override;
    void OnDestroy() override;
    void OnUpdate() override;

    void OnJoinChannel(const ChatChannel& channel) override;
    void OnLeaveChannel(const ChatChannel& channel) override;
    void OnJoinChannelPlayer(const ChatChannelId& channel, const ChatPlayer& player) override;
    void OnLeaveChannelPlayer(const ChatChannelId& channel, const ChatPlayer& player) override;
    void OnChatMessage(const ChatMessage& message) override;
    void OnError(const ChatError& error) override;

    void TellBan() const;
    void SetState(eState state);
    void Keep(ChatData line);

    std::unique_ptr<ChatClient> _chatClient;
    std::optional<ChatChannel> _channel;
    std::deque<ChatData> _lines;
    eState _state = eState::Off;
    DateTime _banDateTime;
};

}  // namespace game
