#!/usr/bin/env python3
"""Finds what does not fit together in assets/tables and assets/texts: gaps, missing rows and texts, unknown rewards.

One line for each fault; silent and 0 when there is none.
"""
import re
import sys
from functools import cache

from table import ASSETS, GRADES, read

LANGUAGES = "kr", "jp", "tw", "en"

# Tables whose row N has rNo N
GAPLESS = """Option Stage HeroLevel Training Equipment EquipmentStat DiceOption Skill SkillRune EnhanceSkill Card Awakening
AwakeningCrystal AwakeningCrystalLevel Collection SummonReward GuideMission Shop""".split()

# column: the table and column that it points into; 0 and an empty cell point nowhere
POINTS = {
    "Training.unlcok_rNo": "Training.rNo", "Equipment.dice_option_id": "DiceOption.dice_option_id",
    "Equipment.enhanced_attack_group_id": "EnhanceSkill.group_id", "EquipmentStat.rNo": "Equipment.rNo",
    "EquipmentMaterialSSS.equipment_id": "Equipment.rNo", "EquipmentUniqueOption.equipment_id": "Equipment.rNo",
    "SkillRune.skill_id": "Skill.rNo", "StageItemDrop.stage_id": "Stage.rNo", "CollectionStat.collection_id": "Collection.rNo",
    **{f"Skill.need_skill_rno{n}": "Skill.rNo" for n in (1, 2, 3, 4)},
    "Pet.dice_option_id": "DiceOption.dice_option_id", "Pet.grade": "PetLevel.grade",
    "Wing.equip_essence_type": "WingEssence.essence_type", "WingLevel.wing_id": "Wing.wing_id",
    "WingEssence.dice_option_id": "WingEssenceDiceOption.dice_option_id", "CostumeLevel.costume_id": "Costume.costume_id",
    "EventDraw.event_rNo": "Event.rNo", "EventMatchWord.event_id": "Event.rNo",
    **{f"AltarOfDeity.need_equipment_rno_0{n}": "Equipment.rNo" for n in (1, 2, 3)},
    **{f"TranscendenceDungeon.lock_skill_id{n}": "Skill.rNo" for n in (1, 2, 3, 4, 5)},
    "DungeonReward.balance_stage_id": "StageMonster.#", "Speech.costume_id": "Costume.costume_id",
    "TranscendenceDungeonAugmentation.requirement_rNo": "TranscendenceDungeonAugmentation.rNo"}

# columns that hold the name of a stat
STATS = """Training.stat EquipmentStat.equip_stat_type_01 DiceOption.stat SkillRune.stat_name Card.leader_stat
AwakeningCrystal.crystal_stat_type AltarOfDeity.stat_type_01 RuneBuff.stat_type Title.stat_type CollectionStat.stat_type
CostumeLevel.basic_stat_type WingEssence.basic_option_type WingEssenceDiceOption.stat PetSynergy.synergy_sub_type
""".split() + [f"Card.card_stat_type_0{n}" for n in range(1, 7)]

# columns that hold the name of a text, or a part of it
TEXTS = {
    "Stage.difficulty": "{}", "Speech.local_key": "{}", "TutorialDialogue.rNo": "tutorial_{}",
    "GuideMission.condition_id": "mission_{}", "Skill.rNo": "skill_name_{} skill_desc_{} skill_ss_set_{}",
    "EquipmentUniqueOption.rNo": "EquipmentUniqueOption_{}", "EnhanceSkill.ability_type": "enhance_skill_{}",
    "CardSynergy.rNo": "card_synergy_{}", "HeroMastery.step": "mastery_desc_{}", "AwakeningCrystal.rNo": "crystal_name_{}",
    "AltarOfDeity.altar_key": "{}", "RuneBuff.rune_type": "{}", "Title.title_key": "{}", "Title.title_condition_type": "{}",
    "Costume.name_key": "{}", "Costume.new_special_stat_type": "new_special_stat_type_{}",
    "Costume.special_stat_type": "costume_skill_name_{} costume_skill_desc_{}", "Wing.wing_id": "wing_{}",
    "Wing.option_type": "wing_stat_{}", "WingEssence.essence_type": "essence_{}", "Pet.pet_key": "{} skill_name_{} skill_desc_{}",
    "PetAdventure.name_key": "{}", "TranscendenceDungeonAugmentation.name_key": "{}",
    "TranscendenceDungeonAugmentation.desc_key": "{}", "EventMatchWord.hint_local_key": "{}",
    "EventExchange.desc_key": "{}", "Shop.product_name": "{}", "Quest.quest_condition": "quest_condi_{}"}
NO_TEXT = {"0", "", "None"}

REWARDS = re.compile(r"(?:free_|paid_)?reward_type(?:_\d+)?|boss_reward_type_\d+|drop_item_type|exchange_type|rand_type2?|bonus")
NAMES = set("""gold exp equipment dice gem eqStone masteryPoint vipPoint vip crystal eqMatSSS_1 eqMatSSS_2 eqMatSSS_3
eqMatSSS_4 eqMatSSS_random ticket_crystal ticket_gold ticket_eq ticket_card ads_remove skillDice eqOverStone add_exp_buff
add_gold_buff shop ticketSpin essence_piece add_essence_drop_buff cardVoucherSS cardVoucherSSS offline_reward_1_hour
pack_training_discount_per pack_crystal_dungeon_add_per pack_offline_reward_add_per equipment_sss_exchange
altar_eqMat_random altar_eqMat_dagger altar_eqMat_bow altar_eqMat_armor altar_eqMat_boots pack_eqMatSSS_drop_buff
equipChangeCurrency costume_dagger_level_up_mat costume_bow_level_up_mat pvp_exchange ticket_pvp infinity_pvp_item pvp_score
skill_exchange_b skill_exchange_a skill_exchange_s skill_exchange_ss nick_change guild_dungeon_exchange
guild_buff_rune_piece guild_buff_core_rune_piece guild_exp pack_guild_dungeon_reward_add_per equipment_disassemble_ticket
event_draw event_exchange event_special_exchange pet_levelup_mat_fire pet_levelup_mat_water pet_levelup_mat_grass
pet_summon_ticket boost_ticket_1 boost_ticket_2 boost_ticket_3 pvp_pet_exchange ticket_pvp_pet pvp_pet_score
infinity_pvp_pet_item sss_skill_merge_mat special_draw special_exchange special_ticket ticket_skill card_upgrade_mat
trans_exchange trans_upgrade_mat ticket_trans pack_transcend_dungeon costume_transcend_mat""".split())

faults = []


@cache
def table(name):
    return read(name) if (ASSETS / "tables" / f"{name}.csv").exists() else []


@cache
def values(name):
    name, column = name.split(".")
    if column == "#":
        return {str(n) for n in range(1, len(table(name)) + 1)}
    return {row[column] for row in table(name)}


@cache
def texts():
    result = {}
    for path in sorted((ASSETS / "texts").glob("*.csv")):
        for row in read(path.stem, "texts"):
            if any(not row[language] for language in LANGUAGES):
                faults.append(f"texts/{path.name}: {row['key']} lacks a language")
            if row["key"] in result and result[row["key"]] != row:
                faults.append(f"texts/{path.name}: {row['key']} stands twice with different texts")
            result[row["key"]] = row
    return result


@cache
def is_reward(text, count):
    """Whether the game can make a reward of these two cells."""
    if text in NAMES:
        return True
    if text in ("wing", "costume"):
        return count in values("Wing.wing_id" if text == "wing" else "Costume.costume_id")
    rows = {"equipment": "Equipment", "skill": "Skill"}
    match text.split("_"):
        case [("equipment" | "skill") as kind, id, "select"]:
            return id in values(rows[kind] + ".rNo")
        case ["equipment", grade, star, kind]:
            return any((row["grade"], row["star"]) == (grade, star) and kind in ("all", row["equipment_type"])
                       for row in table("Equipment"))
        case ["skill", grade, kind]:
            return any(row["grade"] == grade and kind in ("random", row["weapon_type"]) for row in table("Skill"))
        case ["card", "random", grade, star]:
            return any((row["grade"], row["star"]) == (grade, star) for row in table("Card"))
        case ["card", _, id]:
            return id in values("Card.rNo")
        case ["pet", "char", "random", grade]:
            return grade in values("Pet.grade")
        case ["pet", "char", id]:
            return id in values("Pet.pet_id")
        case [*family, "essence", key, value]:
            group = "_".join(family + ["essence"])
            rows = [row for row in table("WingEssence") if row["group_item_type"] == group]
            return any(value == row["essence_id"] if key == "id" else value.upper() == row["grade"] for row in rows)
    return False


def check():
    for path in sorted((ASSETS / "tables").glob("*.csv")):
        name = path.stem
        for column in table(name)[0]:
            rewards = REWARDS.fullmatch(column)
            where = f"{name}.{column}"
            target = values(POINTS[where]) if where in POINTS and table(POINTS[where].split(".")[0]) else None
            for number, row in enumerate(table(name), 1):
                value, place = row[column], f"{name}, row {number}, {column}: "
                if column == "rNo" and name in GAPLESS and value != str(number):
                    faults.append(place + f"{value} is not the number of the row")
                if target is not None and value not in NO_TEXT | {"-1"} and value not in target:
                    faults.append(place + f"{value} is not in {POINTS[where]}")
                if where in STATS and value and "name_" + value not in texts():
                    faults.append(place + f"{value} is no stat")
                for key in TEXTS.get(where, "").split() if value not in NO_TEXT else ():
                    if key.format(value) not in texts():
                        faults.append(place + f"no text {key.format(value)}")
                if rewards and value and value != "none":
                    count = row.get(column.replace("type", "count"), "")
                    if not is_reward(value, count):
                        faults.append(place + f"no reward is made of {value} {count}")


check()
print(*faults[:200], sep="\n", end="\n" if faults else "")
sys.exit(bool(faults))
