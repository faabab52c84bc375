/*
 * Draws the emblem of a VIP level, locks buttons whose buff is not yet reached, and turns the VIP
 * table into lines of buffs. The emblem, if flagged to follow the player, and the lock both redraw
 * on CallVipLevelRefresh. VipBuff::UpTo builds the lines that CellVipStat shows.
 */
#include "shop/vip/VipWidgets.h"

#include "core/rules/PlayRules.h"
#include "playerdata/ProfileUserData.h"
#include "tables/live/VipTables.h"

namespace game {

COMPONENT(VipIcon);
COMPONENT(BtnVipLock);

void VipIcon::OnCreate() {
    // Without the flag the emblem waits for Init from its owner, as in PopupVip, and a level
    // change does not overwrite it.
    if (!_isCallBackRefresh) return;
    KxEventHandler::CallVipLevelRefresh.Add(this, &VipIcon::RefreshUI);
    RefreshUI();
}

void VipIcon::RefreshUI() { Init(KxUserData::GetVipLevel()); }

void VipIcon::Init(int rank) {
    constexpr int RanksOfTier = 5, LastTier = 3;
    constexpr const char* Parts[] = {"wing", "frame", "gem", "crown"};
    _txtRank->Value = ToText(rank);
    // Ranks 1 and 2 light no pip, 3 lights one, 4 lights two, and from 5 on all are lit.
    const bool hasAllPips = rank > RanksOfTier || rank % RanksOfTier == 0;
    for (int i = 0; i < std::ssize(_goRank); ++i) _goRank[i]->SetActive(hasAllPips || i < rank - 2);
    // Ranks 1 to 5 give tier 0, 6 to 10 tier 1, 11 to 15 tier 2, and all above tier 3. The gem of
    // rank 7 is thus "vip/gem_1".
    const int tier = std::clamp((rank - 1) / RanksOfTier, 0, LastTier);
    // The images must stand in the order of Parts and be no more than its four.
    for (std::size_t i = 0; i < _imgRank.size(); ++i) {
        _imgRank[i]->Sprite = Format("vip/{0}_{1}", Parts[i], tier);
    }
}

void BtnVipLock::SetType(eVipBuffType type) {
    _type = type;
    RefreshUI();
}

bool BtnVipLock::IsLocked() const {
    // A button without a buff type is never locked, and no unlock level is looked up for it.
    return _type != eVipBuffType::none &&
           KxUserData::GetVipLevel() < Utils::GetVipUnlockLevel(_type);
}

void BtnVipLock::OnEnable() {
    KxEventHandler::CallVipLevelRefresh.Add(this, &BtnVipLock::RefreshUI, eSpan::Enabled);
    // The event is heard only while enabled, so a level gained meanwhile is caught up with here.
    RefreshUI();
}

void BtnVipLock::RefreshUI() {
    _goLock->SetActive(IsLocked());
    _btn->Interactable = !IsLocked();
}

void BtnVipLock::OnClickLock() {
    const auto orange = [](const auto& value) {
        return Format("<color=orange>{0}</color>", value);
    };
    const std::string buff = ToLocalizedString(Format("vip_title_{0}", ToName(_type)));
    KxUi::ShowAlert(ToLocalizedStringFormat("vip_buff_unlock_desc", orange(buff),
                                            orange(Utils::GetVipUnlockLevel(_type))),
                    1.5);
}

std::vector<VipBuff> VipBuff::UpTo(int level, int firstNewLevel) {
    std::vector<VipBuff> buffs;
    for (const VipSpecData& row : KxSpecData::GetVips(level)) {
        const auto add = [&](eVipBuffType type, float value) {
            if (type == eVipBuffType::none) return;
            const bool isNew = row.level >= firstNewLevel;
            // Old buffs keep the table's order. New ones each go to the front, so they end up in
            // reverse: a new row's second buff stands above its first.
            buffs.insert(isNew ? buffs.begin() : buffs.end(),
                         {ToLocalizedStringFormat(Format("vip_{0}", ToName(type)),
                                                  Format("<color=green>{0}</color>", value)),
                          isNew});
        };
        add(row.buff_type_01, row.buff_value_01);
        add(row.buff_type_02, row.buff_value_02);
    }
    return buffs;
}

class CellVipStat : public ListCell<VipBuff> {
public:
    DESCRIBE(CellVipStat);

    void Show(const VipBuff& buff) override {
        _txtStat->Value = buff.Text;
        _goNewIcon->SetActive(buff.IsNew);
        _goOwned->SetActive(!buff.IsNew);
    }

private:
    FIELD(Ref<Text>, _txtStat);
    FIELD(Ref<GameObject>, _goNewIcon);
    FIELD(Ref<GameObject>, _goOwned);
};

COMPONENT(CellVipStat);

}  // namespace game
