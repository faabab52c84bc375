"""Training. Its prices are no table: they follow src/tables/hero/TrainingPrice.cpp to within a few percent."""
from collections import Counter

from table import GRADES

from .tables import grouped

FEW = {     # the price of the first level in each grade that the stat has
    "hit": (12090, 884955, 5.13e7, 4.4e10, 8.64e17, 1.4e28, 4.04e29),
    "attack_speed": (5844255, 2.12e8, 1.27e12, 2.49e19, 4.04e29),
    "critical_power": (6e8, 1.05e15, 2.05e22, 3.34e32),
    "critical_rate": (3.83e8, 3.64e13, 7.15e20, 1.16e31),
    "damage_increase": (1.53e9, 3.01e16, 5.91e23, 9.59e33)}
FEW_LEVELS_TO_DOUBLE = 60
FIRST_SLOPES = dict(
    super=dict(attack_damage=4.81e40, attack_speed=1.03e41, hp=2.2e41, critical_rate=1.52e79, critical_damage=2.05e79,
               damage_increase=2.77e79, enhance_attack_damage=8.45e97, active_skill_damage=6.26e97, buff_skill_damage=4.64e97),
    ultimate=dict(attack_damage=1.97e115, attack_speed=1.32e116, hp=5.09e115, critical_rate=1.41e135, critical_damage=3.66e135,
                  damage_increase=9.49e135, enhance_attack_damage=6.82e155, active_skill_damage=2.63e155,
                  buff_skill_damage=1.01e155),
    legend=dict(attack_damage=7.29e174, attack_speed=1.89e175, hp=3.52e195, critical_rate=4.9e175, critical_damage=5.23e194,
                damage_increase=1.36e195, enhance_attack_damage=2.53e215, active_skill_damage=9.75e214,
                buff_skill_damage=3.76e214))
BATCH = 25                  # levels bought at once, at most; no band of prices ends inside a batch


def band(bands, width, grade, level):
    return sum(bands[:grade]) + min(level // width, bands[grade] - 1)


def price(stat, grade, level):
    if stat in FEW:
        return FEW[stat][grade - len(GRADES)] * (1 + level / FEW_LEVELS_TO_DOUBLE)
    if stat in ("attack_damage", "hp"):
        number = band((1, 1, 1, 2, 5, 7, 10), 1000, grade, level)
        return 20 * 28.75 ** number * ((1, 14, 36, 72, 75)[min(number, 4)] + level)
    tier, quantity = stat.removesuffix("_per").split("_", 1)
    slope = FIRST_SLOPES[tier][quantity]
    if tier != "super":
        return slope * 17.4189 ** band((1, 1, 2, 2, 3, 3, 4), 500, grade, level) * (502 + level)
    number = band((2, 3, 4, 5, 6, 7, 10), 500, grade, level)
    x, keep, add = (9.800344, 8, 1309.5) if quantity in ("attack_damage", "attack_speed", "hp") else (2.460375, 2.744, 1610.7)
    return slope * x ** number * (add * sum((keep / x) ** n for n in range(number)) + 75 + level)


class Training:
    def __init__(self):
        self.levels, self.stats, self.prices = Counter(), Counter(), {}
        self.lines = [list(rows) for rows in grouped("Training", "type").values()]

    def offers(self):
        for line in self.lines:
            if line and self.levels[line[0].unlcok_rNo] >= line[0].unlock_level:
                row = line[0]
                if row.rNo not in self.prices:
                    self.prices[row.rNo] = price(row.stat, GRADES.index(row.grade), self.levels[row.rNo])
                yield self.prices[row.rNo], row.rNo, line

    def spend(self, player):
        """Buys the cheapest levels, again and again."""
        while offer := min(self.offers(), default=None):
            _, rno, line = offer
            row, level = line[0], self.levels[rno]
            count, grade = min(BATCH - level % BATCH, row.max_level - level), GRADES.index(row.grade)
            while not player.pay("gold", count * price(row.stat, grade, level + count // 2), "training"):
                if not (count := count // 2):
                    return
            self.levels[rno] += count
            self.stats[row.stat] += count * row.stat_up_value_01
            del self.prices[rno]
            if self.levels[rno] == row.max_level:
                line.pop(0)
