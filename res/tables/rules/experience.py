#!/usr/bin/env python3
"""Writes ExpData: the player's experience for each level, a steady rise between the levels that are fixed."""
from facts import block, write

FIXED = {1: 10, 2: 20, 3: 30, 4: 40, 5: 100, 8: 160, 9: 450, 10: 500, 20: 5000, 50: 52004, 99: 440559, 100: 454004}


def needed(level):
    low = max(fixed for fixed in FIXED if fixed <= level)
    if low == level:
        return FIXED[level]
    high = min(fixed for fixed in FIXED if fixed > level)
    growth = (FIXED[high] / FIXED[low]) ** (1 / (high - low))
    straight = FIXED[low] + (FIXED[high] - FIXED[low]) * (level - low) / (high - low)
    return round((straight + FIXED[low] * growth ** (level - low)) / 2, -1)


rows, total = [], 0
for level in range(1, 101):
    total += needed(level)
    rows.append({"id": level, "upgradeExp": int(needed(level)), "totalExp": int(total)})
write("ExpData", block("id upgradeExp totalExp", rows))
