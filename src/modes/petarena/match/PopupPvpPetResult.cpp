/*
 * Shows the outcome of a pet match and what each pet has dealt. Init() filters and fills the
 * damage list, starts the closing timer and leaves the outcome to the base's ShowResult().
 * PvpPet's auto-challenge flag sets the length of that timer and decides whether a tap may close
 * the popup.
 */
#include "modes/petarena/match/PopupPvpPetResult.h"

#include "battle/pets/PetAnimator.h"
#include "game/dev/Showcase.h"
#include "modes/petarena/PvpPet.h"
#include "modes/ranking/RankParts.h"
#include "playerdata/arena/PvpUserDatas.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(PopupPvpPetResult);

class SlotPetDamageRank : public ListCell<PetDamage> {
public:
    DESCRIBE(SlotPetDamageRank);

    void Show(const PetDamage& info) override {
        // The table row is used without a test, because Init() has already removed pets that have
        // none.
        _animator->SetAnimData(KxSpecData::GetPet(info.PetId)->GetAnimData());
        _txtDamage->Value = Utils::GetNumberByKMBTBig(info.Damage);
        // The rank is simply the place in the list, so the ranking must arrive sorted.
        _rankIcon->Refresh(Index() + 1);
    }

private:
    FIELD(Ref<PetAnimator>, _animator);
    FIELD(Ref<Text>, _txtDamage);
    FIELD(Ref<PVPRankIconPanel>, _rankIcon);
};
COMPONENT(SlotPetDamageRank);

void PopupPvpPetResult::Init(const std::optional<PvpResultData>& result,
                             const std::vector<PetDamage>& ranking, std::function<void()> onClose) {
    constexpr double SecondsBeforeNext = 3;
    constexpr double MostSeconds = 60;  // nobody's hero waits here all night
    std::vector<PetDamage> known = ranking;
    std::erase_if(known, [](const PetDamage& info) { return !KxSpecData::GetPet(info.PetId); });
    _slotPetDamageRank->Show(std::move(known));
    const PvpPet& arena = PvpPet::Get();
    const bool goesOn = arena._autoChallengeNextPvpPet;
    _goPleaseTouch->SetActive(!goesOn);
    // The popup closes after 3 seconds if another match follows and after 60 if not, in real time.
    Tween::After(goesOn ? SecondsBeforeNext : MostSeconds, this, [this] { ClosePopup(); })
        .RealTime()
        .Id("AutoClose");
    ShowResult(PvpPet::Rules(), result, arena.MyBeforeTier, std::move(onClose));
}

void PopupPvpPetResult::OnclickClose() {
    // The flag is read at the moment of the tap. While it is set, only the timer closes the popup.
    if (!PvpPet::Get()._autoChallengeNextPvpPet) ClosePopup();
}

static void ShowSamplePetResult(bool isWin) {
    std::vector<PetDamage> ranking;
    for (const PetSpecData* row : KxSpecData::GetPets(eGrade::a)) {
        // At most six pets are listed, and a lower id gets more damage: id 10 would get
        // 99,999,000.
        if (ranking.size() < 6) ranking.push_back({row->pet_id, 999'990'000 / row->pet_id});
    }
    KxUserData::AddPvpPetScore(isWin ? 700 : 0);
    const PvpResultData result{
        ._myWin = isWin, ._score = isWin ? 30.0 : 10.0, ._strExchange = "20 +10"};
    KxUi::Open<PopupPvpPetResult>(result, ranking, [] {});
}

static const bool isPetResultShown =
    Showcase::Add("PopupPvpPetResult/win", [] { ShowSamplePetResult(true); }) &&
    Showcase::Add("PopupPvpPetResult/loss", [] { ShowSamplePetResult(false); });

}  // namespace game
