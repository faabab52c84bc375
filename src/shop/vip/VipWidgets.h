#pragma once

#include "core/enums/ShopEnums.h"
#include "shell/Screen.h"

namespace game {

// `vip-icon`: the emblem of a level. With `_isCallBackRefresh` it follows the player's own.
class VipIcon : public Component {
public:
    DESCRIBE(VipIcon);

    void Init(int rank);

private:
    FIELD(std::vector<Ref<GameObject>>, _goRank);  // the pips
    FIELD(std::vector<Ref<Image>>, _imgRank);      // wing, frame, gem, crown
    FIELD(Ref<Text>, _txtRank);
    FIELD(bool, _isCallBackRefresh) = false;

    void OnCreate() override;
    void RefreshUI();
};

// Locks a button until a VIP level gives a buff: `BtnVipLock _type=gold_dungeon_clear _btn=@`,
// with a child `lock`.
class BtnVipLock : public Component {
public:
    DESCRIBE(BtnVipLock);

    void SetType(eVipBuffType type);
    bool IsLocked() const;

private:
    FIELD(eVipBuffType, _type) = eVipBuffType::none;
    FIELD(Ref<GameObject>, _goLock);
    FIELD(Ref<Button>, _btn);
    HANDLER(OnClickLock);

    void OnEnable() override;
    void RefreshUI();
};

// A line of `CellVipStat`.
struct VipBuff {
    std::string Text;
    bool IsNew = false;

    // All buffs up to a level. Those from `firstNewLevel` on are new, and stand first.
    static std::vector<VipBuff> UpTo(int level, int firstNewLevel);
};

}  // namespace game
