#!/usr/bin/env python3
"""Writes the players of the command `day N` to assets/players: the forecast's player after so many days.

A file has three lines of JSON, as the game saves them: the save, the guild record and the arena record.
"""
import json

from simulation.player import Player
from simulation.save import Save
from table import ASSETS

DAYS = 1, 7, 30, 120, 365
SEED = 3                    # one with middling luck

if __name__ == "__main__":
    player = Player(seed=SEED)
    for day in range(1, DAYS[-1] + 1):
        player.live_a_day()
        if day in DAYS:
            records = Save(player, day).records()
            text = "".join(json.dumps(record, separators=(",", ":")) + "\n" for record in records)
            (ASSETS / "players" / f"day{day}.jsonl").write_text(text, encoding="utf-8")
            print(f"day {day:3}: stage {player.stage:4}, level {player.level:4}, hp {player.hero.hp:.3g},"
                  f" {player.hero.on_boss:.3g} damage a second on a boss")
