#include "core/rules/PlayRules.h"
#include "engine/app/Build.h"
#include "game/dev/Errands.h"
#include "game/dev/Finger.h"
#include "game/dev/StrikingPower.h"
#include "growth/dice/DiceFinger.h"
#include "growth/equipment/EquipCell.h"
#include "growth/equipment/EquipmentMerges.h"
#include "growth/equipment/dice/EquipmentDice.h"
#include "growth/equipment/sss/SssActions.h"
#include "playerdata/progress/MissionUserData.h"
#include "tables/guide/ContentsUnlockTable.h"
#include "tables/guide/GuideTables.h"

namespace game {

namespace {

using Test = bool (*)(const EquipmentSpecData&);

// The best one of the first type that has any.
const EquipmentSpecData* FindPiece(Test isWanted) {
    for (const eEquipmentType type : EquipmentTypes) {
        const std::vector<const EquipmentSpecData*> pieces = GetShownEquipment(type);
        const auto found =
            std::find_if(pieces.rbegin(), pieces.rend(), [&](auto* row) { return isWanted(*row); });
        if (found != pieces.rend()) return *found;
    }
    return nullptr;
}

void ChoosePiece(const EquipmentSpecData& row) {
    Finger::Tap("tab_" + row.equipment_type);
    Finger::Tap(Finger::Find<EquipCell>([&](auto& cell) { return cell.Id() == row.rNo; }));
}

bool CanBeWorn(const EquipmentSpecData& row) { return WearEquipment(row).IsAllowed(); }

bool CanWearWhatIsAsked() { return IsAskedToWear() && FindPiece(&CanBeWorn); }

const EquipmentSpecData* WornBeside(const EquipmentSpecData& row) {
    return KxSpecData::GetEquipment(KxUserData::Mine().GetEquippedID(row.GetEquipmentType()));
}

bool HasAsManyGoodOptions(const EquipmentSpecData& row, const EquipmentSpecData& other) {
    return DiceFinger::CountGood(EquipmentDice(row)) >= DiceFinger::CountGood(EquipmentDice(other));
}

// Good options, and any of the two highest grades, are worth a multiple of the main stat. What
// would relieve them he tries on.
bool IsReadyToWear(const EquipmentSpecData& row) {
    const EquipmentSpecData* worn = WornBeside(row);
    return !worn || (Utils::GetGradeToInt(worn->grade) < static_cast<int>(eGrade::ss) &&
                     DiceFinger::CountGood(EquipmentDice(*worn)) == 0);
}

const EquipmentSpecData* FindPieceToWear() {
    for (const eEquipmentType type : EquipmentTypes) {
        const EquipmentSpecData* best = KxSpecData::GetEquipment(BestEquipmentId(type));
        if (best && CanBeWorn(*best) && IsReadyToWear(*best)) return best;
    }
    return nullptr;
}

void Wear(const EquipmentSpecData& row) {
    ChoosePiece(row);
    Finger::Tap("_btnEquip");
}

void MergeAndWear() {
    Finger::TryTap("_allMergeBtn");
    if (CanWearWhatIsAsked() && WearsBestEquipment()) Wear(*FindPiece(&CanBeWorn));
    if (std::ranges::all_of(EquipmentTypes, [](eEquipmentType type) {
            const auto* best = KxSpecData::GetEquipment(BestEquipmentId(type));
            return !best || IsWorn(*best) || IsReadyToWear(*best);
        })) {
        Finger::TryTap("_autoEquip");
    }
    for (int type = 0; type < std::ssize(EquipmentTypes); ++type) {
        if (const EquipmentSpecData* piece = FindPieceToWear()) Wear(*piece);
    }
}

// At the same level it would beat all others of its type. Of equals he goes on with the one that he
// has brought furthest, since each has gates of its own to pay for.
bool IsMostPromising(const EquipmentSpecData& row) {
    const auto promise = [](const EquipmentSpecData& piece) {
        return std::tuple(KxSpecData::GetEquipmentStat(piece.rNo)->equip_stat_value_01,
                          RecordOf(piece)._level, -piece.rNo);
    };
    if (!IsOwned(row)) return false;
    const auto own = promise(row);
    return std::ranges::none_of(
        KxSpecData::GetEquipments(row.GetEquipmentType()),
        [&](auto* other) { return IsOwned(*other) && promise(*other) > own; });
}

// He goes on with what he strikes harder with. A jewel's main stat is no help there, so it waits
// for its options.
void TryOnPromisingPieces() {
    for (const EquipmentSpecData& row : KxSpecData::GetEquipments()) {
        if (!IsMostPromising(row) || !CanBeWorn(row)) continue;
        const EquipmentSpecData* worn = WornBeside(row);
        const bool isWeapon = row.GetEquipmentType() <= eEquipmentType::bow;
        if (worn && !isWeapon && !HasAsManyGoodOptions(row, *worn)) continue;
        const double power = GetStrikingPower();
        Wear(row);
        if (worn && GetStrikingPower() < power) Wear(*worn);
    }
}

bool CanGrow(const EquipmentSpecData& row) {
    return (LevelUpEquipment(row).IsAllowed() || OverLevelEquipment(row).IsAllowed()) &&
           IsMostPromising(row);
}

// Of the pieces with a future the one with the lowest level, ten levels at a time.
void GrowPromisingPieces() {
    for (int visits = 0; visits < 8; ++visits) {
        const EquipmentSpecData* lowest = nullptr;
        for (const EquipmentSpecData& row : KxSpecData::GetEquipments()) {
            if (CanGrow(row) && (!lowest || RecordOf(row)._level < RecordOf(*lowest)._level))
                lowest = &row;
        }
        if (!lowest) break;
        const int goal = RecordOf(*lowest)._level + 10;
        ChoosePiece(*lowest);
        Finger::Tap("_btnLevelUp");
        Finger::TryTap("_btnOverLevel");
        Finger::HoldUntil("PopupEquipmentLevelUp/_btnLevelUp",
                          [&] { return RecordOf(*lowest)._level >= goal; });
        if (Finger::TopPopup() == ePopup::PopupEquipmentLevelUp) Finger::Back();
    }
    TryOnPromisingPieces();
}

// A new star begins without options, and half of his power lies in them. What he wears waits for it
// until he has the dice to win them back.
bool IsSavingForStar(const EquipmentSpecData& row) {
    constexpr double DiceForOptions = 20'000;
    return IsSss(row) && IsWorn(row) && MergeSssEquipment(row).IsAllowed() &&
           Wallet::Count(eItemType::dice) < DiceForOptions;
}

bool WantsDice(const EquipmentSpecData& row) {
    if (!IsMostPromising(row) || FindPiece(&IsSavingForStar)) return false;
    const EquipmentDice dice(row);
    return DiceFinger::WantsToRoll(dice) || DiceFinger::WantsToGamble(dice);
}

// For a new piece: until a first wish comes true, as long as he has dice to spare.
void LetDiceRoll() {
    constexpr double DiceToKeep = 300;
    const auto isDone = [] {
        return !Finger::CanTap("btnStopAuto") || Wallet::Count(eItemType::dice) <= DiceToKeep;
    };
    if (Wallet::Count(eItemType::dice) <= DiceToKeep) return;
    Finger::Tap("btnAuto");
    Finger::Tap("_check");
    Finger::Tap("_btnStart");
    Finger::WaitUntil(isDone);
    Finger::TryTap("btnStopAuto");
}

void RollForPromisingPieces() {
    for (const eEquipmentType type : EquipmentTypes) {
        for (const EquipmentSpecData* row : GetShownEquipment(type)) {
            if (!WantsDice(*row)) continue;
            ChoosePiece(*row);
            Finger::Tap("_btnDice");
            const bool isNew = EquipmentDice(*row).Lines().front().Grade.empty();
            if (isNew && !IsSss(*row)) LetDiceRoll();  // a star's dice are saved for all its lines
            DiceFinger::Roll(EquipmentDice(*row), IsWorn(*row));
            Finger::Back();
        }
    }
    TryOnPromisingPieces();
}

bool CanMergeSss(const EquipmentSpecData& row) {
    return MergeSssEquipment(row).IsAllowed() && !IsSavingForStar(row);
}

// He pays with tickets, and keeps the copies for one merge.
bool CanDisassemble(const EquipmentSpecData& row) {
    return !Utils::IsContentLock(eButtonUnlockType::btn_equipment_disassemble) &&
           DisassembleEquipment(row, false, 1).IsAllowed() &&
           RecordOf(row)._cnt > row.need_upgrade_count;
}

bool CanUnlockPowerAttack(const EquipmentSpecData& row) {
    return IsSss(row) && IsWorn(row) && UnlockEnhanceSkill(row).IsAllowed();
}

// Of the SSS piece that he wears, the first other kind with a copy to give.
const EquipmentSpecData* FindDonorFor(const EquipmentSpecData& row) {
    if (!IsSss(row) || !IsWorn(row) || row.star == TopStar) return nullptr;
    if (!OwnsAllSss(row.GetEquipmentType())) return nullptr;
    for (const EquipmentSpecData* other : GetShownEquipment(row.GetEquipmentType())) {
        if (other != &row && IsSss(*other) && ChangeSssEquipment(other, &row).IsAllowed())
            return other;
    }
    return nullptr;
}

bool HasDonor(const EquipmentSpecData& row) { return FindDonorFor(row) != nullptr; }

void ChangeCopyForWornPiece() {
    const EquipmentSpecData* worn = FindPiece(&HasDonor);
    if (!worn) return;
    const auto tapCell = [](const EquipmentSpecData* row, std::string_view list) {
        Finger::Tap(Finger::Find<CellEquipment>([=](CellEquipment& cell) {
            return cell.Row() == row && cell.GetGameObject().Parent()->Name == list;
        }));
    };
    ChoosePiece(*worn);
    Finger::Tap("_btnChange");
    tapCell(FindDonorFor(*worn), "_cells");
    tapCell(worn, "_changeCells");
    Finger::Tap("PopupEquipChange/_btnChange");
}

// Opens a popup for a wanted piece and taps its button, a few times over.
bool AddPieceErrand(std::string name, Test isWanted, std::string opener, std::string button,
                    void (*next)() = nullptr) {
    const auto work = [=] {
        for (int visits = 0; visits < 4 && FindPiece(isWanted); ++visits) {
            ChoosePiece(*FindPiece(isWanted));
            Finger::Tap(opener);
            Finger::Tap(button);
            if (Finger::TopPopup() != ePopup::PopupEquipment) Finger::Back();
        }
        if (next) next();
    };
    return Errands::Add({.Name = std::move(name),
                         .Kind = eErrand::Spend,
                         .Screen = ePopup::PopupEquipment,
                         .IsDue = [=] { return FindPiece(isWanted) != nullptr; },
                         .Do = work});
}

const bool hasEquipmentErrands =
    Build::IsDeveloper &&
    Errands::Add({.Name = "equipment",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupEquipment,
                  .Rest = 60,
                  .IsDue =
                      [] {
                          return MergeAllEquipment().IsAllowed() || FindPieceToWear() ||
                                 CanWearWhatIsAsked();
                      },
                  .Do = &MergeAndWear}) &&
    Errands::Add({.Name = "equipment-levels",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupEquipment,
                  .Rest = 120,
                  .IsDue = [] { return FindPiece(&CanGrow) != nullptr; },
                  .Do = &GrowPromisingPieces}) &&
    Errands::Add({.Name = "equipment-change",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupEquipment,
                  .IsDue = [] { return FindPiece(&HasDonor) != nullptr; },
                  .Do = &ChangeCopyForWornPiece}) &&
    Errands::Add({.Name = "equipment-dice",
                  .Kind = eErrand::Spend,
                  .Screen = ePopup::PopupEquipment,
                  .Rest = 3600,
                  .IsDue = [] { return FindPiece(&WantsDice) != nullptr; },
                  .Do = &RollForPromisingPieces}) &&
    AddPieceErrand("equipment-merge", &CanMergeSss, "_btnMerge", "PopupEquipmentMerge/_btnMerge",
                   &RollForPromisingPieces) &&
    AddPieceErrand("equipment-powers", &CanUnlockPowerAttack, "_btnEnhance", "_btnUnlock") &&
    AddPieceErrand("equipment-parts", &CanDisassemble, "_btnDisassemble",
                   "PopupEquipDisassemble/_btnDisassemble");

}  // namespace
}  // namespace game
