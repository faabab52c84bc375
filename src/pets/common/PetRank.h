#pragma once

#include "shell/Screen.h"

namespace game {

struct PetSpecData;

// `pet-rank`: the grade of a pet and its stars. No pet shows nothing.
class PetRank : public Component {
public:
    DESCRIBE(PetRank);

    void Show(const PetSpecData* row);

private:
    FIELD(Ref<Text>, _txtGrade);
    FIELD(std::vector<Ref<Image>>, _imgStars);
};

}  // namespace game
