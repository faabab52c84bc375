#pragma once

#include "shell/Screen.h"
#include "tables/live/PassTables.h"

namespace game {

// A row of a calendar in "Pass", of whatever type, as the record has it now.
struct AttendanceDay {
    const PassSpecData* Row;

    int Number() const { return static_cast<int>(Row->condtion_cnt); }
    eClaim State() const;  // `Advert`: one would open this day of the festival's calendar
    RewardData Reward() const;
    std::string DotPath() const;
};

// `attendance-page columns=7`: the days of one calendar, on paper. A tap on a day that is due takes
// all that are. It follows the record by itself.
class AttendanceCheckContents : public Component {
public:
    DESCRIBE(AttendanceCheckContents);

    void Show(ePassType type, int passId);
    bool IsDue() const;
    void Receive();

private:
    FIELD(Ref<ItemList>, _cells);

    void OnEnable() override;

    ePassType _type{};
    int _passId = 0;
};

}  // namespace game
