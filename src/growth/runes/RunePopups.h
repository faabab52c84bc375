#pragma once

namespace game {

struct SkillSpecData;

void OpenSkillRune(const SkillSpecData& row);
void OpenSkillOptionInfo(const SkillSpecData& row);  // what each size of its SS set gives

}  // namespace game
