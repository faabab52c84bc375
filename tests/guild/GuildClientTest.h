/*
 * Gives guild tests a player with a nickname, a country, gems and a running chat, along with
 * helpers that wait for the service. An action is started through Do, which lets frames pass until
 * the answer is there and a little longer, so that its effects can be checked at once. Field and
 * Experience read the guild as another player sees it, by way of GuildVisit::As.
 */
#pragma once

#include "backend/Guilds.h"
#include "core/KxEventHandler.h"
#include "engine/dev/Script.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/KxBackendChat.h"
#include "guild/client/MyGuild.h"
#include "guild/dev/GuildVisit.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/StoreTest.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "shell/ePopup.h"

namespace game {

// Our player "Dozy" with his guild's data and chat, as if the guild's popup were open.
class GuildClientTest : public StoreTest {
protected:
    GuildClientTest() { Begin(); }

    void Begin() {
        Await(Backend::ChangeNickname("Dozy"));
        KxUserData::SetCountryCode("KR");
        KxUserData::AddGem(1000, "test");
        GameObject::Create("Guild").GetOrAddComponent<KxBackendChat>();
        shellState.OpenPopups = {ePopup::PopupGuild};
        MyGuild::Get().Init();
        Run(0.5);
    }

    // What a guild action answers.
    template <class Action>
    static bool Do(Action action) {
        // The callback keeps its own copy, through which an answer from a later frame still
        // reaches the Await below.
        const Pending<bool> done;
        action([done](bool isDone, auto...) { done.Deliver(isDone); });
        const bool isDone = Script::Await(done);
        Run(0.5);
        return isDone;
    }

    static std::string Field(const std::string& player, const char* key) {
        return GuildVisit::As(player, &Backend::GetMyGuild).Body["guild"][key].ToText();
    }

    static int Experience(const std::string& player) {
        return static_cast<int>(GuildVisit::As(player, &Backend::GetGuildGoods)
                                    .Body["goods"]["totalGoods1Amount"]
                                    .ToWhole());
    }

    static std::string LastLine() {
        const auto& lines = KxBackendChat::ins->GetLines();
        return lines.empty() ? "" : lines.back()._message;
    }

private:
    // Initialised before the body of the constructor, so the first Await in Begin already has
    // frames to run.
    Token _frames = Script::Drive([] { Run(); });
};

}  // namespace game
