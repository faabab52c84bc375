#pragma once

#include <string>
#include <vector>

#include "Prelude.h"

namespace engine {
class Sprite;
class WorldText;
}  // namespace engine

namespace game {

// The bubble in which a hero calls out a skill. It pops up, stays, then floats away to its pool.
class SpeechSkill : public Component {
public:
    DESCRIBE(SpeechSkill);

    void ShowSpeech(std::string_view text, float seconds);
    void HideCheck();  // sends it away now, unless it is leaving already

private:
    void OnLateUpdate() override;
    void FitToText();
    void HideTween();

    FIELD(Ref<Sprite>, _sprFxBg);  // flashes as it appears
    FIELD(Ref<Sprite>, _sprBubble);
    FIELD(std::vector<Ref<Sprite>>, _sprList);
    FIELD(Ref<WorldText>, _txt);
    std::string _words;  // keeps its room from one text to the next
};

}  // namespace game
