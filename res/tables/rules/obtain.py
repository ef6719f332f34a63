#!/usr/bin/env python3
"""Writes ItemObtainData: where each item can be had, gathered from the tables that give it."""
from facts import block, here, need, write

CHESTS = ("1008", "1010", "1012", "1216", "1217", "1078", "1079", "1080", "1083", "1084", "1085", "1218")
CHEST, SUMMON_RAIDS, RECRUIT, BLACK_MARKET, MOUNT_RAIDS, ARENA, GUILD, EXPEDITION = 1, 2, 3, 4, 5, 7, 8, 9


def rows_of(table):
    """The rows of a written table as dicts; for items the kind is in "_class"."""
    columns, kind = None, table
    for line in (here.parent / f"{table}.tsv").read_text(encoding="utf-8").splitlines():
        if line.startswith("["):
            columns, kind = None, line[1:-1]
        elif line and not line.startswith("#"):
            if columns is None:
                columns = line.split("\t")
            else:
                cells = line.split("\t")
                yield {"_class": kind} | dict(zip(columns, cells + [""] * (len(columns) - len(cells))))


def main():
    items = {row["id"]: row for row in rows_of("ItemData")}
    ways = {item: set() for item in items}
    for chest in CHESTS:
        for entry in items[chest]["logicParams"].split(","):
            ways[entry.split(";")[0]].add(CHEST)
    for table, column, way in (("AthleticsExchangeData", "itemId", ARENA), ("GuildPropsData", "itemId", GUILD), ("GuildTreasureData", "itemId", GUILD),
                               ("ExpeditionStageData", "itemId", EXPEDITION), ("HeroRecruitedData", "heroId", RECRUIT), ("BlackMarketData", "goodsId", BLACK_MARKET)):
        for row in rows_of(table):
            need(row[column], ways, "ItemData").add(way)
    for row in items.values():
        raids = {"5": SUMMON_RAIDS, "6": MOUNT_RAIDS}.get(items[row["petDataId"]]["type"] if row.get("petDataId") else row["type"] if row["_class"] == "PetData" else "")
        if raids:
            ways[row["id"]].add(raids)

    sections = {item: [] for item in items}
    for row in rows_of("SectionData"):
        if int(row["id"]) < 1000:
            for item in filter(lambda item: item != "0", row["rewardItemIds"].split(",")):
                if item:
                    sections[item].append(int(row["id"]))

    for fragment, row in items.items():  # a piece is put together from them
        if whole := row.get("equipDataId"):
            ways[whole] |= ways[fragment]
            sections[whole] = sorted(sections[whole] + sections[fragment])

    rows = []
    for item, row in items.items():
        if RECRUIT in ways[item] and row["rarity"] == "4":
            rows.append(dict(id=int(item), sectionDataIds=sections[item][:1], dropTypes=[CHEST, 0, RECRUIT, BLACK_MARKET, 0]))
        elif ways[item] or sections[item]:
            places = sections[item]
            spread = places if len(places) <= 5 else [places[len(places) * step // 5] for step in range(5)]
            rows.append(dict(id=int(item), sectionDataIds=spread, dropTypes=sorted(ways[item])))
    write("ItemObtainData", block("id sectionDataIds dropTypes", sorted(rows, key=lambda row: row["id"])),
          """Ways to an item: 1 chests, 2 raids for books, 3 recruiting, 4 black market, 5 raids for mounts, 7 arena, 8 guild, 9 expedition.
Written by rules/obtain.py from the tables that give the items; run it last.""")


if __name__ == "__main__":
    main()
