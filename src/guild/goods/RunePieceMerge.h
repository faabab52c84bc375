#pragma once

#include "shell/Screen.h"

namespace game {

// Where core rune pieces are made, in place of the chosen rune.
class RootGuildRunePieceMerge : public Component {
public:
    DESCRIBE(RootGuildRunePieceMerge);

    FIELD(Event<bool>, Merged);  // whether a piece was won
    FIELD(Event<>, Close);

private:
    FIELD(Ref<Text>, _txtContentInfo);
    FIELD(Ref<Text>, _txtSuccessProb);
    FIELD(Ref<Text>, _txtSuccessCnt);
    FIELD(Ref<GameObject>, _goSuccess);
    FIELD(Ref<Text>, _txtGreateSuccessProb);
    FIELD(Ref<Text>, _txtGreateSuccessCnt);
    FIELD(Ref<GameObject>, _goGreateSuccess);
    FIELD(Ref<ProgressBar>, _coreRunes);
    FIELD(Ref<PriceButton>, _btnMerge);
    HANDLER(OnclickClose) { Close(); }
    HANDLER(OnclickMerge);

    void OnEnable() override { RefreshUI(); }
    void RefreshUI();
};

}  // namespace game
