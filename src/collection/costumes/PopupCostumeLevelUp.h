/*
 * Declares the popup in which a costume is levelled or transcended; Init must name an owned
 * costume before the buttons can work, since they act on the row it stores.
 */
#pragma once

#include "collection/costumes/CostumeActions.h"
#include "engine/figure/Effect.h"
#include "shell/Screen.h"

namespace game {

// Raises a costume's level, or at the top level of its grade tries to transcend it.
class PopupCostumeLevelUp : public Popup {
public:
    DESCRIBE(PopupCostumeLevelUp, Popup);

    void Init(const CostumeSpecData& row);
    void OnOpenedFromHud() override { ClosePopup(); }  // nobody has named a costume
    void OnHidden() override;

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Stand>, _charAnim);
    FIELD(Ref<Effect>, _levelupAnim);
    FIELD(Ref<Image>, _imgRays);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<ProgressBar>, _levels);
    FIELD(Ref<CurrencyItem>, _cloth);
    FIELD(Ref<GameObject>, _goTranscendMat);
    FIELD(Ref<ItemList>, _changes);
    FIELD(Ref<GameObject>, _goEffect);
    FIELD(Ref<Text>, _txtEffectName);
    FIELD(Ref<Text>, _txtEffect);
    FIELD(Ref<Text>, _txtProb);
    FIELD(Ref<PriceButton>, _btnLevelUp);
    FIELD(Ref<PriceButton>, _btnTranscend);
    HANDLER(OnClickLevelUp);
    HANDLER(OnClickTranscend);

    void Refresh();
    void ShowLevelUp(const CostumeUserData& costume);
    void ShowTranscend(const CostumeUserData& costume);
    void PlayLevelUp(PriceButton& button, std::string_view sound);
    void UploadAttempts();

    // Points at the row given to Init, which must outlive the popup. It stays null if Init turned
    // the costume away.
    Costume _row = nullptr;
    // True while an attempt to transcend waits for its upload. OnHidden clears it at the latest.
    bool _isSaveServer = false;
};

}  // namespace game
