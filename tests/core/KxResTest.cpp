/*
 * Checks the lookups that turn grades, tiers, items and ids into colours and picture paths. They
 * take plain values and return a path without an extension, an empty text or an empty optional, so
 * most tests are tables of calls and expected results. Values out of range either take the nearest
 * entry or give nothing, depending on the lookup, and the tests fix which.
 */
#include "core/looks/KxRes.h"

#include "EngineTest.h"

namespace game {

using namespace KxRes;
using KxResTest = EngineTest;

// Names are matched without regard to case. A grade above the last colour, such as sss_30, takes
// that of sss_1, and a number below the first takes that of d.
TEST_F(KxResTest, GradesOutsideTheColoursTakeTheNearest) {
    EXPECT_EQ(GetGradeColor("SS"), GetGradeColor(eGrade::ss));
    EXPECT_NE(GetGradeColor("sss_1"), GetGradeColor(eGrade::sss));
    EXPECT_EQ(GetGradeColor("sss_30"), GetGradeColor(eGrade::sss_1));
    EXPECT_EQ(GetGradeColor(-4), GetGradeColor(eGrade::d));
}

TEST_F(KxResTest, ThingsLeadToTheirPictures) {
    // Tiers come in groups of five: 5 is still bronze and 6 is silver. The numeral counts down
    // within a group, so tier 1 shows 5, tier 5 shows 1 and tier 6 starts again at 5. Guild
    // emblems are held between 0 and 26. An unknown essence falls back to the raw type_1 picture
    // even when the flag is true.
    const std::pair<std::string, std::string> cases[] = {
        {GetPVPTierIconSprite(0), "emblems/tier_none"},
        {GetPVPTierIconSprite(5), "emblems/tier_bronze"},
        {GetPVPTierIconSprite(6), "emblems/tier_silver"},
        {GetPVPTierIconSprite(30), "emblems/tier_challenger"},
        {GetPVPTierIconSprite(31), "emblems/tier_none"},
        {GetTierNumIcon(0), "emblems/numeral_1"},
        {GetTierNumIcon(1), "emblems/numeral_5"},
        {GetTierNumIcon(5), "emblems/numeral_1"},
        {GetTierNumIcon(6), "emblems/numeral_5"},
        {GetGuildEmblem(-3), "emblems/emblem_0"},
        {GetGuildEmblem(99), "emblems/emblem_26"},
        {GetWingEssenceIconSprite("type_4", true), "materials/essence_type_4"},
        {GetWingEssenceIconSprite("type_4", false), "materials/essence_type_4_raw"},
        {GetWingEssenceIconSprite("random_light", false), "materials/essence_random_light"},
        {GetWingEssenceIconSprite("other", true), "materials/essence_type_1_raw"},
        {GetEtcSprite(eItemType::gold), "money/gold"},
        {GetEtcSprite(eItemType::boost_ticket_2), "money/boost_ticket"},
        {GetEtcSprite(eItemType::event_600_special_exchange), "money/event_special_exchange"},
        {GetEtcSprite(eItemType::pvp_score), "icon/pvp_score"},
        {GetProfileIcon(1000), "costume_1000/profile"},
        {GetWingIconSprite(12), "wing_12/portrait"},
        {GetPackageBG("fox").value().Character, "fox/portrait"},
        {GetElementalBGSprite(eElemental::water), "backdrops/water"},
    };
    for (const auto& [found, expected] : cases) EXPECT_EQ(found, expected);
}

// Callers must be ready for these results: the sprite lookups answer with an empty text, the other
// two with an empty optional. A package name that leads out of its folder finds nothing.
TEST_F(KxResTest, WhatHasNoPictureGivesNothing) {
    EXPECT_EQ(GetEtcSprite(eItemType::none), "");
    EXPECT_EQ(GetEqSprite(0), "");
    EXPECT_EQ(GetCostumeIcon(999), "");
    EXPECT_EQ(GetElementalSprite(eElemental::max), "");
    EXPECT_EQ(GetAltarEssenceIconSprite(eItemType::gold), "");
    EXPECT_EQ(Utils::GetNewRewardIcon(eItemType::event_draw), "") << "no event is running";
    EXPECT_FALSE(GetPackageBG("../tables"));
    EXPECT_FALSE(GetUICostumeData(999));
}

TEST_F(KxResTest, EveryItemHasAPicture) {
    for (const auto& [name, value] : NamesOf<eItemType>().Members()) {
        // The comparison works both ways: none must have no picture, and every other member must
        // have one. A member added to eItemType without a picture fails here under its name.
        EXPECT_EQ(GetEtcSprite(static_cast<eItemType>(value)).empty(), name == "none") << name;
    }
}

}  // namespace game
