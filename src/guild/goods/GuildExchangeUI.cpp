// Where guild coins are spent: a page of the guild's popup.

#include "core/Constants.h"
#include "core/clock/GameDay.h"
#include "core/online/GameLogs.h"
#include "engine/app/Build.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "guild/dev/GuildVisit.h"
#include "shop/exchange/ExchangeErrand.h"
#include "tables/live/EventTables.h"

namespace game {

static ExchangeShop GuildExchange() {
    return {.Id = Utils::GUILD_EXCHANGE_EVENT_RNO,
            .Currency = eItemType::guild_dungeon_exchange,
            .LogTag = "길드 교환소",
            .LackKey = "popup_guild_need_currency_desc",
            .SoldOutKey = "popup_guild_exchange_desc",
            .Upload = ExchangeShop::AtOnce,
            .Log = [](const EventExchangeSpecData& row, int before,
                      int) { Utils::GuildExchange(row.rNo, before); },
            .NextReset = &Utils::GetNext5HourWeek};
}

class GuildExchangeUI : public Component {
public:
    DESCRIBE(GuildExchangeUI);

private:
    FIELD(Ref<ExchangePage>, _page);

    void OnEnable() override { _page->Show(GuildExchange()); }
};
COMPONENT(GuildExchangeUI);

static const bool hasExchangeErrand =
    Build::IsDeveloper && ExchangeErrand{.Name = "guild-exchange",
                                         .Screen = ePopup::PopupGuild,
                                         .IsOpen = [] { return MyGuildData::Get().HaveGuild(); },
                                         .Shop = &GuildExchange,
                                         .Taps = {"tabGuildExchange"}}
                              .Add();

static const bool isExchangeShown = Showcase::Add("PopupGuild/exchange", {.Day = 30}, [] {
    GuildVisit::JoinQuietly();
    Showcase::Give("guild_dungeon_exchange", 130);
    Showcase::Open(ePopup::PopupGuild);
    Finger::Tap("tabGuildExchange");
});

}  // namespace game
