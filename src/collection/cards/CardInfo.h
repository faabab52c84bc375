/*
 * Declares the panel that shows one card of the album. Its owner names the card with Init and
 * calls RefreshUI after each change, since the panel does not watch the card itself. Taps on its
 * buttons arrive at the handlers, which act on the card last named.
 */
#pragma once

#include "shell/Screen.h"

namespace game {

class CardSynergyInfo;
class CellCard;
class GuidContent;
class UIRedDot;
struct CardUserData;

// The chosen card, large above the album, with what it gives and what can be done with it.
class CardInfo : public Component {
public:
    DESCRIBE(CardInfo);

    void Init(CardUserData* card);  // none hides it
    void RefreshUI();
    CardUserData* Card() const { return _card; }

private:
    FIELD(Ref<CellCard>, _cellCard);
    FIELD(Ref<ItemList>, _stats);
    FIELD(Ref<ItemList>, _cellSynergys);
    FIELD(Ref<CardSynergyInfo>, _cardSynergyInfo);
    FIELD(Ref<Image>, _imgLeaderIcon);
    FIELD(Ref<Text>, _txtLeaderStatTitle);
    FIELD(Ref<Text>, _txtLeaderStat);
    FIELD(Ref<Image>, _imgEquip);
    FIELD(Ref<Text>, _txtEqBtn);
    FIELD(Ref<GuidContent>, _equipGuide);
    FIELD(Ref<Button>, _btnSynergy);
    FIELD(Ref<Button>, _btnMerge);
    FIELD(Ref<GameObject>, _goTranscendUpgrade);
    FIELD(Ref<UIRedDot>, _rdMerge);
    FIELD(Ref<UIRedDot>, _rdTranscendUpgrade);
    HANDLER(OnClickEquip);
    HANDLER(OnClickSynergyChange);
    HANDLER(OnClickMerge);
    HANDLER(OnClickTranscendUpgrade);
    HANDLER(OnClickSynergyCell, int index);

    // These three use _card without a test; RefreshUI makes sure of it first.
    void ShowStats();
    void ShowLeaderStat();
    void ShowButtons();

    // Borrowed, not owned: it must outlive its time in the panel.
    CardUserData* _card = nullptr;
};

}  // namespace game
