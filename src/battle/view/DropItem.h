#pragma once

#include "Prelude.h"

namespace engine {
class Figure;
class Sprite;
}  // namespace engine

namespace game {

struct RewardData;

// The picture of a reward that was granted already: it hops out of a monster, lies there for a
// moment and flies to the hero.
class DropItem : public Component {
public:
    DESCRIBE(DropItem);

    // Nothing when nobody looks, or when enough lie about.
    static void Show(const RewardData& reward, Vector3 position);

    void Init(const RewardData& reward);
    void GetItem();  // flies to the hero
    void RemoveObj();

private:
    void Hop();

    FIELD(Ref<Sprite>, _icon);
    FIELD(Ref<Figure>, _grade);  // the light under a piece of equipment
};

// A splinter that is knocked out of the great crystal when it is shown, and lies there until its
// map collects it.
class DropCrystal : public Component {
public:
    DESCRIBE(DropCrystal);
    void RemoveObj();

private:
    void OnEnable() override;

    FIELD(Ref<GameObject>, _rotate);
};

}  // namespace game
