/*
 * Paints the common face of item cells from an ItemLook. Show sets every part that the look
 * describes and resets level, copies and marks, so a reused tile keeps nothing of those. Cells
 * therefore call Show first and the other setters after it.
 */
#include "shell/cells/ItemTile.h"

#include "core/looks/KxRes.h"
#include "core/text/NumberText.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/UserDataEntity.h"
#include "shell/widgets/TextGrade.h"

namespace game {

COMPONENT(ItemTile);

// The grades beyond SSS share its frame.
static std::string FrameOf(const std::string& grade) {
    if (grade.empty()) return "slot";
    const std::string name = ToLower(grade);
    // "SSS_1" would give "cell-sss"; a grade without an underscore is kept whole, as substr then
    // takes everything.
    return "cell-" + name.substr(0, name.find('_'));
}

static void ShowIf(bool isShown, Component& part) { part.GetGameObject().SetActive(isShown); }

void ItemTile::Show(const ItemLook& look) {
    _imgGradeBg->Skin = FrameOf(look.Grade);
    _imgGradeBg->Tint = White;
    _imgLight->Tint = look.Grade.empty() ? look.Light : KxRes::GetGradeColor(look.Grade);
    _imgIcon->Sprite = look.Icon;
    // Equipment has a question mark for a picture, which needs no second one.
    const bool isShadow = look.IsRandom && look.Icon != KxRes::GetUnknownEqSprite();
    _imgIcon->Tint = isShadow ? Silhouette : White;
    _imgCorner->Sprite = look.Corner;
    _txtGrade->Init(look.Grade);
    // With 5 stars of which 2 are transcended, images 0 to 4 show and the first two get the
    // transcended picture. Images past the count are hidden.
    for (int i = 0; i < std::ssize(_imgStars); ++i) {
        ShowIf(i < look.Stars, *_imgStars[i]);
        _imgStars[i]->Sprite = KxRes::GetStarIcon(i < look.TranscendStars);
    }
    _goRandom->SetActive(isShadow);
    SetLevel("");
    ShowIf(false, *_gauge);
    SetEquipped(false);
    SetResting(false);
}

void ItemTile::SetLevel(const std::string& text) { _txtLevel->Value = _showsLevel ? text : ""; }

void ItemTile::SetCopies(std::int64_t count, std::int64_t need, bool isColored) {
    // The test for need also keeps the division below away from zero. 3 of 8 fills the bar to
    // 0.375, and 9 of 8 stays at 1.
    const bool isFull = need > 0 && count >= need;
    ShowIf(_showsCopies && (need > 0 || count > 0), *_gauge);
    _gauge->Skin = isFull ? "fill-gold" : "fill-blue";
    _gauge->Value = isFull     ? 1
                    : need > 0 ? static_cast<float>(count) / static_cast<float>(need)
                               : 0;
    const char* colored = isFull ? "<color=green>{0}</color>/{1}" : "<color=red>{0}</color>/{1}";
    _txtCnt->Value = Format(need == 0   ? "{0}"
                            : isColored ? colored
                                        : "{0}/{1}",
                            Utils::GetThousandCommaText(static_cast<double>(count)), need);
}

void ItemTile::SetOwned(bool isOwned) {
    // True changes nothing, as it relies on Show having set the normal tints. Calling it with true
    // does not undo an earlier false.
    if (isOwned) return;
    _imgGradeBg->Tint = _imgIcon->Tint = Unowned;
    _imgLight->Tint = Color();
}

void ItemTile::SetPreset(int presetIdx) {
    // Presets count from 0 but are shown from 1, so index 0 reads "1".
    _txtPreset->Value =
        ToText((presetIdx == -1 ? KxUserData::Mine().GetPresetIdx() : presetIdx) + 1);
    ShowIf(true, *_txtPreset);
}

}  // namespace game
