/*
 * Founds a guild and checks in there by way of ExpectOnce, to see that neither is done by half or
 * counted twice. The actions call the guild functions without a screen, and a second function
 * reads the goods that must agree.
 */
#include "backend/Guilds.h"
#include "game/PowerCutTest.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/UserData.h"
#include "shell/Alerts.h"
#include "shell/ePopup.h"

namespace game {
namespace {

class GuildCutTest : public PowerCutTest {
protected:
    GuildCutTest() {
        Await(Backend::ChangeNickname("Dozy"));
        KxUserData::SetCountryCode("KR");
        KxUserData::AddGem(1000, "test");
        StartGame();
        shellState.OpenPopups = {ePopup::PopupGuild};
        Run(1);
    }

    // The service takes its own time.
    static void AwaitGuild() {
        RunUntil([] { return MyGuild::Get().HaveGuild(); });
        Run(1);
    }

    static void Found() {
        NoGuildFunc::GuildFound("Nappers", "", 0, true, 0);
        AwaitGuild();
    }

    static Goods GemsAndGuild() {
        Run(1);  // what the start has found out
        // The factor 1.0 turns the number and the bool into doubles; having a guild counts as 1.
        return {1.0 * KxUserData::GetGem(), 1.0 * MyGuild::Get().HaveGuild()};
    }

    static Goods Experience() {
        Run(1);
        return {Await(Backend::GetGuildGoods()).Body["goods"]["totalGoods1Amount"].ToDouble()};
    }
};

TEST_F(GuildCutTest, AGuildIsNeverFoundedWithoutItsPrice) { ExpectOnce(&Found, &GemsAndGuild); }

TEST_F(GuildCutTest, ACheckInCountsOnce) {
    const auto checkIn = [] {
        AwaitGuild();
        // ExpectOnce gets this function twice, so it may run again after the check-in went
        // through. The flag then keeps it from asking anew.
        if (!KxUserData::Mine().Data()._attendanceGuild) GuildFunc::LoadAttendanceCheck({});
        RunUntil([] { return KxUserData::Mine().Guild()._gifts.empty(); });
    };
    Found();
    ExpectOnce(checkIn, &Experience, checkIn);
}

}  // namespace
}  // namespace game
