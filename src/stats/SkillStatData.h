#pragma once

namespace game {

class HeroStats;
struct SkillSpecData;
struct SkillUserData;

// A passive skill that a hero has equipped.
struct SkillStatData {
    const HeroStats* _heroStats = nullptr;
    const SkillSpecData* _spec = nullptr;
    const SkillUserData* _userData = nullptr;

    double GetValue0() const;  // the main value at its level, with its set of ss runes
};

// An equipped skill with two runes of grade ss or more.
struct SkillRuneSetData {
    int _rNo = 0;
    int _setCnt = 0;
};

}  // namespace game
