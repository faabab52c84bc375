#pragma once

#include "core/PlayerAction.h"

namespace game {

enum class eElemental : int;
struct AdventurePetData;
struct PetAdventureSpecData;

using Parties = std::vector<AdventurePetData*>;

AdventurePetData PartyOf(const PetAdventureSpecData& row);  // a copy; the record gets no entry
AdventurePetData& MakePartyOf(const PetAdventureSpecData& row);
Parties PartiesOf(eElemental element);
std::string AdventureNotiPath(const PetAdventureSpecData& row);

// Sends off those that are ready.
class StartAdventures : public PlayerAction {
public:
    explicit StartAdventures(Parties parties, std::string_view nothingKey)
        : _parties(std::move(parties)), _nothingKey(nothingKey) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;

    Parties _parties;
    std::string_view _nothingKey;
};

// Welcomes those that are back. Their pets stay in the party, which is then ready again.
class ReceiveAdventureRewards : public PlayerAction {
public:
    explicit ReceiveAdventureRewards(Parties parties) : _parties(std::move(parties)) {}

    std::string_view Obstacle() const override;

private:
    void Do() override;
    eSave Saving() const override { return eSave::Upload; }

    Parties _parties;
};

// Shortens an adventure by a ticket, or with the kind `none` by an advert that has been watched.
// Either may come late, and is kept if the party is no longer on its way.
class BoostAdventure : public PlayerAction {
public:
    BoostAdventure(const AdventurePetData& party, eItemType ticket);

    eItemType Ticket() const { return _ticket; }
    bool IsAds() const { return _ticket == eItemType::none; }
    AdventurePetData& Party() const;
    int Minutes() const;
    bool Overshoots() const;

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "have_not_boost_ticket"; }

private:
    void Do() override;

    eElemental _element;  // an advert may outlast the record that is loaded
    int _difficulty;
    eItemType _ticket;
};

}  // namespace game
