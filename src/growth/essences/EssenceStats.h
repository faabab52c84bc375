#pragma once

#include "playerdata/growth/EssenceUserData.h"
#include "shell/Screen.h"
#include "tables/collection/EssenceTables.h"

namespace game {

// One option line of an essence, one that it may draw, or one that a later grade opens.
struct CellStatKeyValueData {
    std::string Key{};  // of the stat; "" for a line that is not open yet
    std::string Value{};
    std::string Range{};
    std::string NeedGrade{};
    int ChangeIdx = 0;
};

// Its lines, then those still to come.
std::vector<CellStatKeyValueData> GetEssenceLines(const EssenceUserData& essence, bool showsRange);
CellStatKeyValueData GetCandidateLine(const WingEssenceDiceOptionSpecData& option);

// With what a wing adds to the basic options of all essences.
std::string GetBasicOptionText(const WingEssenceSpecData& row);

// The name, the basic option and the lines of an essence.
class UIEssenceStats : public Component {
public:
    DESCRIBE(UIEssenceStats);

    void Init(const EssenceUserData* essence);  // null empties it

private:
    FIELD(bool, ShowsRange) = true;
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtBasic);
    FIELD(Ref<ItemList>, _myStats);
};

}  // namespace game
