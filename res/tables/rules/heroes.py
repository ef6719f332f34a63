#!/usr/bin/env python3
"""Writes the small hero tables that follow a rule: advancing, talents and taming."""
from facts import block, write

ADVANCE_LIMITS = {False: [5, 10, 15, 20, 25, 30, 35], True: [0, 10, 20, 30, 40, 50]}


def advance():
    rows = []
    for level in range(1, 8):
        for rarity in (3, 4, 5):
            for player in (False, True):
                last = 2 if rarity == 3 else 6
                if player and level > last or not player and rarity == 3:
                    continue
                share = rarity - 3 if not player else 1
                if player:
                    materials = {1003: (50, 250, 500, 1000, 2000, 3000)[level - 1]}
                else:
                    materials = {1003: (50, 200, 400, 800, 1600, 2400, 3200)[level - 1] * share}
                    materials |= {2: {3614: 2}, 3: {3613: 4}, 4: {3613: 4, 3614: 4}}.get(level, {})
                rows.append(dict(
                    id=level * 1000 + rarity * 10 + player, advanceLevel=level, rarity=rarity, player=player,
                    levelLimit=5 if player and rarity == 3 and level == 2 else ADVANCE_LIMITS[player][level - 1],
                    sliver=0 if player else 10000 * 2 ** level, itemDataIds=list(materials), itemDataCounts=list(materials.values()),
                    needSameHero=not player and level >= 5))
    return rows


# family -> name, what it raises, the amount of each step; a share below 1 is shown in percent
TALENTS = {
    101: ("暴击", "暴击率", (0.1, 0.15, 0.2, 0.25)), 102: ("格挡", "格挡率", (0.1, 0.15, 0.2, 0.25)), 104: ("长寿", "生命", (500, 1200, 2500)),
    105: ("祖佑", "法术防御", (50, 120)), 106: ("铁骨", "物理防御", (50, 120)), 107: ("身轻", "闪避率", (0.08, 0.15)), 108: ("破阵", "破击率", (0.08, 0.15)),
    109: ("鹰眼", "命中率", (0.08, 0.15)), 110: ("霸气", "最终伤害", (0.05, 0.1)), 111: ("金身", "最终免伤", (0.05, 0.1)), 112: ("仁心", "治疗量", (0.1, 0.2)),
    113: ("蓄势", "初始怒气", (10, 25))}


def talents():
    rows = [dict(id=1031, name="力战2", desc="攻击+100", groupId=103, values=[100]), dict(id=1032, name="力战1", desc="攻击+50", groupId=103, values=[50]),
            dict(id=1033, name="力战3", desc="攻击+250", groupId=103, values=[250])]
    for family, (name, what, amounts) in TALENTS.items():
        for step, amount in enumerate(amounts, 1):
            shown = f"{amount * 100:g}%" if amount < 1 else amount
            title = name if family == 104 and step == 1 else f"{name}{step}"
            rows.append(dict(id=family * 10 + step, name=title, desc=f"{what}+{shown}", groupId=family, values=[amount]))
    return sorted(rows, key=lambda row: row["id"])


def taming():
    counts = [1, 2, 2, 2, 3, 3, 3, 4, 4, 4]
    silver = {4: [100000] + [200000] * 3 + [400000] * 3 + [500000] * 3, 5: [100000] + [300000] * 3 + [500000] * 3 + [1000000] * 3}
    gains = {(5, 4): (12, 250), (5, 5): (12, 750), (6, 4): (1, 50), (6, 5): (1, 150)}
    rows = []
    for (kind, rarity), (attribute, value) in gains.items():
        for level in range(10):
            rows.append(dict(id=len(rows) + 1, type=kind, rarity=rarity, tameLevel=level + 1, needCount=counts[level], needSilver=silver[rarity][level],
                             attrId=attribute, attrValue=value))
    return rows


def main():
    note = "Written by rules/heroes.py."
    write("HeroAdvanceData", block("id advanceLevel rarity player levelLimit sliver itemDataIds itemDataCounts needSameHero", advance()),
          "The id is advance level * 1000 + rarity * 10, + 1 for the player's own hero.\n" + note)
    write("AdvanceEffortData", block("id name desc groupId type values", talents()), note)
    write("PetTameData", block("id type rarity tameLevel needCount needSilver attrId attrValue", taming()), note)


if __name__ == "__main__":
    main()
