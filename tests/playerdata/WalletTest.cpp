/*
 * Grants currencies and items to a player, pays prices with them and checks the counts in between.
 * Add and Reward build what is granted, Wallet counts, pays and reports changes, and Grant and
 * MergeRewards handle lists of rewards. The last test runs a whole PlayerAction through KxUi::Try,
 * which joins obstacle, price and reward.
 */
#include "playerdata/Wallet.h"

#include <cmath>

#include "GameTest.h"
#include "core/PlayerAction.h"
#include "core/rewards/Grants.h"
#include "core/rewards/Rewards.h"
#include "core/text/Extensions.h"
#include "playerdata/AddItem.h"
#include "playerdata/PlayerRecords.h"
#include "tables/hero/SkillTables.h"

namespace game {
namespace {

class WalletTest : public GameTest {
protected:
    using enum eItemType;

    static void Add(eItemType kind, double count) {
        KxUserData::AddItem({._eItemType = kind, ._cnt = count});
    }
    static RewardData Reward(std::string_view text, double count) {
        return Utils::ReplaceRewardData(text, count).value();
    }
};

TEST_F(WalletTest, EveryCountedKindIsGrantedPaidAndFollowed) {
    for (const eItemType kind : {masteryPoint, event_draw}) Wallet::Count(kind);  // have slots
    // Taken after the two reads above, so their slots are already in the text. Counting every
    // other kind must then add nothing to the record.
    const std::string untouched = KxUserData::GetUserDataString();
    std::vector<eItemType> kinds;
    for (const EnumNames::Member& member : NamesOf<eItemType>().Members()) {
        const eItemType kind{member.Value};
        Wallet::Count(kind, 1);
        // These four are counted by id and only their spare copies can be spent, so a test of
        // their own covers them.
        const bool isItem = kind == equipment || kind == skill || kind == card || kind == pet_char;
        if (Wallet::IsCounted(kind) && !isItem) kinds.push_back(kind);
    }
    EXPECT_EQ(KxUserData::GetUserDataString(), untouched);

    for (const eItemType kind : kinds) {
        SCOPED_TRACE(ToName(kind));
        struct : Object {
        } listener;
        int changes = 0;
        Wallet::Changed(kind).Add(&listener, [&] { ++changes; });
        Add(kind, 7);
        const double held = Wallet::Count(kind);
        EXPECT_GE(held, 7);
        // A refused payment must not notify: the count of changes stays at the 1 from the grant.
        // The price builds on what is held, since the player may own some beforehand.
        EXPECT_FALSE(Wallet::Pay({kind, held + 1}));
        EXPECT_EQ(changes, 1);
        EXPECT_TRUE(Wallet::Pay({kind, 5}));
        EXPECT_EQ(Wallet::Count(kind), held - 5);
        EXPECT_EQ(changes, 2);
    }
}

TEST_F(WalletTest, PricesArePaidTogetherOrNotAtAll) {
    Add(dice, 10);
    Add(nick_change, 10);
    // Dice twice for 6 is 12 against 10 held, though each price alone could be paid. The second
    // list lacks eqStone and must not take the dice either. A negative price would add dice, NaN
    // fails every comparison, and exp is no means of payment.
    const std::vector<Price> refused[] = {{{dice, 6}, {dice, 6}},
                                          {{dice, 1}, {eqStone, 1}},
                                          {{dice, -1}},
                                          {{dice, std::nan("")}},
                                          {{exp, 1}}};
    for (const std::vector<Price>& prices : refused) EXPECT_FALSE(Wallet::Pay(prices));
    EXPECT_EQ(Wallet::Count(dice), 10);

    // Dice keep fractions, 10 - 2.5 = 7.5, but nick_change is paid in whole units: 2.9 takes 2 and
    // leaves 8.
    EXPECT_TRUE(Wallet::Pay(std::vector<Price>{{dice, 2.5}, {nick_change, 2.9}, {none, 0}}));
    EXPECT_EQ(Wallet::Count(dice), 7.5);
    EXPECT_EQ(Wallet::Count(nick_change), 8);
}

TEST_F(WalletTest, SpareCopiesPayButTheItemItselfStays) {
    for (const char* text :
         {"equipment_a_1_all", "skill_a_random", "card_random_a_1", "pet_char_random_a"}) {
        SCOPED_TRACE(text);
        RewardData item = Grant({Reward(text, 1)}).at(0);
        // The id sits elsewhere for each kind: in the player's card entry, in the skill's table
        // row, or in the reward itself.
        const int id = item._cardUserData    ? item._cardUserData->_id
                       : item._skillSpecData ? item._skillSpecData->rNo
                                             : item._id;
        EXPECT_FALSE(Wallet::Has({item._eItemType, 1, id}));
        // The drawn reward is used again, not its text, so that a random text cannot yield another
        // item. Its 3 copies are all spare, and paying 2 leaves 1.
        item._cnt = 3;
        Grant({item});
        EXPECT_TRUE(Wallet::Pay({item._eItemType, 2, id}));
        EXPECT_EQ(Wallet::Count(item._eItemType, id), 1);
    }
}

TEST_F(WalletTest, OnlyRewardsOfTheSameThingMerge) {
    RewardData drawn = Reward("equipment_a_1_all", 1);
    drawn._isRandom = 0;
    RewardData other = drawn;
    ++other._id;
    // Gems add up to 2 + 3 and the drawn item to 1 + 1, while the item with the next id stays
    // apart. Results keep the order of first appearance.
    const auto merged = MergeRewards({Reward("gem", 2), drawn, other, Reward("gem", 3), drawn});
    ASSERT_EQ(merged.size(), 3);
    EXPECT_EQ(merged[0]._cnt, 5);
    EXPECT_EQ(merged[1]._cnt, 2);
}

TEST_F(WalletTest, AnActionPaysAndGivesOrTellsWhyNot) {
    struct Trade : PlayerAction {
        std::string_view Hindrance;
        std::string_view Obstacle() const override { return Hindrance; }
        std::vector<Price> Prices() const override { return {{dice, 4}}; }
        void Do() override { Give("eqMatSSS_random", 2); }
    } trade;

    // Only this try may raise an alert, for the missing dice. The next one has enough dice but a
    // silent obstacle, so the list still holds a single text.
    EXPECT_FALSE(KxUi::Try(trade));
    Add(dice, 5);
    trade.Hindrance = PlayerAction::Silent;
    EXPECT_FALSE(KxUi::Try(trade));
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("need_currency_desc")});

    trade.Hindrance = "";
    EXPECT_TRUE(KxUi::Try(trade));
    EXPECT_EQ(Wallet::Count(dice), 1);
    EXPECT_EQ(Wallet::Count(trade.Rewards().at(0)._eItemType), 2);
}

}  // namespace
}  // namespace game
