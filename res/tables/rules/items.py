#!/usr/bin/env python3
"""Writes ItemData and the recipes of its pictures from the lists in this folder."""
from facts import block, facts, here, need, rarity_of, write

PLAYER_NAMES = {"man": "男主角", "woman": "女主角"}
ROMAN = ["一", "二", "三", "四", "五", "六"]
pictures = {}  # icon -> recipe
names = {}  # item id -> name


# ------------------------------------------------------------ heroes

POWER = {2: 0.55, 3: 0.7, 4: 0.85, 5: 1.0}
VOICE = {"武": "18003", "剑": "18001", "术": "18006", "道": "18002"}
CHARACTERS = {  # the calls of res/sound: who has one by character, and not by occupation
    "18004": "528 305 306", "18005": "510 414 415 506", "18007": "526 516 508 518 326", "18008": "521 527 534 538 540 544", "18009": "513 524 541 409 507",
    "18010": "503 410 509", "18011": "416 417", "18012": "411 406 505", "18013": "504", "18014": "511 514 515 531 537"}
CALLS = {hero: call for call, heroes in CHARACTERS.items() for hero in heroes.split()}

skill_lines = facts("skills")
skills = {line[0]: line for line in skill_lines}


def skills_of(hero):
    number = 100 + int(skills[hero][1])
    rage = 307 if hero == "516" else number + 100
    return [number] if skills[hero][5] == "-" else [number, rage]


def fighter(id, quality, rarity, kind, force, intelligence, health, speed):
    """Strengths at level 1. At level L and advance level A the server gives each times (1 + 0.08 (L - 1)) (1 + 0.1 A)."""
    power = POWER[rarity] * (1.1 if quality == 13 else 1)
    force, intelligence, health, speed = map(int, (force, intelligence, health, speed))
    return dict(
        id=id, rarity=rarity, quality=quality, force=force, intelligence=intelligence, health=health, initSpeed=speed,
        initAttack=round((force if kind == "物" else intelligence) * 1.2 * power),
        initLife=round(health * 10 * power),
        initPhDefense=round((force + health) * 0.2 * power),
        initMaDefense=round((intelligence + health) * 0.2 * power))


# The seven talents that advancing unlocks, by occupation; every second hero takes the second list. The last advances take a namesake each, and are
# worth it.
FOR_NAMESAKES = [1033, 1043]
TALENTS = {
    "武": [[1041, 1021, 1061, 1032, *FOR_NAMESAKES, 1111], [1032, 1061, 1041, 1021, *FOR_NAMESAKES, 1112]],
    "剑": [[1011, 1032, 1081, 1012, *FOR_NAMESAKES, 1101], [1032, 1011, 1071, 1041, *FOR_NAMESAKES, 1102]],
    "术": [[1032, 1071, 1011, 1051, *FOR_NAMESAKES, 1101], [1011, 1051, 1032, 1091, *FOR_NAMESAKES, 1102]],
    "道": [[1051, 1041, 1131, 1032, *FOR_NAMESAKES, 1111], [1041, 1131, 1051, 1121, *FOR_NAMESAKES, 1112]]}
HEALER_TALENTS = [1041, 1121, 1051, 1131, *FOR_NAMESAKES, 1112]


def talents(id, occupation, kind):
    return HEALER_TALENTS if kind == "愈" else TALENTS[occupation][id % 2]


def karma_ids():
    from karma import bonds
    ids = {}
    for bond in bonds():
        ids.setdefault(bond["hero"], []).append(bond["id"])
    return ids


def heroes():
    karma = karma_ids()
    fighters = {name: line for line in (here.parent.parent / "fight" / "fighters.txt").open(encoding="utf-8") if line[:1].isdigit() for name in line.split()}
    rows = []
    # The player's own hero, one for each rarity that the constellation lifts it to.
    for first, sex, avatar, numbers, talk in ((101, "man", "1", (92, 82, 92, 86), "18001"), (111, "woman", "2", (88, 88, 88, 92), "18004")):
        for step, quality in enumerate((9, 11, 13)):
            row = fighter(first + step, quality, 3 + step, "物", *numbers)
            rows.append(row | dict(
                name=PLAYER_NAMES[sex], icon=avatar, resAvatar=avatar, occupation=2, player=True, starName="紫微星",
                starIntro="天外一星，落入水泊", intro="九天玄女选中的星命之人，为收伏一百零八颗魔星，踏入这片江湖。",
                skillDataIds=[11 + i if sex == "man" else 21 + i for i in range(5)], karmaDataIds=[1, 2, 3, 4],
                advanceNatures=[1032, 1041, 1011, 1031, 1042, 1101], phrasesSound=talk))
    for id, name, maximum, base, rarity, text in (
            (211, "经验天将", 100000, 3000, 5, "玉帝派下凡来陪练的天将，吃得苦中苦，专教别人做人上人。"),
            (214, "铜甲力士", 20000, 800, 3, "守着天门的小力士，投名状里常见他的身影。"),
            (215, "黄巾力士", 50000, 2500, 4, "真人一道符便唤得来，搬山运石不在话下。"),
            (216, "金甲神将", 100000, 8000, 5, "披金甲，执金锤，一身修为尽可相授。")):
        row = fighter(id, 1, rarity, "物", 40, 40, 50, 50)
        rows.append(row | dict(name=name, icon="305" if rarity == 5 else str(id), resAvatar="305", nickname="天上来客", occupation=1, starName="值日星",
                               starIntro="奉旨下凡，倾囊相授", intro=text, skillDataIds=[176, 276], maxExp=maximum, baseExp=base))
    for id, name, nickname, star, occupation, quality, avatar, *numbers, verse, life in facts("heroes"):
        need(avatar, fighters, "fight/fighters.txt")
        kind = need(id, skills, "skills.txt")[2]
        row = fighter(int(id), int(quality), int(id[0]), kind, *numbers)
        voice = CALLS.get(id, VOICE[occupation])
        rows.append(row | dict(
            name=name, icon=avatar, intro=life, resAvatar=avatar, nickname=nickname, starName=star, starIntro=verse,
            occupation="武剑术道".index(occupation) + 1, illustrated=True, skillDataIds=skills_of(id), karmaDataIds=need(name, karma, "bonds.txt"),
            advanceNatures=talents(int(id), occupation, kind) if id[0] != "3" else [], phrasesSound=voice))
    for id, name, nickname, rarity, avatar, portrait, like, *numbers, who in facts("enemies"):
        row = fighter(int(id), 3 + 2 * int(rarity), int(rarity), skills[like][2], *numbers)
        rows.append(row | dict(name=name, icon=portrait or avatar, intro=who, resAvatar=avatar, nickname=nickname, occupation=1,
                               skillDataIds=skills_of(like)))
    names.update((row["id"], row["name"]) for row in rows)
    return sorted(rows, key=lambda row: row["id"])


def hero_fragments():
    rows = []
    for id, name, *_, verse, _life in facts("heroes"):
        rarity = int(id[0])
        count = {3: 10, 4: 30, 5: 60}[rarity]
        rows.append(dict(id=int(id) + 5000, name=f"{name}碎片", icon=pictures_of_hero(id), category=5, rarity=rarity, heroDataId=int(id), needCount=count,
                         intro=f"{verse}。集齐{count}片可请{name}出山。"))
    return rows


def pictures_of_hero(id):
    return next(line[6] for line in facts("heroes") if line[0] == id)


# ------------------------------------------------------------ equipment

# kind -> attributes with their value at quality 13 and its gain for each level
GEAR = {
    1: [(1, 160, 10)],
    2: [(6, 60, 3), (12, 200, 12)],
    3: [(5, 60, 3), (12, 200, 12)],
    4: [(12, 600, 36)]}
GEAR_SCALE = {13: 1.8, 12: 1.4, 11: 0.66, 10: 0.58, 9: 0.42, 8: 0.36, 7: 0.32, 5: 0.2}


def equipment():
    rows = []
    for id, name, quality, suit, picture, text in facts("gear"):
        kind, scale = int(id[1]), GEAR_SCALE[int(quality)]
        rows.append(dict(
            id=int(id), name=name, icon=id, intro=text, category=2, rarity=rarity_of(int(quality)), quality=int(quality), type=kind, illustrated=True,
            suitDataId=int(suit), mainAttrIds=[attribute for attribute, _, _ in GEAR[kind]],
            mainAttrValues=[round(value * scale) for _, value, _ in GEAR[kind]],
            mainAttrLevelAdditions=[round(gain * scale, 1) for _, _, gain in GEAR[kind]]))
        pictures[id] = picture
    return rows


def equipment_fragments(pieces):
    return [dict(id=piece["id"] + 2000, name=f"{piece['name']}碎片", icon=piece["icon"], category=4, rarity=piece["rarity"], quality=piece["quality"],
                 equipDataId=piece["id"], needCount={3: 10, 4: 20, 5: 40}[piece["rarity"]],
                 intro=f"集齐{ {3: 10, 4: 20, 5: 40}[piece['rarity']]}片可合成{piece['name']}。")
            for piece in pieces if piece["rarity"] > 2]


# ------------------------------------------------------------ treasures

# What a treasure is put together from, each with its shape: books and mounts
PARTS = {
    "5": [("封皮", "cover"), ("上卷", "volumeone"), ("中卷", "volumetwo"), ("下卷", "volumethree"), ("图谱", "album"), ("书匣", "bookcase")],
    "6": [("辔头", "bridle"), ("雕鞍", "saddle"), ("马镫", "stirrup"), ("蹄铁", "horseshoe"), ("肚带", "girth"), ("攀胸", "breaststrap")]}
MATERIALS = ("3613", "3614")


def treasures():
    rows = []
    for id, name, quality, picture, snatch, text in facts("treasures"):
        book, quality = id[1] == "5", int(quality)
        scale = {13: 1, 12: 0.88, 11: 0.6, 10: 0.54, 9: 0.3, 8: 0.3, 7: 0.26, 6: 0.16, 1: 0}[quality]
        rarity = 4 if quality == 1 else rarity_of(quality)
        row = dict(id=int(id), name=name, icon=id, avatar=id, intro=text, category=3, rarity=rarity, quality=quality, type=5 if book else 6,
                   illustrated=quality > 1 and rarity > 2, snatch=snatch == "1", disableStrengthen=id in MATERIALS,
                   exp=3000 if quality == 1 else {2: 60, 3: 150, 4: 600, 5: 2000}[rarity])
        if scale:
            row |= dict(mainAttrIds=[12 if book else 1], mainAttrValues=[round((1500 if book else 255) * scale)],
                        minorAttrIds=[6, 5] if book else [11, 12], minorAttrValues=[round(115 * scale), round(115 * scale)] if book else [round(23 * scale), round(550 * scale)])
        if rarity >= 4 and scale:
            share = 0.03 if rarity == 5 else 0.02
            row |= dict(levelAttrIds=[12, 5, 6, 12, 16] if book else [1, 11, 4, 1, 17], levelAttrLevels=[5, 10, 15, 20, 30],
                        levelAttrValues=[round(640 * scale), round(130 * scale), round(130 * scale), share * 2, share] if book
                        else [round(130 * scale), round(16 * scale), share, share * 2, share])
        pictures[id] = picture
        rows.append(row)
    return rows


def treasure_fragments(whole):
    rows = []
    for treasure in whole:
        id, quality = treasure["id"], treasure["quality"]
        count = 6 if quality >= 12 else 4 if quality >= 10 else 3
        colours = pictures[str(id)].partition(" ")[2]
        first = 1 if count == 3 and treasure["type"] == 5 else 0  # a book of three volumes has no cover
        for part, (word, shape) in enumerate(PARTS[str(id)[1]][first:first + count], id * 10 + 1):
            rows.append(dict(id=part, name=f"{treasure['name']}·{word}", icon=picture_of(part, f"{shape} {colours}"), category=6, rarity=treasure["rarity"],
                             petDataId=id, intro=f"集齐{count}件可得{treasure['name']}。"))
    return rows


# ------------------------------------------------------------ star stones

# The stars of the Dipper and their company: attribute -> star, gain per level at rarity 1, its sign and colour
STARS = {
    1: ("贪狼", 6, "wolf main=cinnabar"), 5: ("武曲", 5, "sword main=steel"), 6: ("文曲", 5, "brush main=indigo"), 12: ("天同", 60, "lotus main=jade"),
    14: ("巨门", 4, "gate main=brass"), 15: ("七杀", 4, "blades main=maroon"), 18: ("天相", 4, "seal main=pink"), 19: ("太阴", 4, "moon main=white"),
    23: ("破军", 5, "broken main=iron"), 24: ("天机", 5, "pivot main=violet"), 25: ("太阳", 5, "sun main=orange"), 26: ("廉贞", 5, "flame main=plum"),
    27: ("左辅", 5, "left main=rouge"), 28: ("右弼", 5, "right main=pine"), 29: ("禄存", 0, "store main=gold")}
LIGHT = {1: "黯淡", 2: "微明", 3: "清辉", 4: "璀璨", 5: "耀世"}
GROWTH = {1: 1, 2: 1.5, 3: 2.5, 4: 4, 5: 6}
# The types of the horoscope that bring a rarity: those whose chances in WarSoulProduceData give it. Only beginners and masters find food.
HUNTS = {1: [1], 2: [1, 2, 3], 3: [2, 3, 4], 4: [4, 5], 5: [5]}
FOOD_HUNTS = {1: [1], 2: [1], 3: [], 4: [5], 5: [5]}


def star_stones(attribute_names):
    rows = []
    for place, (attribute, (star, gain, picture)) in enumerate(STARS.items()):
        icon = picture_of(7001 + place * 10, f"star-{picture} accent=lamp")
        for rarity, light in LIGHT.items():
            experience = attribute == 29
            step = 0 if experience else max(1, round(gain * GROWTH[rarity]))
            rows.append(dict(
                id=7001 + place * 10 + rarity - 1, name=f"{light}{star}石", icon=icon, rarity=rarity, category=7, effectType=attribute,
                warSoulType="经验星石" if experience else f"{attribute_names[attribute]}星石",
                intro="只能喂给别的星石，为它们增添经验。" if experience else f"佩戴后{attribute_names[attribute]}+{step}，每升一级再+{step}。",
                initAttrValue=step, levelAddAttr=step, addLevelExp=20 * 2 ** (rarity - 1),
                provideExp=(50 if experience else 20) * 3 ** (rarity - 1), belongWarSoul=(FOOD_HUNTS if experience else HUNTS)[rarity]))
    return rows


# ------------------------------------------------------------ props

USES = {"-": 0, "food": 1, "all": 2, "one": 3, "key": 4, "stamina": 5, "energy": 6, "truce": 7}


def picture_of(id, picture):
    if picture.startswith("@"):
        return picture[1:]
    pictures[str(id)] = picture
    return str(id)


def props():
    rows = []
    for id, name, rarity, picture, price, use, parameters, text in facts("props"):
        id = int(id)
        rows.append(dict(id=id, name=name, icon="" if id == 6 else picture_of(id, picture), intro=text, category=1, rarity=int(rarity),
                         useable=use not in ("-", "food"), logicId=USES[use], logicParams=parameters.split(","), price=int(price), virtual=id <= 6))
    for line in facts("bags"):
        if line[0].startswith("="):
            id, (name, rarity, picture, *numbers) = int(line[0][1:]), line[1:]
            icon = picture_of(id, picture)
            numbers = numbers[0].split() if numbers else ["0"]
            following = iter(numbers if len(numbers) > 1 else range(int(numbers[0]), 100))
            continue
        rows.append(bag(id, name.replace("#", str(next(following))), int(rarity), icon, line[0], line[1]))
        id += 1
    return sorted(rows + star_chests() + login_gifts(), key=lambda row: row["id"])


def bag(id, name, rarity, icon, contents, text):
    return dict(id=id, name=name, icon=icon, intro=text, category=1, rarity=rarity, useable=True, logicId=2, logicParams=contents.split(","))


# What is said of the green, the purple and the red chest of each chapter.
STAR_CHESTS = (
    ("头一章的彩头，箱底压着一位军师的名帖。", "小霸王周通托人捎来的，说是不打不相识。", "山神庙供桌下的箱子，拍拍雪就能开。", "枣车底下藏着的箱子，沾着酒香。",
     "打虎的赏钱装了半箱，街坊又凑了半箱。", "浔阳江里捞上来的，锁倒没坏。", "祝家庄库房里翻出来的，封条还新。", "忠义堂分金那日，留给你的一箱。"),
    ("", "菜园里的泼皮凑份子送来的。", "柴大官人差人送来，说路上用得着。", "东溪村保正的谢礼，沉得很。", "施恩从快活林抬来，红绸还没解。", "揭阳镇上的回礼，箱角磕掉一块漆。",
     "登州的船捎上山来，带着海腥味。", "大名府库里的好箱子，木纹如云。"),
    ("", "", "", "十万贯里最体面的一箱。", "鸳鸯楼上的描金箱，灯下照得发亮。", "江州知府的私藏，如今换了主人。", "高唐州府库的头一号，两个人才抬得动。",
     "太尉府里抬出来的，锁上还刻着“高”字。"))


def star_chests():
    """What the stars of a chapter open: a green, a purple and a red chest."""
    rows = []
    for kind, (first, word, picture) in enumerate(((1100, "青木", "greenwoodchest main=jade"), (1120, "紫檀", "sandalchest main=violet"), (1140, "朱漆", "chest main=cinnabar"))):
        icon = picture_of(first, f"{picture} accent=gold")
        for chapter in range(1, 9):
            if chapter <= (0, 1, 3)[kind]:
                continue
            size = (kind + 1) * chapter
            first_friend = "415;1," if (kind, chapter) == (0, 1) else ""  # a blue hero for everybody: chapter 2 counts on him
            extra = (f"1013;{chapter},1012;1", f"1011;{chapter // 2},1010;1", "1009;1,1008;1")[kind]
            if (kind, chapter) == (0, 2):
                extra = "5326;10"  # all of one hero: with them the guide shows how he is composed
            # Two pieces of what is worn by then: without them there would be nothing to strengthen.
            suit = 9 if chapter < 4 else 8 if chapter < 6 else 6
            arms = f",{2001 + 100 * ((chapter + kind) % 4 + 1) + suit - 1};2" if chapter > 1 else ""
            contents = f"{first_friend}1;{5000 * size},2;{10 * size},1003;{10 * size},1099;{5 + size},{extra}{arms}"
            rows.append(bag(first + chapter - 1, f"第{'一二三四五六七八'[chapter - 1]}章{word}宝箱", 3 + kind, icon, contents, STAR_CHESTS[kind][chapter - 1]))
    return rows


def login_gifts():
    """The daily gift of each VIP level; the same things as the login reward of VipGiftBagData."""
    amounts = [1, 3, 5, 8, 10, 12, 15, 20, 25, 30, 35, 40, 45, 50]
    sweeps = [5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 80, 90, 100, 100]
    ids = [*range(1066, 1078), 1090, 1091]
    return [bag(id, f"VIP{level}每日礼", 4, "1020", f"1;{amount}0000,1099;{sweep}", f"VIP{level}每日登录奖励：银两{amount}0000，扫荡卷*{sweep}。")
            for level, (id, amount, sweep) in enumerate(zip(ids, amounts, sweeps), 1)]


# ------------------------------------------------------------ all

COMMON = "id name icon intro category rarity quality type illustrated "
COLUMNS = {
    "PropsData": "id name icon intro category rarity price useable logicId logicParams virtual",
    "HeroData": "id name nickname resAvatar icon category rarity quality occupation player illustrated initAttack initLife initPhDefense initMaDefense "
                "initSpeed force intelligence health skillDataIds karmaDataIds advanceNatures maxExp baseExp phrasesSound skillSounds starName starIntro intro",
    "HeroDebrisData": "id name icon category rarity heroDataId needCount intro",
    "EquipData": COMMON + "suitDataId mainAttrIds mainAttrValues mainAttrLevelAdditions",
    "EquipDebrisData": "id name icon category rarity quality equipDataId needCount intro",
    "PetData": COMMON + "avatar mainAttrIds mainAttrValues minorAttrIds minorAttrValues levelAttrIds levelAttrValues levelAttrLevels exp disableStrengthen snatch",
    "PetDebrisData": "id name icon category rarity petDataId intro",
    "WarSoulData": "id name icon category rarity effectType warSoulType initAttrValue levelAddAttr addLevelExp provideExp belongWarSoul intro"}

NOTES = """Every item. The kinds follow one another; all share one id space.
logicId, what using a prop does: 1 food for the feast, logicParams the favour; 2 gives every entry; 3 gives one entry at random, by its weight;
4 the same and takes the key with the next id; 5 stamina; 6 energy; 7 hours of truce.
Heroes: at level L and advance level A attack, life and both defences are the initial value * (1 + 0.08 * (L - 1)) * (1 + 0.1 * A).
Written by rules/items.py from the lists beside it."""


def main():
    effects = (here.parent / "EffectTypeData.tsv").read_text(encoding="utf-8").splitlines()
    attribute_names = {int(line.split("\t")[0]): line.split("\t")[1].strip() for line in effects if line[:1].isdigit()}
    pieces, whole = equipment(), treasures()
    kinds = {
        "PropsData": props(), "HeroData": heroes(), "HeroDebrisData": hero_fragments(), "EquipData": pieces, "EquipDebrisData": equipment_fragments(pieces),
        "PetData": whole, "PetDebrisData": treasure_fragments(whole), "WarSoulData": star_stones(attribute_names)}
    write("ItemData", "".join(f"[{kind}]\n{block(COLUMNS[kind], rows)}" for kind, rows in kinds.items()), NOTES)

    art = here.parent.parent / "art"
    shapes = {line.split()[0].split("/")[1] for file in ("shapes.txt", "things.txt") for line in (art / file).read_text(encoding="utf-8").splitlines()
              if line.startswith(("item/", "weapon/"))}
    wanted = sorted({recipe.split()[0] for recipe in pictures.values()} - shapes)
    recipes = sorted(pictures.items(), key=lambda entry: int(entry[0]))
    head = "# One item a line: <icon> <recipe>. Written by res/tables/rules/items.py; change the recipe in the lists beside that program.\n"
    if wanted:
        head += f"# Shapes still to draw: {' '.join(wanted)}\n"
    (art / "items.txt").write_text(head + "".join(f"{icon} {recipe}\n" for icon, recipe in recipes), encoding="utf-8")


if __name__ == "__main__":
    main()
