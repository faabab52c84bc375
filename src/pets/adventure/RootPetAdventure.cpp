/*
 * Shows the adventures of one element at a time, with a button that either collects from all its
 * parties or sends them off. Choosing a tab sets `_selectedElemental`, from which the list, the
 * verb and the action follow. The look of the button and its click both go through AllAtOnce, so
 * they follow the same rule. Events and ticks refresh just the button here, as the cells listen
 * for themselves.
 */
#include "pets/adventure/AdventureActions.h"
#include "pets/common/PetPage.h"

namespace game {

// The second tab: the adventures of one element, and a button for all of them at once.
class RootPetAdventure : public Component {
public:
    DESCRIBE(RootPetAdventure);

private:
    // The index is the number of the tab, so the order must match the tabs on the screen.
    static constexpr eElemental Tabs[] = {eElemental::fire, eElemental::grass, eElemental::water};

    FIELD(Ref<Image>, _imgPoster);
    FIELD(Ref<CommonTab>, _tab);
    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<Button>, _btnAutoAdventure);
    FIELD(Ref<Text>, _txtVerb);
    FIELD(Ref<GameObject>, _redDotAuto);

    void OnEnable() override {
        KxEventHandler::CallRefreshPetAdventureUI.Add(this, &RootPetAdventure::RefreshButton,
                                                      eSpan::Enabled);
        KxEventHandler::CallOneSecend.Add(this, &RootPetAdventure::OnSecond, eSpan::Enabled);
        KxNoti::Check(eNoti::CheckPetAdventureNoti);
        _tab->Select(0);
    }

    HANDLER(OnclickTab, int tab) {
        _selectedElemental = Tabs[tab];
        _imgPoster->Sprite = Format("posters/adventure_{0}", ToName(_selectedElemental));
        const auto& rows = KxSpecData::GetPetAdventures(_selectedElemental);
        // Only pointers are copied, so the cells still hold the table's own rows.
        _scrollView->Show(std::vector<const PetAdventureSpecData*>(rows.begin(), rows.end()));
        // The new list would otherwise open at the place where the last element was left.
        _scrollView->ScrollTo(0);
        RefreshButton();
    }

    // A party may come home while the player looks on.
    void OnSecond() {
        KxNoti::Check(eNoti::CheckPetAdventureNoti);
        RefreshButton();
    }

    // The button collects, unless there is nothing to collect and somebody to send or nobody away.
    bool IsForReceiving() const {
        // With one party away and another ready, the button sends. Once the second has left too,
        // it turns to collecting, though somebody has yet to come back. A waiting reward goes
        // before a party that could start, so collecting and sending take two clicks.
        const PetUserData& pets = MyPets();
        return pets.CanReciveAdventureRewards(_selectedElemental) ||
               (!pets.CanStartAdventure(_selectedElemental) &&
                pets.IsAdventuring(_selectedElemental));
    }

    // Builds a new action on each call and gives it to the caller. The pointer to the base is
    // needed because the two cases are different types.
    std::unique_ptr<PlayerAction> AllAtOnce() const {
        const Parties parties = PartiesOf(_selectedElemental);
        if (IsForReceiving()) return std::make_unique<ReceiveAdventureRewards>(parties);
        return std::make_unique<StartAdventures>(parties, "no_starting_adventure_toast");
    }

    void RefreshButton() {
        const bool isAllowed = AllAtOnce()->IsAllowed();
        _txtVerb->Key = IsForReceiving() ? "popup_pet_adventure_all_available"
                                         : "popup_pet_adventure_all_start";
        // The button is dimmed but not switched off, so a click still reaches Try.
        _btnAutoAdventure->LooksEnabled = isAllowed;
        _redDotAuto->SetActive(isAllowed);
    }

    HANDLER(OnclickAutoButton) {
        constexpr double RewardSeconds = 2;
        // The action is chosen anew at the click and not from the label, so a party that has come
        // home since the last tick counts. The temporary lives until Try has returned.
        if (KxUi::Try(*AllAtOnce(), RewardSeconds))
            Celebrate({.Sparks = &_btnAutoAdventure->GetGameObject(), .Sound = "eq"});
    }

    eElemental _selectedElemental = eElemental::min;
};
COMPONENT(RootPetAdventure);

}  // namespace game
