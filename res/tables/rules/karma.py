#!/usr/bin/env python3
"""Writes KarmaData, the fate bonds of the heroes."""
from facts import block, facts, need, write

ATTRIBUTES = {"攻击": 1, "物防": 5, "法防": 6, "生命": 12}
MOST = 6  # bonds that a hero lists


def item_names():
    return {line[0]: line[1] for name in ("gear", "treasures") for line in facts(name)}


def bonds():
    """Every bond as a row of KarmaData, with the name of its hero besides."""
    ids = {line[1]: int(line[0]) for line in facts("heroes")}
    items = item_names()
    own = {name: [line for line in facts("arms") + facts("mounts") if line[0] == name] for name in ids}
    fellows = {name: [] for name in ids}
    for line in facts("bonds"):
        for name in line[1].split():
            need(name, fellows, "heroes.txt").append(line)
    rows = []
    for name, hero in sorted(ids.items(), key=lambda entry: entry[1]):
        texts = []
        for title, group, gains in fellows[name][:MOST - len(own[name])]:
            others = [other for other in group.split() if other != name]
            texts.append((title, [ids[other] for other in others], "与{}同时上阵", others, gains))
        for _, item, title, gains in own[name]:
            texts.append((title, [int(item)], "装备{}", [items[item]], gains))
        for number, (title, targets, condition, words, gains) in enumerate(texts, 1):
            rows.append(bond(hero * 10 + number, title, [hero, *targets], condition, words, gains) | {"hero": name})
    return rows


def bond(id, name, targets, condition, words, gains):
    gains = gains.split()
    pairs = list(zip(gains[::2], map(int, gains[1::2])))
    effect = "，".join(f"{attribute}增加{percent}%" for attribute, percent in pairs)
    plain = condition.format("、".join(words)) + "，" if condition.startswith("与") else condition.format(words[0])
    links = "、".join(f"<{target}>" for target in targets[1:])
    rich = condition.format(links) + ("，" if condition.startswith("与") else "")
    return dict(id=id, name=name, desc=plain + effect, richIntro=rich + effect, targetIds=targets,
                effortTypes=[ATTRIBUTES[attribute] for attribute, _ in pairs], effortValues=[percent / 100 for _, percent in pairs])


def main():
    items = item_names()
    player = [
        dict(id=1, name="星月交辉", desc="装备流星月影斧攻击增加24%", richIntro="装备<2106>攻击增加24%", targetIds=[101, 2106], effortTypes=[1], effortValues=[0.24]),
        dict(id=2, name="武星高照", desc="装备流星追风盔防御增加18%", richIntro="装备<2206>防御增加18%", targetIds=[101, 2206], effortTypes=[5, 6],
             effortValues=[0.18, 0.18]),
        bond(3, "玄女所授", [101, 3501], "装备{}", [items["3501"]], "生命 20"),
        bond(4, "踏雪寻星", [101, 3601], "装备{}", [items["3601"]], "攻击 20")]
    rows = player + [{column: value for column, value in row.items() if column != "hero"} for row in bonds()]
    write("KarmaData", block("id name desc richIntro targetIds effortTypes effortValues", rows),
          "Fate bonds: 1 to 4 the player's own hero, the others hero * 10 + number. targetIds begins with the hero itself.\nWritten by rules/karma.py.")


if __name__ == "__main__":
    main()
