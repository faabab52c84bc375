#pragma once

#include "core/enums/Grade.h"
#include "shell/Screen.h"

namespace game {

struct GradeOdds {
    eGrade Grade;
    double Percent;

    // For the grades from `first` upwards.
    static std::vector<GradeOdds> OfWeights(eGrade first, const std::vector<double>& weights);
};

// The cell of a `grade-odds`, which is an `ItemList`.
class CellGradeOdds : public ListCell<GradeOdds> {
public:
    DESCRIBE(CellGradeOdds);

    void Show(const GradeOdds& odds) override;

private:
    FIELD(Ref<Image>, _imgGrade);
    FIELD(Ref<Text>, _txtGrade);
    FIELD(Ref<Text>, _txtPer);
};

}  // namespace game
