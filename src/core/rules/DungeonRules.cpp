/*
 * Works out dungeon entries, the guild dungeon of a week, guild damage bonuses and the transcend
 * wave. The values come from tables, the player's VIP and costume bonuses, and the guild record,
 * and are computed afresh on each call. The weekly rotation is one option text, and trouble with
 * it is logged through BadRotation and answered with None. The guild bonuses ask for membership
 * first, so that 0 stands for no guild.
 */
#include "core/rules/DungeonRules.h"

#include "core/online/GameLogs.h"
#include "core/online/MyGuildData.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "playerdata/KxUserData.h"
#include "playerdata/collection/CostumeBonus.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/OptionSpecData.h"
#include "tables/live/VipTables.h"
#include "tables/modes/DungeonTables.h"

namespace game::Utils {
namespace {

constexpr int BadRotationBug = 21;

// Dungeons without a key buff of their own give none; the skill dungeon gets its extra entries
// from costumes instead.
eVipBuffType KeyBuffOf(eStageType dungeon) {
    switch (dungeon) {
        case eStageType::DungeonCrystal:
            return eVipBuffType::crystal_add_key;
        case eStageType::DungeonGold:
            return eVipBuffType::gold_add_key;
        case eStageType::DungeonEq:
            return eVipBuffType::eq_add_key;
        case eStageType::DungeonCard:
            return eVipBuffType::card_add_key;
        default:
            return eVipBuffType::none;
    }
}

// By its name or its number.
std::optional<eStageType> ParseStageType(std::string_view text) {
    const EnumNames& names = NamesOf<eStageType>();
    const std::optional<int> number = ParseInt(text);
    // A number is first turned into its name, so both spellings pass the same lookup and a number
    // counts only if its name is found. Letter case matters here.
    const std::optional<int> value = names.Find(number ? names.NameOf(*number) : Trim(text), false);
    if (!value) return std::nullopt;
    return eStageType{*value};
}

// Returns None so that a caller can report and leave in one statement.
eStageType BadRotation(std::string_view report) {
    BugLog(report, BadRotationBug);
    return eStageType::None;
}

}  // namespace

int GetDungeonAdsMaxCnt(eStageType dungeon) {
    // With a base of 2, a VIP bonus of 1 for the gold dungeon makes 3. Fractions of a bonus are
    // cut off.
    int entries = dungeon == eStageType::DungeonTranscend ? 1 : 2;
    entries += Truncate<int>(KxSpecData::GetVipBonus(KeyBuffOf(dungeon)));
    if (dungeon == eStageType::DungeonSkill) {
        entries +=
            Truncate<int>(CostumeBonus(KxUserData::Mine(), eCostumeBonus::SkillDungeonEntries));
    }
    return entries;
}

eStageType GetGuildDungeonWeekType(int weekNumber) {
    const OptionSpecData* option = KxSpecData::GetOption("guild_dungeon_rotation");
    if (!option) return BadRotation("guild_dungeon_rotation 데이터를 찾을 수 없습니다.");
    // Stops before the split, so an empty option gets its own report.
    if (option->desc2.empty()) return BadRotation("guild_dungeon_rotation desc가 비어 있습니다.");

    // The pieces are views into the option's text and are used only while this function runs.
    const std::vector<std::string_view> rotation = Split(option->desc2, '#');
    const std::string_view entry =
        rotation[FloorModulo(weekNumber, static_cast<int>(rotation.size()))];
    if (const auto dungeon = ParseStageType(entry)) return *dungeon;
    return BadRotation(Format("잘못 된 던전 타입이 들어 있습니다. >> {0}", entry));
}

double GetGuildDungeonTotalWeakDamageBonusMul() {
    const MyGuildData& guild = MyGuildData::Get();
    if (!guild.HaveGuild()) return 0;
    double product = 1;
    for (const double factor :
         {guild.DungeonAllWeakMul, HeroView::GetStats().pack_guild_dungeon_weak_damage_mul,
          KxSpecData::GetGuildDungeonStarBonusWeakDamageMul(guild.TotalStarCount)}) {
        // A factor of 0 means that this source gives nothing, and multiplying by it would wipe out
        // the others: 1.5, 0 and 2 make 3. With no factor at all, a guild member gets 1.
        if (factor > 0) product *= factor;
    }
    return product;
}

double GetGuildDungeonTotalWeakAtkDownBonusMul() {
    const MyGuildData& guild = MyGuildData::Get();
    if (!guild.HaveGuild()) return 0;
    return KxSpecData::GetGuildDungeonStarBonusAtkDownMul(guild.TotalStarCount);
}

// Each row costs its need_power, and the first one that the rest cannot pay is the wave reached.
// With three rows of 10, a score of 25 pays for two and stands in wave 3, and a score of 10 is
// already in wave 2. A score that pays for every row stays at the last wave, and an empty table
// gives 0.
int ToTranscendDungeonWave(int score) {
    BigInt left = score;
    int wave = 0;
    for (const auto* row : KxSpecData::GetDungeonRewardList(eStageType::DungeonTranscend)) {
        ++wave;
        if (row->need_power > left) break;
        left -= row->need_power;
    }
    return wave;
}

}  // namespace game::Utils
