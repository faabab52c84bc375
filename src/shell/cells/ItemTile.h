#pragma once

#include "Prelude.h"
#include "engine/ui/Widgets.h"

namespace game {

class TextGrade;

// What a thing looks like, whoever owns it.
struct ItemLook {
    std::string Icon;
    std::string Grade{};  // "" for things without one
    int Stars = 0;
    int TranscendStars = 0;  // of those
    bool IsRandom = false;   // still to be drawn: only its shadow shows
    std::string Corner{};    // a small picture in place of the stars
    Color Light{};           // behind a thing without a grade
};

// The face that all cells of items and rewards share. It knows nothing of records.
class ItemTile : public Component {
public:
    DESCRIBE(ItemTile);

    static constexpr Color Silhouette{0.1F, 0.07F, 0.16F, 0.85F};
    static constexpr Color Unowned{0.42F, 0.4F, 0.52F, 1};

    // Takes away level, copies and marks; the cell adds those that it has.
    void Show(const ItemLook& look);

    void SetLevel(const std::string& text);
    // "3/8" on a bar that turns gold when it is full; a need of 0 leaves only the count, if there
    // is one.
    void SetCopies(std::int64_t count, std::int64_t need, bool isColored = false);
    void SetOwned(bool isOwned);
    void SetEquipped(bool isEquipped) { _goEquipped->SetActive(isEquipped && _showsEquipped); }
    void SetSelected(bool isSelected) { _goSelect->SetActive(isSelected); }
    void SetResting(bool isResting) { _goResting->SetActive(isResting); }
    void SetPreset(int presetIdx);  // -1 is the present one
    void SetIcon(const std::string& picture) { _imgIcon->Sprite = picture; }

private:
    FIELD(Ref<Image>, _imgGradeBg);
    FIELD(Ref<Image>, _imgLight);
    FIELD(Ref<Image>, _imgIcon);
    FIELD(Ref<Image>, _imgCorner);
    FIELD(Ref<TextGrade>, _txtGrade);
    FIELD(std::vector<Ref<Image>>, _imgStars);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<engine::Gauge>, _gauge);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtPreset);
    FIELD(Ref<GameObject>, _goRandom);
    FIELD(Ref<GameObject>, _goEquipped);
    FIELD(Ref<GameObject>, _goSelect);
    FIELD(Ref<GameObject>, _goResting);
    FIELD(bool, _showsLevel) = true;
    FIELD(bool, _showsCopies) = true;
    FIELD(bool, _showsEquipped) = true;
};

}  // namespace game
