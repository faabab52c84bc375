#pragma once

#include "core/clock/KxTimer.h"
#include "core/rewards/RewardData.h"
#include "engine/base/Text.h"
#include "playerdata/ProfileUserData.h"
#include "playerdata/collection/CostumeUserData.h"
#include "playerdata/store/Loading.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"
#include "tables/TablesTest.h"
#include "tables/collection/CostumeTables.h"

namespace game {

// For rows whose answers depend on the clock, the player's record or the hero.
class PlayerTablesTest : public TablesTest, HeroView::Source {
protected:
    PlayerTablesTest() {
        KxUserData::LogOut();
        SetNow("2027-01-04 12:00:00");
        HeroView::SetSource(GameObject::Create("Hero"), *this);
    }
    ~PlayerTablesTest() override {
        KxUserData::LogOut();
        KxTimer::Reset();
    }

    static void SetNow(std::string_view time) { KxTimer::SetTime(ParseDateTime(time).value()); }

    // Gives the player a transcended costume for each pair of a special stat and its value.
    static void OwnCostumeStats(const std::vector<std::pair<int, double>>& stats) {
        std::vector<Lines> lines{
            {"rNo", "costume_id", "new_special_stat_type", "new_special_stat_value"}};
        for (const auto& [kind, value] : stats)
            lines.push_back({"1", ToText(kind), ToText(kind), ToText(value)});
        LoadTable<CostumeSpecData>("Costume", lines);
        CostumeUserDatas& costumes = KxUserData::Mine().Costume();
        for (const auto& [kind, value] : stats) {
            CostumeUserData& costume = *costumes.GetCostumeUserData(kind);
            costume._isHave = true;
            costume._transcendGrade = 2;
        }
        costumes.RefreshNewStatDic();
    }

    // "gold 100" for each.
    static Lines Describe(const std::vector<RewardData>& rewards) {
        Lines lines;
        for (const RewardData& reward : rewards)
            lines.push_back(reward._itemType + " " + ToText(reward._cnt));
        return lines;
    }

    Stat Hero;

private:
    const Stat& GetStats() const override { return Hero; }
    const WingLevelSpecData* GetWingLevelSpecData(int) const override { return nullptr; }
    void RefreshWing() override {}
    void RefreshWeapon() override {}
};

}  // namespace game
