#include "shell/widgets/TextGrade.h"

#include "core/looks/KxRes.h"
#include "core/rewards/Rewards.h"
#include "engine/base/Text.h"
#include "engine/ui/Widgets.h"

namespace game {

COMPONENT(TextGrade);

void TextGrade::Init(std::string_view grade) {
    InitColor(Utils::GetGradeToInt(grade));
    Ref(GetGameObject().GetComponent<Text>())->Value = ToUpper(grade);
}

void TextGrade::InitColor(int grade) {
    // Paler than the cell of that grade, on which it stands.
    Ref(GetGameObject().GetComponent<Text>())->Tint = Mix(KxRes::GetGradeColor(grade), White, 0.5F);
}

void TextGrade::OnEnable() {
    if (!_grade.empty()) Init(_grade);
}

}  // namespace game
