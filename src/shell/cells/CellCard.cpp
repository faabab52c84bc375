#include "shell/cells/CellCard.h"

#include "core/looks/KxRes.h"
#include "engine/base/Text.h"
#include "playerdata/collection/CardUserData.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/collection/CardTables.h"

namespace game {

COMPONENT(CellSynergy);
COMPONENT(CellCard);

constexpr TweenId Shadows = "RandomCardImage";
constexpr int ShadowTypes[] = {19, 20, 21, 22, 23, 24, 26, 27};

void CellSynergy::Init(int id) {
    _id = id;
    _icon->Sprite = id > 0 ? KxRes::GetSynergyIconSprite(id) : "";
    GetGameObject().SetActive(id != Hidden);
}

std::optional<ItemLook> CellCard::LookOf(CardUserData& card, bool isRandom, bool isCollectCell) {
    const CardSpecData* row = card.GetCardSpecData(isCollectCell);
    if (!row) return std::nullopt;
    return ItemLook{KxRes::GetCardIconSprite(row->card_type), row->grade, row->star,
                    card._transcendStar, isRandom};
}

void CellCard::Init(CardUserData* card, bool isRandom, bool isCollectCell) {
    _cardUserData = card;
    _isRandom = isRandom;
    _isCollectCell = isCollectCell;
    Tween::Kill(Shadows, this);
    _tile->GetGameObject().SetActive(card != nullptr);
    if (!card) return;
    RefreshUI();
    GetGameObject().SetActive(true);
    if (!isRandom || !_isShowQuestion) return;
    ShowNextShadow();
    Tween::Every(1, this, [this] { ShowNextShadow(); }).RealTime().Id(Shadows);
}

void CellCard::RefreshUI() {
    std::optional<ItemLook> look;
    if (_cardUserData) look = LookOf(*_cardUserData, _isRandom, _isCollectCell);
    if (!look) return;
    CardUserData& card = *_cardUserData;
    if (_isRandom && _isShowQuestion) look->Stars = 0;
    _tile->Show(*look);
    _redDotNew->SetPath("tab_card/cell_new" + ToText(card._id));
    _redDotLevel->SetPath("tab_card/cell_level_up" + ToText(card._id));

    const std::size_t shown = _isRandom ? 0 : card._synergy.size();
    for (std::size_t i = 0; i < _cellSynergys.size(); ++i) {
        _cellSynergys[i]->Init(i >= shown      ? CellSynergy::Hidden
                               : card.IsHave() ? card._synergy[i]
                                               : CellSynergy::NotOwned);
    }

    const int need = card.GetCardSpecData(_isCollectCell)->need_upgrade_count;
    if (need == 0 || card._cnt < need) _redDotLevel->ClearNoti();
    if (_isRandom) return;
    _tile->SetEquipped(KxUserData::GetEquipCardIdx(card) != -1);
    _tile->SetCopies(card._cnt, need);
    if (card._cnt == 0) _tile->SetBarShare(0);
}

void CellCard::SynergyCopy(const CardUserData& card) {
    for (std::size_t i = 0; i < _cellSynergys.size(); ++i) {
        _cellSynergys[i]->Init(i < card._synergy.size() ? card._synergy[i] : CellSynergy::Hidden);
    }
}

void CellCard::OnDisable() { Tween::Kill(Shadows, this); }

void CellCard::ShowNextShadow() {
    _tile->SetIcon(KxRes::GetCardIconSprite(ShadowTypes[_curRanIdx++ % std::size(ShadowTypes)]));
}

}  // namespace game
