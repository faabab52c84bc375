#pragma once

#include <string>
#include <string_view>

namespace engine {
class Text;
}

namespace game::Utils {

// Shows a grade in capitals and in its colour.
void ReplaceGradeText(engine::Text& label, std::string_view grade);
std::string GetColoredGrade(std::string_view grade);  // the same as a piece of a longer text

}  // namespace game::Utils
