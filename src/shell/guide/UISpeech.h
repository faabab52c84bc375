#pragma once

#include <utility>
#include <vector>

#include "Prelude.h"

namespace engine {
class Flow;
class Group;
class Image;
class Text;
class Typewriter;
}  // namespace engine

namespace game {

enum class eSpeechType : int;
struct SpeechSpecData;

// The bubble in which the hero remarks on what happens.
class UISpeech : public Component {
public:
    DESCRIBE(UISpeech);

    // Replaces what he is saying; while the field is frozen the remark waits.
    void ShowSpeech(eSpeechType type, int condition = -1);

private:
    FIELD(Ref<GameObject>, _goRoot);
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<Flow>, _horizontalLayoutGroup);
    FIELD(Ref<Image>, _imgCharacter);
    FIELD(Ref<Text>, _txt);
    FIELD(Ref<Typewriter>, _textPlayer);

    HANDLER(OnTextShowed);

    void OnUpdate() override;
    void OnDisable() override;
    void ShowNext();
    void ShowLine(const SpeechSpecData& line);

    std::vector<std::pair<eSpeechType, int>> _list;
};

}  // namespace game
