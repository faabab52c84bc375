/*
 * Reads the player's best transcend run from the dungeon records and writes it as text, together
 * with the divisor of the monsters' attack. The entry page and the sweep both start from this
 * record. Without one, wave and kills are 0, and callers take wave 0 to mean that there is no run
 * yet.
 */
#include "modes/transcend/TranscendRecord.h"

#include <cmath>

#include "core/enums/ShopEnums.h"
#include "core/enums/StageType.h"
#include "core/text/Extensions.h"
#include "core/text/NumberText.h"
#include "engine/base/Numbers.h"
#include "playerdata/KxUserData.h"
#include "playerdata/modes/DungeonUserData.h"
#include "shell/KxNoti.h"

namespace game {

TranscendRecord TranscendRecord::Mine() {
    const DungeonRecordData* record = KxUserData::Mine().Dungeon()._recordDatas._list.Find(
        std::string(ToName(eStageType::DungeonTranscend)));
    if (!record) return {};
    // The stored order is reversed: the second value is the wave, the first the kills.
    return {Truncate<int>(record->_recordValue2), record->GetRecordValue1().ToInt()};
}

std::string TranscendRecord::ToText() const {
    const std::string score =
        ToLocalizedStringFormat("trans_desc3", Utils::GetThousandCommaText(Wave)) +
        ToLocalizedStringFormat("trans_desc4", Utils::GetThousandCommaText(Kills));
    return ToLocalizedStringFormat("label_value", ToLocalizedString("trans_desc2"),
                                   "<color=yellow>" + score + "</color>");
}

std::string MonsterAttackText(double buff) {
    // A buff of 12.7 gives 13.7 and shows "÷13"; a buff of 0 shows "÷1".
    return "÷" + Utils::GetNumberByKMBT(std::trunc(1 + buff));
}

void RefreshTranscendDots() {
    KxNoti::Check(eNoti::CheckQuestNoti, static_cast<int>(eQuestType::dungeon_transcend));
    KxNoti::Check(eNoti::CheckTranscendDungeonUpgradeNoti);
}

}  // namespace game
