#pragma once

#include <string>

#include "Prelude.h"
#include "backend/Backend.h"
#include "guild/client/GuildFunc.h"

// What the guild's actions share.
namespace game::GuildActions {

void Tell(const char* key, double seconds = 0.85);
void TellRefusedGift(int statusCode);
void Answer(const OnGuildResult& callback, bool isDone);

// Sends a request behind the input block. A missing connection is told here; `onReply` hears of
// every answer, and tells refusals.
void Send(const char* key, Backend::Request request,
          std::function<void(const BackendReply&)> onReply);

void Start(Routine routine);  // it ends with the scene, and so with what it holds

// In the background, anew until an answer comes. `onSuccess` may be empty.
void SendUntilAnswered(std::function<Backend::Request()> send, std::function<void()> onSuccess);

bool IsRefused(const BackendReply& reply);  // by the service itself, not for want of a connection

}  // namespace game::GuildActions
