#pragma once

#include "shell/Screen.h"

namespace game {

// The day's check-in, which gives the guild experience. The stamper comes down on the button and
// leaves its mark there for the rest of the day.
class DailyStamp : public Component {
public:
    DESCRIBE(DailyStamp);

    FIELD(Event<>, Stamped);

private:
    FIELD(Ref<Button>, _btnAttendanceCheck);
    FIELD(Ref<Text>, _txtAddExpAmount);
    FIELD(Ref<GameObject>, _goStamped);
    FIELD(Ref<Image>, _imgStamp);
    FIELD(Ref<Image>, _imgStamper);
    HANDLER(OnClickAttandanceCheck);

    void OnEnable() override;
    void Refresh();
    void PlayStamp();

    bool _isStamping = false;
};

}  // namespace game
