"""What is summoned: equipment, skills, cards and pets. A system spends the purse and then holds its `stats`."""
from collections import Counter
from functools import cache

from make_equipment import PET_DICE_GROUP
from make_skills import SKILLS      # for the hits of a skill, which its code fixes
from table import GRADES

from .tables import grouped, nth, option, pairs, rows

CLEARLY = 1.25              # so many times as good must a piece be that takes the place of another
DICE = 100                  # with so many he rolls for options and runes, whose usual values count from the start


def usual_options(group):
    """Of their five grades, the ordinary player's options come to the fourth for gear and to the second for pets."""
    grades = list(dict.fromkeys(row.grade for row in grouped("DiceOption", "dice_option_id")[group]))
    return grouped("DiceOption", "dice_option_id", "grade")[group, grades[1 if group >= PET_DICE_GROUP else 3]]


@cache
def mean_options(group):
    """(stat, value, what a pet's level adds) of one line of dice options, spread over all that it can roll"""
    options = usual_options(group)
    return [(row.stat, row.stat_min / len(options), row.stat_unit / len(options)) for row in options]


class Collection:
    """Items whose spare copies merge into the next id."""

    def __init__(self):
        self.owned, self.spare, self.levels, self.stats = set(), Counter(), Counter(), Counter()

    def add(self, id, count=1):
        self.spare[id] += count - (id not in self.owned)
        self.owned.add(id)
        self.levels[id] = self.levels[id] or 1
        need = self.merges_from(id)
        if need and self.spare[id] >= need:
            made, self.spare[id] = divmod(self.spare[id], need)
            for _ in range(made):
                self.add(self.merges_into(id))

    def merges_from(self, id):
        return 0

    def merges_into(self, id):
        return id + 1


class Equipment(Collection):
    worn = ()

    def merges_from(self, id):
        return nth("Equipment", id).need_upgrade_count

    def merges_into(self, id):
        """Chance gives one of the three SSS kinds: here each in its turn."""
        if (row := nth("Equipment", id)).grade != "ss" or row.star < 4:
            return id + 1
        return min(range(id + 1, id + 13, 4), key=lambda first: sum(first <= owned < first + 4 for owned in self.owned) + self.spare[first])

    @staticmethod
    def pool(grade, dice):
        star, = dice.choices((1, 2, 3, 4), [option(f"summon_equipment_star_0{n}_prob") for n in (1, 2, 3, 4)])
        return [row.rNo for row in grouped("Equipment", "grade", "star")[grade, star]]

    def redeem(self):
        """An SSS voucher goes to the first kind that has no such piece."""
        firsts = [rows[0].rNo for (_, grade), rows in grouped("Equipment", "equipment_type", "grade").items() if grade == "sss"]
        self.add(min(firsts, key=lambda id: id in self.owned))

    def value(self, id):
        row = nth("EquipmentStat", id)
        return row.equip_stat_value_01 + row.equip_stat_up_value_01 * (self.levels[id] - 1)

    def best(self, ids):
        """A piece of a higher grade is worth more than its value: it has the better power attack."""
        return max(ids, key=lambda id: self.value(id) * (CLEARLY if id in self.worn else 1))

    @property
    def power(self):
        """The power attacks of his weapons, against those of the first grade"""
        groups = grouped("EnhanceSkill", "group_id")
        ids = [id for id in (nth("Equipment", worn).enhanced_attack_group_id for worn in self.worn) if id]
        return sum(groups[id][0].value_0 / groups[id - (id - 1) % len(GRADES)][0].value_0 for id in ids) / len(ids)

    def stones(self, id):
        row = nth("Equipment", id)
        step = grouped("EquipmentLevelUp", "star")[row.star][self.levels[id] - 1]
        return getattr(step, "need_eq_stone_" + row.grade.upper()) if self.levels[id] < row.max_level else float("inf")

    def level_up(self, player, id):
        gates = grouped("EquipmentOverLevel", "grade", "equip_current_level").get((nth("Equipment", id).grade, self.levels[id]), ())
        gate = sum(row.need_overlevel_stone_count for row in gates)
        paid = player.purse["eqOverStone"] >= gate and player.pay("eqStone", self.stones(id), "equipment")
        self.levels[id] += paid and player.pay("eqOverStone", gate, "equipment")
        return paid

    def spend(self, player):
        kinds = [[row.rNo for row in kind if row.rNo in self.owned] for kind in grouped("Equipment", "equipment_type").values()]
        kinds = [ids for ids in kinds if ids]
        rising = [max(ids, key=lambda id: nth("EquipmentStat", id).equip_stat_value_01) for ids in kinds]
        while rising and player.has("tab_shop"):
            if not self.level_up(player, id := min(rising, key=self.stones)):
                rising.remove(id)
        if player.has("tab_dungeon") and player.purse["dice"] >= DICE:
            player.pay("dice", player.purse["dice"], "options")
        self.stats, self.worn = Counter(), [self.best(ids) for ids in kinds]
        for worn in self.worn:
            row = nth("Equipment", worn)
            self.stats[nth("EquipmentStat", worn).equip_stat_type_01] += self.value(worn) * (1 + player.wings.bonus[row.equipment_type] / 100)
            for stat, value, _ in mean_options(row.dice_option_id) if player.has("tab_dungeon") else ():
                self.stats[stat] += value * row.dice_slot_count


class Skills(Collection):
    rate = passives = 0

    @staticmethod
    def pool(grade, _):
        return [row.rNo for row in grouped("Skill", "grade")[grade]]

    def damage(self, id):
        """In attacks a second"""
        row, hits = nth("Skill", id), SKILLS[id][4]
        return 0 if isinstance(hits, str) else (row.value_0 + row.level_up_value * (self.levels[id] - 1)) * hits / row.cooltime / 100

    def merge(self, player):
        """Copies of skills that have the last level make an SSS skill, the poorest first."""
        for row in sorted(grouped("Skill", "grade")["sss"], key=lambda row: self.levels[row.rNo]):
            parts = pairs(row, "need_skill_rno", "need_skill_cnt")
            if all(self.spare[id] >= count and self.is_at_top(id) for id, count in parts) and player.pay(
                    row.need_item_type, row.need_item_cnt, "skills"):
                self.spare.subtract(dict(parts))
                self.add(row.rNo)

    def is_at_top(self, id):
        return self.levels[id] == len(grouped("SkillLevelUp", "grade")[nth("Skill", id).grade])

    def spend(self, player):
        if player.has("btn_skill_merge"):
            self.merge(player)
        for id in self.owned:
            steps = grouped("SkillLevelUp", "grade")[nth("Skill", id).grade]
            while 0 < (need := steps[self.levels[id] - 1].need_count) <= self.spare[id]:
                self.spare[id] -= need
                self.levels[id] += 1
                player.steps.add("skills")
        slots = player.slots("slot_skill")
        weapons = [sum(sorted((self.damage(row.rNo) for row in grouped("Skill", "weapon_type")[weapon] if row.rNo in self.owned),
                              reverse=True)[:slots]) for weapon in ("dagger", "bow")]
        self.rate = sum(weapons) / max(1, sum(map(bool, weapons)))
        self.passives = min(slots, sum(row.rNo in self.owned for row in grouped("Skill", "weapon_type")["passive"]))


class Cards(Collection):
    def merges_from(self, id):
        row = nth("Card", id)
        return row.need_upgrade_count * (row.grade != "sss")

    @staticmethod
    def pool(grade, _):
        return [row.rNo for row in grouped("Card", "grade")[grade]]

    def spend(self, player):
        best = sorted((nth("Card", id) for id in sorted(self.owned)), key=lambda row: -row.card_stat_value_01)
        before, self.stats = self.stats, Counter()
        for row in best[:player.slots("card_slot")]:
            self.stats.update(dict(pairs(row, "card_stat_type", "card_stat_value")))
        self.stats |= before        # he does not give up a card that serves him better


class Pets(Collection):
    @staticmethod
    def form(id):
        return grouped("Pet", "pet_id")[id][0]

    def merges_from(self, id):
        return self.form(id).grade != "sss" and self.form(id + 1).need_upgrade_count

    @staticmethod
    def pool(grade, _):
        return [row.pet_id for row in grouped("Pet", "grade")[grade]]

    def spend(self, player):
        best_forms = {row.pet_key: row for row in map(self.form, sorted(self.owned))}    # a team holds each kind once
        team = sorted(best_forms.values(), key=lambda row: -row.max_level)[:player.slots("pet_slot")]
        before, self.stats = self.stats, Counter()
        for row in sorted(team, key=lambda row: self.levels[row.pet_id]):
            steps = grouped("PetLevel", "grade")[row.grade]
            while self.levels[row.pet_id] < row.max_level and player.pay(
                    "pet_levelup_mat_" + row.elemental, steps[self.levels[row.pet_id] - 1].need_count, "pets"):
                self.levels[row.pet_id] += 1
            for stat, value, growth in mean_options(row.dice_option_id):
                self.stats[stat] += (value + growth * self.levels[row.pet_id]) * row.dice_slot_count
        for element, lowest in {row.elemental: row for row in team}.items():
            for row in grouped("PetSynergy", "elemental", "grade")[element, lowest.grade]:
                self.stats[row.synergy_sub_type] += row.synergy_value1 * (row.need_cnt <= sum(pet.elemental == element for pet in team))
        self.stats |= before        # a new pet is brought up before it takes its place


class Albums:
    """The collections, which rise for free with the levels of their members."""

    def __init__(self):
        self.levels, self.stats = {}, Counter()

    def spend(self, player):
        self.stats = Counter()
        for album in rows("Collection") if player.has("btn_collect") else ():
            levels = player.summoned[album.collection_type].levels
            least = min(levels[id] for id in (album.need_01, album.need_02, album.need_03, album.need_04) if id)
            steps = grouped("CollectionStat", "collection_id")[album.rNo]
            if level := sum(row.level <= least for row in steps[:-1]):
                self.levels[album.rNo] = level
                self.stats[steps[level].stat_type] += steps[level].stat_value
