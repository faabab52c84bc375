#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace engine {
class Figure;
}

namespace game {

class ProgressBar;
class UIRedDot;
struct CardSpecData;
struct CardUserData;

// One synergy of a card.
class CellSynergy : public ListCell<int> {
public:
    DESCRIBE(CellSynergy);

    static constexpr int Hidden = -1;
    static constexpr int NotOwned = -2;  // an empty frame, as for 0

    void Init(int id);
    void Show(const int& id) override { Init(id); }
    void SetSelected(bool isSelected) override;
    int Id() const { return _id; }

private:
    FIELD(Ref<Image>, _icon);
    FIELD(Ref<GameObject>, _goSelect, eRule::Optional);

    int _id = Hidden;
};

// A card in the frame of its grade, and what the player has of it: `CellCard`, `PlainCard` and
// `LargeCard`, in which the creature moves.
class CellCard : public ListCell<CardUserData*> {
public:
    DESCRIBE(CellCard);

    static std::optional<ItemLook> LookOf(CardUserData& card, bool isRandom);
    static std::string NameOf(const CardSpecData& row);

    // No card hides it. The card must outlive the cell's use of it.
    void Show(CardUserData* const& card) override { Init(card); }
    void Init(CardUserData* card, bool isRandom = false);
    void InitFace(const CardSpecData& row, bool isOwned);  // as a collection lists it
    void RefreshUI();
    void SetSelected(bool isSelected) override;
    CardUserData* Card() const { return _cardUserData; }

private:
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<TextGrade>, _txtGrade);
    FIELD(std::vector<Ref<Image>>, _imgStars);
    FIELD(Ref<Image>, _imgIcon, eRule::Optional);
    FIELD(Ref<Figure>, _figure, eRule::Optional);
    FIELD(Ref<Text>, _txtName, eRule::Optional);
    FIELD(std::vector<Ref<CellSynergy>>, _cellSynergys, eRule::Optional);
    FIELD(Ref<ProgressBar>, _copies, eRule::Optional);
    FIELD(Ref<GameObject>, _goEquipped, eRule::Optional);
    FIELD(Ref<GameObject>, _goSelect, eRule::Optional);
    FIELD(Ref<GameObject>, _goRandomText, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotNew, eRule::Optional);
    FIELD(Ref<UIRedDot>, _redDotLevel, eRule::Optional);
    FIELD(bool, _isShowQuestion) = false;  // a random card shows one shadow after the other

    void OnDisable() override;
    void ShowFace(const CardSpecData& row, int transcendStars, Color tint);
    void ShowCopies(int count, int need);
    void ShowNextShadow();

    CardUserData* _cardUserData = nullptr;
    bool _isRandom = false;
    std::size_t _curRanIdx = 0;
};

}  // namespace game
