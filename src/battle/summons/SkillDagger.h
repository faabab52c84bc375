#pragma once

#include "Prelude.h"
#include "core/enums/BattleEnums.h"

namespace game {

class Arrow;
class Entity;
class HeroEntity;
struct HitInfo;

ENUM(eDaggerType, Noraml, Homming);

// A dagger that has dropped out of somebody and lies on the field until a skill throws it.
class SkillDagger : public Component {
public:
    DESCRIBE(SkillDagger);
    static constexpr int Skill = 5;  // the one that drops and throws them

    enum class eDagger { Normal, Blue, Yellow };
    eDagger daggerType = eDagger::Normal;

    static void Drop(const Entity& caster, const Entity& from);
    // What a hit drops by chance when it lands, and what it drops besides from a boss who lives.
    static void RollDrops(const HitInfo& hit, const Entity& target);
    static void RollBossDrop(const HitInfo& hit, const Entity& target);

    void Init(const Entity& caster, eDagger type);  // it joins the daggers of his team
    void RemoveObj();
    Vector3 GetPosition() const { return _tsDagger->WorldPosition(); }

private:
    void OnEnable() override;

    FIELD(Ref<GameObject>, _tsDagger);
    eTeamType _team{};  // its caster may be gone before it
};

namespace Utils {

// Throws a dagger for the hero behind the hit. Null when there is none to be had.
Arrow* CreateDagger(const HitInfo& hit, Vector3 position, eDaggerType type,
                    Function<void(Entity*)> onHit = {});

}  // namespace Utils
}  // namespace game
