#pragma once

#include <string>

#include "Prelude.h"

namespace engine {
class Image;
}

namespace game {

class Entity;
class SkillData;

// One of the six skill slots: ready, at work or cooling. An empty one leads to the skill screen.
class ButtonSkill : public Component {
public:
    DESCRIBE(ButtonSkill);

    void Init(SkillData* skill);  // null empties it

private:
    FIELD(Ref<Image>, _imgFrame);
    FIELD(std::string, _sprOn);
    FIELD(std::string, _sprOff);
    FIELD(Ref<Image>, _imgSkillIcon);
    FIELD(Ref<Image>, _imgCoolTime);
    FIELD(Ref<GameObject>, _goIconRoot);
    FIELD(Ref<GameObject>, _goPlaying);
    FIELD(Ref<GameObject>, _tsFrame);  // turns while the skill is at work
    FIELD(Ref<GameObject>, _goEmpty);
    FIELD(Ref<GameObject>, _goAdd);  // inside `_goEmpty`, while the slot is unlocked

    HANDLER(OnClickUseSKill);

    void OnCreate() override;
    void OnUpdate() override;
    void Refresh();
    void CallUseSkill(Entity* owner, SkillData* skill);

    Ref<SkillData> _skillData;
    double _updateTime = 0;
};

}  // namespace game
