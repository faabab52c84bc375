#pragma once

#include <string_view>

namespace engine {
class Text;
}

namespace game::Utils {

// Shows a grade in capitals and in its colour.
void ReplaceGradeText(engine::Text& label, std::string_view grade);

}  // namespace game::Utils
