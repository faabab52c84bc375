"""The player as the game saves him. What the forecast only averages or leaves out is rolled from a seed."""
import random
from collections import Counter

from table import GRADES

from . import income
from .collections import Albums, usual_options
from .ladders import Altars, Awakening, Costumes, Mastery, Runes, Titles
from .tables import grouped, nth, option, rows
from .training import Training

# The numbers that saves hold for the members of enumerations
SUMMONS = "equipment", "skill", "card", "altar", "pet_char"
PASSES = dict(stage=0, level=1, summon=2, attendance=3)
RUNES = "none", "rune1", "rune2", "rune3", "rune4", "rune5", "core"
CANDLES = range(45, 49)
MONSTER_KILLS = 1

COINS = dict(
    gold="_gold", gem="_gem", crystal="_crystal", dice="_dice", eqStone="_equipStone", eqOverStone="_equipOverStone",
    card_upgrade_mat="_cardUpgradeMat", sss_skill_merge_mat="_sssSkillMergeMatCnt", ticketSpin="_spinTicket",
    costume_dagger_level_up_mat="_costumeDaggerLevelUpMat", costume_bow_level_up_mat="_costumeBowLevelUpMat",
    pet_levelup_mat_fire="_petLevelUpMatFire", pet_levelup_mat_water="_petLevelUpMatWater",
    pet_levelup_mat_grass="_petLevelUpMatGrass")
POCKET_MONEY = dict(gem=2000)
MOST = dict(ticketSpin=5, eqMatSSS_random=40, guild_dungeon_exchange=3000)   # the forecast never spends these
RUNE_SLOTS = range(1, 6)
RUNE_TRIES = 5              # he keeps the best grade of so many rolls
SPARE_ESSENCES = 12
TOP_STAR = 4


def preset(**fields):
    return [dict(_presetIdx=0, **fields)]


def slots(ids):
    return [*ids, *[0] * (6 - len(ids))]


def levels(counter, key="_id"):
    return [{key: id, "_level": level} for id, level in sorted(counter.items()) if level]


class Save:
    """He wakes with what the night has brought and a day's income, all still to be spent."""

    def __init__(self, player, day):
        self.player, self.day, self.dice = player, day, random.Random(day)
        self.purse = player.purse + Counter(POCKET_MONEY)
        for item, count in income.daily(player):
            self.purse[item] += count

    def coins(self, item):
        count = min(self.purse[item], MOST.get(item, self.purse[item]))
        return int(count) if count < 1e15 else count

    def records(self):
        return self.save(), self.guild(), self.arena()

    def save(self):
        player = self.player
        awakening, mastery = player.system(Awakening), player.system(Mastery)
        return dict(
            _isAutoSkill=1, _playTime=self.day * player.visits * player.minutes * 60, _profile=self.profile(),
            _training=dict(_list=levels(player.system(Training).levels, "_rNo")),
            _crystal=dict(_awkGradeId=awakening.step, _crystals=levels(awakening.levels)),
            _currency=self.currency(), _equipments=self.equipment(), _skills=self.skills(),
            _mastery=dict(_allPoint=player.level - 1, _useCnt=sum(mastery.levels.values()),
                          _masteryPresets=preset(_point=int(player.purse["masteryPoint"]), _list=levels(mastery.levels))),
            _card=self.cards(), _collection=dict(_list=levels(player.system(Albums).levels)), _dungeon=self.dungeons(),
            _mission=dict(_missionLv=player.reached["missions"] + 1), _pass=self.passes(), _wing=self.wings(),
            _altars=dict(_list=levels(player.system(Altars).levels, "_key")), _costume=self.costumes(),
            _titleUserData=self.titles(), _petUserData=self.pets())

    def profile(self):
        player = self.player
        passed = [grouped("SummonReward", "type")[kind][:player.reached[kind] + 1] for kind in SUMMONS]
        return dict(
            _level=player.level, _exp=int(player.purse["exp"]), _stage=player.stage, _bestStage=player.stage,
            _firstSummon=[int(player.draws[kind] > 0) for kind in SUMMONS], _summonLv=[len(steps) for steps in passed],
            _summonExp=[min(steps[-1].need_exp - 1, player.draws[kind] - sum(row.need_exp for row in steps[:-1]))
                        for kind, steps in zip(SUMMONS, passed)],
            _summonRewarded=[row.rNo for steps in passed for row in steps], _dailyCount=self.day,
            _summonCount=sum(player.draws.values()))

    def currency(self):
        return {field: self.coins(item) for item, field in COINS.items()} | dict(
            _eqMatSSS=[dict(_itemType=number, _cnt=self.coins("eqMatSSS_random") // 4) for number in (1, 2, 3, 4)],
            _altarEssenceList=[dict(_type=kind, _cnt=self.coins("altar_eqMat_random") // 4) for kind in CANDLES])

    def dice_lines(self, row):
        """He rolls until the first of the options are there, which are those that count in a fight."""
        options = usual_options(row.dice_option_id)[:row.dice_slot_count]
        return [dict(_id=line.rNo, _value=line.stat_max, _stat=line.stat) for line in options]

    def equipment(self):
        gear = self.player.summoned["equipment"]

        def piece(id):
            row, level = nth("Equipment", id), gear.levels[id]
            gates = [gate.equip_current_level for gate in grouped("EquipmentOverLevel", "grade")[row.grade]]
            cap = next((gate for gate in gates if gate >= level), row.max_level)
            saved = dict(_equipId=id, _level=level, _cnt=gear.spare[id], _overLevelUp=cap * (level > gates[0]))
            if id in gear.worn and self.player.has("tab_dungeon"):
                saved["_diceStats"] = self.dice_lines(row)
            if row.enhanced_attack_group_id:
                attack = self.dice.choice(grouped("EnhanceSkill", "group_id")[row.enhanced_attack_group_id]).rNo
                saved |= dict(_enhanceSkillId=attack, _enhanceSkills=[attack])
            return saved
        fields = dict(dagger="_eqDaggerId", bow="_eqBowId", ring="_eqRingId", necklace="_eqNeckId")
        return dict(_list=[piece(id) for id in sorted(gear.owned)],
                    _equipList=preset(**{fields[nth("Equipment", id).equipment_type]: id for id in gear.worn}))

    def skill_runes(self, id, level):
        count = sum(level >= option(f"skill_enhancemont_unlock_level_slot_0{slot}") for slot in RUNE_SLOTS)
        odds = [option(f"skill_rune_prob_{grade}") for grade in range(5)]
        return [dict(_runeId=row.rNo, _grade=max(self.dice.choices(range(1, 6), odds, k=RUNE_TRIES)))
                for row in self.dice.sample(grouped("SkillRune", "skill_id")[id], count)]

    def skills(self):
        skills = self.player.summoned["skill"]

        def best(tab):
            ids = [row.rNo for row in grouped("Skill", "weapon_type")[tab] if row.rNo in skills.owned]
            ids.sort(key=lambda id: (skills.damage(id), GRADES.index(nth("Skill", id).grade)), reverse=True)
            return ids[:self.player.slots("slot_skill")]
        worn = [best(tab) for tab in ("dagger", "bow", "passive")]
        return dict(
            _list=[dict(_skillId=id, _level=skills.levels[id], _cnt=skills.spare[id],
                        _skillRune=self.skill_runes(id, skills.levels[id]) if any(id in ids for ids in worn) else [])
                   for id in sorted(skills.owned)],
            _equipPresets=preset(_equipSkills=[dict(_slot=slots(ids)) for ids in worn]))

    def cards(self):
        cards = self.player.summoned["card"]

        def card(row):
            synergies = [self.dice.choice(grouped("CardSynergy", "slot")[slot + 1]).synergy_type for slot in range(row.synergy_slot_cnt)]
            saved = dict(_id=row.rNo, _cnt=cards.spare[row.rNo], _have=1, _synergy=synergies)
            if row.grade == "sss":      # two copies make a star; each brings another line of options
                star = min(TOP_STAR, (cards.spare[row.rNo] + 1).bit_length())
                lines = [dict(_grade=2, _level=3)] * (2 + star)
                saved |= dict(_cnt=0, _star=star, _transcendStar=star, _upgradeInfo=lines + [{}] * (6 - len(lines)))
            return saved
        return dict(_list=[card(nth("Card", id)) for id in sorted(cards.owned)],
                    _presetList=preset(_list=slots([row.rNo for row in cards.worn])))

    def dungeons(self):
        player = self.player
        records = dict(DungeonTower=player.reached["tower"])
        for row in income.dungeon_levels(player):
            records[row.dungeon_type] = row.need_power if row.dungeon_type in ("DungeonGold", "DungeonCrystal") else row.difficulty
        return dict(_recordDatas=dict(_list=[dict(_dungeonType=mode, _recordValueStr=str(record)) for mode, record in records.items()]))

    def passes(self):
        """The last step of each pass is still to be taken."""
        def taken(family, milestone):
            return grouped("Pass", "pass_type")[family][:max(0, self.player.reached[milestone] - 1)]
        return dict(_rewardList=[dict(_type=number, _id=row.pass_id, _idx=row.pass_idx, _free=1)
                                 for family, number in PASSES.items() for row in taken(family, family)],
                    _newUserMissionRewarded=[row.rNo for row in taken("new_user_mission", "first_steps")])

    def wings(self):
        wings, essences = self.player.wings, []

        def add_essence(row, level, **place):
            options = grouped("WingEssenceDiceOption", "dice_option_id", "grade")[row.dice_option_id, row.grade]
            lines = [dict(_statName=line.stat, _unitStep=self.dice.randrange(line.unit_step))
                     for line in self.dice.sample(options, row.sub_option_slot_count)]
            essences.append(dict(_rNo=len(essences), _essenceId=row.essence_id, _essenceLv=level, _isAppraise=1, _optionList=lines, **place))

        for (wing, slot), level in wings.levels.items():
            add_essence(wings.essence(wing, level), level, _equipWingId=wing, _slotIdx=slot + 1)
        for _ in range(SPARE_ESSENCES * bool(wings.owned)):
            add_essence(wings.essence(self.dice.choice(wings.owned).wing_id, 1), 1)
        return dict(
            _wingList=[dict(_wingId=row.wing_id, _have=1, _essenceList=[each for each in essences if each.get("_equipWingId") == row.wing_id])
                       for row in wings.owned],
            _essenceInvenList=essences, _essencePiece=self.coins("essence_piece"), _getEssenceCnt=len(essences),
            _equipWingPreset=preset(_equipWingId=wings.owned[-1].wing_id if wings.owned else 0))

    def costumes(self):
        bought = self.player.system(Costumes).levels
        owned = [row for row in rows("Costume") if row.costume_id in bought or not row.purchase_amount]
        newest = {row.weapon_type: row.costume_id for row in owned}
        return dict(_costumeList=[dict(_costumeId=row.costume_id, _isHave=True, _level=bought.get(row.costume_id, 1),
                                       _transcendGrade=row.default_transcend_grade) for row in owned],
                    _daggerPreset=preset(_equipId=newest["dagger"]), _bowPreset=preset(_equipId=newest["bow"]))

    def titles(self):
        owned = self.player.system(Titles).owned
        road = [row.rNo for row in owned if row.title_condition_type == "MaxStageNum" and row.title_condition_cnt <= self.player.stage]
        return dict(_equipTitleRno=road[-1] if road else 0, _haveTitleList=[row.rNo for row in owned],
                    _progressList=[dict(_condition=MONSTER_KILLS, _value=int(self.player.kills))])

    def team(self):
        return [row.pet_id for row in self.player.summoned["pet_char"].worn]

    def pets(self):
        pets, team = self.player.summoned["pet_char"], self.team()

        def pet(row):
            empty = [{}] * row.dice_slot_count
            return dict(_petId=row.pet_id, _star=row.star, _count=pets.spare[row.pet_id], _level=pets.levels[row.pet_id], _isHave=True,
                        _diceStats=self.dice_lines(row) if row.pet_id in team else empty,
                        **{f"_diceStats{number}": empty for number in (2, 3, 4, 5)})
        return dict(_inventory=[pet(pets.form(id)) for id in sorted(pets.owned)], _equipPetData=[dict(_petIds=slots(team))])

    def guild(self):
        """It names no guild: only the service can give him one."""
        runes = self.player.system(Runes).levels
        return dict(_guildExchangeCurrency=self.coins("guild_dungeon_exchange"), _guildRunePiece=self.coins("guild_buff_rune_piece"),
                    _guildCoreRunePiece=self.coins("guild_buff_core_rune_piece"),
                    _runeBuffData=[dict(_runeType=RUNES.index(rune), _runeLevel=level) for rune, level in runes.items()])

    def arena(self):
        team = self.team() * self.player.has("btn_pvp_pet_enter")
        coins = 500 * self.player.has("btn_pvp")
        return dict(_convertData=1, _pvpPet=dict(_presetData=[dict(_leaderId=slots(team)[0], _petIds=slots(team))]),
                    _pvpExchangeCurrency=coins, _pvpPetExchangeCurrency=coins * bool(team))
