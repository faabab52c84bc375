"""The player: he visits, spends all he has on the cheapest steps, tries the boss and goes back to sleep."""
import random
from collections import Counter

from . import income
from .collections import Albums, Cards, Equipment, Pets, Skills
from .fight import Fighter
from .ladders import Altars, Awakening, Costumes, Mastery, Runes, Titles, Wings
from .tables import grouped, nth, option, pairs, rows
from .training import Training

DAY, HOUR = 86400, 3600
BOSS_SCENE = 6              # seconds around each boss fight
ERRANDS = 300               # seconds of hunting while he looks after the rest, in each visit
PATIENCE = 240              # seconds of hunting after a lost boss
FIRST_CHAPTER = 20          # stages in which he spends after every few monsters
SAVED = .05                 # of his gems, for costumes
SUMMONS = dict(equipment="tab_shop", skill="content_skill_summon", card="content_card_summon", pet_char="content_pet_char_summon",
               altar="btn_equipment_altar")


class Player:
    def __init__(self, visits=4, minutes=10, seed=1):
        self.visits, self.minutes, self.dice = visits, minutes, random.Random(seed)
        self.stage = self.level = 1
        self.now = self.last_win = self.longest_stuck = 0
        self.purse, self.draws, self.reached = Counter(), Counter(), Counter()
        self.first = {}             # what he has come to: when, in seconds
        self.steps = set()          # the systems in which this visit has brought something
        self.fewest_steps = 99
        self.summoned = dict(equipment=Equipment(), skill=Skills(), card=Cards(), pet_char=Pets())
        self.wings = Wings()
        self.systems = [Training(), Mastery(), Awakening(), Costumes(), self.wings, Runes(), Altars(), Titles(),
                        *self.summoned.values(), Albums()]
        self.milestones = income.milestones(self)
        self.summoned["equipment"].add(1)
        self.spend()

    @property
    def day(self):
        return int(self.now // DAY) + 1

    @property
    def enemy(self):
        return nth("StageMonster", self.stage)

    def system(self, kind):
        return next(system for system in self.systems if isinstance(system, kind))

    def has(self, button):
        return button in self.first

    def slots(self, kind):
        return sum(self.has(f"{kind}_{n}") for n in range(1, 7))

    def open_buttons(self):
        gear = [nth("Equipment", id) for id in self.summoned["equipment"].owned]
        progress = dict(hero_level=self.level, mission=self.reached["missions"],
                        have_equipment_sss_star=any(row.grade == "sss" for row in gear),
                        have_equipment_ss_4=max((row.star for row in gear if row.grade == "ss"), default=0),
                        skill_max_level=max(self.summoned["skill"].levels.values(), default=0))
        for row in rows("ContentsUnlock"):
            if progress.get(row.unlock_codition, 0) >= row.unlock_codition_cnt:
                self.first.setdefault(row.button, self.now)

    # The purse

    def pay(self, coin, price, system):
        if price > self.purse[coin]:
            return False
        self.purse[coin] -= price
        self.steps.add(system)
        return True

    def earn(self, item, count):
        self.purse[item] += count
        if item == "gem":
            self.purse["costume savings"] += count * SAVED * self.has("btn_costume")
            self.purse[item] -= count * SAVED * self.has("btn_costume")

    def unpack(self, item):
        """Turns one of a reward that is no coin into what it stands for; False for a coin."""
        match item.split("_"):
            case ["offline", *_]:
                self.rest_for(HOUR)
            case ["equipment", "sss", "exchange"]:
                self.summoned["equipment"].redeem()
            case [("equipment" | "skill") as kind, id, "select"]:
                self.summoned[kind].add(int(id))
            case ["equipment", grade, star, "all"]:
                self.summoned["equipment"].add(self.dice.choice(grouped("Equipment", "grade", "star")[grade, int(star)]).rNo)
            case ["skill" as kind, grade, "random"] | ["card" as kind, "random", grade, _]:
                self.find(kind, grade)
            case ["pet", "char", "random", grade]:
                self.find("pet_char", grade)
            case ["pet", "summon", "ticket"]:
                self.find("pet_char", "c")
            case [*family, "essence", "random", _]:
                self.earn("essence_piece", grouped("WingEssenceLevel", "group_item_type")["_".join([*family, "essence"])][0].disassemble_essence_piece)
            case _:
                return False
        return True

    def find(self, kind, grade):
        if kind == "altar":
            return self.earn("altar_eqMat_random", 1)
        self.summoned[kind].add(self.dice.choice(self.summoned[kind].pool(grade, self.dice)))

    def summon(self):
        """Ten at a time, of the kind that he has drawn least; every fifth time candles. Wings that he could wear come first."""
        while kinds := [kind for kind, button in SUMMONS.items() if self.has(button)]:
            takes_candles = "altar" in kinds and sum(self.draws.values()) // 10 % 5 == 0
            kind = "altar" if takes_candles else min(set(kinds) - {"altar"}, key=lambda kind: (self.draws[kind], kind))
            count = option(f"summon_cnt_{kind}_1")
            if self.wings.offers(self) or not self.pay("gem", count * option(f"summon_need_price_{kind}"), "summons"):
                return
            levels = grouped("SummonReward", "type")[kind]
            level = levels[self.reached[kind]]
            odds = grouped("SummonPercent", "type", "level")[kind, level.level]
            for row in self.dice.choices(odds, [row.percent for row in odds], k=count):
                self.find(kind, row.grade)
            self.draws[kind] += count
            if level is not levels[-1] and self.draws[kind] >= sum(row.need_exp for row in levels[:level.level]):
                self.reached[kind] += 1
                self.earn(levels[level.level].bonus, levels[level.level].reward_count1)

    def spend(self):
        for name, (steps, is_reached, rewards) in self.milestones.items():
            while self.reached[name] < len(steps) and is_reached(steps[self.reached[name]]):
                for reward in rewards(steps[self.reached[name]]):
                    self.earn(*reward)
                self.reached[name] += 1
                self.first[name, self.reached[name]] = self.now
        self.open_buttons()
        for item in list(self.purse):
            while self.purse[item] >= 1 and self.unpack(item):
                self.purse[item] -= 1
        self.summon()
        stats = Counter()
        for system in self.systems:
            system.spend(self)
            boost = 1 + self.wings.bonus[type(system).__name__] / 100
            for stat, value in system.stats.items():
                stats[stat] += value * boost
        skills = self.summoned["skill"]
        self.hero = Fighter(stats, skills.rate, skills.passives, self.summoned["equipment"].power, self.level)

    # The road

    def kill_seconds(self):
        return income.WALK + self.hero.monster_seconds(self.enemy)

    def kill(self, count):
        drops, stats = grouped("StageItemDrop", "stage_id")[self.stage], self.hero.stats
        for row in drops:
            bonus = 1 + stats["gold_drop_per"] / 100 * (row.drop_item_type == "gold")
            self.earn(row.drop_item_type, count * bonus * row.drop_item_count * row.drop_item_prob / sum(row.drop_item_prob for row in drops))
        self.purse["exp"] += count * self.enemy.exp * (1 + stats["exp_add_per"] / 100)
        while self.level < len(rows("HeroLevel")) and self.pay("exp", nth("HeroLevel", self.level).need_exp, "hero level"):
            self.earn("gem", nth("HeroLevel", self.level).reward_gem)
            self.earn("masteryPoint", 1)
            self.level += 1
            self.first["level", self.level] = self.now

    def hunt(self, seconds):
        count = seconds / self.kill_seconds()
        self.now += seconds
        self.kill(count)
        quest = grouped("Quest", "quest_type")["repeat"][0]     # the one that counts monsters
        self.earn(quest.reward_type, quest.reward_count * count / quest.quest_condition_cnt * self.has("btn_quest"))

    def rest_for(self, seconds):
        self.kill(min(seconds, option("off_reward_max_time")) / option("off_reward_kill_time") * option("off_reward_kill_cnt"))

    def beats_boss(self):
        return self.hero.beats(self.enemy, option("boss_time"))

    def win(self):
        self.now += min(option("boss_time"), self.hero.boss_seconds(self.enemy)) + BOSS_SCENE
        self.first.setdefault(("boss", self.stage), self.now)
        self.longest_stuck, self.last_win = max(self.longest_stuck, self.now - self.last_win), self.now
        for reward in pairs(nth("Stage", self.stage), "boss_reward_type", "boss_reward_count"):
            self.earn(*reward)
        self.steps.add("stages")
        self.stage = min(self.stage + 1, len(rows("Stage")))
        self.first.setdefault(nth("Stage", self.stage).difficulty, self.now)

    def play(self, seconds):
        end, is_bar_full = self.now + seconds, False
        while self.now < end:
            parts = 5 if self.stage < FIRST_CHAPTER else 1
            for _ in range(parts * (not is_bar_full)):
                self.hunt(option("need_count_challenge_boss") / parts * self.kill_seconds())
                if self.day == 1:
                    self.spend()
            is_bar_full = not self.beats_boss()
            if is_bar_full:
                self.now += option("boss_time") + BOSS_SCENE
                self.hunt(min(PATIENCE, max(0, end - self.now)))
                if self.day == 1:
                    self.spend()
            else:
                self.win()

    def live_a_day(self):
        midnight = self.now
        self.purse |= Counter(income.TICKETS)
        for visit in range(1, self.visits + 1):
            self.steps = set()
            self.spend()
            for item, count in list(income.daily(self)):
                self.earn(item, count / self.visits)
            for reward in list(income.dungeons(self)):
                self.earn(*reward)
            self.hunt(ERRANDS)
            self.play(self.minutes * 30)
            self.spend()
            self.play(self.minutes * 30)
            self.fewest_steps = min(self.fewest_steps, len(self.steps))
            wake = midnight + DAY * visit / self.visits
            self.rest_for(wake - self.now)
            self.now = wake
