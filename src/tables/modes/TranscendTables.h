#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "Prelude.h"
#include "tables/OptionLists.h"

namespace game {

// A row of the table "TranscendenceDungeon": the skills that are banned during one week.
struct TranscendenceSpecData {
    DESCRIBE(TranscendenceSpecData);
    FIELD(int, week) = 0;
    FIELD(int, lock_skill_id1) = 0;
    FIELD(int, lock_skill_id2) = 0;
    FIELD(int, lock_skill_id3) = 0;
    FIELD(int, lock_skill_id4) = 0;
    FIELD(int, lock_skill_id5) = 0;

    std::array<int, 5> lock_skill_ids{};  // the five columns; 0 for an empty one
};

// A row of the table "TranscendenceDungeonAugmentation": a power that is offered during a run.
struct TranscendenceDungeonAugmentationSpecData {
    DESCRIBE(TranscendenceDungeonAugmentationSpecData);
    FIELD(int, rNo) = 0;
    FIELD(int, requirement_rNo) = 0;  // the one that it upgrades; 0 for a first level
    FIELD(int, is_show) = 0;          // 1: it can be offered
    FIELD(std::string, sprite_name);
    FIELD(int, level) = 0;
    FIELD(std::string, name_key);
    FIELD(std::string, desc_key);
    FIELD(std::string, skill_type);
    FIELD(std::string, option_name);
    FIELD(double, option_value0) = 0;
    FIELD(double, option_value1) = 0;
    FIELD(double, option_value2) = 0;
};

namespace KxSpecData {

std::span<const int> GetTranscendDungeonBanSkillIds();  // of this week; empty without a row
bool IsTranscendDungeonBanSkill(int skillId);
bool HoldsTranscendDungeonBanSkill(const std::vector<int>& slots);

const std::vector<TranscendenceDungeonAugmentationSpecData>& GetAugmentations();
const TranscendenceDungeonAugmentationSpecData* GetAugmentation(int rNo);
std::vector<int> GetAugmentationRnos(int level);  // those that can be offered
int GetAugmentationNextLevelRno(int rNo);         // 0 without an upgrade
bool IsTranscendDungeonAugmentationDrawWave(int wave);
const std::vector<TranscendDungeonDebuff>& GetTranscendDungeonDebuffList();

// The lasting buffs of the dungeon stand in lines, with levels from 0.
int GetBuffMaxLevel(int line);
TranscendDungeonBuff GetBuffInfo(int line,
                                 int level);  // with the package's bonus; empty outside the line

}  // namespace KxSpecData
}  // namespace game
