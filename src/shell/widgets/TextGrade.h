#pragma once

#include "Prelude.h"

namespace game {

// Shows a grade in the text of its object: in capitals and in the grade's colour.
class TextGrade : public Component {
public:
    DESCRIBE(TextGrade);

    void Init(std::string_view grade);
    void InitColor(int grade);

private:
    FIELD(std::string, _grade);  // shown from the start, if there is one

    void OnEnable() override;
};

}  // namespace game
