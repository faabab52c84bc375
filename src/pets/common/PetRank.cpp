/*
 * Fills in the grade and stars of a pet.
 */
#include "pets/common/PetRank.h"

#include "core/looks/GradeText.h"
#include "tables/collection/PetTables.h"

namespace game {

COMPONENT(PetRank);

void PetRank::Show(const PetSpecData* row) {
    _txtGrade->Value = row ? Utils::GetColoredGrade(ToName(row->grade)) : "";
    // With 2 stars, images 0 and 1 show. The null test guards `row->star`.
    for (int i = 0; i < std::ssize(_imgStars); ++i)
        _imgStars[i]->GetGameObject().SetActive(row && i < row->star);
}

}  // namespace game
