#!/usr/bin/env python3
"""Writes the floors of the trial tower and what their first pass gives."""
from facts import block, write

TOP = 80
ALL_DEAD, LIFE_LOST, HEROES_LOST, ROUNDS = 1, 2, 3, 4
# The guardians: one for each floor that ends in 5 or 0, the others take turns below them.
CHIEFS = {5: 526, 10: 309, 15: 502, 20: 416, 25: 518, 30: 520, 35: 408, 40: 411, 45: 507, 50: 501, 55: 402, 60: 403, 65: 504, 70: 511, 75: 516, 80: 514}
GUARDS = [309, 346, 326, 404, 406, 405, 412, 413, 409, 407]
JADE, PILL, STONE, PASS, SWEEP = 4, 1003, 1015, 1005, 1099
PIECES = [4107, 5502, 4107, 5537, 5502, 5537, 5523]


def condition(floor):
    """Up to floor 11 it is enough to win. Then three demands take turns, and each floor of one kind asks a little more."""
    if floor < 12 or floor % 5 == 0:
        return {"conditionType": [ALL_DEAD]}
    height = floor / TOP
    return [{"conditionType": [LIFE_LOST], "conditionValue": [round(80 - 50 * height)]},
            {"conditionType": [HEROES_LOST], "conditionValue": [4 - round(3 * height)]},
            {"conditionType": [ROUNDS], "conditionValue": [round(20 - 10 * height)]}][floor % 3]


floors = []
for floor in range(1, TOP + 1):
    twice = 2 if floor % 5 == 0 else 1
    floors.append({"id": floor, **condition(floor), "monsterHeadId": CHIEFS.get(floor) or GUARDS[(floor - 1) % len(GUARDS)],
                   "silver": 300 * floor * twice, "spirit": 10 * floor * twice, "sectionDataId": 6000 + floor})
write("FloorConditionData", block("id conditionType conditionValue monsterHeadId silver spirit sectionDataId", floors))


def first_pass(floor):
    group, place = divmod(floor, 5)
    if place == 0:
        return 1700 + group, 1
    return [(SWEEP, 5 if group < 7 else 10), (STONE if group % 2 else PASS, 2), (JADE, 20 + 5 * (group * 12 // 13)),
            (PIECES[group // 2], 1) if group % 2 else (PILL, 15 + 5 * (group * 5 // 12))][place - 1]


prizes = []
for floor in [*range(1, 71), 75, 80]:
    item, amount = first_pass(floor)
    prizes.append({"id": floor, "firstPassReward": item, "amount": amount, "rewardItemId": 0 if floor % 5 else item})
write("TrialRewardData", block("id firstPassReward amount rewardItemId", prizes))
