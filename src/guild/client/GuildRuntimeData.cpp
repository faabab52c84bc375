#include "Prelude.h"
#include "backend/Backend.h"
#include "core/KxEventHandler.h"
#include "guild/client/MyGuild.h"
#include "shell/KxNoti.h"
#include "tables/loading/TableLoading.h"

namespace game {

// Begins and ends what the game scene knows of the player's guild.
class GuildRuntimeData : public Component {
public:
    DESCRIBE(GuildRuntimeData);

    void OnStart() override {
        StartRoutine(Begin());
        KxEventHandler::CallWeek5HourdPass.Add(this, [] {
            KxNoti::Check(eNoti::CheckGuildDungeonNoti);  // last week's reward waits from now on
            MyGuild::Get().RefreshMyGuildUI(true);
        });
    }
    void OnDestroy() override { MyGuildData::Set(nullptr); }

private:
    Routine Begin() {
        while (!KxSpecData::IsInit() || !KxUserData::IsLoaded() || MyGuild::IsInitHeld())
            co_await NextFrame();
        if (Backend::IsSignedIn()) MyGuild::Get().Init();
    }
};

COMPONENT(GuildRuntimeData);

}  // namespace game
