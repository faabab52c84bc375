#pragma once

#include "Prelude.h"
#include "engine/base/DateTime.h"
#include "engine/ui/Widgets.h"
#include "shell/kinds/ItemList.h"

namespace game {

// `progress`: "3/10" on a bar that turns gold when it is full.
class ProgressBar : public Component {
public:
    DESCRIBE(ProgressBar);

    void Show(double count, double target);
    void ShowShare(double share, const std::string& text);

private:
    FIELD(bool, Overflows) = false;  // writes "35/10" where others stop at "10/10"
    FIELD(Ref<Gauge>, _gauge);
    FIELD(Ref<Text>, _txtCount);
};

// `countdown "key" done=Handler`: the time left by the server's clock, in the "{0}" of its text or
// after it. The handler is called once when the time is up, in a later frame and only while shown.
class Countdown : public Component {
public:
    DESCRIBE(Countdown);

    void Until(DateTime end);
    void Clear();  // shows nothing

private:
    FIELD(std::string, Words);
    FIELD(bool, Digits) = false;  // "26:03:04" in place of "1d 2h"
    FIELD(Event<>, Done);
    FIELD(Ref<GameObject>, _goShown);
    FIELD(Ref<Text>, _txtTime);

    void OnCreate() override { _goShown->SetActive(_end.has_value()); }
    void OnUpdate() override;
    void Write(TimeSpan left);

    std::optional<DateTime> _end;
    std::int64_t _shownSeconds = 0;
};

// A name and what it amounts to, now and perhaps after the next step.
struct StatText {
    std::string Name;
    std::string Value{};
    std::string Next{};

    // "Attack" and "+12%". A stat whose number stands inside its sentence has no name of its own.
    static StatText Of(std::string_view statKey, double value);
    static StatText Of(std::string_view statKey, double value, double next);
    static StatText Of(std::string_view statKey, const std::string& value,
                       const std::string& next = "");
};

// `stat-line`, and `change-line` with its arrow. For lists: `StatLine` and `ChangeLine`.
class StatLine : public ListCell<StatText> {
public:
    DESCRIBE(StatLine);

    void Show(const StatText& stat) override;
    GameObject& Number() const { return _txtValue->GetGameObject(); }  // to let it pop

private:
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtValue);
    FIELD(Ref<Text>, _txtNext, eRule::Optional);
    FIELD(Ref<GameObject>, _goNext, eRule::Optional);
};

// What others see of a player.
struct PlayerLook {
    static constexpr int UnknownIcon = -1;  // shows no face yet

    std::string Name;
    int Level = 0;        // 0 is not shown
    int ProfileIcon = 0;  // as his record has it
    int TitleRno = 0;
    std::string Frame{};  // a picture around the face: "marks/frame_master"

    static PlayerLook Mine();
};

// `player-badge`
class PlayerBadge : public Component {
public:
    DESCRIBE(PlayerBadge);

    void Show(const PlayerLook& player);

private:
    FIELD(Ref<Image>, _imgFace);
    FIELD(Ref<Image>, _imgFrame);
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Text>, _txtLevel);
    FIELD(Ref<Text>, _txtTitle);
};

}  // namespace game
