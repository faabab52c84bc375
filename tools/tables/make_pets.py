"""Pet, PetLevel, PetSynergy, PetAdventure."""
import design
from make_cards import STEPS
from make_equipment import PET_DICE_GROUP, tier
from table import GRADES, lines, numbered, rewards, rounded, table

# hp, attack, blows a second, whom it attacks
BUILDS = dict(guard=(1900, 70, .9, "near"), brawler=(1400, 100, 1.1, "weak_near"),
              striker=(1050, 110, 1.1, "weak_low_hp"), helper=(1200, 80, 1.2, "near"))

# key, build, reach (1 for those whose attack is drawn as a blow), a factor on hp and attack that evens out the wins of
# the command `pet-matches`; its skill: kind, target, mana, the two values, size; what it brings on adventures
PETS = dict(
    fire="""
    bear       guard    3 1.00  attack  near       5  0  170  1.5  drop_fire_level_mat
    dinofire   striker  1 1.04  attack  near       5  0  240  1.5  fire_level_mat_drop_per
    dragon     striker  4 0.92  attack  many_hp    7  0  320  2    drop_gem
    fox        helper   1 1.22  buff    my_team    6  4   20  0    grade_bonus_per
    uparupa    helper   3 1.05  attack  far        6  4   80  1.5  drop_boost_ticket_1
    pumpkin    helper   1 1.18  buff    my_team    6  4   20  0    drop_pet_summon_ticket
    wolf       brawler  1 0.97  attack  low_hp     5  0  380  0    drop_boost_ticket_2""",
    water="""
    bat        striker  1 1.05  attack  near       5  4  100  0    drop_boost_ticket_1
    crab       guard    1 1.09  buff    my_team    6  4   20  0    drop_water_level_mat
    dinowater  striker  1 0.98  attack  near       5  0  240  1.5  water_level_mat_drop_per
    frog       brawler  1 0.92  attack  far        5  1  230  1    drop_gem
    mushroom   helper   3 1.04  attack  many_hp    6  4   80  1.5  drop_pet_summon_ticket
    slime      brawler  3 0.86  attack  near       5  0  250  1.5  drop_boost_ticket_3
    turtle     guard    1 1.13  debuff  other_team 6  4   15  0    grade_bonus_per""",
    grass="""
    bee        striker  4 0.93  attack  low_hp     4  0  280  0    drop_gem
    goblin     brawler  1 0.83  attack  near       4  0  220  1.5  drop_grass_level_mat
    hedgehog   helper   3 0.96  buff    my_team    6  0    8  0    grass_level_mat_drop_per
    rudolph    guard    1 0.96  attack  far        5  0  420  0    grade_bonus_per
    skeleton   striker  4 0.86  attack  near       5  5   90  1    drop_boost_ticket_1
    slimeking  guard    3 0.93  attack  many_hp    7  0  380  2    drop_boost_ticket_2
    zombies    brawler  1 1.10  buff    my_team    6  4   20  0    drop_pet_summon_ticket""")
FLIGHTS = dict(frog=12, skeleton=6)     # how far the shots of their skills fly
SKILL_STEP = .08            # a form adds so much of the skill's first strength
LEVEL = .01                 # a level adds so much of hp and attack
DICE_LINES = 1, 1, 2, 2, 3, 3, 4
# What a pet may find: the chance of its first form in %, the count
FINDS = dict(gem=(10, 5), level_mat=(20, 10), boost_ticket_1=(6, 1), boost_ticket_2=(2, 1), boost_ticket_3=(1, 1),
             pet_summon_ticket=(8, 1))


def adventure_stat(name, form):
    if name == "grade_bonus_per":
        return "pet_adventure_" + name, 2 * form, 0
    if name.endswith("_per"):
        return "pet_adventrue_" + name, 5 + 2 * form, 0     # of a first trip's treats, one more
    chance, count = next(find for item, find in FINDS.items() if name.endswith(item))
    return "pet_adventrue_" + name, rounded(chance * (.75 + form / 4)), count


@table("Pet", "pet_id pet_key elemental grade star need_upgrade_count max_level dice_slot_count dice_option_id hp hp_unit"
              " atk atk_unit atk_speed atk_distance atk_target is_change_target start_mp need_mp skill_type skill_target"
              " skill_value1 skill_value2 skill_distance skill_range skill_size adventure_stat_type"
              " adventure_stat_value1 adventure_stat_value2")
def pet():
    kinds = [(element, *row) for element, text in PETS.items() for row in lines(text)]
    for number, (element, key, build, reach, might, skill, target, mana, first, second, size, find) in enumerate(kinds, 1):
        hp, attack, speed, aim = BUILDS[build]
        for form, (grade, star) in enumerate(STEPS, 1):
            factor = float(might) * design.PET_GRADE ** (grade + (star - 1) / 2)
            body = [value for base in (hp, attack) for value in (int(rounded(base * factor)), rounded(base * factor * LEVEL))]
            # The copies are those of the form before; only SSS has stars.
            yield (100 * number + form, key, element, GRADES[grade], star * (grade == 6),
                   design.MERGE if star == 1 else design.SSS_MERGE, design.PET_LEVELS[grade], DICE_LINES[grade],
                   PET_DICE_GROUP + tier(grade), *body, speed, reach, aim, int(float(reach) > 1), 0, mana, skill, target,
                   first, rounded(float(second) * (1 + SKILL_STEP * (form - 1))), 0, FLIGHTS.get(key, size), size,
                   *adventure_stat(find, form))


@table("PetLevel", "rNo grade level need_count")
def pet_level():
    return numbered((grade, *step) for grade, top in zip(GRADES, design.PET_LEVELS)
                    for step in design.ladder(*design.PET)[:top])


# For 2, 4 and 6 pets of an element
SYNERGIES = dict(fire="attack_damage_per boss_damage_per critical_damage",
                 water="hp_per active_skill_damage damage_increase",
                 grass="monster_damage_per enhance_attack_damage attack_damage_per")
SYNERGY = 3, 5, 8, 12, 17, 24, 35


@table("PetSynergy", "rNo elemental grade need_cnt synergy_type synergy_sub_type synergy_value1 synergy_value2")
def pet_synergy():
    return numbered((element, grade, count, "stat", "fighting_" + stat, value, 0) for element, stats in SYNERGIES.items()
                    for grade, value in zip(GRADES, SYNERGY) for count, stat in zip((2, 4, 6), stats.split()))


TRIP_STAGES = 0, 300, 550, 800, 1050, 1300, 1550
TRIP_GRADES = 0, 1, 2, 2, 3, 4, 4
TRIP_MINUTES = 120, 150, 180, 210, 240, 270, 300


@table("PetAdventure", "elemental difficulty name_key time_minute need_pet_grade unlock_stage reward_type_01-04"
                       " reward_count_01-04")
def pet_adventure():
    for element in PETS:
        for step, (stage, grade, minutes) in enumerate(zip(TRIP_STAGES, TRIP_GRADES, TRIP_MINUTES)):
            treats = int(rounded(design.TREATS * design.TREAT_GROWTH ** step, 2))
            yield (element, step + 1, f"pet_adventure_{element}_{step + 1}", minutes, GRADES[grade], stage,
                   *rewards(f"pet_levelup_mat_{element} {treats} dice {5 + step}", 4))
