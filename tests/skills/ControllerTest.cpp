/*
 * Checks how a hero's skills are sorted, cooled, valued, used by button or automatically, and
 * cleared, along with the speech bubbles, effects and aiming around them. The tests change the
 * record, a buff or a shared state, let time run or raise an event, and then read the skill data
 * or the lines collected in Log and Alerts. Cooldowns count upwards: 0 is just used, and a skill
 * is ready when its maximum is reached. Settings for automatic skills and effects go through
 * KxUserData, so a test sets the value it relies on first.
 */
#include "core/text/Extensions.h"
#include "engine/text/WorldText.h"
#include "playerdata/KeyValueUserData.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/growth/MasteryUserData.h"
#include "shell/Alerts.h"
#include "skills/SkillCast.h"
#include "skills/SkillTest.h"
#include "stats/Stat.h"

namespace game {
namespace {

using SkillController = SkillTest;
using Ids = std::vector<int>;

Ids IdsOf(const HeroSkillEntity::SkillList& skills) {
    Ids ids;
    for (const SkillData* skill : skills) ids.push_back(skill->_skillIdx);
    return ids;
}

TEST_F(SkillController, SortsSkillsByTheirRowsAndKeepsTheirCooldowns) {
    // The row decides, not the list in which an id was put: 13 moves to the bow, while 0 and 999
    // vanish. Skill 7 gets its data but stays out of the sorted list.
    Equip({1, 0, 13, 999, 2, 3, 4, 5, 6, 7}, {14});
    EXPECT_EQ(IdsOf(Skills.GetSkillList(eWeaponType::dagger)), (Ids{1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(IdsOf(Skills.GetSkillList(eWeaponType::bow)), (Ids{13, 14}));
    EXPECT_TRUE(Skills.GetSkillData(7));
    EXPECT_TRUE(Skills._isCreateDagger);

    Skills.GetSkillData(2)->_curCool = 3;
    // Written past Equip, so nothing changes until the event below is raised. The refresh must
    // carry the cooldown of a skill that stays and drop the ones that are gone.
    Record().GetEquipSkills(eSkillType::dagger) = {2};
    KxEventHandler::CallEquipSkillRefresh();
    EXPECT_EQ(Skills.GetSkillData(2)->_curCool, 3);
    EXPECT_FALSE(Skills.GetSkillData(1));
    EXPECT_FALSE(Skills._isCreateDagger);
}

TEST_F(SkillController, CooldownsFollowStatsAndRunesDownToHalfASecond) {
    Equip({1, 7});
    SkillData& active = *Skills.GetSkillData(1);
    SkillData& buff = *Skills.GetSkillData(7);
    active._curCool = 0;
    // A cooldown of -1 is held: time passes it by, while the active skill gains 2 x 1.5 = 3
    // seconds.
    buff._curCool = -1;
    Buff("skill_cooltime_speed", 50);
    Run(2);
    EXPECT_DOUBLE_EQ(active._curCool, 3);
    EXPECT_EQ(buff._curCool, -1);

    Buff("active_skill_cool_down_sec", 2);
    Rune(5, 1);
    // 2 seconds from the stat and 1 from the rune. A reduction of 100 would go below zero, so it
    // stops at 0.5, or at 1 while active skills are free. The buff skill heeds none of this.
    EXPECT_DOUBLE_EQ(active.GetMaxCoolTime(), active._maxCool - 3);
    Buff("active_skill_cool_down_sec", 100);
    EXPECT_EQ(active.GetMaxCoolTime(), 0.5);
    Hero->_isActiveSkillFree = true;
    EXPECT_EQ(active.GetMaxCoolTime(), 1);
    EXPECT_EQ(buff.GetMaxCoolTime(), buff._maxCool);
}

TEST_F(SkillController, TheValueCountsWholeBonusLevelsWhichTheArenaScales) {
    const SkillData& skill = Ready(1);
    const SkillSpecData& row = *skill._skillSpecData;
    Buff("dagger_active_skill_level", 5.9);
    Buff("bow_active_skill_level", 50);
    Buff("end_skill_damage_per", 100);
    // 5.9 counts as 5 whole levels on top of level 1, hence 6; the bow's 50 do not count for a
    // dagger skill. The argument of 50 gives x 1.5 and end_skill_damage_per x 2.
    EXPECT_DOUBLE_EQ(skill.GetSkillValue(50), row.GetSkillDamage(6) * 1.5 * 2);

    Buff("pvp_active_skill_level_multiply", 0.5);
    gameState.StageType = eStageType::Pvp;
    // Half of the bonus is less than 3 and counts as 2, hence level 3. The division turns percent
    // into a factor.
    EXPECT_DOUBLE_EQ(skill.GetSkillDamagePer(), row.GetSkillDamage(3) * 2 / 100);
}

TEST_F(SkillController, AButtonUsesAReadySkillAndExplainsACoolingOne) {
    SkillData& skill = Ready(13);
    KxEventHandler::CallUseSkill.Add(Hero, [&](Entity*, SkillData*) { Log.push_back("used"); });
    // Cooled down, but without a target it is still not available.
    EXPECT_FALSE(skill.IsAvailable());
    Target({5, 0});
    EXPECT_TRUE(skill.IsAvailable());
    EXPECT_TRUE(skill.IsCoolMax());

    skill.CallBackUseSkill(&skill);
    // The second press finds the skill cooling: no use, one alert.
    skill.CallBackUseSkill(&skill);
    EXPECT_EQ(Log, Lines{"used"});
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("cooltime_desc")});

    Buff("stun", 1);
    skill.CallBackUseSkill(&skill);
    // Still the one alert from before: a stunned hero gets no explanation.
    EXPECT_EQ(Alerts.size(), 1U);
}

TEST_F(SkillController, TheFallenCastNothing) {
    Target({5, 0});
    SkillData& skill = Ready(13);
    Hero->SetHp(0);
    EXPECT_FALSE(Skills.UseSkill(&skill, false));
}

TEST_F(SkillController, AutomaticUsePassesOverSkillsWithoutBehaviourOrTarget) {
    Equip({30, 42, 2, 1});
    Target({6, 0});
    Hero->SetPause(false);
    KxUserData::SetAutoSkill(false);
    Skills.UpdateAutoSkill();
    EXPECT_FALSE(Skills.GetSkillData(1)->IsPlaying());

    KxUserData::SetAutoSkill(true);
    Skills.UpdateAutoSkill();
    EXPECT_FALSE(HasBehaviour(30));
    // Skill 2 stays unused with the target 6 away, and it must not keep skill 1 from its turn.
    EXPECT_TRUE(Skills.GetSkillData(2)->IsCoolMax());
    EXPECT_TRUE(Skills.GetSkillData(1)->IsPlaying());
}

TEST_F(SkillController, TheSwapWaitsForItsCooldownAndHappensByItselfOnlyWithAutomaticSkills) {
    KxUserData::SetAutoSkill(false);
    Skills.ResetSwapCool();
    Skills.SetWeapon();
    EXPECT_EQ(Alerts, Lines{ToLocalizedString("cooltime_desc")});
    // One second past the full cooldown, and still the dagger, because automatic skills are off.
    Run(Skills.GetSwapCoolMax() + 1);
    EXPECT_EQ(Hero->GetWeaponType(), eWeaponType::dagger);

    KxUserData::SetAutoSkill(true);
    Run();
    EXPECT_EQ(Hero->GetWeaponType(), eWeaponType::bow);
    EXPECT_EQ(Skills.GetSwapCoolPer(), 0);

    Buff("swap_cool_reduction", 100);
    // The swap has only just happened, but a reduction of 100 percent makes it ready at once.
    EXPECT_EQ(Skills.GetSwapCoolPer(), 1);
}

TEST_F(SkillController, AChangeOfModeCompletesWhatLingersAndReadiesAll) {
    Equip({7});
    SkillData& skill = *Skills.GetSkillData(7);
    skill._curCool = 0;
    skill._isPlaying = true;
    // Due in ten seconds. The id ties it to the skill, so the reset runs it early instead of
    // dropping it, and does so before the event goes out.
    SkillCast(skill).After(10, [&] { Log.push_back("ended"); }).Id(SkillTimer(7));
    KxEventHandler::CallKillAllSkill.Add(Hero, [&] { Log.push_back("cleared"); });
    Skills.AllSkillCoolReset();
    EXPECT_EQ(Log, (Lines{"ended", "cleared"}));
    EXPECT_TRUE(skill.IsCoolMax() && !skill.IsPlaying());
}

TEST_F(SkillController, ANewBubbleSendsTheOldOneAwayAndNoOldTimerTakesItBack) {
    Skills.SpeechSkill("skill_name_1", 0.65F);
    Skills.SpeechSkill("a key without a text", 5);
    // The old bubble is still on its way out beside the new one.
    EXPECT_EQ(CountOut("SpeechSkill_1"), 2);
    Run(1);
    // The first bubble's 0.65 seconds are over by now. Had its timer acted on whichever bubble is
    // shown, the count would be 0.
    EXPECT_EQ(CountOut("SpeechSkill_1"), 1);
    EXPECT_EQ(*Find<WorldText>(*Hero, "_txt").Value, "a key without a text");

    Run(8);
    for (int i = 0; i < 2; ++i) Skills.SpeechSkill("skill_name_1", 5);
    Run(3);
    EXPECT_EQ(CountOut("SpeechSkill_1"), 1);
    Run(4);
    // The hook is shared state, so the old one is kept and put back. With the HUD not drawn no
    // bubble appears, whereas the UI mode does not prevent one.
    const auto isDrawn = std::exchange(shellState.IsHudDrawn, [] { return false; });
    Skills.SpeechSkill("skill_name_1", 5);
    shellState.IsHudDrawn = isDrawn;
    EXPECT_EQ(CountOut("SpeechSkill_1"), 0);
    shellState.IsUiMode = true;
    Skills.SpeechSkill("skill_name_1", 5);
    shellState.IsUiMode = false;
    EXPECT_EQ(CountOut("SpeechSkill_1"), 1);
}

TEST_F(SkillController, AMasteryHealsOnEveryFewUsesOfActiveSkills) {
    MasteryUserData& mastery = Record().GetMastery(83);
    mastery._level = 1;
    const int period = Truncate<int>(mastery.GetStatValue());
    Hero->SetHp(1);
    // One use fewer than the period, so the next use is the one that heals.
    for (int use = 1; use < period; ++use) Skills.UseActiveSkill();
    EXPECT_EQ(Hero->GetHp(), BigInt(1));
    Skills.UseActiveSkill();
    EXPECT_GT(Hero->GetHp(), BigInt(1));
}

TEST_F(SkillController, TheLevelOfEffectsHidesPicturesButNoHits) {
    const auto shows = [](int level, std::string_view effect, std::string_view part) {
        KxUserData::SetKeyValue("ShowFx", level);
        return Utils::CreateFx(effect, nullptr, true)->Find(part)->IsActive();
    };
    // Level 1 shows both parts, 0 hides only the first and 2 hides both. 2 must stay last, because
    // the cast below has to hit with everything hidden.
    for (const int level : {1, 0, 2}) {
        EXPECT_EQ(shows(level, "FX_ArrowSkill1", "_goFx"), level == 1);
        EXPECT_EQ(shows(level, "FX_Enhance2", "_goAllFx"), level != 2);
    }
    Target({5, 0});
    Cast(14);
    Play(0.1);
    EXPECT_EQ(CountHits(14), 1);
}

TEST_F(SkillController, AimsAtTheCrowdOrElseAtTheNearest) {
    const auto aim = [&](std::initializer_list<float> places) {
        KxEntity::ins->EnemyAllKill();
        for (const float x : places) Dummy({x, 0});
        return FindCrowd(*Hero, 10, 1.5F).value_or(Vector3()).X;
    };
    // With four enemies the nearest wins. With five, 4 is the mean of 2, 4 and 6, without the one
    // nearer than 1.5 and the one beyond 10.
    EXPECT_EQ(aim({2, 4, 6, 8}), 2);
    EXPECT_EQ(aim({1, 2, 4, 6, 12}), 4);
    // 0.75 is the mean of the four close ones. With only two in reach it is the nearest again, and
    // with none the result is empty, which aim turns into 0.
    EXPECT_EQ(aim({1, 1, 0.5F, 0.5F, 12}), 0.75F);
    EXPECT_EQ(aim({1, 0.5F, 12, 12, 12}), 0.5F);
    EXPECT_EQ(aim({11, 12, 12, 12, 12}), 0);
}

}  // namespace
}  // namespace game
