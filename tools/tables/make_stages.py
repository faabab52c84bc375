"""Stage, StageMonster, StageItemDrop: the road and who stands on it."""
import design
from table import rounded, table


def walk():
    """(stage, number of its region, its difficulty, number within the region) from the first stage on"""
    n = 0
    for region, (difficulty, count, *_) in enumerate(design.REGIONS, 1):
        for step in range(1, count + 1):
            n += 1
            yield n, region, difficulty, step


def grown(column, first):
    """The value of each stage, multiplied from stage to stage by the growth of its region; the last region runs on."""
    value = first
    for region in design.REGIONS:
        for _ in range(region[1] + design.BEYOND * (region is design.REGIONS[-1])):
            yield value
            value *= region[column]


def gold():
    return [rounded(value) for value in grown(4, design.FIRST["gold"])]


@table("Stage", "rNo difficulty chapter stage bg_idx boss_reward_type_01-04 boss_reward_count_01-04")
def stage():
    for (n, region, difficulty, step), coins in zip(walk(), gold()):
        rewards = [("gold", rounded(coins * design.BOSS_GOLD))]
        if step == design.REGIONS[region - 1][1]:
            rewards.append(("gem", design.REGION_GEMS))
            if region >= design.SSS_REGION:
                rewards.append(("equipment_sss_exchange", 1))
        elif step % design.CHAPTER == 0:
            rewards.append(("gem", design.CHAPTER_GEMS))
        rewards += [(None, None)] * (4 - len(rewards))
        kinds, counts = zip(*rewards)
        yield (n, difficulty, (step - 1) // design.CHAPTER + 1, (step - 1) % design.CHAPTER + 1, region - 1,
               *kinds, *counts)


@table("StageMonster", "exp monster_atk monster_hp monster_evasion boss_monster_atk boss_monster_hp"
                       " boss_monster_evasion")
def stage_monster():
    levels = zip(grown(2, design.FIRST["monster_hp"]), grown(3, design.FIRST["monster_atk"]))
    for n, (hp, atk) in enumerate(levels, 1):
        evasion = design.evasion(n)
        yield (round(design.exp(n), 1), int(atk), int(hp), evasion,
               int(atk) * design.BOSS_ATK, int(hp * design.boss_hp(n)), evasion)


@table("StageItemDrop", "stage_id drop_item_type drop_item_count drop_item_prob")
def stage_item_drop():
    for (n, *_), coins in zip(walk(), gold()):
        drops = [(item, weight) for item, weight, first in design.DROPS if n >= first]
        yield n, "gold", coins, 10000 - sum(weight for _, weight in drops)
        for item, weight in drops:
            yield n, item, round(design.STONES * design.LEVEL ** (n / 10)) if item == "eqStone" else 1, weight
