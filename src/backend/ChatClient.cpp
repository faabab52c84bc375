#include "backend/ChatClient.h"

#include "backend/Client.h"
#include "engine/time/Time.h"

namespace game {

using engine::JsonValue;
using engine::Time;

static constexpr char GuildGroup[] = "guild";
static constexpr double ListenSeconds = 1;

static ChatMessage ToMessage(const JsonValue& line) {
    return {GuildGroup, line["sender"].ToText(),
            static_cast<std::uint64_t>(line["index"].ToWhole()),
            static_cast<eChatMessage>(line["kind"].ToWhole()), line["text"].ToText()};
}

static std::map<std::string, ChatPlayer> ToPlayers(const JsonValue& rows) {
    std::map<std::string, ChatPlayer> players;
    for (const JsonValue& row : rows.Elements())
        players[row["name"].ToText()] = {row["name"].ToText(), row["avatar"].ToText()};
    return players;
}

ChatClient::ChatClient(std::string avatar, ChatHandler& handler, std::string language)
    : _avatar(std::move(avatar)), _language(std::move(language)), _handler(handler) {
    Ask(eChatAction::Connect, "chat.connect");
}

JsonValue ChatClient::Arguments() const {
    return JsonValue::Object({{"avatar", _avatar}, {"language", _language}});
}

void ChatClient::Ask(eChatAction action, std::string name, JsonValue arguments) {
    if (_session != Backend::SessionNumber()) return;
    _asked.push_back({action, Backend::Send(std::move(name), std::move(arguments))});
}

void ChatClient::JoinGuildChannel() { Ask(eChatAction::Join, "chat.join", Arguments()); }
void ChatClient::LeaveGuildChannel() { Ask(eChatAction::Leave, "chat.leave"); }

void ChatClient::Send(const ChatChannelId& channel, const std::string& text) {
    Ask(eChatAction::Send, "chat.send",
        JsonValue::Object({{"channel", channel.Name}, {"text", text}}));
}

void ChatClient::Update() {
    if (_session != Backend::SessionNumber()) return;
    while (!_asked.empty() && _asked.front().Answer.await_ready()) {
        Take(_asked.front(), _asked.front().Answer.await_resume());
        _asked.pop_front();
    }
    if (_channel && _asked.empty() && Time::RealNow() >= _listenAt) {
        _listenAt = Time::RealNow() + ListenSeconds;
        JsonValue arguments = Arguments();
        arguments.Set("channel", _channel->Name);
        arguments.Set("after", static_cast<std::int64_t>(_lastIndex));
        _asked.push_back({{}, Backend::Poll("chat.listen", std::move(arguments))});
    }
    const std::weak_ptr<bool> life = _life;
    while (!life.expired() && !_callbacks.empty()) {
        const auto callback = std::move(_callbacks.front());
        _callbacks.pop_front();
        callback(_handler);
    }
}

void ChatClient::Take(const Asked& asked, const BackendReply& reply) {
    if (!asked.Action) {
        if (reply.IsSuccess()) TakeNews(reply.Body);
    } else if (asked.Action == eChatAction::Leave) {
        DropChannel();  // whatever the service has heard of it
    } else if (!reply.IsSuccess()) {
        ChatError error{*asked.Action, reply};
        if (reply.ErrorCode == "ChatBan") error.BanSeconds = JsonValue(reply.Message).ToWhole();
        _callbacks.push_back([error](ChatHandler& handler) { handler.OnError(error); });
    } else if (asked.Action == eChatAction::Connect) {
        _callbacks.push_back([](ChatHandler& handler) { handler.OnSuccess(eChatAction::Connect); });
    } else if (asked.Action == eChatAction::Join) {
        TakeChannel(reply.Body);
    } else {
        _listenAt = 0;  // for our own line
    }
}

void ChatClient::TakeChannel(const JsonValue& body) {
    _channel = {{GuildGroup, body["channel"].ToText(), 1}, ToPlayers(body["players"]), {}};
    for (const JsonValue& line : body["lines"].Elements())
        _channel->Messages.push_back(ToMessage(line));
    _lastIndex = _channel->Messages.empty() ? 0 : _channel->Messages.back().Index;
    _callbacks.push_back(
        [channel = *_channel](ChatHandler& handler) { handler.OnJoinChannel(channel); });
}

// News are asked for only while nothing else is under way, so they are of the present channel.
void ChatClient::TakeNews(const JsonValue& body) {
    if (body.Has("players")) TakePlayers(body["players"]);
    for (const JsonValue& line : body["lines"].Elements()) {
        const ChatMessage message = ToMessage(line);
        _lastIndex = message.Index;
        _callbacks.push_back([message](ChatHandler& handler) { handler.OnChatMessage(message); });
    }
    if (body["isOut"].ToBool()) DropChannel();
}

void ChatClient::TakePlayers(const JsonValue& rows) {
    const auto tell = [this](auto callback, const ChatPlayer& player) {
        _callbacks.push_back([callback, player, id = ChatChannelId(*_channel)](
                                 ChatHandler& handler) { (handler.*callback)(id, player); });
    };
    const auto before = std::exchange(_channel->Players, ToPlayers(rows));
    for (const auto& [name, player] : before) {
        if (!_channel->Players.contains(name)) tell(&ChatHandler::OnLeaveChannelPlayer, player);
    }
    for (const auto& [name, player] : _channel->Players) {
        if (!before.contains(name)) {
            tell(&ChatHandler::OnJoinChannelPlayer, player);
        } else if (before.at(name).Avatar != player.Avatar) {
            tell(&ChatHandler::OnUpdatePlayerInfo, player);
        }
    }
}

void ChatClient::DropChannel() {
    if (!_channel) return;
    _callbacks.push_back(
        [channel = *_channel](ChatHandler& handler) { handler.OnLeaveChannel(channel); });
    _channel.reset();
}

}  // namespace game
