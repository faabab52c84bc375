/*
 * Puts up the summon page of the shop and lets an automatic player use it. NextSummonWish looks at
 * the player's records and names one button worth pressing. DoSummons finds that button on the
 * screen, taps it, closes the results and asks again, since each summon can change what is wanted
 * next. The constants at the end register the errand and the showcase scenes while the program
 * starts.
 */
#include "collection/summon/CellSummon.h"
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/GemSavings.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "playerdata/progress/MissionUserData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {

// The first page of the shop.
class PopupSummon : public Component, public GuideStop {
public:
    DESCRIBE(PopupSummon);

    // The three kinds that missions ask for stand first.
    void ShowWay(std::string_view) override { _scroll->SetPosition({0, 1}); }

private:
    FIELD(Ref<ScrollArea>, _scroll);
};

COMPONENT(PopupSummon);

namespace {

// Ends a visit even if there is still something to wish for, as with a large stock of tickets.
constexpr int MostSummonsOfVisit = 12;

// True while the current guide mission asks for this kind and its count is below the target. With
// no current mission the answer is false.
bool IsAskedByMission(eSummonType type) {
    using enum eMissionCondition;
    const GuideMissionSpecData* mission =
        KxSpecData::GetMission(KxUserData::GetMission()._missionLv);
    const eMissionCondition asked = type == eSummonType::equipment ? summon_equip
                                    : type == eSummonType::skill   ? summon_skill
                                                                   : summon_card;
    // Pets need the explicit test, because the choice above gives summon_card for whatever is
    // neither equipment nor skill.
    return mission && type != eSummonType::pet_char && mission->condition_id == asked &&
           KxUserData::GetMissionCnt(asked, mission->condition_sub) <
               mission->mission_condition_cnt;
}

struct SummonWish {
    eSummonType Type;
    const char* Button;
};

// What is free, what tickets pay and what the mission asks, then what spare gems are for.
std::optional<SummonWish> NextSummonWish() {
    const std::vector<eSummonType> types = OpenSummons();
    // One kind is checked in full before the next, so a ticket summon of an earlier kind goes
    // before a free one of a later kind.
    for (const eSummonType type : types) {
        if (Summon(type, Summon::First).IsAllowed()) return SummonWish{type, "btnFree"};
        if (SummonLevelReward(type).IsAllowed()) return SummonWish{type, "btnLevelReward"};
        for (const Summon::eWay way : {Summon::Button2, Summon::Button1}) {
            const Summon summon(type, way);
            // Both ways here are paid, so Prices() has an entry and front() is valid. Gems are
            // accepted only for the small button and only for a mission; Button2 passes here only
            // when something else pays, such as pet tickets.
            const bool isWanted = summon.Prices().front().Kind != eItemType::gem ||
                                  (way == Summon::Button1 && IsAskedByMission(type));
            if (isWanted && summon.IsAllowed()) {
                return SummonWish{type, way == Summon::Button1 ? "btnSummon1" : "btnSummon2"};
            }
        }
    }
    const auto next = std::ranges::find_if(types, &GemSavings::AreForSummon);
    if (next == types.end()) return {};
    return SummonWish{*next, "btnSummon2"};
}

void DoSummons() {
    Finger::TryTap("tabSummons");
    for (int round = 0; round < MostSummonsOfVisit; ++round) {
        const std::optional<SummonWish> wish = NextSummonWish();
        if (!wish) return;
        // Button names repeat from panel to panel, so the kind of the surrounding CellSummon has
        // to match as well.
        const GameObject* button = Finger::Search([&](GameObject& widget) {
            const CellSummon* cell = widget.GetComponentInParent<CellSummon>();
            return cell && cell->Type() == wish->Type && widget.Name == wish->Button;
        });
        if (!Finger::TryTap(button)) return;
        // The results hold a CellSummon of their own, so they are closed before the next search.
        if (Finger::TopPopup() == ePopup::PopupSummonReward) Finger::CloseTop();
    }
}

// IsDue and Do ask the same function, so the errand is due just when there is a first button to
// tap.
const bool hasSummonErrand = Errands::Add({.Name = "summons",
                                           .Kind = eErrand::Spend,
                                           .Screen = ePopup::PopupShop,
                                           .Rest = 30,
                                           .IsDue = [] { return NextSummonWish().has_value(); },
                                           .Do = &DoSummons});

const bool isSummonPageShown = Showcase::Add("PopupShop/summons-new") &&
                               Showcase::Add("PopupShop/summons", {.Day = 30},
                                             [] {
                                                 // The records and the gems are changed before the
                                                 // shop opens, so that it opens on them.
                                                 KxUserData::AddSummonExp(eSummonType::skill, 2000);
                                                 KxUserData::AddSummonAdsCnt(eSummonType::card, -3);
                                                 Showcase::Give("gem", 9'999'999);
                                                 Showcase::Ready();
                                                 Showcase::Open(ePopup::PopupShop);
                                             }) &&
                               Showcase::Measure("summon_largest_ms", "PopupShop/summons", [] {
                                   Finger::Tap("btnSummon2");
                                   Finger::Wait(3);
                               });

}  // namespace
}  // namespace game
