"""How the generated tables are declared and written."""
import csv
import io
import re
from pathlib import Path

ASSETS = Path(__file__).resolve().parents[2] / "assets"
GRADES = ("d", "c", "b", "a", "s", "ss", "sss")
TABLES = {}                 # name: (columns, function that yields the rows)


def columns(text):
    """The words of a text; `need_01-03` stands for need_01 need_02 need_03."""
    result = []
    for word in text.split():
        if match := re.fullmatch(r"(.*?)(\d+)-(\d+)", word):
            name, first, last = match.groups()
            result += [f"{name}{n:0{len(first)}}" for n in range(int(first), int(last) + 1)]
        else:
            result.append(word)
    return result


def table(name, header):
    def declare(rows):
        TABLES[name] = columns(header), rows
        return rows
    return declare


def cell(value):
    if value is None:
        return ""
    if isinstance(value, float):
        return str(int(value)) if value.is_integer() and abs(value) < 1e15 else repr(value).replace("e+", "e")
    return str(value)


def text(name):
    """The table as its file holds it."""
    header, rows = TABLES[name]
    out = io.StringIO()
    writer = csv.writer(out, lineterminator="\n")
    writer.writerow(header)
    for row in rows():
        row = list(row)
        if len(row) > len(header):
            raise ValueError(f"{name}: {len(row)} cells for {len(header)} columns: {row}")
        writer.writerow([cell(value) for value in row] + [""] * (len(header) - len(row)))
    return out.getvalue()


def read(name, folder="tables"):
    """The rows of a finished table, each a dictionary of texts."""
    with open(ASSETS / folder / f"{name}.csv", encoding="utf-8", newline="") as file:
        return list(csv.DictReader(file))


def rounded(value, digits=3):
    """A number that is easy to read: so many digits count."""
    return float(f"{value:.{digits}g}")


def numbered(rows):
    """The rows, each with its number in front."""
    return ((rno, *row) for rno, row in enumerate(rows, 1))


def rewards(text, places=1):
    """The cells of rewards written as "gem 50 dice 10": all the kinds, then all the counts."""
    words = text.split()
    empty = [None] * (places - len(words) // 2)
    return *words[::2], *empty, *words[1::2], *empty


def lines(text):
    """The words of each line of a text."""
    return [line.split() for line in text.strip().splitlines()]
