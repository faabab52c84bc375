/*
 * Shows the collections of equipment, skills and cards and lets the player raise them.
 * CollectionPage gets the rows of its type from GetCollections, CellCollection shows one of them,
 * and CollectedGear and CollectedCard show the items it needs. The figures come from
 * LevelUpCollection objects made on the spot, so no cell stores a level that could grow stale. The
 * rest registers an errand that levels up what it can on each tab, and the states and timings for
 * the showcase.
 */
#include "collection/sets/LevelUpCollection.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "playerdata/collection/CardUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellCard.h"
#include "shell/cells/CellEquipment.h"
#include "shell/cells/CellSkill.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/collection/CardTables.h"
#include "tables/hero/EquipmentTables.h"
#include "tables/hero/SkillTables.h"

namespace game {

class CollectedGear : public ListCell<CollectedItem> {
public:
    DESCRIBE(CollectedGear);

    void Show(const CollectedItem& item) override {
        _tile->Show(item.Type == eCollectionType::skill
                        ? CellSkill::LookOf(*KxSpecData::GetSkill(item.Id), false)
                        : CellEquipment::LookOf(*KxSpecData::GetEquipment(item.Id), false));
        _tile->SetOwned(item.Level > 0);
        // A complete collection has need 0 and shows the bare level. Otherwise level 5 of 5 gives
        // a green Lv.5, and level 3 of 5 a red Lv.3/5.
        _txtLevel->Value = Format(item.Need == 0            ? "Lv.{0}"
                                  : item.Level >= item.Need ? "<color=green>Lv.{0}"
                                                            : "<color=red>Lv.{0}/{1}",
                                  item.Level, item.Need);
    }

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(Ref<Text>, _txtLevel);
};
COMPONENT(CollectedGear);

class CollectedCard : public ListCell<CollectedItem> {
public:
    DESCRIBE(CollectedCard);

    void Show(const CollectedItem& item) override {
        // Items() leaves out cards that the table lacks, so the lookup has a row to find.
        _card->InitFace(*KxSpecData::GetCard(item.Id), item.Level > 0);
        // The level of a card is 0 or 1, so just one of the two marks is on.
        _goHave->SetActive(item.Level > 0);
        _goNotHave->SetActive(item.Level == 0);
    }

private:
    FIELD(Ref<CellCard>, _card);
    FIELD(Ref<GameObject>, _goHave);
    FIELD(Ref<GameObject>, _goNotHave);
};
COMPONENT(CollectedCard);

class CellCollection : public ListCell<const CollectionSpecData*> {
public:
    DESCRIBE(CellCollection);

    void Show(const CollectionSpecData* const& row) override {
        const LevelUpCollection step(*row);
        const int level = step.Level();
        // OnClickLevelUp works on the row kept here, so Show has to run before a click.
        _row = row;
        _imgRow->Skin = step.IsAllowed() ? "row-ready" : step.IsAtTop() ? "row-first" : "row";
        _txtLevel->Value = Format("<color={0}>Lv.{1}", level > 0 ? "yellow" : "grey", level);
        // At the top there is no next level to compare with, so only the present value is shown.
        // At level 0 the pair is 0 and the value of level 1.
        _stat->Show(step.IsAtTop()
                        ? StatText::Of(step.StatKey(), step.StatAt(level))
                        : StatText::Of(step.StatKey(), step.StatAt(level), step.StatAt(level + 1)));
        _items->Show(step.Items());
        _btn->GetGameObject().SetActive(!step.IsAtTop());
        _btn->LooksEnabled = step.IsAllowed();
        _goMaxLevel->SetActive(step.IsAtTop());
        _redDot->SetPath(DotPathOf(*row));
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<StatLine>, _stat);
    FIELD(Ref<ItemList>, _items);
    FIELD(Ref<Button>, _btn);
    FIELD(Ref<GameObject>, _goMaxLevel);
    FIELD(Ref<UIRedDot>, _redDot);

    HANDLER(OnClickLevelUp) {
        // A new object reads the level as it is now. A refusal ends here, without effects or a
        // refresh.
        if (!KxUi::Try(LevelUpCollection(*_row))) return;
        Celebrate({.Sparks = &_btn->GetGameObject(), .Flash = &GetGameObject(), .Sound = ""});
        TellOfChange();
    }

    const CollectionSpecData* _row = nullptr;
};
COMPONENT(CellCollection);

// The collections of equipment, of skills or of cards.
class CollectionPage : public Component {
public:
    DESCRIBE(CollectionPage);

private:
    FIELD(eCollectionType, _type) = eCollectionType::equipment;
    FIELD(Ref<ItemList>, _list);
    FIELD(Ref<ProgressBar>, _total);

    void OnEnable() override {
        const std::vector<const CollectionSpecData*> rows = GetCollections(_type);
        // Both sums run over the listed rows, so a collection without stats adds to neither.
        // Levels 2 of 4 and 1 of 3 give 3 of 7.
        int levels = 0, most = 0;
        for (const CollectionSpecData* row : rows) {
            levels += LevelUpCollection(*row).Level();
            most += LevelUpCollection(*row).TopLevel();
        }
        _total->Show(levels, most);
        _list->Show(rows);
        _list->ScrollTo(0);
    }

    HANDLER(OnLevelUp) {
        // A step can move a collection into or out of the ready group, so the whole page is built
        // again and not just one row. This also scrolls the list back to the top.
        OnEnable();
        Celebrate({.Pop = &_total->GetGameObject(), .Sound = ""});
    }
};
COMPONENT(CollectionPage);

// One collection may be ready for several levels in a row, so each tab is tapped until TryTap
// returns false.
static void LevelUpCollections() {
    for (const char* tab : {"tabEquipmentSets", "tabSkillSets", "tabCardSets"}) {
        Finger::Tap(tab);
        while (Finger::TryTap("btnSetLevelUp")) continue;
    }
}

static const bool hasCollectionErrand =
    Errands::Add({.Name = "collections",
                  .Screen = ePopup::PopupCollect,
                  .IsDue = [] { return KxNoti::IsShow("btn_collect"); },
                  .Do = &LevelUpCollections});

static void ShowCardCollections() {
    // Drops the records with ids such as 3, 6 and 9. This goes past LevelUpCollection::Do, so the
    // card dots are checked by hand before the popup opens.
    KxUserData::Mine().Collection()._list.RemoveIf([](auto& set) { return set._id % 3 == 0; });
    KxNoti::Check(eNoti::CheckCollectNoti, static_cast<int>(eCollectionType::card));
    Showcase::Open(ePopup::PopupCollect);
    Finger::Tap("tabCardSets");
}

// The two Measure calls name the PopupCollect/day365 state, which the chain registers before them.
// A call that returns false would skip those after it.
static const bool areCollectionsShown =
    Showcase::Add("PopupCollect/new") && Showcase::Add("PopupCollect/day365", {.Day = 365}) &&
    Showcase::Add("PopupCollect/cards", {.Day = 7}, &ShowCardCollections) &&
    Showcase::Add("PopupSkillCollection", {.Day = 30}) &&
    Showcase::Measure("collections_open_ms", "PopupCollect/day365") &&
    Showcase::Measure("collections_tab_ms", "PopupCollect/day365",
                      [] { Finger::Tap("tabCardSets"); });

}  // namespace game
