#pragma once

#include <list>

#include "Prelude.h"

namespace game {

enum class eItemType : int;
struct AltarOfDeitySpecData;

struct AltarOfDeityUserData {
    SAVED(AltarOfDeityUserData);
    FIELD(std::string, _key);
    FIELD(int, _level) = 0;  // 0: not built

    const AltarOfDeitySpecData* GetCurSpecData() const;
    const AltarOfDeitySpecData* GetNextSpecData() const;
};

struct AltarOfDeityUserDatas {
    SAVED(AltarOfDeityUserDatas);
    FIELD(std::list<AltarOfDeityUserData>, _list);

    void AddLevel(std::string_view key, int levels);
    int GetLevel(std::string_view key) const;
    AltarOfDeityUserData GetAltar(std::string_view key) const;
};

namespace KxUserData {

void AltarLevelUp(std::string_view key, int levels);  // the caller pays
int GetAltarLevel(std::string_view key);
AltarOfDeityUserData GetAltar(std::string_view key);

// Whether the player holds all that this level costs.
bool CanAltarLevelUp(const AltarOfDeitySpecData& next);
bool CheckEquipmentSSS(int equipId, double need);  // the id 0 asks for nothing
bool CheckMaterial(eItemType type, double need);

}  // namespace KxUserData
}  // namespace game
