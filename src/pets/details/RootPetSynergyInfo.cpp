/*
 * Lists the synergy effects of one element for a chosen grade and dims those that the present team
 * doesn't reach. Init sets the element and picks a tab, OnclickTab fetches the rows of that grade,
 * and each cell compares its own row with the team.
 */
#include "pets/details/RootPetSynergyInfo.h"

#include "core/text/Names.h"
#include "stats/HeroView.h"
#include "stats/Stat.h"

namespace game {

COMPONENT(RootPetSynergyInfo);

class CellPetSynergyStat : public ListCell<const PetSynergySpecData*> {
public:
    DESCRIBE(CellPetSynergyStat);

    void Show(const PetSynergySpecData* const& row) override {
        constexpr float Unmet = 0.5F;
        const PetSynergyData team = MyPets().GetSynergyData(row->elemental);
        // The grade must match exactly. A team of four at grade a lights the rows of grade a that
        // need two or four, while six stays dim, and so do the rows of other grades.
        const bool isMet =
            team.Count > 0 && team.Count >= row->need_cnt && team.Grade == row->grade;
        _imgElemental->Sprite = KxRes::GetElementalSprite(row->elemental);
        _txtCnt->Value = ToLocalizedStringFormat("n_count", row->need_cnt);
        _txtDesc->Value = row->synergy_type == ePetSynergy::stat ? EffectOf(*row) : "";
        GetGameObject().GetOrAddComponent<Group>().Alpha = isMet ? 1 : Unmet;
    }

private:
    FIELD(Ref<Image>, _imgElemental);
    FIELD(Ref<Text>, _txtCnt);
    FIELD(Ref<Text>, _txtDesc);

    static std::string EffectOf(const PetSynergySpecData& row) {
        // The stat raises the bonus in percent: a total bonus of 20 with 50 in the stat gives 20 *
        // 1.5 = 30.
        const double add =
            MyPets().GetTotalBonus() * (1 + HeroView::GetStats().add_pet_effect_per / 100);
        if (add <= 0) return ToLocalizedStringFormat(row.synergy_sub_type, row.synergy_value1);
        const Utils::EffectText effect =
            Utils::GetAddPerEffectValueToThousandCommaString(row.synergy_value1, add, true, 0);
        return ToLocalizedStringFormat(row.synergy_sub_type, effect.Total) + effect.Breakdown;
    }
};
COMPONENT(CellPetSynergyStat);

void RootPetSynergyInfo::Init(eElemental element, eGrade grade) {
    _elemental = element;
    _imgElemental->Sprite = KxRes::GetElementalSprite(element);
    _txtElemental->Value = Utils::GetElementalName(element);
    ShowPage();
    // Tab numbers are grade values, which OnclickTab casts back, and a grade above sss falls on
    // the sss tab. The element is already set by now, as OnclickTab needs it to find the rows.
    _tab->Select(static_cast<int>(std::min(grade, eGrade::sss)));
}

void RootPetSynergyInfo::OnclickTab(int grade) {
    const auto& rows = KxSpecData::GetPetSynergy(_elemental, static_cast<eGrade>(grade));
    _synergyStats->Show(std::vector<const PetSynergySpecData*>(rows.begin(), rows.end()));
}

}  // namespace game
