#include "backend/Operator.h"
#include "game/PlayTest.h"
#include "game/dev/Days.h"
#include "playerdata/PlayerRecords.h"
#include "shell/KxUi.h"
#include "shell/cells/CellPet.h"

namespace game {
namespace {

class VillagerMatch : public PlayTest {
protected:
    static void BeginOnDay(int day) {
        Await(Operator::SetVillagers(true));
        KxUserData::SetCountryCode("KR");
        Days::Adopt(day);
        PvpPetPresetData& deck = KxUserData::Mine().Arena()._pvpPet.GetPresetData();
        deck = {};
        int slot = 0;
        for (const CellPetData& best : PetScroll::Owned()) {
            if (slot < PvpPetPresetData::SlotCount && !deck.IsSameKeyPet(best.Pet->_petId, slot))
                deck.EquipPet(best.Pet->_petId, slot++);
        }
        StartGame();
        KxUserData::SaveAllServerData();
        Run(1);
    }

    static PvpResultData PlayPetMatch() {
        KxUserData::AddTicketCnt(eStageType::PvpPet, 1);
        if (!KxUi::IsPopupActive(ePopup::PopupPvpPet)) KxUi::OpenFromHud(ePopup::PopupPvpPet);
        Finger::Tap("btnPetMatch");
        Finger::Tap("btnPetEnter");
        EXPECT_TRUE(RunUntil([] { return KxUi::IsPopupActive(ePopup::PopupPvpPetResult); }));
        Finger::Back();
        AwaitMode(eStageType::Stage);
        return KxUserData::GetPvpPetResultDatas().back();
    }
};

TEST_F(VillagerMatch, TheFirstSearchOfThePetArenaLeadsToAMatchWithOne) {
    BeginOnDay(30);
    const PvpResultData result = PlayPetMatch();
    EXPECT_TRUE(result._targetNick.ends_with("·NPC")) << result._targetNick;
    EXPECT_EQ(KxUserData::GetPvpPetScore(), result._myWin ? 30 : 10);
}

TEST_F(VillagerMatch, TheFirstSearchOfTheHeroArenaLeadsToOneWhoStrikesBack) {
    SetOptions({{"pvp_play_time", 3}});
    BeginOnDay(30);
    Finger::Go(ePopup::PopupPvpEnter);
    for (const char* name : {"btnPvpHero", "btnHeroMatch", "btnHeroEnter"}) Finger::Tap(name);
    ASSERT_TRUE(RunUntil([] { return KxUi::IsPopupActive(ePopup::PopupPvpResult); }));
    const PvpResultData& result = KxUserData::GetPVPResultDatas().back();
    EXPECT_TRUE(result._targetNick.ends_with("·NPC")) << result._targetNick;
    EXPECT_GT(result._targetDmg, 0);
}

}  // namespace
}  // namespace game
