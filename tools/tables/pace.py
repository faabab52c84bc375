#!/usr/bin/env python3
"""How long lived players stayed in each chapter, beside the plan.

    pace.py DAYS.jsonl...      files of what `suns-long-nap --headless --days 365 --seed N` printed

Lower HP_GROWTH in design.py where they stayed too long, and raise it where they rushed. The days of later chapters move
along, since incomes depend on the stage: so correct half of the difference, and live the days again.
"""
import json
import sys
from statistics import median

import design
from fit import day_of


def stages(path):
    """His best stage at the end of each day"""
    with open(path, encoding="utf-8") as lines:
        days = map(json.loads, lines)
        return [1, *(day["stage"] for day in days if "day" in day)]


def reached(player, stage):
    """The day, with a fraction, or None"""
    day = next((day for day, best in enumerate(player) if best >= stage), None)
    if not day:
        return day
    before, after = player[day - 1:day + 1]
    return day - 1 + (stage - before) / (after - before)


def main():
    players = [stages(path) for path in sys.argv[1:]]
    growth = design.HP_GROWTH.split()
    print("stage  growth   day (plan)   days of each in the chapter (plan)")
    for chapter, percent in enumerate(growth):
        first, after = (1 + design.CHAPTER * n for n in (chapter, chapter + 1))
        spans = [(reached(player, first), reached(player, after)) for player in players if player[-1] >= after]
        if not spans:
            break
        lengths = "".join(f"{end - begin:6.1f}" for begin, end in spans)
        print(f"{first:5}{percent:>7}%{median(begin for begin, _ in spans):7.0f} ({day_of(first):.0f}){lengths}"
              f" ({day_of(after) - day_of(first):.1f})")


if __name__ == "__main__":
    main()
