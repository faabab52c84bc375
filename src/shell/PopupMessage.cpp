/*
 * Fills one message box as a notice or a question, with a single stored callback for both. `Init`
 * sets the texts, `Ask` picks the buttons and stores the callback, and `Answer` calls it, then
 * closes the popup unless the callback has asked something new.
 */
#include "shell/PopupMessage.h"

#include "core/text/Extensions.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/layout/Canvas.h"
#include "game/dev/Showcase.h"
#include "shell/KxUi.h"

namespace game {

void PopupMessage::Init(const std::string& description, const std::string& confirm,
                        std::function<void()> onConfirm) {
    _txtConfirm->Value = confirm;
    // A notice has no choice to report, so the wrapper drops the bool, and an empty `onConfirm` is
    // allowed.
    Ask(description, false, [onConfirm = std::move(onConfirm)](bool) {
        if (onConfirm) onConfirm();
    });
}

void PopupMessage::Init(const std::string& description, const std::string& yes,
                        const std::string& no, std::function<void(bool)> onAnswer,
                        const std::string& noSkin) {
    _txtYes->Value = yes;
    _txtNo->Value = no;
    _imgNo->Skin = noSkin;
    Ask(description, true, std::move(onAnswer));
}

void PopupMessage::Ask(const std::string& description, bool isQuestion,
                       std::function<void(bool)> onAnswer) {
    _goConfirm->SetActive(!isQuestion);
    _goYesOrNo->SetActive(isQuestion);
    _txtDesc->Value = description;
    _callbackResult = std::move(onAnswer);
}

void PopupMessage::Answer(bool isYes) {
    // The callback leaves the member before it runs, since it may call `Init` on this popup;
    // clearing afterwards would lose the new question.
    if (const auto onAnswer = std::exchange(_callbackResult, {})) onAnswer(isYes);
    const bool hasNextQuestion = _callbackResult != nullptr;
    if (!hasNextQuestion) ClosePopup();
}

void PopupMessage::ClosePopup() {
    // Dropped without a call, as closing is no answer.
    _callbackResult = {};
    Popup::ClosePopup();
}

COMPONENT(PopupMessage);

static const bool areMessagesShown =
    Showcase::Add("PopupMessage/question", [] { KxUi::ShowRetryOrQuitPopup({}); }) &&
    Showcase::Add("PopupMessage/notice", [] {
        KxUi::OpenPopup<PopupMessage>(ePopup::PopupMessage)
            ->Init(ToLocalizedString("storage_write_failed_desc"), ToLocalizedString("confirm"),
                   {});
    });

}  // namespace game
