#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/enums/Grade.h"
#include "playerdata/Wallet.h"

namespace game {

// One line of options, as the player sees it.
struct DiceLine {
    std::string Text;
    std::string Value{};
    std::string Grade{};  // "" until it has been rolled
    bool IsOpen = true;   // the text of a closed one says when it opens
    bool CanLock = true;
    bool IsLocked = false;

    bool IsFree() const { return IsOpen && !IsLocked; }
};

// With what the stat needs to count, as long as the hero lacks it.
std::string DiceStatName(std::string_view stat, const std::string& name);

// Lines of options that are rolled anew for a price, but for those that are locked: of equipment, a
// skill, a card or a pet. These are the rules; `DicePanel` shows and plays them.
class DiceSource {
public:
    virtual ~DiceSource() = default;

    virtual std::vector<DiceLine> Lines() const = 0;
    virtual void SetLock(int line, bool isLocked) = 0;
    virtual int LockCount() const;  // a source that rolls by the hundred answers without its texts
    virtual bool HasFreeLine() const;

    // Of one roll. Without any there is no roll.
    virtual std::vector<Price> Prices(int locks) const = 0;
    // As those of a `PlayerAction`.
    virtual std::string_view Obstacle() const = 0;
    virtual std::string_view LackKey() const = 0;

    std::vector<Price> Prices() const;  // none while no line is free
    std::string_view Refusal() const;

    // Pays and rolls, unless it is refused. Answers the lines that are new. The caller saves.
    std::vector<int> PayAndRoll();
    bool HasRolled() const { return _hasRolled; }  // since it was made

    // Of several sets of lines the one that the active preset uses.
    virtual int ChosenSet() const { return 0; }
    virtual void ChooseSet(int /*set*/) {}

    // A held button stops at a new line of the chosen grade or a better one.
    int StopCount() const { return static_cast<int>(_stops.size()); }
    int StopIndex() const { return _stopIndex; }
    eGrade StopGrade() const { return _stops[_stopIndex]; }
    eGrade StopGrade(int index) const { return _stops[index]; }
    void ChooseStop(int index, bool isRemembered = true);
    void RecallStop();
    virtual std::string StopText(int index) const;
    virtual bool StopsAt(int line) const;

    // A held button rolls at a pace at which each result can be read, and faster after some
    // seconds. Steps count from 0.
    virtual double SecondsAfter(int step) const { return step < 6 ? 0.5 : 0.15; }
    virtual int RollsInStep(int /*step*/) const { return 1; }

protected:
    // With a key the player's choice is kept in his record.
    DiceSource(std::vector<eGrade> stops, int firstStop, std::string stopKey = "");

private:
    // Draws all free lines, which are paid for by now, and answers those that are new.
    virtual std::vector<int> Roll() = 0;

    std::vector<eGrade> _stops;
    int _firstStop;
    int _stopIndex;
    std::string _stopKey;
    bool _hasRolled = false;
};

}  // namespace game
