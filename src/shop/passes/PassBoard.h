#pragma once

#include "shell/Screen.h"
#include "tables/live/PassTables.h"

namespace game {

class BuyButton;

// `pass-board sprite=posters/pass`: the passes of one type, with a tab for each, its steps, its
// price and the button for all.
class PassBoard : public Component {
public:
    DESCRIBE(PassBoard);

    // Opens the last pass in which something waits, or else the first that is not finished.
    void Show(ePassType type);

private:
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtMyCnt);
    FIELD(Ref<Text>, _txtPassTotalGem);
    FIELD(Ref<GameObject>, _goPaidBtn);
    FIELD(Ref<GameObject>, _goPaidTrack);
    FIELD(Ref<BuyButton>, _buy);
    FIELD(Ref<ScrollArea>, _strip);
    FIELD(Ref<ItemList>, _passTabs);
    FIELD(Ref<ItemList>, _steps);
    FIELD(Ref<Button>, _btnAllReceive);
    HANDLER(OnClickLeftBtn, int index);
    HANDLER(OnClickAllReceive);
    HANDLER(OnBought);
    HANDLER(Refresh);

    void OnEnable() override;
    void ShowOffer();
    ClaimAll AllOfPass() const;

    ePassType _curType{};
    PassSteps _pass;  // the chosen one
    double _shownCount = 0;
};

}  // namespace game
