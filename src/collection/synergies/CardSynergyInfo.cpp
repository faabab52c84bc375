/*
 * Turns synergy counts and table rows into what the player reads: the worn sets in order of size,
 * the text of a tier's effect, and a panel with the tiers of one synergy. The panel pairs each
 * tier's row with the count that Init was given, and the list cells compare the two to choose
 * their look. The numbers in a tier's text depend on the player's current stats, so they are
 * worked out when a cell is shown.
 */
#include "collection/synergies/CardSynergyInfo.h"

#include "playerdata/collection/CardUserData.h"
#include "shell/cells/CellCard.h"
#include "stats/HeroView.h"
#include "tables/collection/CardTables.h"

namespace game {

COMPONENT(CardSynergyInfo);

std::vector<SynergySet> GetWornSynergies() {
    std::vector<SynergySet> sets;
    for (const auto& [type, set] : CountSynergies(KxUserData::Mine())) sets.push_back(set);
    // The sort is stable, so sets of equal count keep the order in which CountSynergies yields
    // them.
    std::ranges::stable_sort(sets, std::greater(), &SynergySet::_cnt);
    return sets;
}

std::string GetSynergyText(const CardSynergySpecData& tier) {
    const double masterPer = KxSpecData::GetCardMasterInfo(KxUserData::Mine().Data()).Value;
    double raised = RaiseSynergy(tier.value_0, masterPer, HeroView::GetStats());
    // Skill levels are whole numbers. The cut comes before the bonus is taken, so a base of 2
    // raised to 2.7 counts as 2, the bonus is 0 and no breakdown is added.
    if (CardStats::GivesSkillLevels(tier.synergy_type, tier.synergy_cnt))
        raised = std::trunc(raised);
    const double bonus = raised - tier.value_0;
    const Utils::EffectText text = Utils::GetAddPlusEffectValueToString(tier.value_0, bonus, true);
    return ToLocalizedStringFormat("card_synergy_" + ToText(tier.rNo), text.Total) +
           (bonus > 0 ? text.Breakdown : "");
}

namespace {

struct SynergyTier {
    const CardSynergySpecData* Row;
    int Worn;
};

class CellSynergyStat : public ListCell<SynergyTier> {
public:
    DESCRIBE(CellSynergyStat);

    void Show(const SynergyTier& tier) override {
        const bool isReached = tier.Worn >= tier.Row->synergy_cnt;
        _txtCnt->Value = ToLocalizedStringFormat("n_count", tier.Row->synergy_cnt);
        _txtDesc->Value = GetSynergyText(*tier.Row);
        _imgCnt->Skin = isReached ? "tab-on" : "slot";
        // A count of 0 stands for no count given and leaves the tier at full strength. With 2
        // worn, a tier that needs 3 is dimmed.
        _shade->Alpha = isReached || tier.Worn == 0 ? 1 : 0.5F;
    }

private:
    FIELD(Ref<Group>, _shade);
    FIELD(Ref<Image>, _imgCnt);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtDesc);
};
COMPONENT(CellSynergyStat);

class CellEquipSynergy : public ListCell<SynergySet> {
public:
    DESCRIBE(CellEquipSynergy);

    void Show(const SynergySet& set) override {
        _cellSynergy->Init(set._synergyType);
        _imgRow->Skin = set._cnt > 1 ? "row-ready" : "row-done";
        _txtCnt->Value = Format("<color={0}>{1}</color>/{2}", set._cnt > 1 ? "green" : "grey",
                                set._cnt, KxSpecData::GetCardSynergyMaxCnt(set._synergyType));
    }

private:
    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<CellSynergy>, _cellSynergy);
    FIELD(Ref<Text>, _txtCnt);
};
COMPONENT(CellEquipSynergy);

}  // namespace

void CardSynergyInfo::Init(int synergyType, int count) {
    std::vector<SynergyTier> tiers;
    for (const CardSynergySpecData* row : KxSpecData::GetCardSynergysType(synergyType)) {
        tiers.push_back({row, count});
    }
    GetGameObject().SetActive(true);
    _cellSynergy->Init(synergyType);
    _cells->Show(std::move(tiers));
}

void CardSynergyInfo::OnDisable() {
    // Hide turns off the box's own object, so after being disabled it shows again only once Init
    // turns it on.
    if (_isBox) Hide();
}

}  // namespace game
