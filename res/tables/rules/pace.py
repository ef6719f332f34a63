#!/usr/bin/env python3
"""Tells on which day a player who spends all his stamina has won each chapter: he fights on when he has the level of the enemies, and
until then repeats the section before."""
from obtain import rows_of

STAMINA, BY_DAY = 150, 240  # at first; a point comes back every 6 minutes

needed = {int(row["id"]): int(row["upgradeExp"]) for row in rows_of("ExpData")}
troops = list(rows_of("MonsterData"))
enemies = {row["id"]: int(row["level"]) for row in troops}
gained = {row["id"]: int(row["exp"]) for row in troops}
sections = {row["id"]: row for row in rows_of("SectionData")}

section, before, level, exp, day, stamina = "1", "1", 1, 0, 1, STAMINA
while section in sections:
    row = sections[section]
    if stamina < int(row["needStamina"]):
        day, stamina = day + 1, stamina + BY_DAY
        continue
    ready = level >= enemies[section]
    stamina -= int(row["needStamina"])
    exp += gained[section if ready else before]
    while exp >= needed[level]:
        exp, level = exp - needed[level], level + 1
    if ready:
        before, section = section, row["nextId"]
        if sections.get(section, {}).get("chapterDataId") != row["chapterDataId"]:
            print(f"chapter {row['chapterDataId']} won on day {day:3} at level {level}, enemies {enemies[before]}")
