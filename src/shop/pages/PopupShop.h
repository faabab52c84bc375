/*
 * Declares the shop popup, which can be turned to a tab or to one package from outside.
 */
#pragma once

#include "shell/Screen.h"

namespace game {

class PopupShop : public Popup {
public:
    DESCRIBE(PopupShop, Popup);
    // The values serve as tab indices, so they must follow the order of the tabs.
    enum eTab { Summons, Packages, Gems };

    void OnClickBottomBtn(int tab) { _tab->Select(tab); }
    void PackageScroll(std::string_view productKey);  // turns to the packages, and to that one

private:
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtSaying);
    FIELD(Ref<Stand>, _keeper);
    HANDLER(OnTabChosen, int tab);

    void OnEnable() override;
    void Thank();
};

}  // namespace game
