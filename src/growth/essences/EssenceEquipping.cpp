/*
 * Puts essences into wings, starting either from a wing or from an essence. Both ways end in
 * SetIntoWing, which checks the fit, sets the essence, saves and tells the player. Placing first
 * tries a free slot; if that fails, a popup shows the new essence beside those in the wing and the
 * player picks the slot to replace. The popups keep wing ids and essence numbers rather than
 * pointers, and look the records up when they act.
 */
#include "growth/essences/EssenceEquipping.h"

#include "core/online/GameLogs.h"
#include "growth/essences/WingEssenceInfo.h"
#include "growth/wings/CellWing.h"
#include "playerdata/growth/WingUserData.h"

namespace game {

// Slot -1 is the first free one.
static bool SetIntoWing(int wingId, int rNo, int slot) {
    const EssenceUserData* essence = KxUserData::GetInvenEssence(rNo);
    // The order matters: the null test guards the dereference, and EquipEssence, which makes the
    // change, is reached only by an essence that fits. A false return has saved nothing and shown
    // no message, so the caller decides what comes next.
    if (!essence || !FitsWing(*essence, wingId) || !KxUserData::EquipEssence(wingId, rNo, slot))
        return false;
    KxUserData::SaveData();
    KxUi::ShowAlert(ToLocalizedString("essence_equip_desc1"));
    Sound::Play("eq");
    return true;
}

// An essence with its values, to be compared with others.
class EssenceCard : public Component {
public:
    DESCRIBE(EssenceCard);

    void Show(const EssenceUserData* essence) {
        _cell->Init(essence);
        _stats->Init(essence);
    }

private:
    FIELD(Ref<CellWingEssence>, _cell);
    FIELD(Ref<UIEssenceStats>, _stats);
};
COMPONENT(EssenceCard);

// The wing is full: which of its essences gives way?
class PopupWingEssenceEquipSelect : public Popup {
public:
    DESCRIBE(PopupWingEssenceEquipSelect, Popup);

    void Init(int wingId, int rNo) {
        constexpr int SlotOutOfRangeLog = 2;
        const EssenceUserData* essence = KxUserData::GetInvenEssence(rNo);
        if (!essence) return ClosePopup();
        _wingId = wingId;
        _rNo = rNo;
        _newCard->Show(essence);
        // Slots count from 1, so the first card shows slot 1. GetEssenceInSlot may return null,
        // which goes on to the card as it is.
        for (int slot = 1; const Ref<EssenceCard>& card : _slotCards)
            card->Show(GetEssenceInSlot(wingId, slot++));
        for (const EssenceUserData& set : KxUserData::GetWing(wingId)._essenceList) {
            // Logs each essence whose slot has no card here: with 3 cards, slots 0 and 4 are
            // reported. Such an essence is not shown and cannot be chosen for replacement.
            if (set._slotIdx >= 1 && set._slotIdx <= std::ssize(_slotCards)) continue;
            Utils::BugLog(
                Format("wing essence Info Slot out Range >>> slot Idx: {0}", set._slotIdx),
                SlotOutOfRangeLog);
        }
    }

private:
    FIELD(Ref<EssenceCard>, _newCard);
    FIELD(std::vector<Ref<EssenceCard>>, _slotCards);

    HANDLER(EquipWingEssence, int slot) {
        // The popup closes whether or not the essence could be set.
        SetIntoWing(_wingId, _rNo, slot);
        ClosePopup();
    }

    int _wingId = 0;
    int _rNo = -1;
};
COMPONENT(PopupWingEssenceEquipSelect);

// A wing, and the essences that fit it.
class PopupWingEssenceEquipFromWing : public Popup {
public:
    DESCRIBE(PopupWingEssenceEquipFromWing, Popup);

    void Init(int wingId) {
        _wingId = wingId;
        // Forgets the level of the wing shown before, so that opening a stronger wing is not taken
        // for a gain.
        _essenceLevel.reset();
        _scroll->Init(wingId);
    }

    // Brings the list up to date when the player returns from another popup, where an essence may
    // have changed.
    void AgainEnable(ePopup) override { _scroll->RefreshUI(); }

private:
    FIELD(Ref<CellWing>, _cellWing);
    FIELD(Ref<WingEssenceScroll>, _scroll);

    HANDLER(OnRefreshed) {
        _cellWing->Show(_wingId);
        const int level = KxUserData::GetWing(_wingId).GetTotalEssenceLevel();
        // Celebrates only a rise since the last refresh. The first refresh compares the level with
        // itself and stays quiet; going from 12 to 15 celebrates, and falling from 15 to 9 just
        // remembers 9.
        if (level > std::exchange(_essenceLevel, level).value_or(level)) {
            GameObject& wing = _cellWing->GetGameObject();
            Celebrate({.Sparks = &wing, .Flash = &wing, .Sound = ""});
        }
    }

    int _wingId = 0;
    std::optional<int> _essenceLevel;  // as last shown
};
COMPONENT(PopupWingEssenceEquipFromWing);

// The wings that an essence fits.
class PopupWingEssenceEquipFromWingEssence : public Popup {
public:
    DESCRIBE(PopupWingEssenceEquipFromWingEssence, Popup);

    void Init(const EssenceUserData& essence) {
        _rNo = essence._rNo;
        std::vector<int> ids = KxSpecData::GetWingIdList();
        // Leaves only fitting wings in the list, using the same test that SetIntoWing makes again
        // at the choice.
        std::erase_if(ids, [&](int id) { return !FitsWing(essence, id); });
        _card->Show(&essence);
        _list->Show(std::move(ids));
    }

    void Choose(int wingId) {
        const bool isSet = SetIntoWing(wingId, _rNo, -1);
        // This popup closes before the slot choice opens, so the two do not stack. The choice
        // opens only if no essence was set.
        ClosePopup();
        if (!isSet) KxUi::Open<PopupWingEssenceEquipSelect>(wingId, _rNo);
    }

private:
    FIELD(Ref<EssenceCard>, _card);
    FIELD(Ref<ItemList>, _list);

    int _rNo = -1;
};
COMPONENT(PopupWingEssenceEquipFromWingEssence);

const EssenceUserData* GetEssenceInSlot(int wingId, int slot) {
    // Find gives null for a wing that is not in the player's list, and the slot then counts as
    // empty.
    const WingUserData* wing = KxUserData::Mine().Wing()._wingList.Find(wingId);
    return wing ? wing->GetEssence(slot) : nullptr;
}

// False if the essence or the wing has no spec row, so unknown ids never count as fitting.
bool FitsWing(const EssenceUserData& essence, int wingId) {
    const WingEssenceSpecData* row = essence.GetWingEssenceSpecData();
    const WingSpecData* wing = KxSpecData::GetWing(wingId);
    return row && wing && row->essence_type == wing->equip_essence_type;
}

void ChooseEssenceForWing(int wingId) { KxUi::Open<PopupWingEssenceEquipFromWing>(wingId); }

void ChooseWingForEssence(int rNo) {
    if (const EssenceUserData* essence = KxUserData::GetInvenEssence(rNo))
        KxUi::Open<PopupWingEssenceEquipFromWingEssence>(*essence);
}

void AnswerWingChoice(int wingId) {
    // Hands a wing picked elsewhere to the open popup. If that popup is not open, the choice is
    // ignored.
    if (auto* choice = KxUi::GetOpenPopup<PopupWingEssenceEquipFromWingEssence>())
        choice->Choose(wingId);
}

void PlaceEssence(int wingId, int rNo) {
    // Does what Choose does, for callers that know both the wing and the essence and need no list
    // of wings.
    if (!SetIntoWing(wingId, rNo, -1)) KxUi::Open<PopupWingEssenceEquipSelect>(wingId, rNo);
}

}  // namespace game
