"""Speech: what the hero says. The lines are texts named after the moment: speech_boss_win_2, speech_costume_4_boss_win."""
import re

from table import read, table

# the number in these names is the mode or the mission, not the number of the line
BY_NUMBER = "dungeon_enter", "dungeon_win", "dungeon_fail", "mission_clear"


@table("Speech", "condi_type_1 local_key rNo costume_id condi_type_2")
def speech():
    common, own = [], {0: [], 1000: []}  # the first two costumes have no lines of their own, but a face
    for key in (row["key"] for row in read("story", "texts")):
        if match := re.fullmatch(r"speech_costume_(\d+)_(\w+)", key):
            own.setdefault(int(match[1]), []).append((match[2], key, 0))
        elif match := re.fullmatch(r"speech_([a-z0-9_]+?)_(\d+)", key):
            common.append((match[1], key, int(match[2]) if match[1] in BY_NUMBER else 0))
    # who has lines of his own says nothing else, so he gets the common ones, too
    rows = [(-1, *line) for line in common]
    for costume, lines in sorted(own.items()):
        moments = {moment for moment, _, _ in lines}
        rows += [(costume, *line) for line in lines + [line for line in common if line[0] not in moments]]
    for rno, (costume, moment, key, number) in enumerate(rows, 1):
        yield moment, key, rno, costume, number
