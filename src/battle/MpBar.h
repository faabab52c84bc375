#pragma once

#include "Prelude.h"

namespace engine {
class Sprite;
}

namespace game {

// Counts and shows the mana of a hero or a pet. The kind `mp-bar` makes one.
class MpBar : public Component {
public:
    DESCRIBE(MpBar);

    bool IsMaxMp() const { return _mpCnt >= GetMaxMp(); }
    int GetMaxMp() const;  // at least 1
    int GetMpCnt() const { return _mpCnt; }
    void AddMp(int count);
    void ResetMp();

    // The maximum is (base + addition) x factor, where the factor 0 is none.
    void SetMaxMp(int base);
    void SetAddMaxMp(int addition);
    void SetMultiplyMaxMp(float factor);

    void RefreshUI(bool glides);

private:
    void OnCreate() override;

    FIELD(Ref<Sprite>, _track);
    FIELD(Ref<Sprite>, _tsGauge);
    FIELD(Ref<GameObject>, _trMpFullFx);
    int _mpCnt = 0;
    int _mpMaxCnt = 0;
    int _addMaxMp = 0;
    float _multiplyMaxMp = 0;
};

}  // namespace game
