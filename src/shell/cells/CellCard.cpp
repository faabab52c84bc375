/*
 * Draws a card's frame, grade, stars, portrait and synergies from its table row and from what the
 * player has of it. Init stores the card and calls RefreshUI, which adds the player's part after
 * ShowFace has drawn the part it shares with InitFace. For a random card in question mode Init
 * also starts a repeating tween that swaps the portrait for one shadow after another. That tween
 * is bound to the cell, and both a new Init and OnDisable kill it.
 */
#include "shell/cells/CellCard.h"

#include "core/looks/KxRes.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "engine/figure/Figure.h"
#include "playerdata/collection/CardUserData.h"
#include "shell/kinds/Readouts.h"
#include "shell/widgets/TextGrade.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/collection/CardTables.h"

namespace game {

COMPONENT(CellSynergy);
COMPONENT(CellCard);

constexpr TweenId Shadows = "RandomCardImage";
constexpr int ShadowTypes[] = {19, 20, 21, 22, 23, 24, 26, 27};

void CellSynergy::Init(int id) {
    _id = id;
    // Both negative ids clear the icon, but only Hidden turns the object off: NotOwned (-2) stays
    // visible without a picture.
    _icon->Sprite = id > 0 ? KxRes::GetSynergyIconSprite(id) : "";
    GetGameObject().SetActive(id != Hidden);
}

void CellSynergy::SetSelected(bool isSelected) {
    if (_goSelect) _goSelect->SetActive(isSelected);
}

std::optional<ItemLook> CellCard::LookOf(CardUserData& card, bool isRandom) {
    const CardSpecData* row = card.GetCardSpecData();
    if (!row) return std::nullopt;
    return ItemLook{KxRes::GetCardIconSprite(row->card_type), row->grade, row->star,
                    card._transcendStar, isRandom};
}

std::string CellCard::NameOf(const CardSpecData& row) {
    return ToLocalizedString("creature_" + row.card_title);
}

void CellCard::Init(CardUserData* card, bool isRandom) {
    _cardUserData = card;
    _isRandom = isRandom;
    // Without this a cell that is filled again would run a second shadow timer beside the first.
    Tween::Kill(Shadows, this);
    GetGameObject().SetActive(card != nullptr);
    RefreshUI();
    // ShowNextShadow uses the optional _imgIcon unchecked, so this test has to stand before it.
    // The shadow also has to follow RefreshUI, which puts the portrait into the same image.
    if (!card || !isRandom || !_isShowQuestion || !_imgIcon) return;
    ShowNextShadow();
    Tween::Every(1, this, [this] { ShowNextShadow(); }).RealTime().Id(Shadows);
}

void CellCard::InitFace(const CardSpecData& row, bool isOwned) {
    // With no card stored, a later RefreshUI returns early and leaves this face alone. _isRandom
    // must be cleared before ShowFace, which reads it.
    _cardUserData = nullptr;
    _isRandom = false;
    ShowFace(row, 0, isOwned ? White : ItemTile::Unowned);
}

void CellCard::ShowFace(const CardSpecData& row, int transcendStars, Color tint) {
    const bool isUnknown = _isRandom && _isShowQuestion;
    _imgFrame->Sprite = "cards/frame-" + row.grade;
    _imgFrame->Tint = tint;
    _txtGrade->Init(row.grade);
    for (int i = 0; i < std::ssize(_imgStars); ++i) {
        // row.star sets how many stars are visible, transcendStars which icon they get: with 5 and
        // 2, five are seen and the first two have the other icon.
        _imgStars[i]->GetGameObject().SetActive(i < row.star && !isUnknown);
        _imgStars[i]->Sprite = KxRes::GetStarIcon(i < transcendStars);
    }
    if (_imgIcon) {
        _imgIcon->Sprite = KxRes::GetPortrait(row.card_title);
        _imgIcon->Tint = _isRandom ? ItemTile::Silhouette : tint;
    }
    if (_figure) _figure->ModelName = row.card_title;
    if (_txtName) _txtName->Value = NameOf(row);
    if (_goRandomText) _goRandomText->SetActive(isUnknown);
}

void CellCard::RefreshUI() {
    const CardSpecData* row = _cardUserData ? _cardUserData->GetCardSpecData() : nullptr;
    if (!row) return;
    CardUserData& card = *_cardUserData;
    ShowFace(*row, card._transcendStar, White);

    // Two synergies in four cells fill cells 0 and 1 and hide 2 and 3. If the card is not owned,
    // the first two show NotOwned. A random card hides all four.
    const std::size_t shown = _isRandom ? 0 : card._synergy.size();
    for (std::size_t i = 0; i < _cellSynergys.size(); ++i) {
        _cellSynergys[i]->Init(i >= shown      ? CellSynergy::Hidden
                               : card.IsHave() ? card._synergy[i]
                                               : CellSynergy::NotOwned);
    }
    if (_goEquipped) _goEquipped->SetActive(!_isRandom && KxUserData::IsEquipCard(card._id));
    if (_copies) ShowCopies(card._cnt, row->need_upgrade_count);
    if (_redDotNew) _redDotNew->SetPath("tab_card/cell_new" + ToText(card._id));
    if (_redDotLevel) _redDotLevel->SetPath("tab_card/cell_level_up" + ToText(card._id));
}

void CellCard::ShowCopies(int count, int need) {
    _copies->GetGameObject().SetActive(!_isRandom && (need > 0 || count > 0));
    // A need of 0 cannot divide the count, so the bar stays at 0 beside the bare count. Otherwise
    // 3 of 5 gives a share of 0.6.
    if (need == 0) return _copies->ShowShare(0, ToText(count));
    _copies->ShowShare(static_cast<double>(count) / need, Format("{0:N0}/{1:N0}", count, need));
}

void CellCard::SetSelected(bool isSelected) {
    if (_goSelect) _goSelect->SetActive(isSelected);
}

void CellCard::OnDisable() { Tween::Kill(Shadows, this); }

void CellCard::ShowNextShadow() {
    // The index only grows and the remainder wraps it: 7 gives the last entry, 8 the first again.
    // Init does not reset it, so a reused cell goes on where it stopped.
    _imgIcon->Sprite = KxRes::GetCardIconSprite(ShadowTypes[_curRanIdx++ % std::size(ShadowTypes)]);
}

}  // namespace game
