// The scene "Demo": a field, figures, numbers and a popup, without a player or a battle.

#include "Prelude.h"
#include "battle/HitInfo.h"
#include "battle/view/DamageText.h"
#include "core/looks/KxRes.h"
#include "core/scene/Effects.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/figure/Figure.h"
#include "engine/object/Scene.h"
#include "engine/ui/Widgets.h"
#include "shell/kinds/ItemList.h"
#include "tables/hero/SkillTables.h"
#include "tables/loading/ShippedTables.h"

namespace game {

class DemoRow : public ListCell<const SkillSpecData*> {
public:
    DESCRIBE(DemoRow);

    void Show(const SkillSpecData* const& skill) override {
        _imgIcon->Sprite = KxRes::GetSkillSprite(skill->rNo);
        _txtName->Value = ToLocalizedString("skill_name_" + ToText(skill->rNo));
        _txtDesc->Value = skill->GetSkillDesc(1);
    }

private:
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtDesc);
};
COMPONENT(DemoRow);

class Demo : public Component {
public:
    DESCRIBE(Demo);

private:
    static constexpr int SwingsPerCritical = 3;
    static constexpr Color CriticalYellow{1, 0.92F, 0.02F, 1};

    void OnStart() override { StartRoutine(Spar()); }

    // The hero's swing reaches everybody, and the monsters take the critical hits in turn.
    Routine Spar() {
        for (int swing = 0;; ++swing) {
            _hero->Play("attack");
            co_await Seconds(0.16);
            for (int i = 0; i < std::ssize(_monsters); ++i) {
                Hit(*_monsters[i], (swing + i) % SwingsPerCritical == 0);
            }
            co_await Seconds(0.3);
            _hero->Play("idle");
            for (const Ref<Figure>& monster : _monsters) monster->Play("idle");
            co_await Seconds(0.9);
        }
    }

    static void Hit(Figure& monster, bool isCritical) {
        const Vector3 feet = monster.GetGameObject().WorldPosition();
        const Vector3 height{0, monster.Bounds().Top / CanvasUnits, 0};
        monster.Play("hit");
        Utils::CreateFx("FX_SlashHit", nullptr, feet + height * 0.5F);

        HitInfo hit;
        hit._isDamageTextBgShow = isCritical;
        hit._damageFontColor = isCritical ? CriticalYellow : White;
        const int damage = Random::Looks().Range(1000, 4000) * (isCritical ? 10 : 1);
        DamageText* number = DamageText::CreateDamageText(Utils::GetNumberByKMBT(damage), hit, 35,
                                                          feet.X < 0 ? -1 : 1);
        if (number) number->SetPosition(feet + height);
    }

    HANDLER(OnClickTab, int tab) {
        std::vector<const SkillSpecData*> skills;
        for (const SkillSpecData& skill : KxSpecData::GetSkills()) {
            if (skill.weapon_type == ToName(eWeaponType{tab})) skills.push_back(&skill);
        }
        _list->Show(std::move(skills));
        _list->ScrollTo(0);
    }

    HANDLER(OnClickClose) { GetGameObject().Find("DemoSkills")->SetActive(false); }

    FIELD(Ref<Figure>, _hero);
    FIELD(std::vector<Ref<Figure>>, _monsters);
    FIELD(Ref<ItemList>, _list);
};
COMPONENT(Demo);

static const bool isDefined = [] {
    Scene::Define("Demo", [] {
        KxSpecData::LoadShippedTables();
        Templates::Create("Demo", nullptr);
    });
    return true;
}();

}  // namespace game
