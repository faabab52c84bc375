#pragma once

#include <vector>

#include "Prelude.h"
#include "engine/base/Token.h"
#include "engine/object/Manager.h"

namespace engine {
class Figure;
class Text;
class Typewriter;
}  // namespace engine

namespace game {

struct TutorialDialogueSpecData;

// Nodkin speaks, line by line, while the game stands still.
class TutorialDialogue : public Manager<TutorialDialogue> {
public:
    DESCRIBE(TutorialDialogue);
    using Lines = std::vector<const TutorialDialogueSpecData*>;

    // A dialogue that comes while another one runs follows it.
    void Init(Lines lines);
    bool IsSpeaking() const { return !_waiting.empty(); }  // or waits for his turn
    bool IsShown() const;

private:
    FIELD(Ref<Typewriter>, _textPlayer);
    FIELD(Ref<Text>, _txt);
    FIELD(Ref<GameObject>, _goNext);
    FIELD(Ref<GameObject>, _goBox);
    FIELD(Ref<GameObject>, _goShade);
    FIELD(Ref<Figure>, _speaker);

    HANDLER(OnTextShowed);
    HANDLER(OnClickNext);

    Routine Begin();
    Routine HoldGame();
    void ShowText();
    void Finish();

    std::vector<Lines> _waiting;  // the first is being told
    std::size_t _curIdx = 0;
    Token _pause;
    Token _backKey;
    Token _heroBar;
};

}  // namespace game
