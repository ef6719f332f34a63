#!/usr/bin/env python3
"""Writes SkillData from the list of skills; the descriptions follow from the numbers."""
from facts import block, facts, write

KINDS = {"物": (1, "物理"), "法": (2, "法术"), "愈": (3, "治疗")}
# whom -> where the attacker runs to, targets, words, part of the attack as a rage skill and as an ordinary attack, in percent
TARGETS = {
    "单": (1, 1, "单体", 230, 100), "弱": (2, 1, "生命最少者", 220, 95), "直": (9, 2, "直线", 160, 80), "前": (4, 3, "前排", 135, 65),
    "后": (5, 3, "后排", 130, 60), "散2": (6, 2, "随机两人", 165, 75), "散3": (7, 3, "随机三人", 130, 60), "全": (3, 6, "全体", 95, 45)}
POWER = {"2": 0.75, "3": 0.8, "4": 0.9, "5": 1.0, "6": 0.75, "9": 1.0}
BUFFS = {"毒": (31, "中毒", 20), "火": (32, "灼烧", 25), "晕": (33, "眩晕", 0), "护": (34, "护体", 0), "勇": (35, "战意", 0)}
SOUNDS = {
    "剑刺": "17101", "刀斧刃": "17102", "枪戟叉矛槊": "17103", "棍杖棒塔": "17104", "拳掌爪脚拔": "17105", "箭弩弓": "17106", "火炮焰": "17107",
    "水江浪湖酒": "17108", "雷霆霹雳": "17109", "毒蛇蝎": "17111", "锤鞭链": "17112", "琵鸪歌遏": "17113", "风旋石": "17115"}


def sound(kind, name, picture):
    """The last telling word of the name decides, then the first one of the picture."""
    if kind == "愈":
        return "17110"
    words = name[::-1] + picture
    return next((number for word in words for letters, number in SOUNDS.items() if word in letters), "17114" if picture else "17102")


def effect(text):
    """The side effect's columns and its words."""
    if not text:
        return {}, ""
    if text.startswith("怒"):
        amount = int(text[2:])
        if text[1] == "+":
            return dict(rageUpValue=amount, rageUpTargetType=3, rageUpTargetNum=6), f"，我方全体怒气+{amount}"
        return dict(rageDownChance=50, rageDownValue=amount), f"，有50%概率降低目标{amount}点怒气"
    buff, word, value = BUFFS[text[0]]
    chance = int(text[1:])
    if text[0] in "护勇":
        what = "受到的伤害降低" if text[0] == "护" else "攻击提升"
        return dict(bufferType=buff, bufferChance=100, bufferRounds=2, bufferValue=chance), f"，并使我方全体{what}{chance}%，持续2回合"
    rounds = 1 if text[0] == "晕" else 2
    return dict(bufferType=buff, bufferChance=chance, bufferRounds=rounds, bufferValue=value), f"，有{chance}%概率使目标{word}{rounds}回合"


def skill(id, name, kind, whom, power, action, side="", picture="", rage=0):
    attack, word = KINDS[kind]
    place, number, target, strong, weak = TARGETS[whom]
    share = round((strong if rage else weak) * power / 5) * 5
    least, most = share - 10, share + 10
    columns, more = effect(side)
    if kind == "愈":
        deed = f"为我方{target}恢复相当于攻击{least}%~{most}%的生命"
    else:
        deed = f"对敌方{target}造成{least}%~{most}%的攻击伤害"
    return dict(id=id, name=name, description=f"[{word}]{picture and picture + ('' if picture[-1] in '？！' else '。')}{deed}{more}", actionType=action, attackType=attack, targetType=place,
                targetNum=number, times=1, minDamage=least / 100, maxDamage=most / 100, useRage=rage, resSound=sound(kind, name, picture)) | columns


PLAYER = [  # the five skills of the player's own hero: the ordinary attack and one for each button
    ("紫微剑", "彩翎剑", "物", "单", "", ""), ("撼天星爆", "撼天星爆", "物", "前", "晕20", "引动漫天星辰当头炸开"), ("流星残月", "流星残月", "物", "直", "火30", "剑光起处，流星与残月同坠"),
    ("八荒天劫", "八荒天劫", "法", "全", "毒20", "八方天劫齐至，无处可逃"), ("金刚护体", "金刚护体", "愈", "全", "护30", "金钟罩下，百邪不侵")]


def given():
    rows = []
    for id, name, kind in ((101, "劈山刀", "物"), (102, "风云动", "物"), (103, "霸王枪", "物"), (104, "灵犀一点", "法")):
        rows.append(skill(id, name, kind, "直", 1, 0) | dict(times=1))
    return rows


def main():
    rows = []
    for action, (man, woman, kind, whom, side, picture) in enumerate(PLAYER):
        for first, name in ((11, man), (21, woman)):
            rows.append(skill(first + action, name, kind, whom, 1.1 if action else 1, action, side, picture, 100 if action else 0))
    rows += given()
    for hero, number, kind, name, whom, rage_name, rage_whom, side, picture in facts("skills"):
        id, power = 100 + int(number), POWER[hero[0]]
        rows.append(skill(id, name, kind, whom, power, 0))
        if rage_name != "-":
            rows.append(skill(307 if hero == "516" else id + 100, rage_name, kind, rage_whom, power, 1, side, picture, 100))
    columns = ("id name description icon actionType attackType targetType targetNum times minDamage maxDamage useRage rageUpValue rageUpTargetType "
               "rageUpTargetNum rageDownChance rageDownValue bufferType bufferChance bufferRounds bufferValue resSound")
    write("SkillData", block(columns, sorted(rows, key=lambda row: row["id"])), """Skills. 11 to 15 and 21 to 25 are the player's own, by action type; 1nn is a fighter's ordinary attack and 2nn its rage skill.
targetType, whom a skill meets: 1 one, 2 the weakest, 3 all, 4 front column, 5 back column, 6 two at random, 7 three at random, 9 a row. Heals: one's own side.
bufferType: 31 poison and 32 fire take bufferValue percent of the attack each round, 33 stuns, 34 less damage taken, 35 more attack (own side, percent).
Written by rules/skills.py.""")


if __name__ == "__main__":
    main()
