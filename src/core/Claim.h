#pragma once

#include <memory>

#include "core/PlayerAction.h"
#include "engine/base/Token.h"

namespace game {

enum class eClaim { Locked, Ready, Advert, Taken };

// A reward that waits to be taken: a quest, a step of a pass, a day of attendance. It reads the
// record at every question, so one that a cell keeps never goes stale.
class Claim : public PlayerAction {
public:
    struct Steps {
        double Count = 0;
        double Target = 0;  // 0 for a claim that has no bar
    };

    virtual eClaim State() const = 0;
    virtual std::vector<RewardData> Offer() const = 0;  // what taking it gives
    virtual Steps Progress() const { return {}; }
    virtual std::string DotPath() const { return ""; }
    virtual std::string AdvertName() const { return LogTag(); }          // in the log of adverts
    virtual double ShownSeconds() const { return KxUi::RewardSeconds; }  // its rewards, once taken

    // What a tap is told in these two states.
    virtual std::string_view LockedKey() const { return Silent; }
    virtual std::string_view TakenKey() const { return Silent; }

    std::string_view Obstacle() const override;
    void RefreshDot() const;  // lit while it is ready

    // Lets the next run take a claim that waits for an advert, if it comes while the token lasts.
    [[nodiscard]] Token PayWithAdvert();

protected:
    std::string LogTag() const override { return ""; }

private:
    friend class ClaimAll;

    // Notes in the record that it is taken. `State` still answers as it did before.
    virtual void Take() = 0;
    void Do() final;

    bool _isAdvertWatched = false;
};

using Claims = std::vector<std::shared_ptr<Claim>>;

// Takes all that are ready, in their order and each for as long as it stays so, with one grant and
// one save. It watches no adverts.
class ClaimAll : public PlayerAction {
public:
    explicit ClaimAll(Claims claims, std::string logTag = "", eSave saving = eSave::Local)
        : _claims(std::move(claims)), _logTag(std::move(logTag)), _saving(saving) {}

    std::string_view Obstacle() const override;

    std::string_view NothingKey = Silent;  // what a tap is told when none is ready

private:
    void Do() override;
    std::string LogTag() const override;
    eSave Saving() const override { return _saving; }

    Claims _claims;
    std::string _logTag;  // without one, that of the first claim
    eSave _saving;
};

}  // namespace game
