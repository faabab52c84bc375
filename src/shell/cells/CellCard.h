#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

class UIRedDot;
struct CardUserData;

// One synergy of a card.
class CellSynergy : public Component {
public:
    DESCRIBE(CellSynergy);

    static constexpr int Hidden = -1;
    static constexpr int NotOwned = -2;  // an empty frame, as for 0

    void Init(int id);
    int Id() const { return _id; }

private:
    FIELD(Ref<Image>, _icon);

    int _id = Hidden;
};

// A card, and what the player has of it.
class CellCard : public ListCell<CardUserData*> {
public:
    DESCRIBE(CellCard);

    static std::optional<ItemLook> LookOf(CardUserData& card, bool isRandom,
                                          bool isCollectCell = false);

    // No card leaves its place empty. A cell of a collection shows the star of the card's id.
    void Show(CardUserData* const& card) override { Init(card); }
    void Init(CardUserData* card, bool isRandom = false, bool isCollectCell = false);
    void RefreshUI();
    void SynergyCopy(const CardUserData& card);

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(std::vector<Ref<CellSynergy>>, _cellSynergys);
    FIELD(Ref<UIRedDot>, _redDotNew);
    FIELD(Ref<UIRedDot>, _redDotLevel);
    FIELD(bool, _isShowQuestion) = false;  // a random card shows one shadow after the other

    void OnDisable() override;
    void ShowNextShadow();

    CardUserData* _cardUserData = nullptr;
    bool _isRandom = false;
    bool _isCollectCell = false;
    std::size_t _curRanIdx = 0;
};

}  // namespace game
