#!/usr/bin/env python3
"""Writes chapters, sections and the story, from the lists in this folder; enemies.py writes who stands there."""
from math import sin

from facts import block, facts, here, rarity_of, write

KINDS = {"卒": 0, "将": 1, "帅": 2}
GRADES = 6
FOOD = {1: 1632, 2: 1633, 3: 1634, 4: 1635, 5: 1636, 6: 1637, 7: 1638, 8: 1640}


def portraits():
    """Hero id -> name and small picture."""
    return {line[0]: (line[1], line[6]) for line in facts("heroes")} | {line[0]: (line[1], line[5] or line[4]) for line in facts("enemies")}


def chapters_of(name):
    """The chapters of a list with their sections."""
    chapters = []
    for line in facts(name):
        if line[0].startswith("="):
            chapters.append((line[0][1:].strip(), line[1:], []))
        else:
            chapters[-1][2].append(line)
    return chapters


def silver(level):
    """More than evenly: the last places are to pay better than the white arms that the first ones drop."""
    return 50 + 100 * (level - 1) + 3 * (level - 1) ** 2


def spirit(level):
    """Each level of a friend takes as much star soul as silver, but arms take silver alone."""
    return 25 + 30 * (level - 1)


def rate_of(fragment, kind):
    """Chiefs give twice as many fragments; white pieces come whole. Up to three fragments come at once: a hero of the highest rank, or a namesake
    for his last advances, takes some sixty victories over one chief."""
    rarity = int(fragment[1]) if fragment[0] == "5" else next(rarity_of(int(line[2])) for line in facts("gear") if line[0][1:] == fragment[1:])
    return {2: 30, 3: 30, 4: 22, 5: 24}[rarity] * (2 if KINDS[kind] and rarity > 2 else 1)


def drops(entries):
    """The three reward columns from (place, item, most, percent)."""
    items, counts, rates = [0] * 13, [0] * 13, [0] * 13
    for place, item, most, rate in entries:
        items[place], counts[place], rates[place] = int(item), most, rate
    return dict(rewardItemIds=items, rewardItemMaxCounts=counts, rewardItemRates=rates)


def experience(section, level):
    """Whoever has won section 6 is still at level 5, where the guide leads him to the first chest. Later, when levels take days, there is more."""
    return 40 if section == 6 else 10 * level if level < 19 else 16 * level


def troops(section, level, chief, men, before=0):
    """Seats 1 to 3 are the front column; the chief stands behind them, in the last wave. His last men come in waves before him."""
    def seats(chief, men):
        men = men + ["0"] * (5 - len(men))
        return [men[0], men[1], men[2], men[3], chief, men[4]]
    waves = seats("0", men[-4:]) * before + seats(chief, men)
    return dict(id=section, level=level, exp=experience(section, level), heroIds=[int(hero) for hero in waves])


# What is played on each battle ground; great opponents have a piece of their own, and so has the arena.
MUSIC = {"1001": "19008", "1002": "19003", "1003": "19009", "1004": "19005", "1005": "19008", "1006": "19007", "1007": "19010", "1008": "19003", "1009": "19007"}
GREAT = "19006"
ARENA = "19010"


class Adventure:
    def __init__(self):
        self.faces = portraits()
        self.chapters, self.sections, self.troops, self.scenery = [], [], [], {}
        self.story()
        self.elite()
        self.activities()
        self.tower()
        self.cities()
        self.others()

    def place(self, id, name, chief, fight_map, music, worth, **more):
        """A section whose rewards suit players of the level "worth"."""
        section = dict(id=id, name=name, difficulty=1, dailyTimes=99, icon=self.faces[chief][1], resFightMap=fight_map, resSound=music or MUSIC[fight_map], wave=1,
                       rewardSilver=silver(worth), rewardSpirit=spirit(worth))
        self.sections.append(section | more)

    def story(self):
        chapters = chapters_of("sections")
        for id, (name, stars, first, last, picture, music), sections in chapters:
            id, stars, first, last = int(id), int(stars), int(first), int(last)
            chests = [1099 + id + step for step in (0, 20, 40)][:1 if id == 1 else 2 if id < 4 else 3]
            self.chapters.append(dict(id=id, name=name, preId=id - 1, nextId=id + 1 if id < len(chapters) else 0, levelLimit=1, starTotal=stars * len(sections),
                                      treasureItemIds=chests, resIcon=picture, resMap=picture, resSound="19005"))
            step = min(200, max(148, 1640 // (len(sections) - 1)))
            for number, (section, title, kind, chief, men, fight_map, special) in enumerate(sections):
                level = first + round((last - first) * number / (len(sections) - 1))
                scripted = section in ("1", "2")  # fought by the client alone, to the same music
                usual = [(0, 1003, 1 + id // 3, 100), (5, 1099, 1, 20)]
                if section != "1":
                    usual += [(2, FOOD[id], 2, 60), (3, 1013 if id < 4 else 1011, 1, 8)]
                if id > 3:
                    usual.append((4, 1015, 2, 10))
                if kind == "帅":
                    usual.append((8, 1004, 1, 15))
                usual += [(place, item, 1 if item[0] == "2" else 3, rate_of(item, kind)) for place, item in zip((1, 6, 7), special.split())]
                self.place(int(section), title, chief, fight_map, "19003" if scripted else kind == "帅" and GREAT, level, chapterDataId=id, type=KINDS[kind], difficulty=stars,
                           dailyTimes=99 if scripted else 10, needStamina=5, x=140 + step * number, y=480 if number == 0 else round(415 + 105 * sin(1.9 + id + number * 1.15)),
                           **drops(usual))
                self.troops.append(troops(int(section), level, chief, men.split()))
            self.scenery[int(picture)] = "stops=" + ";".join(f"{section['x'] + 30},{section['y'] - 60}" for section in self.sections if section["chapterDataId"] == id)
        for before, after in zip(self.sections, self.sections[1:]):
            before["nextId"], after["preId"] = after["id"], before["id"]

    def elite(self):
        chapters = chapters_of("places")
        for id, (name, needed, picture, scenery), ((section, title, chief, men, fight_map, music, level, rewards),) in chapters:
            id, level = int(id), int(level)
            self.chapters.append(dict(id=id, type=1, name=name, preId=id - 1 if id > 100 else 0, nextId=id + 1 if id < 99 + len(chapters) else 0, levelLimit=1,
                                      starTotal=1, resIcon=picture, resMap=picture, resSound=music))
            self.scenery[int(picture)] = scenery
            prizes = [(0, 1003, 5 + level // 5, 100), (5, 1099, 3, 50), (6, 1009, 1, 10)]
            for place, item in enumerate(rewards.split(), 1):
                whole = len(item) == 3  # the hero, not a fragment
                prizes.append((place, item, 1 if whole else 2, 4 if whole else 60))
            self.place(int(section), title, chief, fight_map, GREAT, level, chapterDataId=id, type=2, level=level, needStamina=10, needPassId=int(needed), wave=2, **drops(prizes))
            self.troops.append(troops(int(section), level, chief, men.split(), 1))

    def activities(self):
        levels = [25, 27, 29, 37, 42, 52]
        for chapter, picture, name, first, places, chief, men, fight_map, items in (
                (200, "11", "投名状", 4006, ["山脚", "松林", "隘口", "寨门", "聚义厅", "断金亭"], "667", ["214", "214", "602", "602"], "1005", [(214, 1), (215, 1), (216, 1)]),
                (201, "12", "生辰纲", 4012, ["黄泥冈", "赤松林", "济州道", "灵官庙", "大名府", "太师府"], "622", ["619", "619", "622", "619"], "1002", [(1717, 2), (1718, 2), (1719, 1)])):
            self.chapters.append(dict(id=chapter, type=2, name=name, levelLimit=25, resIcon=picture, resMap=picture, resSound="19005"))
            soul, coins = (1000, 20) if chapter == 200 else (200, 100)  # who joins brings star soul, the convoy silver
            for grade, (place, level) in enumerate(zip(places, levels), 1):
                self.place(first + grade - 1, f"{name}·{place}", chief, fight_map, None, level, chapterDataId=chapter, difficulty=grade, level=level, dailyTimes=2,
                           needStamina=10, wave=3, rewardSilver=coins * silver(level), rewardSpirit=soul * (30 + level // 3),
                           **drops([(number, item, most, 100) for number, (item, most) in enumerate(items)]))
                self.troops.append(troops(first + grade - 1, level, chief, men, 2) | dict(exp=60 * level))  # nowhere else does one learn so much

    def tower(self):
        floors = [line.split("\t") for line in (here.parent / "FloorConditionData.tsv").read_text(encoding="utf-8").splitlines()]
        columns = floors.pop(0)
        for floor in floors:
            row = dict(zip(columns, floor))
            number, chief = int(row["id"]), row["monsterHeadId"]
            level = 16 + round(number * 0.7)
            self.place(6000 + number, f"连环马第{number}阵", chief, ("1002", "1004", "1005", "1006")[number // 10 % 4], None if number % 5 else GREAT, level, dailyTimes=0)
            self.troops.append(troops(6000 + number, level, chief, ["621"] * (3 + number // 30)))

    def cities(self):
        guards = [("应天府", "619", "1003", 17), ("阳谷县", "655", "1003", 22), ("清河县", "663", "1002", 30), ("沧州", "323", "1004", 40),
                  ("东昌府", "524", "1002", 50), ("江州", "660", "1006", 62), ("蓟州", "664", "1004", 75), ("汴京", "670", "1003", 90)]
        for number, (city, chief, fight_map, level) in enumerate(guards, 1):
            self.place(7000 + number, f"{city}守将{self.faces[chief][0]}", chief, fight_map, None, level, dailyTimes=0)
            self.troops.append(troops(7000 + number, level, chief, ["619"] * 5))

    def others(self):
        for number, (name, chief, fight_map) in enumerate((("竞技场", "541", "1003"), ("夺宝", "602", "1005"), ("好友切磋", "501", "1002"), ("太尉去哪儿", "9001", "1007"),
                                                           ("远征", "514", "1004")), 8001):
            self.place(number, name, chief, fight_map, ARENA if number == 8001 else None, 1, dailyTimes=0, rewardSilver=0, rewardSpirit=0)
        self.troops.append(troops(8004, 40, "9001", ["624"] * 5))

    def write(self):
        write("ChapterData", block("id type name preId nextId levelLimit starTotal treasureItemIds resIcon resMap resSound", sorted(self.chapters, key=lambda row: row["id"])),
              "Story chapters from 1, elite chapters from 100, activity dungeons from 200.\nWritten by rules/adventure.py.")
        columns = ("id chapterDataId name type difficulty level dailyTimes needStamina rewardSilver rewardSpirit rewardItemIds rewardItemMaxCounts rewardItemRates icon x y "
                   "nextId preId needPassId resFightMap resSound wave monsterDataId fightScenarioDataId acceptQuestScenarioDataId endQuestScenarioDataId")
        write("SectionData", block(columns, sorted(self.sections, key=lambda row: row["id"])), """Every place to fight: the story up to 112, elite sections 120 to 820, activities from 4006, tower from 6001, cities from 7001,
8001 arena, 8002 raids, 8003 friends, 8004 the Grand Marshal, 8005 expedition. MonsterData tells who stands there.
Written by rules/adventure.py.""")
        pictures = "".join(f"{number} {recipe} seed={number}\n" for number, recipe in sorted(self.scenery.items()))
        (here.parent.parent / "art" / "chapters.txt").write_text("""# One chapter picture a line: <resIcon and resMap> <recipe>. The stops are the points on its map, in its pixels, where the sections stand;\n# country.txt has what lies around them. The others have a row in the list of chapters alone.
# Written by res/tables/rules/adventure.py.
""" + pictures, encoding="utf-8")


# ------------------------------------------------------------ what is said


def speakers():
    people = {name: avatar for name, avatar in ((line[1], line[6]) for line in facts("heroes"))}
    people |= {line[1]: line[5] or line[4] for line in facts("enemies")}
    return people | {"我": "0", "九天玄女": "2012"}


def name_of(speaker):
    return "" if speaker == "我" else speaker


def fight_scenes(people):
    rows = []
    for section, _, lines in chapters_of("scenes"):
        section = int(section)
        spoken = [line for line in lines if not line[0].startswith(">")]
        script = next((line[0][1:].strip() for line in lines if line[0].startswith(">")), "")
        steps = [dict(stepType=1, actorAvater=people[speaker], actorName=name_of(speaker), content=words) for speaker, words in spoken]
        if steps:
            steps[-1]["last"] = 1
        steps.append(dict(stepType=3, stepTarget=script) if script else dict(stepType=2, stepTarget="1"))
        for number, step in enumerate(steps, 1):
            rows.append(dict(id=200000 + 100 * section + number, sectionDataId=section, step=number) | step)
    return rows


def stories(people):
    rows = []
    scenes = chapters_of("stories")
    following = [int(scene) for scene, _, _ in scenes[1:]] + [0]
    for (scene, _, lines), after in zip(scenes, following):
        for number, (speaker, words) in enumerate(lines, 1):
            final = number == len(lines)
            rows.append(dict(id=int(scene) + number - 1, sameId=int(scene), step=number, stepCount=len(lines), stepType=1, actorAvater=people[speaker],
                             actorName=name_of(speaker), content=words, last=int(final), nextId=after if final else 0))
    return rows


def main():
    Adventure().write()
    people = speakers()
    note = "Written by rules/adventure.py from the lists beside it."
    write("FightScenarioData", block("id sectionDataId step stepType stepTarget actorAvater actorName content last playPhase", fight_scenes(people)), note)
    write("QuestScenarioData", block("id sameId step stepCount stepType stepTarget actorAvater actorName content last nextId", stories(people)), note)


if __name__ == "__main__":
    main()
