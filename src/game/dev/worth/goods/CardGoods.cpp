#include "collection/synergies/CardSynergyInfo.h"
#include "core/KxEventHandler.h"
#include "game/dev/worth/Purchase.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CardUserData.h"
#include "tables/collection/CardTables.h"

namespace game {
namespace {

std::vector<CardUserData*> WornCards() {
    std::vector<CardUserData*> cards = KxUserData::Mine().GetEquipCards();
    std::erase(cards, nullptr);
    return cards;
}

// So many of them, and no others, bear the synergy.
void MarkCards(int synergy, int count) {
    for (CardUserData* card : WornCards()) {
        std::erase(card->_synergy, synergy);
        if (count-- > 0) card->_synergy.push_back(synergy);
    }
    KxEventHandler::CallCardStatsRefresh();
}

// Some tiers give so much for each card of a high grade, and wait until he wears one.
bool AreCardsGoodFor(const std::string& text) {
    return std::ranges::any_of(WornCards(), [&](CardUserData* card) {
        const auto grade = Utils::GetStringToGrade(card->GetCardSpecData()->grade);
        return (grade >= eGrade::ss || !Contains(text, "of grade SS")) &&
               (grade >= eGrade::a || !Contains(text, "of grade A"));
    });
}

std::vector<Purchase> ListSynergies() {
    std::vector<Purchase> synergies;
    const int worn = static_cast<int>(WornCards().size());
    for (int type = 1; !KxSpecData::GetCardSynergysType(type).empty(); ++type) {
        int before = 0;
        for (const CardSynergySpecData* tier : KxSpecData::GetCardSynergysType(type)) {
            const int count = tier->synergy_cnt;
            synergies.push_back(
                {.Name = ToText(type) + "/" + ToText(count),
                 .Said = Promise::OfTexts("", GetSynergyText(*tier)),
                 .Give = [=] { MarkCards(type, count); },
                 .Prepare = [=] { MarkCards(type, before); },
                 .IsOnSale = worn >= count && AreCardsGoodFor(GetSynergyText(*tier))});
            before = count;
        }
    }
    return synergies;
}

// The lines of one card, and what it gives as a leader.
std::vector<Purchase> ListCardLines() {
    std::vector<Purchase> lines;
    for (CardUserData* card : WornCards()) {
        const CardSpecData& row = *card->GetCardSpecData();
        for (const auto& [key, value] : row.GetStatLines()) {
            if (key.empty()) continue;
            lines.push_back(Purchases::StatLine(ToText(row.rNo) + "/" + std::string(key),
                                                std::string(key), value));
        }
    }
    return lines;
}

const bool areCardsSold =
    Purchases::Add("synergy", &ListSynergies) && Purchases::Add("card", &ListCardLines);

}  // namespace
}  // namespace game
