// The damage meter: a panel of the main screen that slides out from its left edge.

#include "battle/HitInfo.h"
#include "core/KxEventHandler.h"
#include "core/looks/KxRes.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "core/text/TimeText.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Widgets.h"
#include "game/GameState.h"
#include "game/dev/Showcase.h"
#include "modes/meter/DamageTally.h"
#include "shell/KxUi.h"
#include "shell/kinds/ItemList.h"
#include "shell/widgets/TextGrade.h"
#include "tables/hero/SkillTables.h"

namespace game {

// One row of the meter. The numbers are written on every Show, but the name, icon and grade only
// when the row gets another source, since the list is shown anew every second while the panel is
// open.
class CellDamage : public ListCell<DamageTally::Source> {
public:
    DESCRIBE(CellDamage);

    void Show(const DamageTally::Source& source) override {
        _txtDamage->Value = Utils::GetNumberByKMBTBig(source.Damage);
        _txtPercent->Value = ToText(source.Percent) + "%";
        _rtPer->Value = static_cast<float>(source.Percent) / 100;
        // A new cell starts with 0, and the tally holds only ids from 1 up, so the first Show
        // always fills in the name and icon.
        if (std::exchange(_curSkillIdx, source.Id) != source.Id) ShowSource(source.Id);
    }

private:
    static constexpr int FirstEnhanceId = 100;
    static constexpr int LastEnhanceId = 106;

    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<TextGrade>, _txtGrade);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtDamage);
    FIELD(Ref<Text>, _txtPercent);
    FIELD(Ref<Gauge>, _rtPer);

    // Ids below 100 are skills and return before the switch. Mastery ids lose 1000, so 1033 takes
    // title and icon 33. In the default case 100 is subtracted for the icon: 101 gives icon 1 with
    // damage_desc_3, while 107 lies past LastEnhanceId and gives icon 7 with damage_desc_4.
    static std::pair<std::string, std::string> NameAndIconOf(int id) {
        using Look = std::pair<std::string, std::string>;
        if (id < FirstEnhanceId) return Look("skill_name_" + ToText(id), KxRes::GetSkillSprite(id));
        switch (id) {
            case HitInfo::NormalAttackIdx:
                return {"damage_desc_1", "dagger"};
            case HitInfo::BowAttackIdx:
                return {"damage_desc_2", "bow"};
            case HitInfo::ReflectIdx:
                return {"damage_reflect", "damage_reduction"};
            case 1033:
            case 1038:
                return Look("mastery_damage_title_" + ToText(id - 1000),
                            KxRes::GetHeroMasteryIconSprite(id - 1000));
            default:
                return Look(id <= LastEnhanceId ? "damage_desc_3" : "damage_desc_4",
                            KxRes::GetEnhanceSkillIconSprite(id - FirstEnhanceId));
        }
    }

    void ShowSource(int id) {
        const auto [name, icon] = NameAndIconOf(id);
        _txtName->Key = name;
        _imgIcon->Sprite = icon.empty() ? "icon/attack_damage" : icon;
        // Only skills have a grade. The lookup may also give null, and then the grade mark is
        // hidden, so a reused cell does not keep the grade of its former source.
        const SkillSpecData* skill = id < FirstEnhanceId ? KxSpecData::GetSkill(id) : nullptr;
        _txtGrade->GetGameObject().SetActive(skill != nullptr);
        if (skill) _txtGrade->Init(skill->grade);
    }

    int _curSkillIdx = 0;
};
COMPONENT(CellDamage);

// Hits go into _tally even while the panel is closed; only the drawing waits for it to open. The
// player can therefore open it in the middle of a fight and see everything since the last reset.
class TotalDamage : public Component {
public:
    DESCRIBE(TotalDamage);

private:
    static constexpr TweenId Sliding = "Sliding";
    static constexpr double SlideSeconds = 0.3;
    static constexpr float SlideWay = 120;

    FIELD(Ref<Rect>, _tsRoot);
    FIELD(Ref<Group>, _cg);
    FIELD(Ref<GameObject>, _goOpenMark);
    FIELD(Ref<Text>, _txtTime);
    FIELD(Ref<Text>, _txtDamage);
    FIELD(Ref<ItemList>, _cells);

    HANDLER(OnClickStatInfo) { KxUi::OpenPopup(ePopup::PopupStatInfo); }

    // Replacing the tally clears the sources, the total and the seconds together. A change of
    // stage calls this too, so each stage starts from zero.
    HANDLER(OnClickReset) {
        _tally = {};
        RefreshUI();
    }

    HANDLER(OnClickArrow) {
        _isOpen = !_isOpen;
        _goOpenMark->SetActive(_isOpen);
        _cg->BlocksTouches = _isOpen;
        // The root has to be active during the slide in both directions; the call at the end
        // switches it off if the panel is closed by then.
        _tsRoot->GetGameObject().SetActive(true);
        // This must follow the change of _isOpen, because RefreshUI returns at once while the
        // panel is closed.
        RefreshUI();
        // One share drives both fade and position: at 0.5 the panel is half transparent and stands
        // at 120 * (0.5 - 1) = -60, at 1 it rests at 0.
        const auto slide = [this](double share) {
            _cg->Alpha = static_cast<float>(share);
            _tsRoot->At = Vector2{SlideWay * static_cast<float>(share - 1), 0};
        };
        // A second tap during a slide stops the running one, as two would write the same alpha and
        // position. The new slide starts from the current alpha, so the panel turns round without
        // a jump.
        Tween::Kill(Sliding, this);
        Tween::Start(this)
            .Id(Sliding)
            .RealTime()
            .Animate(_cg->Alpha, _isOpen ? 1 : 0, SlideSeconds, slide)
            .Call([this] { _tsRoot->GetGameObject().SetActive(_isOpen); });
    }

    void OnCreate() override {
        gameState.AddDamageData.Add(
            this, [this](int id, const BigInt& damage) { _tally.Add(id, damage); });
        KxEventHandler::CallStageChange.Add(this, [this](eStageType) { OnClickReset(); });
        // PassSecond adds nothing while the tally is empty, so the time starts with the first
        // counted hit and not with the stage.
        Tween::Every(1, this, [this] {
            _tally.PassSecond();
            RefreshUI();
        }).RealTime();
    }

    void RefreshUI() {
        if (!_isOpen) return;
        const auto line = [](const char* key, const std::string& value) {
            return Format("{0} <color=#FDFF00>{1}</color>", ToLocalizedString(key), value);
        };
        _cells->Show(_tally.Sorted());
        _txtDamage->Value =
            line("total_damage_ui_damage_desc", Utils::GetNumberByKMBTBig(_tally.Total()));
        _txtTime->Value = line("total_damage_ui_time_desc",
                               Utils::ReplaceTimeLocalizedType1(TimeSpan(_tally.Seconds())));
    }

    DamageTally _tally;
    bool _isOpen = false;
};
COMPONENT(TotalDamage);

static const bool isMeterShown = Showcase::Add("TotalDamage/fight", {.Day = 120},
                                               [] {
                                                   Finger::Wait(4);
                                                   Finger::Tap("btnDamageMeter");
                                               }) &&
                                 Showcase::Add("TotalDamage/sources", {.Day = 7}, [] {
                                     // Each id deals 10^300 times its own number, so the list runs
                                     // from 1038 down to 44 and covers skills, enhancements,
                                     // attacks and masteries.
                                     for (const int id : {44, 101, 107, 1001, 1033, 1037, 1038})
                                         gameState.AddDamageData(id, BigInt::PowerOfTen(300) * id);
                                     Finger::Tap("btnDamageMeter");
                                 });

}  // namespace game
