/*
 * Opens, stacks and closes the popups of the game scene. PopupManager creates them and remembers
 * them by kind, while the order of the open ones is the stack in shellState, whose last entry is
 * the top. OpenPopup finds or creates a popup, puts it on the stack and then runs its hooks;
 * ClosePopup takes it off and wakes the one below. PopupReward stays off the stack, so closing the
 * top and asking whether rewards show treat it apart.
 */
#include "shell/KxUi.h"

#include <map>

#include "core/text/Extensions.h"
#include "engine/base/Errors.h"
#include "engine/dev/Commands.h"
#include "engine/device/Application.h"
#include "engine/object/Manager.h"
#include "engine/ui/input/Touches.h"
#include "engine/ui/templates/Library.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/KxUserData.h"
#include "shell/CvsLoading.h"
#include "shell/PopupMessage.h"
#include "shell/PopupReward.h"
#include "shell/frames/Frames.h"
#include "shell/frames/OnTop.h"

namespace game {

// Holds the popups of the game scene. Their stack is `shellState.OpenPopups`.
class PopupManager : public Manager<PopupManager> {
public:
    DESCRIBE(PopupManager);

    // Null for a kind that was not created yet or whose popup has been destroyed since.
    Popup* Find(ePopup kind) const;
    Popup& Create(ePopup kind);  // inactive
    bool IsBehindBar(const Popup& popup) const {
        return popup.GetGameObject().Parent() == _tsBottomBarBackParent.Get();
    }

    // A count, as several may hold the key at once; popups close by it only at 0.
    int BackKeyHolders = 0;
    Token ButtonLock;

private:
    FIELD(Ref<GameObject>, _tsBottomBarBackParent);
    FIELD(Ref<GameObject>, _tsFrontParent);

    void OnPublished() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

    // A popup stays here while closed, to be opened again. The reference becomes empty if it is
    // destroyed.
    std::map<ePopup, Ref<Popup>> _popups;
};

COMPONENT(PopupManager);

namespace {

// Goes through the popup's own ClosePopup, unlike KxUi::ClosePopup, which only keeps the stack.
void CloseIfOpen(ePopup kind) {
    if (Popup* popup = KxUi::GetOpenPopup(kind)) popup->ClosePopup();
}

void AskRetryOrQuit(const std::function<void()>& retry) {
    KxUi::SleepAtFirst();
    KxUi::Open<PopupMessage>(
        ToLocalizedString("retry_connect_network"), ToLocalizedString("yes"),
        ToLocalizedString("popup_exit_title"),
        [retry](bool isYes) {
            if (!isYes) return Application::Quit();
            if (retry) retry();
        },
        "button-red");
}

Routine Open(Commands::Words words) {
    co_await Shortcuts::EnsureGame();
    KxUi::OpenFromHud(KxUi::KindCalled(words[0]));
    co_await NextFrame();
}

const bool hasOpen = Commands::Add("open POPUP", "opens a popup of the game", &Open);

}  // namespace

void PopupManager::OnPublished() {
    shellState.ClosePopup.Add(this, &CloseIfOpen);
    shellState.ShowRetryOrQuitPopup.Add(this, &AskRetryOrQuit);
}

void PopupManager::OnUpdate() {
    if (!Touches::IsBackPressed() || shellState.IsSafeMode || CvsLoading::HasPanel()) return;
    if (BackKeyHolders == 0) KxUi::CloseTopPopup();
}

void PopupManager::OnDisable() {
    for (const auto& [kind, popup] : _popups) {
        if (popup) popup->SetActiveCanvas(false);
    }
}

void PopupManager::OnDestroy() {
    // When another manager has already taken over, the stack is that one's and must stay.
    if (ins && ins.Get() != this) return;
    shellState.OpenPopups.clear();
    ApplyRenderScale();
}

Popup* PopupManager::Find(ePopup kind) const {
    const auto found = _popups.find(kind);
    return found == _popups.end() ? nullptr : found->second.Get();
}

Popup& PopupManager::Create(ePopup kind) {
    const TemplateName name{std::string(ToName(kind))};
    Popup& popup = name.Create<Popup>(_tsFrontParent.Get(), false);
    if (!popup._isDestroyPopup) Library::Forget(name.Name);
    popup._popupType = kind;
    if (popup._popupParentType == ePopupParent::BottomBarBack) {
        popup.GetGameObject().SetParent(_tsBottomBarBackParent.Get());
    }
    // Entered before Prepare, so that a lookup during it finds this popup and does not create a
    // second.
    _popups[kind] = &popup;
    popup.GetGameObject().Prepare();
    return popup;
}

Popup* KxUi::OpenPopup(ePopup kind) {
    PopupManager* manager = PopupManager::ins.Get();
    if (!manager || !manager->IsActiveAndEnabled()) return nullptr;
    Popup* popup = manager->Find(kind);
    if (popup && popup->IsPlayingCloseTween()) {
        popup->SetActiveCanvas(false);  // one showing ends before the next begins
        // Looked up again, since hiding it may have destroyed it.
        popup = manager->Find(kind);
    }
    if (!popup) popup = &manager->Create(kind);

    // On the stack before its hooks run, since they may close it or open another one above it.
    const bool isStacked = kind != ePopup::PopupReward;
    if (!manager->IsBehindBar(*popup)) {
        PutOnTop(*popup->GetGameObject().GetComponent<Canvas>());
        // Taken out here and added again below, which moves it to the end: opening A on the stack
        // A, B gives B, A. A popup behind the bar keeps its place if it is open.
        std::erase(shellState.OpenPopups, kind);  // what lies on top is what the back key closes
    } else if (!popup->IsActive()) {
        popup->GetGameObject().SetSiblingIndex(-1);
    }
    if (isStacked && !IsPopupActive(kind)) shellState.OpenPopups.push_back(kind);
    ApplyRenderScale();
    popup->Opened();
    popup->SetActiveCanvas(true);
    popup->OnEnablePopup();
    return popup;
}

Popup* KxUi::OpenFromHud(ePopup kind) {
    // Held as a reference that notices destruction, as the hooks run by OpenPopup may already have
    // closed the popup.
    const Ref<Popup> popup = OpenPopup(kind);
    if (popup && popup->IsActive()) popup->OnOpenedFromHud();
    return popup.Get();
}

ePopup KxUi::KindCalled(std::string_view name) {
    const std::optional<int> kind = NamesOf<ePopup>().Find(name);
    if (!kind) throw DataError(Format("no popup is called {0}", name));
    return ePopup{*kind};
}

void KxUi::Confirm(const std::string& question, const std::function<void()>& onYes) {
    Open<PopupMessage>(question, ToLocalizedString("yes"), ToLocalizedString("no"),
                       [onYes](bool isYes) {
                           if (isYes) onYes();
                       });
}

void KxUi::OpenPopup(ePopup kind, const std::function<void(Popup&)>& onOpen) {
    Popup* popup = OpenPopup(kind);
    if (popup && onOpen) onOpen(*popup);
}

// Gives a popup to work with whether or not it is open. A new one gets its enable hook but is
// neither shown nor stacked.
Popup* KxUi::GetPopup(ePopup kind) {
    PopupManager* manager = PopupManager::ins.Get();
    if (!manager) return nullptr;
    if (Popup* popup = manager->Find(kind)) return popup;
    Popup& popup = manager->Create(kind);
    popup.OnEnablePopup();
    return &popup;
}

Popup* KxUi::GetOpenPopup(ePopup kind) {
    return PopupManager::ins && IsPopupActive(kind) ? PopupManager::ins->Find(kind) : nullptr;
}

// Does not hide the popup, only what follows from its closing: the stack, the popup below, the
// save and the render scale.
void KxUi::ClosePopup(ePopup kind) {
    if (kind == ePopup::None || kind == ePopup::PopupReward) return;
    std::vector<ePopup>& stack = shellState.OpenPopups;
    // Read before the erase. With A, B on the stack, closing B tells A that it is on top again;
    // closing A tells nobody.
    const bool wasTop = !stack.empty() && stack.back() == kind;
    std::erase(stack, kind);
    if (wasTop && !stack.empty()) {
        if (Popup* top = GetOpenPopup(stack.back())) top->AgainEnable(kind);
    }
    KxUserData::SaveData();
    ApplyRenderScale();
}

void KxUi::CloseTopPopup() {
    // Rewards are not on the stack, so the canvas orders decide which of the two lies above. A
    // missing popup counts as 0.
    const auto orderOf = [](const Popup* popup) {
        return popup ? *popup->GetGameObject().GetComponent<Canvas>()->Order : 0;
    };
    const Popup* stacked =
        shellState.OpenPopups.empty() ? nullptr : GetOpenPopup(shellState.OpenPopups.back());
    PopupReward* rewards = PopupReward::Window();
    if (orderOf(rewards) > orderOf(stacked)) return rewards->ClosePopup();
    if (shellState.OpenPopups.empty()) {
        // With nothing left to close, the back key leads to the question of leaving the game.
        OpenPopup(ePopup::PopupExit);
    } else if (Popup* top = GetOpenPopup(shellState.OpenPopups.back())) {
        top->ClosePopup();
    } else {
        ClosePopup(shellState.OpenPopups.back());  // it has destroyed itself
    }
}

Token KxUi::TakeBackKey() {
    const Ref<PopupManager> manager = PopupManager::ins;
    if (manager) ++manager->BackKeyHolders;
    // Keeps a reference to the manager it counted on, so a token that outlives the scene changes
    // no later manager's count.
    return Token([manager] {
        if (manager) --manager->BackKeyHolders;
    });
}

bool KxUi::IsBackKeyTaken() { return PopupManager::ins && PopupManager::ins->BackKeyHolders > 0; }

void KxUi::AllClosePopup() {
    // A copy, since each closing changes the stack. It goes from the top down, and a popup that
    // another one closed on the way is passed over.
    const std::vector<ePopup> stack = shellState.OpenPopups;
    std::for_each(stack.rbegin(), stack.rend(), &CloseIfOpen);
}

bool KxUi::AreRewardsShown() {
    const Popup* rewards =
        PopupManager::ins ? PopupManager::ins->Find(ePopup::PopupReward) : nullptr;
    return rewards && rewards->GetGameObject().IsActiveSelf();  // also on its way out
}

void KxUi::SetButtonLock(bool isLocked) {
    // One token, not a count: locking twice still needs a single unlock. It goes with the manager,
    // so a lock cannot outlast the scene.
    if (PopupManager::ins) PopupManager::ins->ButtonLock = isLocked ? Touches::Block() : Token();
}

}  // namespace game
