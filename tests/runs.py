#!/usr/bin/env python3
"""Tests that start the game as a process, and end it as a phone may: runs.py PROGRAM [TEST...]

In the environment, KILLS=50 ends it at more random moments and DAYS=7 lives a week, not a month.
"""
import csv
import json
import os
import random
import re
import subprocess
import sys
import tempfile
import unittest
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

PROGRAM = Path(sys.argv.pop(1)).resolve()
with open(PROGRAM.parent / "data/tables/HeroLevel.csv", encoding="utf-8") as table:
    NEEDED_EXP = [float(row["need_exp"]) for row in csv.DictReader(table)]


def run(*words, **environment):
    """The lines of JSON that a run prints. It must not report any error."""
    done = subprocess.run([PROGRAM, *words], capture_output=True, text=True, check=False,
                          env={**os.environ, **environment}, timeout=1200)
    if "error:" in done.stderr or done.returncode not in (0, -9):
        raise AssertionError(f"{words} ended with {done.returncode}:\n{done.stderr}")
    return [json.loads(line) for line in done.stdout.splitlines() if line.startswith("{")]


def play(folder, script, *words):
    return run("--headless", "--seed", "1", "--data", folder, "--do", script, *words)


def all_exp(record):
    profile = record["_profile"]
    return sum(NEEDED_EXP[:profile["_level"] - 1]) + profile["_exp"]


def for_each(cases, test):
    """Runs `test(case, folder)` for all cases side by side."""
    def in_folder(case):
        with tempfile.TemporaryDirectory() as folder:
            test(case, folder)
    with ThreadPoolExecutor(8) as pool:
        list(pool.map(in_folder, cases))


class Days(unittest.TestCase):
    def test_two_days_are_lived_by_errands_and_repeat(self):
        words = ("--headless", "--days", "2", "--seed", "1")
        [*days, total], [*again, _] = run(*words), run(*words)
        self.assertEqual(days, again)
        self.assertEqual([day["day"] for day in days], [1, 2])
        self.assertLess(days[0]["hero_level"], days[1]["hero_level"])
        self.assertNotIn("training", total["errands_never_run"])
        self.assertNotIn("PopupOfflineReward", total["popups_never_opened"])
        self.assertIn("StageBoss", total["modes_played"])
        self.assertEqual(total["dots_left"], [])

    def test_the_days_of_a_player_keep_to_their_aims(self):
        with tempfile.TemporaryDirectory() as folder:
            words = ("--headless", "--days", os.getenv("DAYS", "30"), "--seed", "1", "--keep", folder)
            [*_, total] = run(*words)
            with open(Path(folder, "day7.jsonl"), encoding="utf-8") as player:
                self.assertEqual(len([json.loads(record) for record in player]), 3)
        # Of days the middle one of three players counts.
        missed = [name for name in total["windows_missed"]
                  if not name.startswith(("region_days", "opened"))]
        self.assertEqual(missed, [], total["windows"])
        never = {"training", "quests", "summons", "equipment", "skills", "mastery", "cards", "pets"}
        self.assertEqual(never & set(total["errands_never_run"]), set())

    def test_the_guide_keeps_up_with_who_comes_briefly(self):
        [*_, total] = run("--headless", "--days", "10", "--visit", "5m", "--seed", "1")
        self.assertEqual(total["windows_missed"], [], total["windows"])


class Runs(unittest.TestCase):
    def test_the_first_half_hour_has_its_pace_and_repeats(self):
        words = ("--headless", "--for", "30m", "--fresh", "--seed", "1")
        [first], [second] = run(*words), run(*words)
        self.assertEqual(first["checksum"], second["checksum"])
        self.assertTrue(60 <= first["first_boss_s"] <= 240, first)
        self.assertTrue(480 <= first["level_10_s"] <= 900, first)

    def test_what_is_shown_does_not_change_the_game(self):
        words = ("--for", "10m", "--seed", "2")
        [unseen] = run("--headless", *words)
        [shown] = run("--shot", os.devnull, "--size", "960x1280", *words)
        self.assertEqual(unseen["checksum"], shown["checksum"])

    def test_a_restless_finger_breaks_nothing(self):
        def test(day, folder):
            play(folder, f"day {day}; restless 3m")
        for_each((1, 7, 30, 120, 365), test)

    def test_a_restart_lights_the_dots_that_follow_from_the_record(self):
        # What the service knows, what is new, and the free entries that a closed screen has shown.
        others = re.compile(r"btn_menu/btn_(post|notice)|btn_guild/tab_(chat|guild_info)|"
                            r"/cell_new\d+$|/cell_pet_new_|/appraise_|/list_profile_icon_|"
                            r"^tab_dungeon/tab_1/")

        def dots(folder, script):
            [found] = play(folder, f"{script}; dots")
            return {path for path in found["dots"] if not others.search(path)}

        def test(day, folder):
            gifts = ("pet_char_101 40", "skill_a_dagger 50", "card_random_a_1 30", "crystal 1e9",
                     "trans_upgrade_mat 1e5", "masteryPoint 50", "ticketSpin 3")
            gives = "; ".join(f"give {gift}" for gift in gifts)
            # Progress in quests is looked at every ten seconds, and at their screen.
            before = dots(folder, f"day {day}; play 2m; {gives}; errand DungeonGold; open PopupQuest")
            self.assertEqual(before, dots(folder, "start"), day)
        for_each((1, 7, 30, 120, 365), test)

    def test_the_gallery_has_a_picture_of_each_state(self):
        with tempfile.TemporaryDirectory() as folder:
            [total] = run("--gallery", folder, "--only", "PopupExit,PopupMessage", "--lang", "jp")
            self.assertEqual(total, {"states": len(os.listdir(folder)), "popups": 2, "faults": 0})
            self.assertIn("PopupMessage-question.png", os.listdir(folder))

    def test_an_end_at_any_moment_costs_six_seconds_at_most(self):
        def test(seconds, folder):
            play(folder, "play 2m")
            script = f"start; wait {seconds}; record; wait 6s; record; kill"
            earlier, last = play(folder, script, "--real-time")
            [found] = play(folder, "wait 4s; record; start")
            for progress in (all_exp, lambda record: record["_playTime"]):
                self.assertTrue(progress(earlier) <= progress(found) <= progress(last), seconds)
            self.assertEqual(found["_training"], last["_training"])
            self.assertEqual(found["_mission"]["_missionLv"], last["_mission"]["_missionLv"])

        for_each([round(random.uniform(0, 6), 2) for _ in range(int(os.getenv("KILLS", "8")))], test)

    def test_the_time_away_is_paid_once_wherever_the_process_ends(self):
        with tempfile.TemporaryDirectory() as folder:
            before, after = play(folder, "stage 5; wait 10s; record; skip 8h; wait 1s; record")
        reward = all_exp(after) - all_exp(before)
        self.assertGreater(reward, 100)

        offer = "wait 1s; tap btnWatchAd; wait 1s"
        advert = f"{offer}; tap OnClickAdReward"
        ends = ["wait 0", "wait 0.02", "wait 0.05", "wait 0.1", "wait 1s", "wait 1s; back",
                "wait 1s; tap OnClickReward", offer, advert, f"{advert}; wait 2s",
                f"{advert}; wait 1s; skip 20s; wait 0.1", f"{advert}; wait 6s"]

        def test(case, folder):
            away, end = case
            play(folder, "stage 5; wait 10s")
            play(folder, f"{away}; {end}; kill")
            play(folder, "start; wait 1s; kill")
            [found] = play(folder, "start; record")
            times = (all_exp(found) - all_exp(before)) / reward
            self.assertAlmostEqual(times, 1.5 if end.endswith("6s") else 1, delta=0.1, msg=case)

        aways = ("skip 8h; start", "start; wait 2s; skip 8h")
        for_each([(away, end) for away in aways for end in ends], test)

    def test_support_takes_a_record_out_and_puts_it_back(self):
        def gold(folder):
            [found] = play(folder, "start; record")
            return found["_currency"]["_gold"]

        with tempfile.TemporaryDirectory() as folder:
            json_file, save_text = Path(folder, "out.json"), Path(folder, "out.txt")
            play(folder, f"stage 5; wait 10s; record {json_file}; savetext {save_text}")
            record = json.loads(json_file.read_text(encoding="utf-8"))
            record["_currency"]["_gold"] = 1e15
            json_file.write_text(json.dumps(record), encoding="utf-8")

            play(folder, f"load {json_file}; kill")
            self.assertGreaterEqual(gold(folder), 1e15)
            play(folder, f"load {save_text}; wait 5s; kill")
            self.assertLess(gold(folder), 1e15)
            play(folder, "load aside 1; kill")
            self.assertGreaterEqual(gold(folder), 1e15)
            play(folder, f"correct changeUserData {save_text}")
            self.assertLess(gold(folder), 1e15)


if __name__ == "__main__":
    unittest.main()
