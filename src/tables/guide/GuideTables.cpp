/*
 * Serves the tutorial dialogues, the guide missions and the hero's spoken lines. Dialogues are
 * grouped by the name of their trigger and missions are taken by number, while a spoken line is
 * drawn by chance from those of a situation and a speaker.
 */
#include "tables/guide/GuideTables.h"

#include "engine/data/Table.h"
#include "tables/RandomRow.h"

namespace game {

constexpr int AnyCostume = -1;
constexpr int AnyCondition = -1;

static const Table<TutorialDialogueSpecData> tutorials("TutorialDialogue");
static const RowsBy triggers(tutorials, &TutorialDialogueSpecData::trigger_condition);

static const Table<GuideMissionSpecData> missions("GuideMission");

static const Table<SpeechSpecData> speeches("Speech");
static const RowsBy speakers(speeches, &SpeechSpecData::costume_id);
static const RowsBy situations(speeches, [](const SpeechSpecData& line) {
    return std::pair(line.condi_type_1, line.costume_id);
});

namespace KxSpecData {

const RowList<TutorialDialogueSpecData>& GetTutorials(eTutorialCondition tutorialType) {
    return triggers.All(ToName(tutorialType));
}

const GuideMissionSpecData* GetMission(int rNo) { return missions.At(rNo); }

// A costume with any line of its own never uses the common ones.
const SpeechSpecData* GetSpeech(eSpeechType speechType, int costumeId, int condi2) {
    // The choice looks at all situations together: a costume whose only lines are for boss_win
    // says nothing at boss_fail, as it no longer falls back to the common lines.
    const int speaker = speakers.First(costumeId) ? costumeId : AnyCostume;
    return RandomRow(situations.All({speechType, speaker}), [&](const SpeechSpecData& line) {
        return condi2 == AnyCondition || line.condi_type_2 == condi2;
    });
}

}  // namespace KxSpecData
}  // namespace game
