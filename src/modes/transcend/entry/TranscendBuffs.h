#pragma once

#include "core/PlayerAction.h"
#include "tables/OptionLists.h"

namespace game {

// One level of one of the three buffs that last for a week.
class UpgradeTranscendBuff : public PlayerAction {
public:
    static constexpr int Lines = 3;
    static constexpr int FactorLine = 2;  // the others are percentages

    explicit UpgradeTranscendBuff(int line) : _line(line) {}

    int Level() const;
    TranscendDungeonBuff Now() const;
    std::string ValueText(int level) const;
    bool IsFull() const { return Now().Value1 == 0; }

    std::string_view Obstacle() const override {
        return IsFull() ? "popup_transcend_upgrade_desc1" : "";
    }
    std::vector<Price> Prices() const override {
        return {{eItemType::trans_upgrade_mat, Now().Value1}};
    }
    std::string_view LackKey() const override { return "need_currency_desc"; }

private:
    void Do() override;

    int _line;
};

}  // namespace game
