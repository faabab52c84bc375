"""What rises level by level. A system spends the purse and then holds its `stats`."""
import bisect
from collections import Counter
from functools import cache

from .tables import grouped, nth, option, rows


class Ladder:
    def __init__(self):
        self.levels, self.stats = Counter(), Counter()

    def climb(self, player, items, cost):
        """Raises the lowest item for as long as it can. `cost` gives coin and price of the step from a level, or None."""
        items = list(items)
        while items:
            item = min(items, key=self.levels.__getitem__)
            price = cost(item, self.levels[item])
            if price and player.pay(*price, type(self).__name__):
                self.levels[item] += 1
            else:
                items.remove(item)
        self.stats = Counter()


class Mastery(Ladder):
    # The player raises all nodes alike. These count here, the others in fight.TRICKS.
    NODES = {1: "attack_speed", 2: "normal_attack_damage_per", 5: "normal_attack_hit_per", 9: "enhance_attack_damage_per", 23: "skill_damage",
             44: "active_skill_damage_per", 46: "monster_damage_per", 47: "boss_damage_per", 67: "mastery_attack_damage_per",
             20: "over_attack_speed_to_attack_damage_per", 68: "mastery_hp_per", 96: "mastery_critical_damage",
             87: "mastery_damage_increase", 98: "mastery_monster_damage", 102: "mastery_boss_damage"}

    def spend(self, player):
        def cost(id, level):
            row = nth("HeroMastery", id)
            return level < row.max_level and ("masteryPoint", row.need_point)
        if player.purse["masteryPoint"] and player.has("btn_quest"):
            self.climb(player, (row.rNo for row in rows("HeroMastery") if row.mastery_type != "util" and row.unlock_level <= player.level), cost)
            self.stats.update({stat: nth("HeroMastery", id).stat_up_value_01 * self.levels[id] for id, stat in self.NODES.items()})


class Awakening(Ladder):
    step = 1

    def spend(self, player):
        row, crystals = nth("Awakening", self.step), rows("AwakeningCrystal")
        self.climb(player, range(1, len(crystals) + 1), lambda _, level: level < row.crystal_max_level and (
            "crystal", nth("AwakeningCrystalLevel", level + 1).need_crystal))
        self.stats.update({each.crystal_stat_type: each.crystal_stat_value + each.crystal_stat_up_value * (self.levels[each.rNo] - 1)
                           for each in crystals if self.levels[each.rNo]})
        boost = 1 + player.wings.bonus["awakening"] / 100
        self.stats.update(damage_multiply=row.atk_increase * boost, hp_multiply=row.hp_increase * boost)
        is_full = all(self.levels[each.rNo] == row.crystal_max_level for each in crystals)
        self.step += is_full and player.level >= row.level_condition and self.step < len(rows("Awakening"))


class Costumes(Ladder):
    def spend(self, player):
        def cost(id, level):
            return level < option("transcend_costume_max_level_mul") and (
                grouped("Costume", "costume_id")[id][0].level_item_type, steps[id][level - 1].need_item_amount)
        steps = grouped("CostumeLevel", "costume_id")
        wanted = [row for row in rows("Costume") if row.purchase_amount and row.costume_id not in self.levels]
        cheapest = min(wanted, key=lambda row: row.purchase_amount, default=None)
        if cheapest and player.has("btn_costume") and player.pay("costume savings", cheapest.purchase_amount, "costumes"):
            self.levels[cheapest.costume_id] = 1
        self.climb(player, self.levels, cost)
        for id, level in self.levels.items():
            self.stats[steps[id][level - 1].basic_stat_type] += steps[id][level - 1].basic_stat_value


class Wings(Ladder):
    """Its items are the slots of the wings, with the level of the essence in each."""
    # What the option of a wing strengthens, a kind of gear or a whole system, and how much of that
    BOOSTS = {4: ("awakening", 1), 7: ("ring", 1), 8: ("dagger", 1), 9: ("bow", 1), 10: ("necklace", 1), 11: ("Cards", 1),
              18: ("Costumes", .5), 19: ("Costumes", .5), 23: ("Training", 1), 58: ("Titles", 1)}
    FOR_EACH_WING = {46: "super_monster_damage_per", 47: "super_boss_damage_per"}

    def __init__(self):
        super().__init__()
        self.owned, self.bonus = [], Counter()

    @staticmethod
    @cache
    def essence(wing, level):
        """The row of an essence of that level which fits the wing"""
        return next(row for row in grouped("WingEssence", "essence_type")[nth("Wing", wing).equip_essence_type] if row.max_level >= level)

    def offers(self, player):
        """The wings that he could wear by now"""
        return [row for row in rows("Wing") if player.has("btn_wing") and not row.event_id and row not in self.owned
                and player.stage >= row.unlock_stage_num]

    def spend(self, player):
        def ladder(wing):
            return grouped("WingEssenceLevel", "group_item_type")[self.essence(wing, 1).group_item_type]

        for row in self.offers(player):
            if player.pay("gem", row.need_item_amount, "wings"):
                self.owned.append(row)
                self.levels.update((row.wing_id, slot) for slot in range(row.essence_slot_count))
        self.climb(player, self.levels, lambda slot, level: level < len(ladder(slot[0])) and (
            "essence_piece", ladder(slot[0])[level - 1].need_essence_piece))
        totals = Counter()
        for (wing, _), level in self.levels.items():
            totals[wing] += level
            essence = self.essence(wing, level)
            self.stats[essence.basic_option_type] += essence.basic_option_value
            options = grouped("WingEssenceDiceOption", "dice_option_id", "grade")[essence.dice_option_id, essence.grade]
            self.stats.update({row.stat: (row.stat_min + row.stat_unit * (row.unit_step - 1) / 2)
                               * essence.sub_option_slot_count / len(options) for row in options})
        self.bonus = Counter()
        for row in self.owned:
            steps = grouped("WingLevel", "wing_id")[row.wing_id]
            level = bisect.bisect(steps, totals[row.wing_id], key=lambda step: step.need_essence_level)
            if row.option_type in self.FOR_EACH_WING:
                self.stats[self.FOR_EACH_WING[row.option_type]] += steps[level - 1].value1 * len(self.owned)
            else:
                what, share = self.BOOSTS[row.option_type]
                self.bonus[what] += steps[level - 1].value1 * share


class Runes(Ladder):
    def spend(self, player):
        runes = grouped("RuneBuff", "rune_type")
        self.climb(player, runes, lambda rune, level: level < len(runes[rune]) and (
            runes[rune][level].need_item_type, runes[rune][level].need_item_count))
        values = Counter({runes[rune][level - 1].stat_type: runes[rune][level - 1].stat_value for rune, level in self.levels.items()})
        self.stats.update({stat: value * values["core_all_stat_per"] / 100 for stat, value in values.items()})


class Altars(Ladder):
    def spend(self, player):
        def cost(key, level):
            row = altars[key][min(level, len(altars[key]) - 1)]
            is_tended = player.has("btn_equipment_altar") and not row.need_equipment_amount_01
            return level < len(altars[key]) and is_tended and ("altar_eqMat_random", row.need_item_amount_01)
        altars = grouped("AltarOfDeity", "altar_key")
        self.climb(player, altars, cost)
        self.stats.update({altars[key][level - 1].stat_type_01: altars[key][level - 1].stat_value_01 for key, level in self.levels.items()})


class Titles(Ladder):
    """A title of a feat that is not followed here comes with the title of the road that has its grade."""

    def spend(self, player):
        grades = {row.grade for row in grouped("Title", "title_condition_type")["MaxStageNum"] if player.stage >= 1.4 * row.title_condition_cnt}
        self.stats = Counter()
        for row in rows("Title"):
            self.stats[row.stat_type] += row.stat_value * (row.grade in grades)
