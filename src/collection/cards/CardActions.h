#pragma once

#include "core/PlayerAction.h"
#include "playerdata/collection/CardUserData.h"
#include "tables/collection/CardTables.h"

namespace game {

constexpr int TopCardStar = 4;
constexpr int FirstLeaderSlot = 3;  // slots count from 0 here

// The row of the star that it has reached. Throws for a card that the tables do not know.
const CardSpecData& RowOf(CardUserData& card);

// What the player owns and the tables know: the worn ones by slot, then from the best grade down.
std::vector<CardUserData*> GetAlbum();
bool IsCardSlotLocked(int slot);

// The hero's stats follow, and then the album.
void TellOfCardChange();

class EquipCard : public PlayerAction {
public:
    EquipCard(CardUserData& card, int slot) : _card(card), _slot(slot) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;

    CardUserData& _card;
    int _slot;
};

void UnEquipCard(const CardUserData& card);

// Spare copies become copies of the next card. An SSS card gains one star instead.
class MergeCard : public PlayerAction {
public:
    explicit MergeCard(CardUserData& card, int times = 1);

    bool GainsStar() const { return RowOf(_card).grade == "sss"; }
    int MostTimes() const;
    int Copies() const { return RowOf(_card).need_upgrade_count * _times; }

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return Silent; }

private:
    friend class MergeAllCards;

    void Do() override;
    CardUserData& Yield();  // the card that has grown

    CardUserData& _card;
    int _times;
};

class MergeAllCards : public PlayerAction {
public:
    std::string_view Obstacle() const override;
    // The last result of each chain of merges. They are in the record already.
    const std::vector<RewardData>& Results() const { return _results; }

private:
    void Do() override;

    std::vector<RewardData> _results;
};

}  // namespace game
