#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "battle/pets/PetMatch.h"
#include "playerdata/UserDataEntity.h"

namespace game {

// A match between two made-up owners, for measurements and tests. It needs a scene with the
// template "PetRing", and stands lined up until its match begins.
class PetBout {
public:
    using Team = std::vector<const PetSpecData*>;
    static const PetSpecData* Row(std::string_view key, eGrade grade);  // its first star, or null

    PetBout(const Team& left, const Team& right, int level = 1);
    ~PetBout();

    PetMatch& Match() const { return *_match; }
    PetEntity& Left(int slot = 0) const { return *_teams[0].at(slot); }
    PetEntity& Right(int slot = 0) const { return *_teams[1].at(slot); }

private:
    std::unique_ptr<UserDataEntity> _owners[2];
    PetTeam _teams[2];
    Ref<PetMatch> _match;
};

}  // namespace game
