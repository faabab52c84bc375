// The states of the essences' screens, and how the stand-in looks after his essences.

#include "core/Constants.h"
#include "core/rules/PlayRules.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/essences/EssenceActions.h"
#include "growth/essences/EssenceEquipping.h"
#include "growth/essences/EssencePopups.h"
#include "growth/wings/BuyWing.h"
#include "growth/wings/CellWing.h"
#include "playerdata/growth/WingUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellWingEssence.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

namespace {

void GoToEssences() {
    Finger::Tap("tabWing");
    Finger::Tap("tabEssences");
    Finger::Wait(0.5);
}

bool ChooseEssence(int rNo) {
    return Finger::TryTap(Finger::Find<CellWingEssence>([=](CellWingEssence& cell) {
        return cell.Index() >= 0 && cell.Record() && cell.Record()->_rNo == rNo;
    }));
}

// The errand

struct Placing {
    int WingId;
    int Slot;
    int Essence;
};

// A spare essence that is higher than what a slot of a fitting wing holds.
std::optional<Placing> GetBetterPlacing() {
    std::vector<EssenceUserData*> spare = KxUserData::GetInvenEssenceList(false);
    std::ranges::stable_sort(spare, std::greater(), &EssenceUserData::_essenceLv);
    for (const int wingId : KxSpecData::GetWingIdList()) {
        const auto best =
            std::ranges::find_if(spare, [=](auto* it) { return FitsWing(*it, wingId); });
        if (!HasWing(wingId) || best == spare.end()) continue;
        for (int slot = 1; slot <= Utils::WING_ESSENCE_MAX_SLOT_CNT; ++slot) {
            const EssenceUserData* set = GetEssenceInSlot(wingId, slot);
            if (!set || set->_essenceLv < (*best)->_essenceLv)
                return Placing{wingId, slot, (*best)->_rNo};
        }
    }
    return {};
}

// The lowest in a wing that the pieces are enough for.
const EssenceUserData* GetEssenceToRaise() {
    std::vector<EssenceUserData*> set = KxUserData::GetInvenEssenceList(true);
    std::erase_if(set, [](const EssenceUserData* essence) {
        return essence->_equipWingId == 0 || !LevelUpEssence(essence->_rNo).IsAllowed();
    });
    return set.empty() ? nullptr : std::ranges::min(set, {}, &EssenceUserData::_essenceLv);
}

// Set into a wing, with a first line that he may change since it does not tell in each of his hits.
const EssenceUserData* GetEssenceToChange() {
    for (const EssenceUserData* essence : KxUserData::GetInvenEssenceList(true)) {
        if (essence->_equipWingId == 0 || !ChangeEssenceOption(essence->_rNo, 1).IsAllowed())
            continue;
        const std::string& stat = essence->_optionList.front()._statName;
        const auto isPartOfStat = [&](std::string_view word) { return Contains(stat, word); };
        constexpr std::string_view InEachHit[] = {"attack_damage_per", "critical_damage",
                                                  "damage_increase"};
        if (std::ranges::none_of(InEachHit, isPartOfStat)) return essence;
    }
    return nullptr;
}

// An empty slot invites him to fill it, so there he begins with the wing.
void Place(const Placing& placing) {
    const auto findWing = [&] {
        return Finger::Find<CellWing>([&](auto& cell) { return cell.WingId() == placing.WingId; });
    };
    if (!GetEssenceInSlot(placing.WingId, placing.Slot)) {
        Finger::Tap("tabWings");
        Finger::Tap({findWing(), "_btnEssence"});
        if (ChooseEssence(placing.Essence)) Finger::TryTap("_btnEquip");
        Finger::Back();
        return GoToEssences();
    }
    if (!ChooseEssence(placing.Essence) || !Finger::TryTap("_btnEquip")) return;
    Finger::Tap({findWing(), "_btnPlace"});
    Finger::TryTap("btnSlot" + ToText(placing.Slot));
}

void TakeSparesApart() {
    const std::vector<EssenceUserData*> spare = KxUserData::GetInvenEssenceList(false);
    if (spare.empty()) return;
    if (spare.size() == 1 && ChooseEssence(spare.front()->_rNo)) {
        Finger::Tap("_btnDisassemble");
        Finger::TryTap("PopupEssenceDisassembleMini/btnDisassemble");
        return;
    }
    Finger::Tap("btnBatchDisassemble");
    Finger::Tap("_checkAll");
    Finger::TryTap("PopupEssenceDisassemble/_btnDisassemble");
    Finger::Back();
}

void TendEssences() {
    constexpr int MostSteps = 6;
    constexpr int LevelsAtATime = 5;
    GoToEssences();
    Finger::TryTap("_btnBatchAppraise");
    for (int step = 0; step < MostSteps && GetBetterPlacing(); ++step) Place(*GetBetterPlacing());
    if (!GetBetterPlacing()) TakeSparesApart();

    for (int step = 0; step < MostSteps && GetEssenceToRaise(); ++step) {
        const EssenceUserData& essence = *GetEssenceToRaise();
        const int goal = essence._essenceLv + LevelsAtATime;
        if (!ChooseEssence(essence._rNo) || !Finger::TryTap("_btnLevel")) return;
        Finger::HoldUntil("_btnLevelUp", [&] { return essence._essenceLv >= goal; });
        if (Finger::TopPopup() == ePopup::PopupEssenceLevelUp) Finger::Back();
    }
    if (const EssenceUserData* essence = GetEssenceToRaise() ? nullptr : GetEssenceToChange();
        essence && ChooseEssence(essence->_rNo) && Finger::TryTap("_btnOptionChange")) {
        Finger::Tap("EssenceChoice[0]");
        Finger::TryTap("_btnRoll");
    }
}

bool AreEssencesDue() {
    const std::vector<EssenceUserData*> all = KxUserData::GetInvenEssenceList(true);
    return !Utils::IsContentLock(eButtonUnlockType::btn_wing) &&
           (std::ranges::count(all, 0, &EssenceUserData::_isAppraise) > 0 || GetBetterPlacing() ||
            GetEssenceToRaise() || GetEssenceToChange());
}

const bool hasEssenceErrand = Errands::Add({.Name = "essences",
                                            .Kind = eErrand::Spend,
                                            .Screen = ePopup::PopupTraining,
                                            .Rest = 900,
                                            .IsDue = &AreEssencesDue,
                                            .Do = &TendEssences});

// The states

constexpr Showcase::Player Veteran{.Day = 365};

// Of all kinds and grades; every third is not appraised yet.
void FillEssenceBag() {
    const std::vector<WingEssenceSpecData>& kinds = KxSpecData::GetEssences();
    const int size = Utils::GetWingEssenceInventorySize();
    for (int count = std::ssize(KxUserData::GetInvenEssenceList(true)); count < size; ++count) {
        EssenceUserData& essence = *KxUserData::CreateEssence(Random::Pick(kinds).essence_id);
        if (count % 3 != 0) AppraiseEssence(essence);
        essence._isLock = count % 200 == 1;
    }
    KxUserData::SortWingEssence();
    Finger::Wait(0.1);
    Showcase::Ready();
}

int MakeEssence(int essenceId, int levelsMore = 0) {
    EssenceUserData& essence = *KxUserData::CreateEssence(essenceId);
    AppraiseEssence(essence);
    essence._essenceLv += levelsMore;
    return essence._rNo;
}

void ShowEssences() {
    Showcase::Open(ePopup::PopupTraining);
    GoToEssences();
}

void ShowFullBag() {
    FillEssenceBag();
    ShowEssences();
}

void ShowEmptyBag() {
    KxUserData::RemoveEssenceList(KxUserData::GetInvenEssenceList(true));
    ShowEssences();
}

void ShowRawEssence() {
    const int rNo = KxUserData::CreateEssence(305)->_rNo;
    ShowEssences();
    ChooseEssence(rNo);
}

void ShowOptionRolled() {
    Showcase::Give("dice", 1000);
    OpenEssenceOptionChange(MakeEssence(106));
    Finger::Tap("EssenceChoice[1]");
    Finger::Tap("_btnRoll");
}

void ShowDisassembly() {
    FillEssenceBag();
    OpenEssenceDisassembleMany();
    Finger::Tap("_checkAll");
}

void ShowEssencesOfWing() {
    FillEssenceBag();
    ChooseEssenceForWing(1);
}

const bool areEssencesShown =
    Showcase::Add("PopupTraining/essences-empty", {.Day = 30}, &ShowEmptyBag) &&
    Showcase::Add("PopupTraining/essences-raw", {.Day = 30}, &ShowRawEssence) &&
    Showcase::Add("PopupTraining/essences-800", Veteran, &ShowFullBag) &&
    Showcase::Add("PopupEssenceLevelUp/level", [] { OpenEssenceLevelUp(MakeEssence(103)); }) &&
    Showcase::Add("PopupEssenceLevelUp/grade", Veteran,
                  [] { OpenEssenceLevelUp(MakeEssence(106, 14)); }) &&
    Showcase::Add("PopupEssenceOptionChange/new",
                  [] { OpenEssenceOptionChange(MakeEssence(101)); }) &&
    Showcase::Add("PopupEssenceOptionChange/rolled", Veteran, &ShowOptionRolled) &&
    Showcase::Add("PopupEssenceDisassembleMini",
                  [] { OpenEssenceDisassemble(MakeEssence(204)); }) &&
    Showcase::Add("PopupEssenceDisassemble/800", Veteran, &ShowDisassembly) &&
    Showcase::Add("PopupWingEssenceOptionFilter") &&
    Showcase::Add("PopupWingEssenceEquipFromWing/800", Veteran, &ShowEssencesOfWing) &&
    Showcase::Add("PopupWingEssenceEquipFromWingEssence", {.Day = 30},
                  [] { ChooseWingForEssence(MakeEssence(105)); }) &&
    Showcase::Add("PopupWingEssenceEquipSelect", Veteran,
                  [] { PlaceEssence(1, MakeEssence(107)); });

}  // namespace

}  // namespace game
