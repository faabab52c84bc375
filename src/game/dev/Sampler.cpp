// Every shared kind on three pages, to be looked at and checked.

#include "core/clock/KxTimer.h"
#include "core/rewards/Rewards.h"
#include "game/dev/Showcase.h"
#include "shell/Screen.h"

namespace game {

namespace {

// A claim whose state, count and target are handed in, so each look can be shown without any
// progress in the player's record.
class SampleClaim final : public Claim {
public:
    SampleClaim(eClaim state, double count, double target)
        : _state(state), _count(count), _target(target) {}

    eClaim State() const override { return _state; }
    std::vector<RewardData> Offer() const override {
        // The offer grows with the target: a target of 10 offers 500 gems. The result is used
        // without a check, so the kind has to be one that is known.
        return {*Utils::ReplaceRewardData("gem", _target * 50)};
    }
    Steps Progress() const override { return {_count, _target}; }

private:
    void Take() override { _state = eClaim::Taken; }

    eClaim _state;
    double _count;
    double _target;
};

std::shared_ptr<Claim> Sample(eClaim state, double count, double target) {
    return std::make_shared<SampleClaim>(state, count, target);
}

std::function<void()> SamplerPage(int page) {
    // The page is captured by value because the function runs long after this call has returned.
    // All three states build the same template and differ only in the tab selected.
    return [page] {
        GameObject& sampler = Templates::Create("Sampler");
        sampler.GetComponent<Canvas>()->Order = 30;
        sampler.GetComponentInChildren<CommonTab>()->Select(page);
    };
}

const bool isSamplerShown = Showcase::Add("Sampler/controls", SamplerPage(0)) &&
                            Showcase::Add("Sampler/claims", SamplerPage(1)) &&
                            Showcase::Add("Sampler/shelves", SamplerPage(2));

}  // namespace

// OnStart fills the widgets of every page at once, whichever tab is selected, so changing tabs
// needs no further loading. The handlers answer the sample controls, and two of them also set the
// first look.
class Sampler : public Popup {
public:
    DESCRIBE(Sampler, Popup);

private:
    FIELD(Ref<PlayerBadge>, _badge);
    FIELD(Ref<StatLine>, _stat);
    FIELD(Ref<ItemList>, _stats);
    FIELD(Ref<StatLine>, _change);
    FIELD(Ref<ProgressBar>, _progress);
    FIELD(Ref<Countdown>, _countdown);
    FIELD(Ref<PriceButton>, _btnPrice);
    FIELD(Ref<PriceButton>, _btnDear);
    FIELD(Ref<PresetStrip>, _presets);
    FIELD(std::vector<Ref<ItemList>>, _rewards);
    FIELD(Ref<ItemList>, _nothing);
    FIELD(Ref<Milestones>, _milestones);
    FIELD(Ref<ItemList>, _claims);
    FIELD(Ref<ItemList>, _days);
    HANDLER(OnSample) { KxUi::ShowAlert(ToLocalizedString("to_be_later")); }
    HANDLER(OnPreset, int index) { _presets->Show(index); }
    // Checked shows a full bar, 10 of 10, and unchecked one at 3 of 10.
    HANDLER(OnCheck, bool isOn) { _progress->Show(isOn ? 10 : 3, 10); }

    void OnStart() override {
        ShowControls();
        ShowClaims();
    }

    void ShowControls() {
        _badge->Show({"<b>Marigold", 304, 0, 1, "marks/frame_master"});
        _stat->Show(StatText::Of("attack_damage", 1.28e6));
        _stats->Show(std::vector{StatText::Of("critical_rate", 24), StatText::Of("hp_per", 6)});
        _change->Show(StatText::Of("attack_damage_per", 120, 135));
        // The handlers are called directly, so the first picture is the same as after a tap: the
        // bar at 3 of 10 and the preset with index 1.
        OnCheck(false);
        OnPreset(1);
        // 27 hours is more than a day, so the countdown starts with a whole day and three hours
        // left.
        _countdown->Until(KxTimer::GetTime() + std::chrono::hours(27));
        _btnPrice->Show(Price{eItemType::gold, 0.5});
        // The two prices lie at the ends of the range: one below 1, the other just under 1e15,
        // which needs the widest text.
        _btnDear->Show(Price{eItemType::eqOverStone, 999.99e12});
        // An empty list on purpose, to show what an ItemList looks like with nothing in it.
        _nothing->Show(std::vector<ClaimItem>());
        std::vector<RewardData> rewards;
        for (const char* kind : {"gem", "gold", "eqStone", "skill_a_random"}) {
            rewards.push_back(*Utils::ReplaceRewardData(kind, 1500));
        }
        for (const Ref<ItemList>& row : _rewards) row->Show(rewards);
    }

    void ShowClaims() {
        using enum eClaim;
        // The count is 7 for all three, and the states are chosen to agree with the targets: 3 and
        // 6 are reached, 9 is not.
        _milestones->Show({Sample(Taken, 7, 3), Sample(Ready, 7, 6), Sample(Locked, 7, 9)});
        std::vector<ClaimItem> tasks;
        std::vector<ClaimItem> days;
        for (const eClaim state : {Ready, Advert, Locked, Taken}) {
            // Only the locked claim is unfinished, with 4 of 10. The others stand at 10 of 10.
            const auto claim = Sample(state, state == Locked ? 4 : 10, 10);
            tasks.push_back({claim, ToLocalizedStringFormat("quest_condi_1", 10)});
            days.push_back({claim, ToLocalizedStringFormat("attendance_check_day_count", 3)});
        }
        // Index 2 is the locked claim, by the order of the loop above. Four more of it make eight
        // rows. The copy is made before the insertion, so it does not depend on an element that
        // moves when the vector grows.
        tasks.insert(tasks.end(), 4, ClaimItem(tasks[2]));
        _claims->Show(tasks);
        _days->Show(days);
    }
};
COMPONENT(Sampler);

}  // namespace game
