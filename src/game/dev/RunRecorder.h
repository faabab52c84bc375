#pragma once

#include <optional>

#include "Prelude.h"
#include "engine/data/JsonValue.h"
#include "engine/object/Manager.h"

namespace game {

// Notes how a run goes, for the report at its end.
class RunRecorder : public Manager<RunRecorder> {
public:
    DESCRIBE(RunRecorder);

    // While nobody looks, it reports a hero who could fight and has hurt nobody for seconds. Tests
    // often forbid him to fight.
    static inline bool WatchesFight = false;

    static void Report(JsonValue& report);
    static int Kills() { return ins ? ins->_kills : 0; }  // since the scene began

    // Of the player's record, the actors on the field and the game's chances: equal for equal runs.
    static std::string Checksum();

private:
    void OnPublished() override;
    void OnStart() override;
    void OnUpdate() override;
    Routine AwaitFirstFight();
    void NoteOnce(std::optional<double>& seconds) const;

    double _firstFight = 0;  // in real time; the others count from it
    std::optional<double> _firstBoss;
    std::optional<double> _level10;
    int _kills = 0;
    int _bosses = 0;
    double _lull = 0;  // seconds since our side has hurt somebody
};

}  // namespace game
