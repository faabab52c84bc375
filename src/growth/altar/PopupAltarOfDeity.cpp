#include "collection/summon/Summon.h"
#include "core/rules/PlayRules.h"
#include "game/dev/Errands.h"
#include "game/dev/GemSavings.h"
#include "game/dev/Showcase.h"
#include "growth/altar/AltarRules.h"
#include "playerdata/collection/CostumeBonus.h"
#include "playerdata/growth/AltarOfDeityUserData.h"
#include "playerdata/growth/EquipmentUserData.h"
#include "shell/Screen.h"
#include "shell/cells/CellNeed.h"
#include "shell/widgets/UIRedDot.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

// The altars, and the summon of their candles.
class PopupAltarOfDeity : public Popup {
public:
    DESCRIBE(PopupAltarOfDeity, Popup);

private:
    FIELD(Ref<CommonTab>, _tabs);

    void AgainEnable(ePopup closedAbove) override { _tabs->AgainEnable(closedAbove); }
};
COMPONENT(PopupAltarOfDeity);

class PopupAltarLevelInfo : public Popup {
public:
    DESCRIBE(PopupAltarLevelInfo, Popup);

    void Init(const std::string& key) {
        constexpr int RowsAbove = 3;
        std::vector<StatText> levels;
        for (const AltarOfDeitySpecData* row : KxSpecData::GetAltarList(key))
            levels.push_back({"Lv." + ToText(row->level), row->GetOptionToString()});
        _txtTitle->Key = key;
        _goCostumePart->SetActive(CostumeBonus(KxUserData::Mine(), eCostumeBonus::Altars) > 0);
        _levels->Show(std::move(levels));
        _levels->Select(KxUserData::GetAltarLevel(key) - 1);
        _levels->ScrollTo(std::max(_levels->SelectedIndex() - RowsAbove, 0));
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<ItemList>, _levels);
    FIELD(Ref<GameObject>, _goCostumePart);
};
COMPONENT(PopupAltarLevelInfo);

// "dagger_altar" is drawn as "AltarDagger".
static std::string ModelOfAltar(const std::string& key) {
    const std::string kind = key.substr(0, key.find('_'));
    return "Altar" + ToUpper(kind.substr(0, 1)) + kind.substr(1);
}

// An altar as it stands in the room.
class AltarStone : public ListCell<std::string> {
public:
    DESCRIBE(AltarStone);

    void Show(const std::string& key) override {
        _figure->ModelName = ModelOfAltar(key);
        _txtLevel->Value = "Lv." + ToText(KxUserData::GetAltarLevel(key));
        _txtLevel->GetGameObject().SetActive(KxUserData::GetAltarLevel(key) > 0);
    }

    void Shine() {
        _figure->Play("levelup");
        Tween::Kill("", this);
        Tween::After(_figure->LengthOf("levelup"), this, [this] {
            _figure->Play("idle");
        }).RealTime();
        Celebrate({.Pop = &_txtLevel->GetGameObject(), .Sound = ""});
    }

private:
    FIELD(Ref<Figure>, _figure);
    FIELD(Ref<Text>, _txtLevel);
};
COMPONENT(AltarStone);

class AltarLayout : public Component {
public:
    DESCRIBE(AltarLayout);

    void OnLevelUp(int index) {
        Refresh();
        _stones->Cells<AltarStone>().at(index)->Shine();
    }

private:
    FIELD(Ref<ItemList>, _stones);
    FIELD(Ref<ItemList>, _list);

    // Monsters leave candles while it is open.
    void OnEnable() override {
        using enum eItemType;
        for (const eItemType candles :
             {altar_eqMat_dagger, altar_eqMat_bow, altar_eqMat_armor, altar_eqMat_boots})
            Wallet::Changed(candles).Add(this, &AltarLayout::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        const std::vector<std::string> keys = KxSpecData::GetAltarKeyList(eAltarOfDeity::Equipment);
        _stones->Show(keys);
        _list->Show(keys);
    }
};
COMPONENT(AltarLayout);

class CellAltarOfDeity : public ListCell<std::string> {
public:
    DESCRIBE(CellAltarOfDeity);

    void Show(const std::string& key) override {
        constexpr Color Lit{0.89F, 0.74F, 0, 1};
        constexpr Color Unlit{0.6F, 0.6F, 0.68F, 1};
        _altarKey = key;
        const AltarOfDeityUserData altar = KxUserData::GetAltar(key);
        const AltarOfDeitySpecData* now = altar.GetCurSpecData();
        const AltarOfDeitySpecData* next = altar.GetNextSpecData();
        if (!now && !next) return;
        _txtName->Value =
            Format("{0} <color=orange>Lv.{1}</color>", ToLocalizedString(key), altar._level);
        _txtEffectTitle->Key = now ? "altar_effect_title_enable" : "altar_effect_title_disable";
        _txtEffectTitle->Tint = _imgTitleStar->Tint = now ? Lit : Unlit;
        _txtEffectDesc->Value = (now ? now : next)->GetOptionToString();

        std::vector<Need> needs = Need::Of(PricesOfAltarLevel(next ? *next : *now));
        for (Need& need : needs) need.Cost.Amount *= next ? 1 : 0;
        _needs->Show(std::move(needs));
        _txtVerb->Key = next ? "btn_level_up" : "max_level";
        _btnLevelUp->LooksEnabled = LevelUpAltar(key).IsAllowed();
        _levelUpRedDot->SetPath(AltarDotPath(key));
    }

private:
    FIELD(Ref<Text>, _txtName);
    FIELD(Ref<Image>, _imgTitleStar);
    FIELD(Ref<Text>, _txtEffectTitle);
    FIELD(Ref<Text>, _txtEffectDesc);
    FIELD(Ref<ItemList>, _needs);
    FIELD(Ref<Button>, _btnLevelUp);
    FIELD(Ref<Text>, _txtVerb);
    FIELD(Ref<UIRedDot>, _levelUpRedDot);
    HANDLER(OnClickInfoButton) { KxUi::Open<PopupAltarLevelInfo>(_altarKey); }
    HANDLER(OnClickLevelup) {
        if (!KxUi::Try(LevelUpAltar(_altarKey))) return;
        Celebrate({.Sparks = &_btnLevelUp->GetGameObject(),
                   .Flash = &GetGameObject(),
                   .Sound = "eqOver1"});
        GetGameObject().GetComponentInParent<AltarLayout>()->OnLevelUp(Index());
    }

    std::string _altarKey;
};
COMPONENT(CellAltarOfDeity);

static bool IsAltarOpen() { return !Utils::IsContentLock(eButtonUnlockType::btn_equipment_altar); }

static bool IsTimeForCandles() {
    return IsAltarOpen() && GemSavings::AreForSummon(eSummonType::altar);
}

static void SummonCandles() {
    Finger::Tap("_btnAltar");
    Finger::Tap("tabSummon");
    Finger::TryTap("btnSummon2");
}

static const bool hasCandleErrand = Errands::Add({.Name = "candles",
                                                  .Kind = eErrand::Spend,
                                                  .Screen = ePopup::PopupEquipment,
                                                  .IsDue = &IsTimeForCandles,
                                                  .Do = &SummonCandles});

static bool CanRaiseAnAltar() {
    return IsAltarOpen() &&
           std::ranges::any_of(KxSpecData::GetAltarKeyList(eAltarOfDeity::Equipment),
                               [](auto& key) { return LevelUpAltar(key).IsAllowed(); });
}

static const bool hasAltarErrand = Errands::Add({.Name = "altar",
                                                 .Kind = eErrand::Spend,
                                                 .Screen = ePopup::PopupEquipment,
                                                 .IsDue = &CanRaiseAnAltar,
                                                 .Do = [] {
                                                     Finger::Tap("_btnAltar");
                                                     Finger::Tap("tabAltars");
                                                     Finger::TapAll("btnRaiseAltar");
                                                 }});

static void ShowAltarsOfAllSorts() {
    const auto raiseTo = [](std::string_view key, int level) {
        KxUserData::AltarLevelUp(key, level - KxUserData::GetAltarLevel(key));
    };
    raiseTo("dagger_altar", KxSpecData::GetAltarMaxLevel("dagger_altar"));
    raiseTo("bow_altar", KxSpecData::GetAltarMaxLevel("bow_altar") - 1);
    KxUserData::AddEquipment(61, 1);
    Showcase::Give("altar_eqMat_bow", 9999);
    Showcase::Ready();
    Showcase::Open(ePopup::PopupAltarOfDeity);
}

static const bool areAltarsShown =
    Showcase::Add("PopupAltarOfDeity/new") &&
    Showcase::Add("PopupAltarOfDeity/day365", {.Day = 365}, &ShowAltarsOfAllSorts) &&
    Showcase::Add("PopupAltarOfDeity/summon", {.Day = 120},
                  [] {
                      Showcase::Open(ePopup::PopupAltarOfDeity);
                      Finger::Tap("tabSummon");
                  }) &&
    Showcase::Add("PopupAltarLevelInfo", {.Day = 365},
                  [] { KxUi::Open<PopupAltarLevelInfo>("armor_altar"); });

}  // namespace game
