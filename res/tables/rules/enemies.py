#!/usr/bin/env python3
"""Writes MonsterData: who stands in each section. How strong they are stays as it was; the program `balance` finds it."""
from adventure import Adventure
from facts import block, write
from obtain import rows_of


def main():
    before = {row["id"]: row for row in rows_of("MonsterData")}
    rows = sorted(Adventure().troops, key=lambda row: row["id"])
    for row in rows:
        row |= {column: before.get(str(row["id"]), {}).get(column, "100") for column in ("attack", "life")}
    write("MonsterData", block("id level exp attack life heroIds", rows), """Who stands in a section, for the server only: the level of the fighters, the experience for a victory, for each difficulty their
attack and their life in percent of what such a hero has at this level, and the heroes on seats 1 to 6 of one wave after the other.
Written by rules/enemies.py; attack and life by the program balance.""")


if __name__ == "__main__":
    main()
