// The figure "dots_left" of `--days`: the red dots of the shop and of all that is claimed which
// were ever lit right after the stand-in's errands. Those that offer an advert do not count.

#include <set>

#include "core/enums/SummonType.h"
#include "game/dev/StandIn.h"
#include "game/dev/Visits.h"
#include "playerdata/daily/SpinAndSummon.h"
#include "shell/Screen.h"
#include "tables/live/ShopTables.h"

namespace game {

namespace {

// A locked button shows no dot.
constexpr std::pair<ePopup, const char*> DotsOfScreens[] = {
    {ePopup::PopupQuest, "btn_quest"},
    {ePopup::PopupPass, "btn_pass"},
    {ePopup::PopupSpin, "btn_spin"},
    {ePopup::PopupVip, "btn_vip"},
    {ePopup::Popup2DayPackage, "btn_day_pack"},
    {ePopup::PopupNewUserMission, "btn_new_user_mission"},
    {ePopup::PopupAttendanceCheck, "btn_menu/btn_attendance_check"},
    {ePopup::PopupPost, "btn_menu/btn_post"},
    {ePopup::PopupNotice, "btn_menu/btn_notice"},
    {ePopup::PopupShop, "tab_shop/subtab_payment"},
    {ePopup::PopupShop, "tab_shop/subtab_shop/btn_pet_char1"},
    {ePopup::PopupShop, "tab_shop/subtab_shop/btn_pet_char2"}};

std::set<std::string> dotsLeft;

void NoteDotsLeft() {
    const auto note = [](ePopup screen, const std::string& path) {
        if (KxNoti::IsShow(path) && Finger::CanGo(screen)) dotsLeft.insert(path);
    };
    for (const auto& [screen, path] : DotsOfScreens) note(screen, path);
    for (const ShopSpecData* row : KxSpecData::GetShops("package")) {
        if (row->purchase_type == "ads") continue;
        note(ePopup::PopupShop, "tab_shop/subtab_pack/" + row->product_key);
    }
    // The first summon is free, and has the dot of the advert.
    for (const eSummonType type : {eSummonType::equipment, eSummonType::skill, eSummonType::card}) {
        if (KxUserData::GetFirstSummon(type)) continue;
        note(ePopup::PopupShop, Format("tab_shop/subtab_shop/btn_ads{0}", static_cast<int>(type)));
    }
}

JsonValue ListDotsLeft() {
    JsonValue paths = JsonValue::List();
    for (const std::string& path : dotsLeft) paths.Add(path);
    return paths;
}

const bool areDotsLeftCounted = [] {
    StandIn::CallErrandsDone.Add(nullptr, &NoteDotsLeft);
    return Visits::AddFigure("dots_left", &ListDotsLeft);
}();

}  // namespace
}  // namespace game
