#!/usr/bin/env python3
"""Writes the regular tables to assets/tables.

    generate.py            all of them
    generate.py --check    only says which files differ; nothing is written
"""
import importlib
import sys
from pathlib import Path

import table

for module in sorted(Path(__file__).parent.glob("make_*.py")):
    importlib.import_module(module.stem)

different = []
for name in table.TABLES:
    path = table.ASSETS / "tables" / f"{name}.csv"
    new = table.text(name)
    if not path.exists() or path.read_text(encoding="utf-8") != new:
        different.append(name)
        if "--check" not in sys.argv:
            path.write_text(new, encoding="utf-8")
if different:
    print("Different:" if "--check" in sys.argv else "Written:", *different)
sys.exit("--check" in sys.argv and bool(different))
