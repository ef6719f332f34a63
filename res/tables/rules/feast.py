#!/usr/bin/env python3
"""Writes the tables of the feast that follow a rule: experience, bonuses and chances of each favour level."""
from facts import block, write

EXPERIENCE = """100 200 300 400 600 800 1000 1250 1500 1750 2200 2700 3250 3850 4500 5200 5950 6750 7600 8500 9450 10450 11500 12600 13750
14950 16200 17500 18850 20250 21700 23200 24750 26350 28000 29700 31450 33250 35100 37000 38950 40950 43000 45100 47250 49450 51700 54000 56350
58750""".split()
LEVELS = range(1, 51)
write("FeastUpgradeData", block("id level experience", [
    {"id": level, "level": level, "experience": [int(EXPERIENCE[level - 1]), int(EXPERIENCE[level - 1]) * 4 // 5]} for level in LEVELS]))

ATTACK, PHYSICAL, MAGIC, LIFE = 1, 5, 6, 12
BODY, MIND = [ATTACK, PHYSICAL, ATTACK, MAGIC], [ATTACK, MAGIC, ATTACK, PHYSICAL]
OCCUPATIONS = {4: MIND, 3: MIND, 2: BODY, 1: BODY}
STEPS = {4: 3, 5: 19, 3: 2}  # what a bonus gives at first, by rarity; life gives ten times as much
PURPLE, RICHEST = 5, 15  # to them each favour is worth more than the one before, up to this level


def bonus(turns, rarity, level):
    """Life at level 3 and every seventh, a little more each time; between them the others take turns."""
    step = STEPS[rarity]
    if rarity == PURPLE:
        step *= min(level, RICHEST)
    if level == 3 or level % 7 == 0:
        return {"type": LIFE, "value": 10 * step * (1 if rarity == PURPLE else 1 + level // 7)}
    place = sum(1 for earlier in range(1, level) if earlier != 3 and earlier % 7)
    return {"type": turns[place % 4], "value": step * (1 if rarity == PURPLE else 1 + level // 10)}


rows = [{"occupation": occupation, "rarity": rarity, "level": level, **bonus(turns, rarity, level)}
        for occupation, turns in OCCUPATIONS.items() for rarity in STEPS for level in LEVELS]
write("FeastAdditionData", block("id occupation rarity level type value", [{"id": number, **row} for number, row in enumerate(rows, 1)]))

BASIC = [0.4, 0.3, 0.25, 0.2, 0.15, 0.12, 0.1, 0.08, 0.06, 0.05, 0.04, 0.03] + [0.02] * 18 + [0.01] * 20


def added(level):
    if level > 30:
        return [0, 0]
    if level > 28:
        return [0, 0.0001]
    first = 0.25 if level == 1 else max(0.0625 * 0.73 ** (level - 2), 0.0001)
    return [round(first, 4), round(first * 1.25, 4)]


write("FeastOddsData", block("id level basicOdds addOdds", [
    {"id": level, "level": level, "basicOdds": BASIC[level - 1], "addOdds": added(level)} for level in LEVELS]))
