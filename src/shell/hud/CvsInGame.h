#pragma once

#include <vector>

#include "Prelude.h"
#include "core/enums/StageType.h"
#include "engine/object/Manager.h"

namespace engine {
class Canvas;
class Group;
class Rect;
}  // namespace engine

namespace game {

class ButtonSkill;
class HeroSkillEntity;
class ModeGauge;
class PresetStrip;
class UIMenu;

// The canvas over the battle: profile, money, feature buttons, skills, the bottom bar and the
// gauges of all battle modes.
class CvsInGame : public Manager<CvsInGame> {
public:
    DESCRIBE(CvsInGame);

    FIELD(Ref<Canvas>, _cvs);

    // Made when it is first asked for. Null for a mode that has none.
    ModeGauge* GetGauge(eStageType type);
    HeroSkillEntity* GetHeroSkills() const;  // null until the hero is ready

    // Hides what belongs to the stage alone, and what the running mode has no use for.
    void HidUI(bool isHidden);
    void BackBottomRootHidUI(bool isHidden);

    void RefreshEventBtn();
    void RefreshSpecialEventBtn();
    void RefreshPreset();
    void RefreshSkillButtons();

private:
    FIELD(Ref<UIMenu>, _menu);
    FIELD(Ref<GameObject>, _gaugeRoot);
    FIELD(Ref<GameObject>, _goEventBtn);
    FIELD(Ref<GameObject>, _goSpecialEventBtn);
    FIELD(Ref<Rect>, _battleButtons);
    FIELD(Ref<GameObject>, _goBackBottomRoot);
    FIELD(std::vector<Ref<Group>>, _pvpNoShow);
    FIELD(std::vector<Ref<Group>>, _pvpPetNoShow);
    FIELD(std::vector<Ref<Group>>, _bossDimmed);
    FIELD(std::vector<Ref<GameObject>>, _hideUiList);
    FIELD(Ref<GameObject>, _goPresets);
    FIELD(Ref<PresetStrip>, _presets);
    FIELD(std::vector<Ref<ButtonSkill>>, _buttonSkills);

    HANDLER(OnClickPresetIdx, int index);
    HANDLER(OnClickMenu);
    HANDLER(OnClickSafeMode);
    HANDLER(OnClickSwap);

    void OnPublished() override;
    void OnEnable() override;
    void OnDestroy() override;
    void FollowHero();
    void CallBackSwap();
    void DimForBoss(eStageType type);
    void OfferStageClearAd();

    std::vector<Ref<ModeGauge>> _gaugeUiList;
    Ref<HeroSkillEntity> _heroSkillEntity;
};

// Whether the plain stage or its boss fight is running, the only modes that allow changes of gear,
// and no other mode waits for its start.
bool IsStageMode();
bool RequireStageMode();  // the same, and tells the player when it is not

}  // namespace game
