"""The calendar and its games: Event, EventDraw, EventMatchWord, EventExchange."""
import itertools
from datetime import datetime, time, timedelta

import design
from make_wardrobe import FESTIVAL
from table import lines, numbered, read, rewards, table

# They take turns, two weeks each. id: game, its price in Event Tickets, its second number, the prices of hints.
EVENTS = {100: ("dice", 2, 10, None, None), 200: ("draw", 8, 1, None, None), 300: ("same_picture", 10, 3, 1, 1),
          400: ("match_word", 1, 2, None, None), 500: ("maple", 1, 1, None, None), 600: ("draw", 8, 1, None, None)}
EVENT_DAYS = 14
FESTIVAL_EVERY, FESTIVAL_DAYS = 91, 21
FIRST_HOT_TIME = 1001

# On the last weekend of each event monsters leave one thing more: its text, the item, the count, the weight beside
# design.DROPS
HOT_TIMES = """
eqOverStone         eqOverStone           1   3000
dice                dice                  1  20000
event_draw          event_draw            1   1000
crystal             crystal               5   3000
essence             essence_random_d      1   3000
gem                 gem                   1  10000
card_upgrade_mat    card_upgrade_mat      1   2000
"""


def periods(every, length, delay=0):
    """(start, end) all through the calendar. An event runs strictly between the two, so it starts a second early."""
    first, last = design.CALENDAR
    for day in range(delay, (last - first).days + 1, every):
        start = datetime.combine(first + timedelta(day), time())
        yield start - timedelta(seconds=1), start + timedelta(length)


@table("Event", "rNo event_type event_key start_date end_date need_cnt need_cnt_up resource1 resource2")
def event():
    for dates, (id, (game, *numbers)) in zip(periods(EVENT_DAYS, EVENT_DAYS), itertools.cycle(EVENTS.items())):
        yield id, game, f"event_{id}", *dates, *numbers
    for dates in periods(FESTIVAL_EVERY, FESTIVAL_DAYS, FESTIVAL_EVERY - FESTIVAL_DAYS):
        yield FESTIVAL, "special", f"special_{FESTIVAL}", *dates, 0, 0
    weekends = zip(periods(EVENT_DAYS, 2, EVENT_DAYS - 2), itertools.cycle(lines(HOT_TIMES)))
    for id, (dates, (text, item, count, weight)) in enumerate(weekends, FIRST_HOT_TIME):
        yield id, "hot_time", None, *dates, count, weight, f"hot_time_{text}", item


# The squares of each board in order: reward, count, weight. With "remain_count" these are the bonus in % and the
# number of turns below which it holds. A ticket brings about 4 Event Coins. The first draw of a board costs more
# than half of an average one, so that resetting after each draw does not pay twice as much.
BOARDS = {
    100: """start 0 0, event_exchange 5 0, dice 20 0, move 2 0, gem 10 0, event_exchange 10 0, eqOverStone 5 0,
            event_special_exchange 1 0, event_exchange 5 0, move -3 0, dice 10 0, event_exchange 15 0, gem 20 0,
            pet_summon_ticket 1 0, move 3 0, event_exchange 5 0, offline_reward_1_hour 1 0, event_exchange 10 0""",
    200: """event_special_exchange 10 2, gem 200 3, event_exchange 400 4, offline_reward_1_hour 3 4, dice 200 6,
            dice 100 6, pet_summon_ticket 10 6, event_exchange 200 8, eqOverStone 50 8, gem 50 8,
            event_exchange 120 10, event_exchange 120 10, dice 50 12, event_exchange 80 12, event_exchange 80 12, gem 20 12""",
    300: """event_exchange 34 0, gem 15 0, pet_summon_ticket 1 0, event_special_exchange 1 0,
            remain_count 100 0, remain_count 150 24, remain_count 125 32, remain_count 110 40""",
    500: """event_exchange 10 1, event_exchange 15 1, event_exchange 20 1, event_exchange 30 1, gem 10 1, gem 20 1,
            dice 30 1, dice 15 1, event_special_exchange 1 1""",
    600: """event_special_exchange 4 2, gem 100 4, offline_reward_1_hour 2 6, event_exchange 180 8, dice 100 10,
            pet_summon_ticket 5 10, event_exchange 100 14, event_exchange 70 16, event_exchange 50 18"""}
FIRST_SLOT = {500: 1}       # other boards count their slots from 0


@table("EventDraw", "rNo event_rNo slot reward_type reward_count prob")
def event_draw():
    return numbered((id, slot, *square.split()) for id, board in BOARDS.items()
                    for slot, square in enumerate(board.split(","), FIRST_SLOT.get(id, 0)))


@table("EventMatchWord", "event_id board_id board_key hint_local_key is_hiden is_repeat reward_type_01-03 reward_count_01-03")
def event_match_word():
    hints = [row["key"] for row in read("events", "texts") if row["key"].startswith("match_word_hint_")]
    for board, hint in enumerate(hints, 1):
        hidden = board % 3 == 0
        prize = "event_exchange 60 gem 60 event_special_exchange 3" if hidden else "event_exchange 40 gem 30 event_special_exchange 1"
        yield 400, board, hint.removeprefix("match_word_hint_"), hint, int(hidden), 1, *rewards(prize, 3)


# reward, count, price, how often and in which time; a "*" asks for the special coin
EVENT_LIST = """
gem 100 50 3 weekly, offline_reward_1_hour 1 30 5 weekly, costume_dagger_level_up_mat 20 25 4 weekly
costume_bow_level_up_mat 20 25 4 weekly, pet_summon_ticket 5 40 5 weekly, costume_transcend_mat 1 *3 3 weekly
essence_random_b 1 *5 1 weekly, cardVoucherSSS 1 *10 1 weekly, skill_exchange_s 1 *12 1 once, dice 50 50 999 daily"""
EXCHANGES = {id: ("event", EVENT_LIST) for id in EVENTS} | {
    FESTIVAL: ("special", """
    gem 100 50 5 weekly, special_ticket 1 20 3 daily, costume_transcend_mat 1 60 5 weekly, essence_random_a 1 150 1 weekly
    equipChangeCurrency 1 200 1 weekly, skill_exchange_ss 1 1500 1 once, dice 50 50 999 daily"""),
    444: ("pvp", """
    offline_reward_1_hour 1 20 2 daily, gem 30 30 1 daily, costume_dagger_level_up_mat 20 30 5 weekly
    costume_bow_level_up_mat 20 30 5 weekly, costume_transcend_mat 1 60 2 weekly, dice 50 50 999 daily"""),
    445: ("guild_dungeon", """
    gem 100 40 3 weekly, guild_buff_core_rune_piece 1 60 2 weekly, equipment_disassemble_ticket 1 100 1 weekly
    essence_random_a 1 150 1 weekly, essence_random_s 1 400 1 weekly, skill_exchange_a 1 100 2 weekly, dice 50 50 999 daily"""),
    446: ("pvp_pet", """
    offline_reward_1_hour 1 20 2 daily, pet_summon_ticket 5 30 1 daily, boost_ticket_2 1 20 5 weekly
    pet_char_random_a 1 200 1 weekly, pet_char_random_s 1 800 1 weekly, dice 50 50 999 daily"""),
    447: ("trans", """
    card_upgrade_mat 20 40 10 weekly, costume_transcend_mat 1 80 3 weekly, cardVoucherSSS 1 300 1 weekly
    light_essence_random_ss 1 900 1 weekly, colorful_essence_random_sss 1 4000 1 once, eqMatSSS_random 1 400 2 weekly
    equipChangeCurrency 1 300 1 weekly, dice 50 50 999 daily""")}


@table("EventExchange", "rNo event_rNo order exchange_type exchange_count reward_type reward_count purchase_count"
                        " purchase_reset_type desc_key")
def event_exchange():
    # The ids are saved with the players' counters: a group has a hundred of its own.
    for group, (coin, text) in EXCHANGES.items():
        for order, offer in enumerate(text.strip().replace("\n", ",").split(","), 1):
            item, count, price, limit, reset = offer.split()
            paid = coin + "_special" * price.startswith("*") + "_exchange"
            yield 100 * group + order, group, order, paid, price.lstrip("*"), item, count, limit, reset
