/*
 * Builds the animation states and attack templates of a pet from a short table of kinds. The first
 * request for a key builds its data and stores it, and later requests return the stored entry.
 * PetSpecData reaches it through its pet_key, so forms with the same key share one entry.
 */
#include "tables/collection/PetAnimData.h"

#include <map>

#include "engine/base/Errors.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

struct PetKind {
    const char* Key;
    const char* Skill;
    float Swing;  // seconds of its clip "attack"
    bool Throws;
};

constexpr PetKind PetKinds[] = {
    {"bear", "Bear", 0.6F, true},         {"dinofire", "DinoFire", 0.55F, false},
    {"dragon", "Dragon", 0.6F, true},     {"fox", "Fox", 0.6F, false},
    {"uparupa", "Uparupa", 0.6F, true},   {"pumpkin", "Pumpkin", 0.6F, false},
    {"wolf", "Wolf", 0.55F, false},       {"bat", "Bat", 0.6F, false},
    {"crab", "Crab", 0.55F, false},       {"dinowater", "DinoWater", 0.6F, false},
    {"frog", "Frog", 0.6F, false},        {"mushroom", "Mushroom", 0.6F, true},
    {"slime", "Slime", 0.6F, true},       {"turtle", "Turtle", 0.6F, false},
    {"bee", "Bee", 0.5F, true},           {"goblin", "Goblin", 0.55F, false},
    {"hedgehog", "Hedgehog", 0.6F, true}, {"rudolph", "Rudolph", 0.6F, false},
    {"skeleton", "Skeleton", 0.6F, true}, {"slimeking", "SlimeKing", 0.6F, true},
    {"zombies", "Zombies", 0.65F, false}};

// An attack and the rest after it take one second, so `atk_speed` counts blows a second.
PetAnimData MovesOf(const char* model, float swing) {
    // The frame count is fixed and the time of a frame follows from the clip's length. A swing of
    // 0.55 s gives 0.0275 s a frame and an end delay of 0.45 s. The death state names no next
    // state and plays once.
    constexpr int Frames = 20;
    return {model,
            {{"idle", "idle", Frames, 1.8F / Frames, -1},
             {"walk", "run", Frames, 0.55F / Frames, -1},
             {"skill", "attack", Frames, swing / Frames, 1, "idle", 0, 1 - swing},
             {"happy", "happy", Frames, 0.9F / Frames, -1},
             {"death", "die", Frames, 0.9F / Frames}}};
}

// Every clip strikes in its frame 11. A blow lands 0.3 s after it begins, so it begins early.
PetAnimData AnimDataOf(const PetKind& kind) {
    PetAnimData data = MovesOf(kind.Key, kind.Swing);
    data.NormalAttackTemplate = std::string("PetAttack_") + kind.Key;
    data.Skill1Template = std::string("PetSkill_") + kind.Skill;
    // A throw begins in the striking frame itself. Other blows begin in frame 1, ten frames
    // earlier, which is 0.3 s at a swing of 0.6 s and 0.275 s at 0.55 s.
    data.NormalAttackTimingIdx = kind.Throws ? 11 : 1;
    return data;
}

}  // namespace

const PetAnimData& PetAnimData::Of(std::string_view petKey) {
    // A map keeps its entries in place when others are added, so references handed out earlier
    // stay valid. The transparent comparison lets find take the string_view without making a
    // string.
    static std::map<std::string, PetAnimData, std::less<>> known;
    if (const auto found = known.find(petKey); found != known.end()) return found->second;
    const PetKind* kind = std::ranges::find(PetKinds, petKey, &PetKind::Key);
    const bool isMissing = kind == std::end(PetKinds);
    if (isMissing) ReportError("the pet " + std::string(petKey) + " has no animation data");
    return known[std::string(petKey)] = isMissing ? MovesOf("slime", 0.6F) : AnimDataOf(*kind);
}

const PetAnimData& PetSpecData::GetAnimData() const { return PetAnimData::Of(pet_key); }

}  // namespace game
