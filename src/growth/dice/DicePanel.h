#pragma once

#include <functional>
#include <memory>

#include "growth/dice/DiceSource.h"
#include "shell/Screen.h"

namespace game {

// `dice-panel sets=4 odds=Handler auto=Handler`, each of which may be left out: the lines of a
// `DiceSource` with their locks, the stop grade and the button that rolls while it is held.
class DicePanel : public Component {
public:
    DESCRIBE(DicePanel);

    void Show(std::shared_ptr<DiceSource> source);
    void Refresh();

    // Rolls until a new line is wanted, the player stops it, or the panel or its popup closes.
    // Meanwhile all other controls are covered.
    void StartAutoRolling(std::function<bool(int line)> isWanted);
    HANDLER(StopAutoRolling);
    bool IsAutoRolling() const { return _goAutoDicePanel->IsActiveSelf(); }

private:
    FIELD(Event<>, Change);  // the lines, their locks or the set
    FIELD(Event<>, Done);    // a hold or an automatic run has ended, and what it rolled is saved
    FIELD(Ref<PresetStrip>, _sets, eRule::Optional);
    FIELD(Ref<ItemList>, _lines);
    FIELD(Ref<Stepper>, _stop);
    FIELD(Ref<PriceButton>, _btnRoll);
    FIELD(Ref<GameObject>, _goNoPrice);
    FIELD(Ref<GameObject>, _goAutoDicePanel);
    FIELD(Ref<Image>, _imgDie);
    HANDLER(OnClickSet, int set);
    HANDLER(OnLinesChanged);
    HANDLER(OnChooseStop, int index) { _source->ChooseStop(index); }
    HANDLER(OnPressRoll);
    HANDLER(OnReleaseRoll);
    HANDLER(ShowAutoDiceChangingAlert);

    void OnDisable() override { StopAutoRolling(); }
    Routine Hold();
    Routine RollByItself();
    bool IsClosing() const;
    // False when it is refused or has come to a wanted line.
    bool RollStep(int rolls, const std::function<bool(int line)>& isWanted);
    void Finish();

    std::shared_ptr<DiceSource> _source;
    std::function<bool(int line)> _isWanted;
    bool _isHeld = false;
};

}  // namespace game
