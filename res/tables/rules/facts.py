"""Reads the lists of facts in this folder and writes tables."""
import sys
from pathlib import Path

here = Path(__file__).parent


def facts(name):
    """The lines of a list, cut at "|"; notes and empty lines are left out."""
    lines = (here / f"{name}.txt").read_text(encoding="utf-8").splitlines()
    return [[cell.strip() for cell in line.split("|")] for line in lines if line and not line.startswith("#")]


def need(key, lines, file):
    """What a list has for this key. Who has forgotten the line reads which."""
    return lines[key] if key in lines else sys.exit(f"{file} has no line for {key}")


def rarity_of(quality):
    return 5 if quality >= 12 else 4 if quality >= 10 else 3 if quality >= 7 else 2


def cell(value):
    if isinstance(value, bool):
        return "1" if value else ""
    if isinstance(value, (list, tuple)):
        entries = [cell(entry) or "0" if not isinstance(entry, str) else entry for entry in value]
        while entries and entries[-1] in ("0", ""):
            entries.pop()
        return ",".join(entries)
    if isinstance(value, float):
        return f"{value:g}"
    return "" if value == 0 else str(value)


def block(columns, rows):
    """A line of column names and the rows, each a dict; what a row lacks is empty."""
    columns = columns.split()
    for row in rows:
        unknown = set(row) - set(columns)
        assert not unknown, f"no column for {unknown} of {row}"
    lines = ["\t".join(cell(row.get(column, "")) for column in columns).rstrip("\t") for row in rows]
    return "\n".join(["\t".join(columns), *lines]) + "\n"


def write(table, text, notes=""):
    note_lines = "".join(f"# {line}\n" for line in notes.splitlines())
    (here.parent / f"{table}.tsv").write_text(note_lines + text, encoding="utf-8")
