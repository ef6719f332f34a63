#!/usr/bin/env python3
"""Cuts the two fonts down to common Chinese and whatever our own texts hold. One of them keeps all that players can type.

fonts.py <hb-subset> <repository> <folder for the fonts>
"""
import hashlib
import subprocess
import sys
from pathlib import Path

FONTS = {  # by family and weight: releases name the files differently
    "kai.ttf": ("LXGW WenKai:bold", ["/usr/share/doc/fonts-lxgw-wenkai/copyright"]),
    "hei.ttf": ("WenQuanYi Micro Hei", ["/usr/share/doc/fonts-wqy-microhei/copyright", "/usr/share/common-licenses/Apache-2.0"])}
KEPT_NAMES = "0,13,14"  # copyright and licence; the licence keeps the fonts' own names for uncut ones
COMPLETE = "hei.ttf"  # stands in for the other where that lacks a character
TEXTS = {".cpp", ".h", ".json", ".tsv", ".txt"}
BLANKS = "\u00a0\u3000"  # else they would be seen as boxes


def common():
    """The letters of Europe, and everything that GB 2312 lists."""
    yield from map(chr, [*range(0x20, 0x180), *range(0x218, 0x21C), *range(0x386, 0x3CF), *range(0x400, 0x460), 0x490, 0x491])
    yield from "—…‘’“”·×÷°•●○★☆→←↑↓"
    for row in range(0xA1, 0xF8):
        for cell in range(0xA1, 0xFF):
            yield bytes([row, cell]).decode("gb2312", "ignore")


def typed():
    """GBK: what protocol/written.cpp lets players write besides."""
    for lead in range(0x81, 0xFF):
        for trail in range(0x40, 0xFF):
            yield bytes([lead, trail]).decode("gbk", "ignore")


def written(repository):
    for folder in "protocol", "res", "server", "src", "stage":
        for file in (repository / folder).rglob("*"):
            if file.suffix in TEXTS:
                yield from file.read_text(encoding="utf-8", errors="ignore")


def installed(font):
    """The heaviest face there is, if none is bold."""
    file, family = subprocess.run(["fc-match", "-f", "%{file}\n%{family}", font], check=True, capture_output=True, text=True).stdout.split("\n")
    if font.split(":")[0] not in family.split(","):
        raise SystemExit(f"font not installed: {font}")
    return file


def main(subset, repository, folder):
    few = [*common(), *written(Path(repository))]
    characters = {name: sorted({c for c in [*few, *(typed() if name == COMPLETE else [])] if c and (c.isprintable() or c in BLANKS)}) for name in FONTS}
    folder = Path(folder)
    folder.mkdir(parents=True, exist_ok=True)
    text = folder / ".characters"
    stamp = hashlib.sha256(("".join("".join(each) for each in characters.values()) + Path(__file__).read_text()).encode()).hexdigest()
    if text.exists() and text.read_text() == stamp and all((folder / name).exists() for name in FONTS):
        return
    for name, (font, licences) in FONTS.items():
        half = folder / (name + ".part")
        wanted = folder / (name + ".wanted")  # from a file, since not every hb-subset reads its input
        wanted.write_text("\n".join(f"{ord(c):x}" for c in characters[name]))
        options = [f"--output-file={half}", f"--unicodes-file={wanted}", f"--name-IDs={KEPT_NAMES}", "--layout-features=", "--no-hinting",
                   "--notdef-outline"]  # what is missing is seen, where somebody types it
        subprocess.run([subset, installed(font), *options], check=True)
        wanted.unlink()
        (folder / (Path(name).stem + "-licence.txt")).write_text("\n\n".join(Path(each).read_text() for each in licences))
        half.rename(folder / name)
    text.write_text(stamp)


if __name__ == "__main__":
    main(*sys.argv[1:])
