#pragma once

#include <vector>

#include "battle/pets/PetEntity.h"
#include "engine/figure/Effect.h"

// What the attacks and skills of pets are made of. Their kinds stand in PetSkills.ui.
namespace game {

class AtkColl;

// The copies of one module's pieces, by the id under which their template is registered.
template <class Piece>
class PetSkillStuff {
public:
    void Regist(int id, const TemplateName& basic, GameObject& root) {
        if (Find(id)) return;
        _entries.push_back({id, basic, {&basic.Create<Piece>(&root, false)}});
        _root = &root;
    }

    // Comes shown; null for an id that is not registered.
    Piece* Get(int id) {
        Entry* entry = Find(id);
        if (!entry) return nullptr;
        if (entry->Idle.empty()) return &entry->Basic.template Create<Piece>(&*_root, true);
        Piece* piece = &*entry->Idle.back();
        entry->Idle.pop_back();
        piece->GetGameObject().SetActive(true);
        return piece;
    }

    // One that is back already stays as it is.
    void Return(int id, Piece& piece) {
        if (!piece.GetGameObject().IsActiveSelf()) return;
        piece.GetGameObject().SetActive(false);
        if (Entry* entry = Find(id)) entry->Idle.emplace_back(&piece);
    }

protected:
    Ref<GameObject> _root;

private:
    struct Entry {
        int Id;
        TemplateName Basic;
        std::vector<Ref<Piece>> Idle;
    };

    Entry* Find(int id) {
        const auto found = std::ranges::find(_entries, id, &Entry::Id);
        return found == _entries.end() ? nullptr : &*found;
    }

    std::vector<Entry> _entries;
};

// Pure pictures, which return by themselves and are left out while nobody looks.
class PetSkillStuff_Fx : public PetSkillStuff<Effect> {
public:
    GameObject* Play(int id, Vector3 position);
    GameObject* PlayOn(int id, const PetEntity& pet);  // at its middle, and goes along with it
};

// An area that knows which opponents of the attacker are inside.
class PetSkill_AtkCollModule : public Component {
public:
    DESCRIBE(PetSkill_AtkCollModule);

    // In the size of the attacker's skill. Whoever is there is inside after the next physics step.
    void Init(Vector3 position, const PetHitInfo& hit, PetSkillStuff_Fx& fxStuff, int fxHitId,
              bool isMirrored = false);
    void PlayFX();
    bool IsPlaying() const { return _fxSkill->IsPlaying(); }

    bool HitAllTrigger(float rate);  // whether anybody was hit

    // Hits all inside after each interval; the sound tells that somebody was.
    Routine PlayDamageOverTime(float duration, float interval, std::string hitSound);

private:
    FIELD(Ref<Effect>, _fxSkill);
    FIELD(Ref<AtkColl>, _coll);
    FIELD(std::string, _clip) = "play";

    PetHitInfo _hitInfo;
    PetSkillStuff_Fx* _fxStuff = nullptr;
    int _fxHitId = 0;
};

class PetSkill_Projectile : public Component {
public:
    DESCRIBE(PetSkill_Projectile);
    using OnHit = Function<void(PetSkill_Projectile&, PetEntity&)>;
    using OnDone = Function<void(PetSkill_Projectile&)>;

    // Follows the target until it is there or the target is gone, and meets nobody on its way. It
    // is drawn as coming from `start`.
    Routine PlayTargetAsync(Vector3 from, Ref<PetEntity> start, Ref<PetEntity> target,
                            bool isLookAt);

    // Flies straight, `angle` degrees from the x axis, and tells of each opponent that it touches.
    void PlayDirection(const PetHitInfo& hit, float range, float angle, float time, OnHit onHit,
                       OnDone onDone);

    float Speed() const { return _speed; }
    Vector3 GetPosition() const { return GetGameObject().WorldPosition(); }

private:
    void OnCreate() override;
    void OnDisable() override;

    FIELD(Ref<Effect>, _fx);
    FIELD(Ref<AtkColl>, _coll);
    FIELD(float, _speed) = 5;
    OnHit _callbackHitTarget;
};

class PetSkillStuff_Projectile : public PetSkillStuff<PetSkill_Projectile> {
public:
    // A fan of straight shots as long as the attacker's skill reaches, which hit whom they touch.
    // The first leaves `spread` / 2 - 22.5 degrees beside the target, the last `spread` further.
    void ShootMultiProjectile(int id, const PetHitInfo& hit, int count, float spread, float time,
                              PetSkillStuff_Fx& fxStuff, int fxHitId,
                              const PetSkill_Projectile::OnHit& callbackHit = {});
};

using PetSkillStuff_AtkColl = PetSkillStuff<PetSkill_AtkCollModule>;

}  // namespace game
