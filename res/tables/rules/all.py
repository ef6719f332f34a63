#!/usr/bin/env python3
"""Runs all the programs here, each after those whose tables it reads. With --check it does so elsewhere, and names what would change."""
import shutil
import subprocess
import sys
import tempfile
from pathlib import Path

ORDER = "experience constellation feast posthouse karma skills heroes items tower adventure enemies obtain".split()
here = Path(__file__).resolve().parent


def run(rules):
    for program in ORDER:
        if subprocess.call([sys.executable, "-B", rules / f"{program}.py"]):
            sys.exit(1)


def differences(res, other):
    """The first line in which each written file differs from the one that is shipped."""
    for file in sorted([*other.glob("tables/*.tsv"), *other.glob("art/*.txt")]):
        shipped, written = ((folder / file.relative_to(other)).read_text(encoding="utf-8").splitlines() for folder in (res, other))
        if shipped != written:
            number = next((n for n, lines in enumerate(zip(shipped, written)) if lines[0] != lines[1]), min(len(shipped), len(written)))
            yield f"{file.relative_to(other)}:{number + 1}: the rule writes {''.join(written[number:number + 1])!r}"


def check():
    res = here.parent.parent
    with tempfile.TemporaryDirectory() as folder:
        for part in ("tables", "art", "fight"):
            shutil.copytree(res / part, Path(folder) / part, ignore=shutil.ignore_patterns("__pycache__"))
        run(Path(folder) / "tables" / "rules")
        found = list(differences(res, Path(folder)))
    sys.exit("\n".join(found) or 0)


check() if "--check" in sys.argv else run(here)
