#!/usr/bin/env python3
"""Writes ConstellationData: 307 star points, lit from the last of the 108 stars up to the first."""
from facts import block, write

HEAVEN = "魁 罡 机 闲 勇 雄 猛 威 英 贵 富 满 孤 伤 立 捷 暗 佑 空 速 异 杀 微 究 退 寿 剑 平 罪 损 败 牢 慧 暴 哭 巧".split()
EARTH = """魁 煞 勇 杰 雄 威 英 奇 猛 文 正 辟 阖 强 暗 轴 会 佐 佑 灵 兽 微 慧 暴 默 猖 狂 飞 走 巧 明 进 退 满 遂 周 隐 异 理 俊 乐 捷 速 镇
稽 魔 妖 幽 伏 僻 空 孤 全 短 角 囚 藏 平 损 奴 察 恶 丑 数 阴 刑 壮 劣 健 耗 贼 狗""".split()
STARS = ["天" + star for star in HEAVEN] + ["地" + star for star in EARTH]
LAST = 307

# What lighting the reward points brings: a quality or a skill for the man and the woman.
REWARDS = {77: {"eableRarity": 4}, 154: {"eableMaleSkillDataId": 14, "eableFemaleSkillDataId": 24}, 231: {"eableRarity": 5},
           307: {"eableMaleSkillDataId": 15, "eableFemaleSkillDataId": 25}}

ATTACK, PHYSICAL, MAGIC, SPEED, LIFE, HEALTH, FORCE, WIT = 1, 5, 6, 11, 12, 101, 102, 103
# The bonuses of eight points in a row, by turns.
ROUND = [{LIFE: 150}, {ATTACK: 15}, {PHYSICAL: 15}, {HEALTH: 1, WIT: 1}, {ATTACK: 12, PHYSICAL: 3}, {MAGIC: 15}, {ATTACK: 12, LIFE: 30}, {HEALTH: 1, WIT: 1}]
OTHER_ROUND = [{LIFE: 150}, {ATTACK: 15}, {SPEED: 1}, {FORCE: 1, HEALTH: 1}, {ATTACK: 12, MAGIC: 3}, {PHYSICAL: 15}, {ATTACK: 12, LIFE: 30}, {FORCE: 1, WIT: 1}]


def name(point):
    star = STARS[(LAST - point) % len(STARS)] if point > 2 * len(STARS) else STARS[-1 - (point - 1) % len(STARS)]
    return star + " " if star in ("地耗", "地健", "地劣") else star


def bonuses(point):
    if point == 154:  # the window shows the skill's name in their place
        return {}
    round_number, place = divmod(point - 1, 8)
    return (OTHER_ROUND if round_number % 2 else ROUND)[place]


rows = []
for point in range(1, LAST + 1):
    ahead = [reward for reward in REWARDS if reward > point]
    rows.append({
        "id": point, "name": name(point), "needSilver": 3000 + 500 * ((point - 1) // 5), "needStar": 3 + (point - 1) // 77,
        "effectyDataIds": list(bonuses(point)), "effectValues": list(bonuses(point).values()),
        "nextEnableCount": ahead[0] - point if ahead else 0, **REWARDS.get(point, {})})
write("ConstellationData", block(
    "id name needSilver needStar effectyDataIds effectValues nextEnableCount eableMaleSkillDataId eableFemaleSkillDataId eableRarity", rows))
