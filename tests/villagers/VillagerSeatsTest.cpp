#include "backend/Operator.h"
#include "core/text/Extensions.h"
#include "engine/ui/widgets/Text.h"
#include "game/PlayTest.h"
#include "game/dev/Shortcuts.h"
#include "guild/client/MyGuild.h"
#include "playerdata/ProfileUserData.h"
#include "shell/KxUi.h"
#include "shell/kinds/ItemList.h"

namespace game {
namespace {

TEST_F(PlayTest, WhoeverLeavesAGuildIsNotInAnotherThatHeOnceAsked) {
    Shortcuts::SkipTutorials();
    Shortcuts::SkipOffers();
    Await(Operator::SetVillagers(true));
    KxUserData::SetCountryCode("KR");
    StartGame();
    const auto hasGuild = [] { return MyGuild::Get().HaveGuild(); };

    ASSERT_TRUE(KxUi::OpenFromHud(ePopup::PopupGuild));
    ASSERT_TRUE(Finger::WaitUntil([] { return Finger::CanTap("CellGuildJoinInfo"); }));
    Finger::Tap(Finger::Find<AnyListCell>([](AnyListCell& cell) {
        return std::ranges::any_of(
            cell.GetGameObject().GetComponentsInChildren<Text>(), [](const Text* text) {
                return text->Value == ToLocalizedString("popup_guild_join_1");  // by approval
            });
    }));
    Finger::Tap("btnGuildApply");
    EXPECT_TRUE(WasTold("alert_guild_join_success_request"));
    Finger::Tap("btnGuildJoinAny");
    ASSERT_TRUE(Finger::WaitUntil(hasGuild));
    Finger::Wait(60);

    Finger::Tap("tabGuildInfo");
    Finger::Tap("btnGuildWithdraw");
    Finger::Tap("_txtYes");
    ASSERT_TRUE(Finger::WaitUntil([&] { return !hasGuild(); }));
    Finger::Wait(60);
    EXPECT_FALSE(hasGuild());
}

}  // namespace
}  // namespace game
