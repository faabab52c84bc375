#!/usr/bin/env python3
"""Fits the monsters to the hero: rewrites HP_GROWTH and ATTACK_GROWTH in design.py. Run generate.py before and after.

A few players walk the road at the pace of design.REGIONS, whatever the bosses say. Each chapter's monsters are then
made as strong as these players were there. Weaker monsters mean richer dungeons and so stronger players: a full step
would overshoot, so each run goes half of the way. Two or three settle it.
"""
import math
import re
import statistics
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import design
from simulation.fight import BOSS_BLOW
from simulation.player import DAY, Player
from simulation.tables import option

SEEDS = range(11, 23)       # not those that the forecast is checked with
BY_HAND = 5                 # chapters that are left alone: the first days are set by the clock, and tuned in the game
OUTLIVES = 3                # times the boss fight
LEAST_GROWTH = .3           # in %, so that every stage is a little harder
MOST_GROWTH = {25: 6, 60: 15}   # in %, each from its day on: a steeper stage would take over two days
SLACK = .85                 # of the boss's time, for those with less luck than the mean


def day_of(stage):
    """Between the ends of two regions, days grow by a power of the stage."""
    last, before = 0, 0
    for _, stages, _, day in design.REGIONS:
        if stage <= last + stages:
            return before * (stage / last) ** math.log(day / before, (last + stages) / last) if last else 0
        last, before = last + stages, day


class Walker(Player):
    def beats_boss(self):
        return self.now / DAY >= day_of(self.stage)

    def kill_seconds(self):
        return min(super().kill_seconds(), 2 * self.hero.interval)

    def win(self):
        self.strength.setdefault(self.stage, (self.hero.on_boss * self.hero.lands(self.enemy), self.hero.hp))
        super().win()


def walk(seed):
    """{stage: (damage a second, hp)}"""
    walker = Walker(seed=seed)
    walker.strength = {}
    while len(walker.strength) < sum(region[1] for region in design.REGIONS):
        walker.live_a_day()
    return walker.strength


def growth(first, old, wanted):
    """Percentages that lead from the first value towards `wanted(stage)` at the start of each chapter"""
    percents, value, before = [], first, first
    for chapter, percent in enumerate(map(float, old.split())):
        before *= (1 + percent / 100) ** design.CHAPTER
        if chapter >= BY_HAND:
            factor = (math.sqrt(before * wanted(design.CHAPTER * (chapter + 1))) / value) ** (1 / design.CHAPTER)
            percent = max(LEAST_GROWTH, round(100 * factor - 100, 1))
            caps = [most for day, most in MOST_GROWTH.items() if day_of(design.CHAPTER * chapter + 1) > day]
            percent = min([percent, *caps[-1:]])
        percents.append(f"{percent:4.1f}")
        value *= (1 + percent / 100) ** design.CHAPTER
    return "\n".join(" ".join(percents[n:n + 10]) for n in range(0, len(percents), 10))


def main():
    with ProcessPoolExecutor(2) as pool:
        walks = list(pool.map(walk, SEEDS))

    def mean(stage, what):
        near = range(stage - design.CHAPTER // 2, stage)     # not beyond: the end of a region may bring a leap
        return statistics.geometric_mean(walk[min(n, len(walk))][what] for walk in walks for n in near)

    seconds = option("boss_time")
    curves = dict(
        HP_GROWTH=growth(design.FIRST["monster_hp"] * design.FIRST_SUMMONS[1], design.HP_GROWTH,
                         lambda n: mean(n, 0) * SLACK * seconds / design.boss_hp(n)),
        ATTACK_GROWTH=growth(design.FIRST["monster_atk"], design.ATTACK_GROWTH,
                             lambda n: mean(n, 1) / (OUTLIVES * seconds * BOSS_BLOW * design.BOSS_ATK)))
    path = Path(design.__file__)
    text = path.read_text(encoding="utf-8")
    for name, numbers in curves.items():
        text = re.sub(f'{name} = """.*?"""', f'{name} = """\n{numbers}\n"""', text, flags=re.S)
    path.write_text(text, encoding="utf-8")


if __name__ == "__main__":
    main()
