#pragma once

#include "collection/cards/CardActions.h"
#include "core/ChanceAction.h"
#include "growth/dice/DiceSource.h"

namespace game {

// By how much a costume multiplies the options of all cards; at least 1.
double GetCardOptionFactor();

// The red dot of a card's way to transcending. Below it lie "/btn_transcend" and "/btn_reroll".
std::string UpgradeDotOf(const CardUserData& card);

class TranscendCard : public ChanceAction {
public:
    explicit TranscendCard(CardUserData& card) : _card(card) {}

    bool IsAtTop() const { return _card.GetTranscendInfo().NeedMat == 0; }

    std::string_view Obstacle() const override;
    std::vector<Price> Prices() const override;
    std::string_view LackKey() const override { return "card_transcend_need_mat"; }
    double Percent() const override { return _card.GetTranscendInfo().SuccessPer; }
    Words Wording() const override;

private:
    void OnSuccess() override;

    CardUserData& _card;
};

// Turns the spare copies of all cards of the top star into dust. The cards themselves stay.
class ReleaseCards : public PlayerAction {
public:
    ReleaseCards();

    static double DustPerCopy();
    const std::vector<CardUserData*>& Cards() const { return _cards; }
    double Dust() const { return _dust; }

    std::string_view Obstacle() const override { return _dust > 0 ? "" : "all_release_desc1"; }
    std::vector<Price> Prices() const override { return _copies; }

private:
    void Do() override { KxUserData::AddCardUpgradeMat(_dust); }

    std::vector<CardUserData*> _cards;
    std::vector<Price> _copies;
    double _dust = 0;
};

// The options of a transcended card, one for each of its stats.
class CardDice : public DiceSource {
public:
    explicit CardDice(CardUserData& card);

    std::vector<DiceLine> Lines() const override;
    void SetLock(int line, bool isLocked) override;
    int LockCount() const override { return _card.GetLockUpgradeInfoCnt(); }
    bool HasFreeLine() const override;

    std::vector<Price> Prices(int locks) const override;
    std::string_view Obstacle() const override;
    std::string_view LackKey() const override { return "card_upgrade_need_mat"; }

    std::string StopText(int index) const override;
    bool StopsAt(int line) const override;
    double SecondsAfter(int step) const override { return step == 0 ? 0.5 : 0.03; }
    int RollsInStep(int step) const override;

private:
    std::vector<int> Roll() override;
    bool IsFree(int line) const;

    CardUserData& _card;
    std::array<CardUpgradeResult, CardUserData::LineCount> _lastRoll;
};

}  // namespace game
