/*
 * Gives pet tests a bout that they control: teams are built from keys, the match is begun with
 * everybody paused, and time moves only in fixed steps through Play. CastSkill wakes a single pet
 * just long enough to start its skill; the effects follow in later calls of Play.
 */
#pragma once

#include <optional>

#include "battle/BattleTest.h"
#include "battle/MpBar.h"
#include "engine/device/Application.h"
#include "game/dev/pets/PetBout.h"
#include "tables/collection/PetTables.h"

namespace game {

// An empty ring. Pets are named by their keys, and are of the grade SSS.
class PetTest : public GameTest {
protected:
    PetTest() { Templates::Create("PetRing"); }

    PetBout& LineUp(const Lines& left, const Lines& right) {
        const auto team = [](const Lines& keys) {
            PetBout::Team rows;
            for (const std::string& key : keys) rows.push_back(PetBout::Row(key, eGrade::sss));
            return rows;
        };
        // The bout before ends here, so no reference to it or its pets may be used afterwards.
        _bout.reset();
        return _bout.emplace(team(left), team(right));
    }

    // The match runs, but nobody acts by himself.
    PetBout& BeginStill(const Lines& left, const Lines& right) {
        PetBout& bout = LineUp(left, right);
        bout.Match().Begin();
        for (const bool isLeft : {true, false}) {
            for (const Ref<PetEntity>& pet : bout.Match().GetTeam(isLeft)) {
                if (pet) pet->SetPause(true);
            }
        }
        return bout;
    }

    static void Play(double seconds) {
        // Starting a little above zero keeps rounding errors in the sum from adding a frame.
        for (double time = 0.01; time < seconds; time += Time::FixedDelta) {
            Scene::RunFrame(Time::FixedDelta);
        }
    }

    static void CastSkill(PetEntity& pet) {
        pet.GetMpBar().AddMp(pet.Stats.NeedMp);
        pet.SetPause(false);
        Play(Time::FixedDelta);
        pet.SetPause(true);
    }

private:
    std::optional<PetBout> _bout;
};

}  // namespace game
