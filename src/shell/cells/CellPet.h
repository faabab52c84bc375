#pragma once

#include "shell/cells/ItemTile.h"
#include "shell/kinds/ItemList.h"

namespace game {

class UIRedDot;
enum class eElemental : int;
enum class eGrade : int;
struct PetInfo;
struct PetSpecData;
struct PvpUserDatas;

// With an arena record the marks are those of its chosen deck, else those of the present preset.
struct CellPetData {
    const PetInfo* Pet = nullptr;
    const PvpUserDatas* Arena = nullptr;

    bool IsEquiped() const;
    bool IsLeader() const;
    bool operator==(const CellPetData&) const = default;
};

// What a list of our own pets shows: the equipped first, then by falling grade, then by id.
namespace PetScroll {
std::vector<CellPetData> Owned(const PvpUserDatas* arena = nullptr);  // the preset's pets first
std::vector<CellPetData> Owned(eElemental element, const PvpUserDatas* arena = nullptr);
}  // namespace PetScroll

// A pet, and what its owner has of it. Without a pet or its row the place stays empty.
class CellPet : public ListCell<CellPetData> {
public:
    DESCRIBE(CellPet);

    static ItemLook LookOf(const PetSpecData& row);
    static ItemLook LookOfRandom(std::string_view grade);

    void Show(const CellPetData& data) override { Init(data.Pet, data.Arena); }
    void Init(const PetInfo* pet, const PvpUserDatas* arena = nullptr);
    void Init(const PetSpecData& row);  // whoever owns it
    void SetSelected(bool isSelected) override { _tile->SetSelected(isSelected); }
    const PetInfo* Pet() const { return _petUserInfo; }

private:
    FIELD(Ref<ItemTile>, _tile);
    FIELD(std::vector<Ref<Image>>, _imgStars);
    FIELD(Ref<GameObject>, _goLeader);
    FIELD(Ref<Image>, _imgElement, eRule::Optional);
    FIELD(Ref<UIRedDot>, _rd, eRule::Optional);
    FIELD(Ref<UIRedDot>, _rdLevelUp, eRule::Optional);

    void ShowLook(ItemLook look);

    const PetInfo* _petUserInfo = nullptr;
};

}  // namespace game
