#pragma once

#include <memory>
#include <string>

#include "Prelude.h"
#include "backend/Backend.h"
#include "core/enums/AccountMode.h"
#include "engine/time/Pending.h"

namespace engine {
class Button;
class Figure;
class Gauge;
class InputField;
class Preload;
class Text;
class Typewriter;
}  // namespace engine

namespace game {

// The title screen: signs the player in, loads record and tables, and waits for the tap that starts
// the game. Every return from the game leads through a new one.
class CanvasIntro : public Component {
public:
    DESCRIBE(CanvasIntro);

private:
    FIELD(Ref<Figure>, _logo);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goLoginBtnRoot);
    FIELD(Ref<GameObject>, _goGoogleLoginBtn);
    FIELD(Ref<GameObject>, _goIosLoginBtn);
    FIELD(Ref<GameObject>, _goGuestPopup);
    FIELD(Ref<GameObject>, _goExitPopup);
    FIELD(Ref<GameObject>, _popupNickName);
    FIELD(Ref<InputField>, _input);
    FIELD(Ref<Button>, _btnName);

    FIELD(Ref<GameObject>, _popupUpdate);
    FIELD(Ref<GameObject>, _goUpdateCancel);
    FIELD(Ref<Text>, _txtUpdate);
    FIELD(Ref<GameObject>, _goProgress);
    FIELD(Ref<Gauge>, _gaugeProgress);
    FIELD(Ref<Text>, _txtProgress);
    FIELD(Ref<Text>, _txtLoadingSub);
    FIELD(Ref<GameObject>, _goStartRoot);
    FIELD(Ref<Typewriter>, _textPlayer);

    HANDLER(OnClickGuest);
    HANDLER(OnClickOutsideLogin, eAccountMode mode);
    HANDLER(CreateGuestAccount);
    HANDLER(ShowLoginBtns);
    HANDLER(OnClickNickName);
    HANDLER(OnTypeNickName, std::string name);
    HANDLER(OnClickUpdate);
    HANDLER(OnClickUpdateCancel);
    HANDLER(OnClickQuit);
    HANDLER(LoadGameScene);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

    // Asks again for as long as the player wishes, unless that is no use.
    static Routine Ask(Backend::Request (*send)(), BackendReply* reply);

    // Signing in.
    Routine Init();
    Routine TokenLogin();
    Routine GuestLogin();
    Routine GuestSignUp();
    Routine OutsideLogin(eAccountMode mode);
    void TellIfBlocked(const BackendReply& refusal);
    void LoginSuccess();

    // Loading.
    Routine Load();
    Routine AppVersionCheck();
    Routine LoadTables();
    Routine FillSceneBar();
    void ShowProgress(float share, const std::string& percent, const std::string& subject);

    Pending<bool> _updateDeclined;
    std::shared_ptr<Preload> _preload;
};

}  // namespace game
