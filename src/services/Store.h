#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "engine/time/Pending.h"
#include "services/Service.h"

namespace game {

// Takes real money. Every product can be bought again and again.
class Store : public Service<Store> {
public:
    struct Product {
        std::string Id;
        float Dollars = 0;  // for a store that has no prices of its own
    };
    struct Listing {
        std::string Id;
        std::string Price;     // as the player reads it
        std::string Currency;  // ISO 4217
    };
    struct Receipt {
        std::string Id;
        std::string Note;  // as it was given to `Buy`
    };
    using Listings = std::optional<std::vector<Listing>>;  // none where there is no store

    static std::unique_ptr<Store> MakeStandIn();

    virtual engine::Pending<Listings> Connect(std::vector<Product> catalogue) = 0;

    // One at a time, with exactly one answer: whether it was paid. The note must be kept before
    // money is taken, on the device if the store has no place for it.
    virtual engine::Pending<bool> Buy(const std::string& productId, const std::string& note) = 0;

    // What is paid stays here, through any end of the process, until it is confirmed.
    virtual std::vector<Receipt> OpenReceipts() const = 0;
    virtual void Confirm(const std::string& receiptId) = 0;
};

// The store of a developer's build: it asks, and takes no money. It names no currency, so that it
// decides nobody's country. In any other build it has no connection.
class TrialStore : public Store {
public:
    static TrialStore* InUse();  // null when another store is
    static bool IsAsking() { return InUse() && InUse()->_question; }

    engine::Pending<Listings> Connect(std::vector<Product> catalogue) override;
    engine::Pending<bool> Buy(const std::string& productId, const std::string& note) override;
    std::vector<Receipt> OpenReceipts() const override;
    void Confirm(const std::string& receiptId) override;

    engine::Event<Listing> Asked;  // a screen shows it, and calls `Answer`
    void Answer(bool isYes);

private:
    struct Question {
        std::string Note;
        engine::Pending<bool> Outcome{};
    };

    std::vector<Listing> _listings;
    std::optional<Question> _question;
};

}  // namespace game
