/*
 * Shows the emblems in a list with the current one selected and hands the chosen id to the caller
 * once the player confirms. Init must run before a choice can be reported, as it brings the
 * callback.
 */
#include "guild/join/RootGuildEmblemSelect.h"

#include <numeric>

#include "backend/GuildLimits.h"
#include "core/online/MyGuildData.h"

namespace game {

class CellGuildEmblem : public ListCell<int> {
public:
    DESCRIBE(CellGuildEmblem);

    void Show(const int& emblemId) override { _emblemUI->SetEmblem(emblemId); }
    void SetSelected(bool isSelected) override { _goSelect->SetActive(isSelected); }

private:
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<GameObject>, _goSelect);
};

COMPONENT(CellGuildEmblem);
COMPONENT(RootGuildEmblemSelect);

// The founder has a guild by now, or the master has lost his.
void RootGuildEmblemSelect::OnEnable() {
    // The position is copied when the popup is enabled, and each refresh compares against that
    // copy.
    const auto check = [this, position = MyGuildData::Get().Position] {
        if (MyGuildData::Get().Position != position) ClosePopup();
    };
    KxEventHandler::CallGuildUIRefresh.Add(this, check, eSpan::Enabled);
}

void RootGuildEmblemSelect::Init(int emblemId, std::function<void(int)> onChosen) {
    _callbackResult = std::move(onChosen);
    std::vector<int> emblems(GuildLimits::Emblems);
    // Ids run from 0 to Emblems - 1 in order, so a row's index is its emblem id. OnChoose relies
    // on that.
    std::iota(emblems.begin(), emblems.end(), 0);
    _emblemScrollView->Show(std::move(emblems));
    // The current emblem is stored as well, so confirming without a tap on the list returns it
    // unchanged.
    _emblemScrollView->Select(_selectEmblemId = emblemId);
}

void RootGuildEmblemSelect::OnClickSelectEmblem() {
    if (_callbackResult) _callbackResult(_selectEmblemId);
    ClosePopup();
}

}  // namespace game
