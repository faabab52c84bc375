/*
 * Keeps the connection to the guild's chat and turns its messages into lines for display.
 * GuildJoinChannel creates the client, OnUpdate drives it, and its answers arrive in the On...
 * handlers, which keep _channel, _lines and _state in step and raise the events. Tags in front of
 * a text carry what the chat itself does not: the sender's account, the time, or that the guild
 * has changed. The sending methods write these tags and Read takes them off, so both sides have to
 * agree on names and order.
 */
#include "guild/client/KxBackendChat.h"

#include "backend/Backend.h"
#include "backend/GuildLimits.h"
#include "core/KxEventHandler.h"
#include "core/clock/KxTimer.h"
#include "core/text/Extensions.h"
#include "guild/client/GuildDots.h"
#include "guild/client/MyGuild.h"
#include "shell/Alerts.h"
#include "shell/ePopup.h"
#include "tables/Localized.h"

namespace game {

COMPONENT(KxBackendChat);

namespace {

constexpr char SystemTag[] = "<system>";
constexpr char ReloadTag[] = "<event=refresh_guild_ui>";

// Takes "<name=value>" from the beginning of the text; "" if it does not begin so.
std::string TakeTag(std::string& text, std::string_view opening) {
    // With the opening "<indate=", the text "<indate=abc>hi" yields "abc" and becomes "hi". Where
    // the opening or the closing bracket is missing, the text stays as it was.
    const std::size_t end = text.find('>');
    if (!text.starts_with(opening) || end == std::string::npos) return "";
    const std::string value = text.substr(opening.size(), end - opening.size());
    text.erase(0, end + 1);
    return value;
}

// The event is kept apart from the line so that only a live message acts on it; lines from the
// history are shown without reloading the guild.
struct ReadLine {
    ChatData Line;
    std::string Event;
};

ReadLine Read(const ChatMessage& message) {
    ReadLine read;
    ChatData& line = read.Line;
    line._idx = message.Index;
    line._nickname = message.Sender;
    line._message = message.Text;
    if (message.Kind == eChatMessage::System || message.Sender.empty()) {
        line._isSystem = true;
        // Here the text is a key to be translated, not something to show as it came.
        line._message = ToLocalizedString(message.Text);
    } else if (line._message.starts_with(SystemTag)) {
        line._isSystem = true;
        line._message.erase(0, std::string_view(SystemTag).size());
        read.Event = TakeTag(line._message, "<event=");
    } else {
        // Without an account no time is looked for, as SendGuildMessage writes the account first.
        line._indate = TakeTag(line._message, "<indate=");
        if (!line._indate.empty()) line._writeDate = TakeTag(line._message, "<write_date=");
        line._isOwner = Backend::IsMe(line._indate, line._nickname);
    }
    return read;
}

}  // namespace

// The service knows those who are present by name.
void KxBackendChat::OnPublished() {
    KxEventHandler::CallNickNameRefresh.Add(this, [this](const std::string&) {
        // Has to be read before Dispose, which sets the state to Off. Only leaving and joining
        // again makes the channel list us under the new name.
        const bool isMember = _state != eState::Off;
        Dispose();
        if (isMember) GuildJoinChannel();
        MyGuild::Get().RefreshMyGuildUI(true);
    });
}

int KxBackendChat::GetInUserCount() const {
    return _channel ? static_cast<int>(_channel->Players.size()) : 0;
}

bool KxBackendChat::IsInUser(const std::string& nickname) const {
    return _channel && _channel->Players.contains(nickname);
}

void KxBackendChat::GuildJoinChannel() {
    // Off and Failed go on from here; a new client then replaces the one that failed.
    if (_state == eState::Joined || _state == eState::Connecting) return;
    _chatClient = std::make_unique<ChatClient>("default", *this,
                                               std::string(ToName(KxSpecData::GetLanguage())));
    _chatClient->JoinGuildChannel();
    SetState(eState::Connecting);
}

void KxBackendChat::Dispose() {
    if (!_chatClient) return;
    // Leaving needs both client and channel, so it comes before they are dropped.
    if (_channel) _chatClient->LeaveGuildChannel();
    _chatClient.reset();
    _channel.reset();
    _lines.clear();
    SetState(eState::Off);
}

// Unlike Dispose this raises no event and leaves no channel; it just ends the client.
void KxBackendChat::OnDestroy() { _chatClient.reset(); }

void KxBackendChat::OnUpdate() {
    if (_chatClient) _chatClient->Update();
}

void KxBackendChat::TellBan() const {
    KxUi::ShowAlert(ToLocalizedStringFormat("chat_ban_to_next_date", ToDateString(_banDateTime)));
}

bool KxBackendChat::SendGuildMessage(const std::string& text) {
    if (!_channel || text.empty()) return false;
    if (_banDateTime > KxTimer::GetTime()) {
        TellBan();
        return false;
    }
    _chatClient->Send(*_channel, Format("<indate={0}><write_date={1}>{2}", Backend::UserInDate(),
                                        KxTimer::ToStringTime(), text));
    return true;
}

void KxBackendChat::SendGuildRefreshMessage(const std::string& text) {
    if (ins && ins->_channel)
        ins->_chatClient->Send(*ins->_channel, std::string(SystemTag) + ReloadTag + text);
    MyGuild::Get().RefreshMyGuildUI(true);
}

void KxBackendChat::OnJoinChannel(const ChatChannel& channel) {
    // A copy of our own, whose Players the two player handlers keep up to date from now on.
    _channel = channel;
    _lines.clear();
    for (const ChatMessage& message : channel.Messages) Keep(Read(message).Line);
    SetState(eState::Joined);
}

void KxBackendChat::OnLeaveChannel(const ChatChannel&) {
    _channel.reset();
    _lines.clear();
    SetState(eState::Off);
    // We may be out of the guild itself, which only a fresh read can tell.
    MyGuild::Get().RefreshMyGuildUI(true);
}

void KxBackendChat::OnJoinChannelPlayer(const ChatChannelId&, const ChatPlayer& player) {
    if (_channel) _channel->Players[player.Name] = player;
    CallPlayers();
}

void KxBackendChat::OnLeaveChannelPlayer(const ChatChannelId&, const ChatPlayer& player) {
    if (_channel) _channel->Players.erase(player.Name);
    CallPlayers();
}

void KxBackendChat::OnChatMessage(const ChatMessage& message) {
    if (!_channel) return;
    // With the guild's popup open the player sees the line arrive, so the dot is not needed.
    if (!KxUi::IsPopupActive(ePopup::PopupGuild)) GuildDots::SetChat(true);
    ReadLine read = Read(message);
    Keep(std::move(read.Line));
    const bool isOwn = message.Sender == Backend::Nickname();  // it was read anew already
    if (read.Event == "refresh_guild_ui" && !isOwn) MyGuild::Get().RefreshMyGuildUI(true);
    // The pointer holds for as long as the line stays in _lines: adding at the back and removing
    // at the front of a deque moves no other element.
    CallNewLine(&_lines.back());
}

void KxBackendChat::OnError(const ChatError& error) {
    constexpr double SecondsBeforeRetry = 10;
    const bool isRefused = error.Reply.Failure == eFailure::Other;
    if (error.BanSeconds > 0)
        _banDateTime = KxTimer::GetTime() + std::chrono::seconds(error.BanSeconds);
    // A failed message leaves the channel as it is; any other failure counts as the loss of the
    // connection.
    if (error.Action == eChatAction::Send) {
        if (error.BanSeconds > 0) TellBan();
        if (!isRefused) KxUi::ShowAlert(ToLocalizedString("network_error_desc1"));
    } else {
        _channel.reset();
        SetState(eState::Failed);
        // A refusal would only be repeated, so just the other failures are tried again.
        if (isRefused) return;
        Tween::After(SecondsBeforeRetry, this, [this] {
            // Within the ten seconds the player may have left or joined anew, and then this retry
            // must do nothing.
            if (_state == eState::Failed) GuildJoinChannel();
        }).RealTime();
    }
}

void KxBackendChat::SetState(eState state) {
    _state = state;
    CallReset();
}

void KxBackendChat::Keep(ChatData line) {
    _lines.push_back(std::move(line));
    if (_lines.size() > GuildLimits::ChatHistory) _lines.pop_front();
}

}  // namespace game
