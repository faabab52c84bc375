"""HeroLevel, Training: what the hero learns by himself."""
import design
from table import GRADES, table


@table("HeroLevel", "rNo level need_exp reward_gem")
def hero_level():
    for level in range(1, design.LEVELS + 1):
        yield level, level, design.need_exp(level), design.LEVEL_GEMS


def trainings():
    """Each row of Training with the bands of prices that its levels run through: one line after the other"""
    number = 0
    for line, (stat, rows) in enumerate(design.training().items(), 1):
        for grade, levels, value in rows:
            number += 1
            yield number, line, stat, grade, levels, value


@table("Training", "stat grade rNo type max_level unlcok_rNo unlock_level stat_value_01 stat_up_value_01 price_value")
def training():
    rows = list(trainings())
    number = {(stat, grade): rno for rno, _, stat, grade, _, _ in rows}
    before = None
    for rno, line, stat, grade, levels, value in rows:
        if before and before[1] == line:
            unlock = before[0], before[4]
        elif stat in design.TRAINING_OPENS:
            other, other_grade, level = design.TRAINING_OPENS[stat]
            unlock = number[other, GRADES.index(other_grade)], level
        else:
            unlock = 0, 0
        yield stat, GRADES[grade], rno, line, levels, *unlock, 0, value, 0
        before = rno, line, stat, grade, levels
