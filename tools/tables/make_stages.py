"""Stage, StageMonster, StageItemDrop: the road and who stands on it."""
import itertools
import operator

import design
from make_equipment import piece
from table import rounded, table


def walk():
    """(stage, number of its region, its difficulty, number within the region) from the first stage on"""
    n = 0
    for region, (difficulty, count, *_) in enumerate(design.REGIONS, 1):
        for step in range(1, count + 1):
            n += 1
            yield n, region, difficulty, step


def grown(first, factors):
    return itertools.accumulate(factors, operator.mul, initial=first)


def gold():
    factors = [growth for _, stages, growth, _ in design.REGIONS for _ in range(stages)]
    return [rounded(round(value, 0)) for value in grown(design.FIRST["gold"], factors[:-1])]


def monster_curve(column, growth):
    """A value for each level of StageMonster; the last chapter's growth runs on beyond the last stage."""
    factors = [1 + float(percent) / 100 for percent in growth.split() for _ in range(design.CHAPTER)]
    return grown(design.FIRST[column], factors + factors[-1:] * (design.BEYOND - 1))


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
        if n in design.DAGGERS:
            rewards.append((f"equipment_{piece('dagger', *design.DAGGERS[n])}_select", 1))
        if n == sum(stages for _, stages, *_ in design.REGIONS):
            del rewards[1:]     # the last boss pays at every win
        rewards += [(None, None)] * (4 - len(rewards))
        kinds, counts = zip(*rewards)
        yield (n, difficulty, (step - 1) // design.CHAPTER + 1, (step - 1) % design.CHAPTER + 1, region - 1,
               *kinds, *counts)


@table("StageMonster", "exp monster_atk monster_hp monster_evasion boss_monster_atk boss_monster_hp"
                       " boss_monster_evasion")
def stage_monster():
    armed, leap = design.FIRST_SUMMONS
    levels = zip(monster_curve("monster_hp", design.HP_GROWTH), monster_curve("monster_atk", design.ATTACK_GROWTH))
    for n, (hp, atk) in enumerate(levels, 1):
        share = min(max(n - armed + 1, 0) / design.LEAP_STAGES, 1)
        hp, evasion = hp * leap ** share, design.evasion(n)
        yield (round(design.exp(n), 1), int(atk), int(hp), evasion,
               int(atk) * design.BOSS_ATK, int(hp * design.boss_hp(n)), evasion)


@table("StageItemDrop", "stage_id drop_item_type drop_item_count drop_item_prob")
def stage_item_drop():
    for (n, *_), coins in zip(walk(), gold()):
        drops = [(item, weight) for item, weight, first in design.DROPS if n >= first]
        yield n, "gold", coins, design.DROP_WEIGHTS - sum(weight for _, weight in drops)
        for item, weight in drops:
            yield n, item, round(design.STONES * design.LEVEL ** (n / 10)) if item == "eqStone" else 1, weight
