#pragma once

#include <functional>
#include <string>

#include "shell/Popup.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace game {

// A message with one button, or a question with two. The back key closes it without an answer.
class PopupMessage : public Popup {
public:
    DESCRIBE(PopupMessage, Popup);

    void Init(const std::string& description, const std::string& confirm,
              std::function<void()> onConfirm);
    void Init(const std::string& description, const std::string& yes, const std::string& no,
              std::function<void(bool isYes)> onAnswer, const std::string& noSkin = "button-blue");

    void ClosePopup() override;

private:
    FIELD(Ref<GameObject>, _goConfirm);
    FIELD(Ref<GameObject>, _goYesOrNo);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtConfirm);
    FIELD(Ref<Text>, _txtYes);
    FIELD(Ref<Text>, _txtNo);
    FIELD(Ref<Image>, _imgNo);

    HANDLER(OnClickYes) { Answer(true); }
    HANDLER(OnClickNo) { Answer(false); }

    void Ask(const std::string& description, bool isQuestion, std::function<void(bool)> onAnswer);
    void Answer(bool isYes);

    std::function<void(bool)> _callbackResult;
};

}  // namespace game
