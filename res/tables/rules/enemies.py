#!/usr/bin/env python3
"""Writes MonsterData: who stands in each section, just strong enough for the line-up that a player of its level has.

The fight is the plainest one that uses all numbers of the tables: the faster strikes first, an ordinary attack gives 50 rage,
a rage skill costs 100, and attack * share * attack / (attack + defence) is lost.
"""
import random

from adventure import Adventure
from facts import block, write
from obtain import rows_of

SEATS = {1: 1, 2: 2, 3: 3, 12: 4, 16: 5, 18: 6}  # player level -> heroes
ROUNDS = 30
HARDER = (1, 1.15, 1.3)  # the difficulties of a story section
GREEN, BLUE, PURPLE = ["326", "346", "309", "303"], ["416", "402", "405", "414", "407"], ["516", "501", "508", "518", "533"]


class Tables:
    def __init__(self):
        self.items = {row["id"]: row for row in rows_of("ItemData")}
        self.skills = {row["id"]: row for row in rows_of("SkillData")}


def numbers(text):
    return [float(entry) for entry in text.split(",") if entry]


class Fighter:
    def __init__(self, tables, hero, seat, level, advance=0, power=1.0, gear=()):
        row = tables.items[hero]
        grow = (1 + 0.08 * (level - 1)) * (1 + 0.1 * advance) * power
        self.name, self.seat, self.speed, self.rage = row["name"], seat, float(row["initSpeed"]), 50
        self.stats = {1: float(row["initAttack"]) * grow, 12: float(row["initLife"]) * grow, 5: float(row["initPhDefense"]) * grow, 6: float(row["initMaDefense"]) * grow}
        for piece, strengthened in gear:
            piece = tables.items[piece]
            for attribute, value, gain in zip(*(numbers(piece[column]) for column in ("mainAttrIds", "mainAttrValues", "mainAttrLevelAdditions"))):
                self.stats[int(attribute)] += value + gain * strengthened
        self.life = self.stats[12]
        skills = [tables.skills[skill] for skill in row["skillDataIds"].split(",")[:2]]
        self.ordinary, self.strong = skills[0], skills[-1]


def targets(skill, foes):
    alive = sorted((foe for foe in foes if foe.life > 0), key=lambda foe: foe.seat)
    front = [foe for foe in alive if foe.seat <= 3]
    back = [foe for foe in alive if foe.seat > 3]
    kind = int(skill["targetType"])
    if kind in (6, 7):
        return random.sample(alive, min(len(alive), kind - 4))
    if kind == 9:
        first = (front or back)[0]
        return [foe for foe in alive if foe.seat % 3 == first.seat % 3]
    return {2: [min(alive, key=lambda foe: foe.life)], 3: alive, 4: front or back, 5: back or front}.get(kind, (front or back)[:1])


def fight(own, foes):
    """The share of life that the winners keep, below 0 when the enemy wins."""
    for _ in range(ROUNDS):
        for fighter in sorted(own + foes, key=lambda one: -one.speed):
            if fighter.life <= 0:
                continue
            mine, others = (own, foes) if fighter in own else (foes, own)
            if not any(other.life > 0 for other in others):
                break
            skill = fighter.strong if fighter.rage >= 100 else fighter.ordinary
            fighter.rage += -100 if skill is fighter.strong and fighter.strong is not fighter.ordinary else 50
            share = random.uniform(float(skill["minDamage"]), float(skill["maxDamage"]))
            if skill["attackType"] == "3":
                for friend in targets(skill, mine):
                    friend.life = min(friend.stats[12], friend.life + fighter.stats[1] * share)
                continue
            for target in targets(skill, others):
                guard = target.stats[5 if skill["attackType"] == "1" else 6]
                target.life -= fighter.stats[1] * share * fighter.stats[1] / (fighter.stats[1] + guard)
    left = [sum(max(0, one.life) for one in side) / sum(one.stats[12] for one in side) for side in (own, foes)]
    return left[0] if left[1] == 0 else -left[1]


def line_up(tables, level):
    """What a player who plays every day has at this level."""
    count = max(heroes for opened, heroes in SEATS.items() if opened <= level)
    lead = "101" if level < 30 else "102" if level < 55 else "103"
    blues, purples = min(5, level // 6), min(5, level // 15)
    heroes = [lead] + (PURPLE[:purples] + BLUE[:blues] + GREEN)[:count - 1]
    suit = "10" if level < 10 else "08" if level < 25 else "06" if level < 50 else "02" if level < 75 else "01"
    gear = [(f"2{kind}{suit}", level * 1.2) for kind in (1, 2, 3, 4)] if level > 1 else []
    return [Fighter(tables, hero, seat, level, min(5, level // 14), 1, gear if seat <= 1 + level // 3 else []) for seat, hero in enumerate(heroes, 1)]


def outcome(tables, troops, strength, times):
    """What is left, on average, to the side that wins."""
    level, left = troops["level"], 0
    for _ in range(times):
        foes = [Fighter(tables, str(hero), seat, level, 0, strength) for seat, hero in enumerate(troops["heroIds"], 1) if hero]
        left += fight(line_up(tables, level), foes)
    return left / times


def balanced(tables, troops):
    """The strength, in percent, that leaves the player the wished share of life."""
    low, high = 0.2, 8.0
    for _ in range(8):
        middle = (low + high) / 2
        if outcome(tables, troops, middle, 12) * 100 > troops["left"]:
            low = middle
        else:
            high = middle
    return round(low * 100)


def main():
    random.seed(7)
    tables = Tables()
    names = {row["id"]: row["name"] for row in rows_of("SectionData")}
    rows = []
    for troops in sorted(Adventure().troops, key=lambda row: row["id"]):
        power = balanced(tables, troops)
        rows.append(dict(id=troops["id"], level=troops["level"], power=power, heroIds=troops["heroIds"]))
        if troops["id"] < 1000:
            kept = " ".join(f"{outcome(tables, troops, power / 100 * harder, 20):+.2f}" for harder in HARDER)
            print(f"{troops['id']:4} level {troops['level']:3} strength {power:3}%  life left {kept}  {names[str(troops['id'])]}")
    write("MonsterData", block("id level power heroIds", rows), """Who stands in a section, for the server only: the level of the fighters, their strength in percent, the heroes on seats 1 to 6.
Story sections: the second difficulty has 115 percent of that strength, the third 130.
Written by rules/enemies.py, which plays the fights.""")


if __name__ == "__main__":
    main()
