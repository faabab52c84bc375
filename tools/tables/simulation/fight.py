"""What stats amount to in a fight, on average."""
from collections import Counter

from .tables import option

BARE_HERO = dict(attack_damage=25, hp=5000, critical_rate=10, hit=100, critical_power=150, attack_speed=50)
ATTACK_SECONDS = .5         # of a blow at the attack speed 100
POWER_ATTACK = 8, 3         # every so many attacks is one, and it deals so many times the damage
PASSIVE = 1.12              # what a passive skill adds, with its share of runes, synergies and procs; measured in the game
# Runes, synergies, the choice of skills and the masteries that have no stat here: from these hero levels on, each level
# adds so many powers of ten more. Measured in lived days.
TRICKS = (10, .017), (40, -.017), (130, .004), (300, .004), (650, -.006)
SKILL_TARGETS = 3           # among monsters
BOSS_BLOW = 1 / 10000       # of boss_monster_atk, about once a second

# A stat of a family, such as card_critical_damage, multiplies the plain stat of its quantity.
QUANTITIES = """attack_damage hp hit attack_speed critical_rate critical_damage damage_increase monster_damage boss_damage
normal_attack skill_damage active_skill_damage enhance_attack_damage""".split()
FAMILIES = "card super hyper ultra core fighting epic ultimate mastery title legend costume".split()
QUANTITY = {f"{family}_{quantity}{end}": quantity for family in FAMILIES for quantity in QUANTITIES for end in ("", "_per")}
QUANTITY |= dict(title_damage_monster_per="monster_damage", title_damage_boss_per="boss_damage",
                 altar_attack_per="attack_damage", altar_hp_per="hp")


class Fighter:
    def __init__(self, stats, skill_rate, passives, power, level):
        """skill_rate: what the skills deal in a second, in attacks; power: the factor on his power attacks"""
        self.stats = s = Counter(BARE_HERO)
        s.update(stats)
        x = dict.fromkeys(QUANTITIES, 1)
        for key in sorted(s.keys() & QUANTITY.keys()):
            x[QUANTITY[key]] *= 1 + s[key] / 100

        def raised(key, quantity):
            return 1 + s[key] * x[quantity] / 100

        def final(kind):
            return 1 + (s["attack_damage_per_end"] + s[f"{kind}_damage_per_end"]) / 100

        speed, cap = s["attack_speed"] * x["attack_speed"], option("max_attack_speed")
        chance = min(1, s["critical_rate"] * x["critical_rate"] / 100)
        blow = (s["attack_damage"] * max(1, s["damage_multiply"]) * raised("attack_damage_per", "attack_damage")
                * (1 + max(0, speed - cap) * s["over_attack_speed_to_attack_damage_per"] / 100)
                * (1 - chance + chance * s["critical_power"] * x["critical_damage"] / 100)
                * raised("damage_increase", "damage_increase")
                * PASSIVE ** passives
                * 10 ** sum(gain * max(0, level - first) for first, gain in TRICKS))
        self.interval = ATTACK_SECONDS * 100 / min(speed, cap)
        every, strength = POWER_ATTACK
        attacks = ((every - 1) * raised("normal_attack_damage_per", "normal_attack") * final("normal_attack")
                   + strength * power * raised("enhance_attack_damage_per", "enhance_attack_damage")
                   * final("enhance_attack")) / every / self.interval
        skills = skill_rate * final("active") * (raised("skill_damage", "skill_damage")
                                                 + raised("active_skill_damage_per", "active_skill_damage") - 1)
        self.on_boss = blow * (attacks + skills) * raised("boss_damage_per", "boss_damage")
        self.on_monsters = blow * (attacks + SKILL_TARGETS * skills) * raised("monster_damage_per", "monster_damage")
        self.accuracy = s["hit"] * (raised("hit_per", "hit") + s["normal_attack_hit_per"] / 100)
        self.hp = s["hp"] * (1 + s["hp_per"] * x["hp"] * s["hp_multiply"] / 100)

    def lands(self, enemy):
        return option("const_hit") / (max(0, enemy.monster_evasion - self.accuracy) + option("const_hit"))

    def monster_seconds(self, enemy):
        return max(self.interval, enemy.monster_hp / self.on_monsters) / self.lands(enemy)

    def boss_seconds(self, enemy):
        return enemy.boss_monster_hp / self.on_boss / self.lands(enemy)

    def seconds_alive(self, enemy):
        return self.hp / (enemy.boss_monster_atk * BOSS_BLOW)

    def beats(self, enemy, seconds):
        return self.boss_seconds(enemy) <= min(seconds, self.seconds_alive(enemy))
