#pragma once

#include <functional>
#include <string>

#include "engine/object/Event.h"
#include "services/Service.h"

namespace game {

// Adverts that earn a reward when they are watched to their end.
class RewardedAds : public Service<RewardedAds> {
public:
    static std::unique_ptr<RewardedAds> MakeStandIn();

    virtual void Initialize(const std::string& key, const std::string& userId) = 0;
    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit) = 0;

    engine::Event<> Initialized;
    engine::Event<> Loaded;
    engine::Event<> LoadFailed;
    engine::Event<> Displayed;
    engine::Event<> Clicked;
    engine::Event<> RevenuePaid;
    engine::Event<> Hidden;
    engine::Event<> DisplayFailed;
    engine::Event<> Rewarded;  // before or after `Hidden`
};

// Counts down in real time in place of an advert. A screen that shows it follows `Displayed`,
// `SecondsLeft` and `Hidden`.
class CountdownAds : public RewardedAds {
public:
    static constexpr double LoadSeconds = 0.5;
    static constexpr double ShowSeconds = 5;

    static CountdownAds* InUse();  // null when another service is

    void Initialize(const std::string& key, const std::string& userId) override;
    void Load(const std::string& unit) override;
    bool IsReady(const std::string& unit) const override;
    void Show(const std::string& unit) override;

    bool IsShowing() const { return _isShowing; }
    double SecondsLeft() const;
    void CloseEarly();  // without the reward

    bool DoLoadsFail = false;  // a developer's switch

private:
    void After(double seconds, std::function<void()> call);
    void Finish(bool isRewarded);

    bool _isLoading = false;
    bool _isReady = false;
    bool _isShowing = false;
    int _showing = 0;  // counts them, so that the end of an earlier one leaves this one alone
    double _end = 0;
    std::shared_ptr<bool> _life = std::make_shared<bool>();  // what waits watches it
};

}  // namespace game
