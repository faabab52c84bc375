// What the screen of a transcend run shows of its rules and of the gifts that were taken.

#include "modes/transcend/TranscendRecord.h"
#include "modes/transcend/run/Augments.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/modes/TranscendTables.h"

namespace game {

// One small icon in the list of gifts taken. A number without a table row leaves the pictures as
// they are.
class CellTranscendDungeonIconItem : public ListCell<int> {
public:
    DESCRIBE(CellTranscendDungeonIconItem);

    void Show(const int& rNo) override {
        const auto* row = KxSpecData::GetAugmentation(rNo);
        if (!row) return;
        _imgIcon->Sprite = KxRes::GetAugmentationSprite(row->sprite_name);
        _imgGrade->Sprite = KxRes::GetAugmentationLevelSprite(row->level);
    }

private:
    FIELD(Ref<Image>, _imgGrade);
    FIELD(Ref<Image>, _imgIcon);
};
COMPONENT(CellTranscendDungeonIconItem);

class TanscendDungeonAugPanel : public Component {
public:
    DESCRIBE(TanscendDungeonAugPanel);

private:
    FIELD(Ref<ItemList>, _list);

    // Listens while enabled, and draws at once because the list may have changed while the panel
    // was off.
    void OnEnable() override {
        KxEventHandler::CallDungeonTranscendStatsRefresh.Add(
            this, &TanscendDungeonAugPanel::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() { _list->Show(Augments::Chosen()); }
};
COMPONENT(TanscendDungeonAugPanel);

class TransdungeonStatPanel : public Component {
public:
    DESCRIBE(TransdungeonStatPanel);

private:
    FIELD(Ref<GameObject>, _goStatWindow);
    FIELD(Ref<Text>, _txtStats);
    FIELD(Ref<GameObject>, _rtArrow);

    // The window is switched first and then asked for its state, so the arrow flips to -1 when it
    // has just opened. The text is rebuilt on either click.
    HANDLER(OnclickArrow) {
        _goStatWindow->SetActive(!_goStatWindow->IsActiveSelf());
        _rtArrow->Scale = Vector3{1, _goStatWindow->IsActiveSelf() ? -1.0F : 1.0F, 1};
        RefreshStatDesc();
    }

    // A frame later, when the stats have heard of it too.
    void OnEnable() override {
        const auto refresh = [this] {
            // Real time is needed: a gift is added, and the event sent, before the popup closes,
            // so the game is still paused at that moment.
            Tween::After(0, this, [this] { RefreshStatDesc(); }).RealTime();
        };
        KxEventHandler::CallDungeonTranscendStatsRefresh.Add(this, refresh, eSpan::Enabled);
    }

    // Reads the hero's current stats anew each time. The arguments fill the localized text by
    // position, so their order has to match its placeholders. The last one has its own wording and
    // is not a plain number.
    void RefreshStatDesc() {
        const Stat& stats = HeroView::GetStats();
        const auto number = &Utils::GetNumberByKMBT;
        _txtStats->Value = ToLocalizedStringFormat(
            "transcend_dungeon_ingame_debuff",
            number(stats.transcend_dungeon_max_attack_speed_lock),
            number(stats.transcend_dungeon_add_skill_cool_time_up),
            number(stats.transcend_dungeon_damage_reduction_lock),
            number(stats.transcend_dungeon_critical_rate_lock),
            number(stats.transcend_dungeon_move_speed),
            number(stats.transcend_dungeon_dagger_attack_damage_per),
            number(stats.transcend_dungeon_bow_attack_damage_per),
            MonsterAttackText(stats.transcend_dungeon_buff_monster_damage_down_mul));
    }
};
COMPONENT(TransdungeonStatPanel);

}  // namespace game
