#include "tables/guide/GuideTables.h"

#include "engine/base/Random.h"
#include "engine/data/Table.h"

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
    const int speaker = speakers.First(costumeId) ? costumeId : AnyCostume;
    const RowList<SpeechSpecData>& lines = situations.All({speechType, speaker});
    const auto fits = [&](const SpeechSpecData* line) {
        return condi2 == AnyCondition || line->condi_type_2 == condi2;
    };
    const auto count = static_cast<int>(std::ranges::count_if(lines, fits));
    if (count == 0) return nullptr;
    int skipped = Random::Range(0, count);
    return FirstRow(lines, [&](const SpeechSpecData& line) { return fits(&line) && skipped-- == 0; });
}

}  // namespace KxSpecData
}  // namespace game
