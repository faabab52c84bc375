/*
 * Decides whether a reward may be taken and hands it out, singly or many in one go. A claim's
 * state comes from its subclass, and a watched advert opens the way for a single run.
 */
#include "core/Claim.h"

#include "core/rewards/Grants.h"
#include "shell/KxNoti.h"

namespace game {

std::string_view Claim::Obstacle() const {
    const eClaim state = State();
    if (state == eClaim::Locked) return LockedKey();
    if (state == eClaim::Taken) return TakenKey();
    return state == eClaim::Ready || _isAdvertWatched ? "" : Silent;
}

void Claim::RefreshDot() const { KxNoti::Set(DotPath(), State() == eClaim::Ready); }

Token Claim::PayWithAdvert() {
    _isAdvertWatched = true;
    // The token refers to this claim, so the claim must outlive it.
    return Token([this] { _isAdvertWatched = false; });
}

void Claim::Do() {
    _isAdvertWatched = false;
    // Read before Take, which changes the record that the offer may depend on.
    const std::vector<RewardData> offer = Offer();
    Take();
    Give(offer);
    RefreshDot();
}

std::string_view ClaimAll::Obstacle() const {
    const auto isAllowed = [](const auto& claim) { return claim->IsAllowed(); };
    return std::ranges::any_of(_claims, isAllowed) ? "" : NothingKey;
}

std::string ClaimAll::LogTag() const {
    return _logTag.empty() && !_claims.empty() ? _claims.front()->LogTag() : _logTag;
}

void ClaimAll::Do() {
    constexpr int MostRounds = 10'000;  // of one claim; the rest waits for the next tap
    std::vector<RewardData> offers;
    for (const std::shared_ptr<Claim>& claim : _claims) {
        // Asked anew each round, so a claim that stays ready is taken repeatedly, up to the limit.
        for (int round = 0; round < MostRounds && claim->IsAllowed(); ++round) {
            // Claim's own Do is bypassed to merge the rewards into one grant, so each round has to
            // pay its price here.
            Wallet::Pay(claim->Prices(), LogTag());
            std::ranges::move(claim->Offer(), std::back_inserter(offers));
            claim->Take();
        }
    }
    Give(MergeRewards(offers));
    for (const std::shared_ptr<Claim>& claim : _claims) claim->RefreshDot();
}

}  // namespace game
