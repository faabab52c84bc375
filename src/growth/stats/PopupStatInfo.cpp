#include "battle/KxEntity.h"
#include "battle/hero/HeroEntity.h"
#include "engine/app/Build.h"
#include "engine/time/Time.h"
#include "game/dev/Finger.h"
#include "game/dev/Showcase.h"
#include "growth/stats/StatLines.h"
#include "playerdata/UserDataEntity.h"
#include "shell/Screen.h"

namespace game {
namespace {

class CellStat : public ListCell<StatEntry> {
public:
    DESCRIBE(CellStat);

    void Show(const StatEntry& entry) override {
        if (const HeroEntity* hero = KxEntity::GetHeroEntity()) RefreshStat(*hero, entry);
    }

private:
    void RefreshStat(const HeroEntity& hero, const StatEntry& entry) {
        const Stat& stats = hero.GetStats();
        const Stat& wing = hero._heroStats.GetSource(eStatSource::Wing).GetStat();
        _txtTitle->Value = GetStatLine(stats, wing, entry.Key, entry.Index);
        _txtTitle->Alpha = GetShownStat(stats, entry.Key) == 0 ? 0.5F : 1;
    }

    FIELD(Ref<Text>, _txtTitle);
};
COMPONENT(CellStat);

class CellStatGroup : public ListCell<StatEntry> {
public:
    DESCRIBE(CellStatGroup);

    void Show(const StatEntry& entry) override {
        _imgIcon->Sprite = std::string(entry.Icon);
        _txtName->Value = ToLocalizedString(entry.Key);
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtName);
};
COMPONENT(CellStatGroup);

// The hero's stats as they are in the fight, anew every second. The first stand beside his figure.
class StatsRoot : public Component {
public:
    DESCRIBE(StatsRoot);

private:
    void OnEnable() override { RefreshStats(); }

    void OnUpdate() override {
        _delay += Time::Delta();
        if (_delay >= 1) RefreshStats();
    }

    void RefreshStats() {
        _delay = 0;
        const HeroEntity* hero = KxEntity::GetHeroEntity();
        _goHead->SetActive(hero != nullptr);
        if (!hero) return _list->Show(std::vector<StatEntry>());

        const int costume = hero->GetUserData()->GetEquipCostumeId(hero->GetWeaponType());
        _figure->ModelName = "costume_" + ToText(costume);
        std::vector<StatEntry> entries = GetStatEntries();
        for (std::size_t i = 0; i < _cells.size(); ++i) _cells[i]->Show(entries[i]);
        entries.erase(entries.begin(), entries.begin() + std::ssize(_cells));
        _list->Show(std::move(entries));
    }

    FIELD(Ref<GameObject>, _goHead);
    FIELD(Ref<Figure>, _figure);
    FIELD(std::vector<Ref<CellStat>>, _cells);
    FIELD(Ref<ItemList>, _list);
    double _delay = 0;
};
COMPONENT(StatsRoot);

class PopupStatInfo : public Popup {
public:
    DESCRIBE(PopupStatInfo, Popup);
};
COMPONENT(PopupStatInfo);

bool AddStatState(const std::string& name, int firstEntry) {
    return Showcase::Add("PopupStatInfo/" + name, {.Day = 365}, [=] {
        Showcase::Open(ePopup::PopupStatInfo);
        KxUi::GetOpenPopup<PopupStatInfo>()
            ->GetGameObject()
            .GetComponentInChildren<ItemList>()
            ->ScrollTo(firstEntry);
    });
}

const bool areStatsShown = Build::IsDeveloper && Showcase::Add("PopupStatInfo/new") &&
                           AddStatState("day365", 0) && AddStatState("epic", 128) &&
                           AddStatState("details", 188) && AddStatState("packs", 216);

}  // namespace
}  // namespace game
