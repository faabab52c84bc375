"""The finished tables, with numbers where the cells hold numbers."""
from collections import defaultdict
from functools import cache
from types import SimpleNamespace

from table import read


def value(cell):
    for kind in int, float:
        try:
            return kind(cell)
        except ValueError:
            pass
    return cell


@cache
def rows(name):
    return [SimpleNamespace(**{column: value(cell) for column, cell in row.items()}) for row in read(name)]


@cache
def grouped(name, *columns):
    """{value of the column, or values of the columns: rows}"""
    groups = defaultdict(list)
    for row in rows(name):
        key = tuple(getattr(row, column) for column in columns)
        groups[key if len(key) > 1 else key[0]].append(row)
    return groups


def nth(name, number):
    return rows(name)[number - 1]


def option(key):
    return grouped("Option", "data_type")[key][0].value_0


def pairs(row, kind="reward_type", count="reward_count"):
    """What the columns that begin with these two names hold, pair by pair"""
    cells = vars(row)
    return [(cell, cells[column.replace(kind, count)]) for column, cell in cells.items() if column.startswith(kind) and cell]
