#pragma once

#include "Prelude.h"

namespace engine {
class Sprite;
}

namespace game {

class Entity;
class HeroEntity;

// How a match of heroes is seen. Their bodies run all over the ring; for the eye ours always stands
// on the left and the other on the right, in front of all that flies between them. Their pets cheer
// before them, and the camera stays on the middle.
class Duel : public Component {
public:
    DESCRIBE(Duel);

    void FaceOff(HeroEntity& mine, HeroEntity& his);  // large, against a coloured sky
    void Begin();
    void End();  // our hero looks as he does elsewhere

private:
    void OnLateUpdate() override;
    void MoveTowards(Vector2 middle, float distance);
    void Place(Entity& actor, Vector2 spot, bool looksLeft) const;
    void PlacePets(const HeroEntity& owner, float side) const;

    FIELD(Ref<GameObject>, _middle);              // the camera follows it
    FIELD(std::vector<Ref<GameObject>>, _marks);  // at the heroes' feet, ours first
    FIELD(std::vector<Ref<Sprite>>, _sky);        // behind them until it begins
    FIELD(int, _order) = 0;                       // of the figures

    Ref<HeroEntity> _mine;
    Ref<HeroEntity> _his;
    bool _hasBegun = false;
    Vector2 _center;
    float _apart = 0;   // from the centre to a hero
    float _height = 0;  // from the centre to the camera
    float _front = 0;   // from the centre to the first row of pets
};

}  // namespace game
