"""What is sold long before it is of use, and what no free player can pay."""
import math

import design

from . import income
from .tables import grouped, pairs, rows

SOON = 7 * 86400            # a pack may come so many seconds before its goods can be used
EVENT_DAYS = 14
# What a good waits for, by the beginning of its name; a boss stands for the stage behind it
USED_FROM = {
    "altar_eqMat": "btn_equipment_altar", "eqMatSSS": ("boss", 1000), "pack_eqMatSSS": ("boss", 1000),
    "card_upgrade_mat": "content_card_transcend", "cardVoucher": "content_card_transcend",
    "equipment_disassemble": "btn_equipment_disassemble", "sss_skill": "btn_skill_merge",
    "infinity_pvp_item": "btn_pvp", "infinity_pvp_pet": "btn_pvp_pet_enter", "ticket_skill": "content_dungeon_skill",
    "card": "tab_card", "ticket_card": "content_dungeon_card", "pet": "btn_pet", "costume": "btn_costume",
    "essence": "btn_wing", "light_essence": "btn_wing"}


def offered(player, pack):
    """When he can first buy it"""
    if pack.purchase_type2 or pack.show_condition_type not in ("stage", "mission"):
        return player.first.get("btn_shop_package", math.inf)
    what = "boss" if pack.show_condition_type == "stage" else "missions"
    return player.first.get((what, pack.show_condition_value - 1), math.inf)


def early_packs(player):
    for pack in rows("Shop"):
        if pack.product_type != "package" and not pack.product_type.startswith("limit_"):
            continue
        for item, _ in pairs(pack):
            used = [player.first.get(key, math.inf) for start, key in USED_FROM.items() if item.startswith(start)]
            if used and used[0] > offered(player, pack) + SOON:
                yield f"{pack.product_key}: {item} is of no use yet when it is sold"


def dear_exchanges():
    run = {"event_exchange": income.COINS["event_exchange"][1] * EVENT_DAYS}
    for event, coins in design.SPECIAL_COINS.items():
        for offer in grouped("EventExchange", "event_rNo")[event]:
            if offer.exchange_count > run.get(offer.exchange_type, coins):
                yield f"EventExchange {offer.rNo}: a free player cannot earn {offer.exchange_count} in a run"
