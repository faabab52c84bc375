/*
 * Runs the page of a game in which leaves are turned over. The start button leads into open mode,
 * where the closed leaves shake and one can be picked; OnClickCard then runs the move through
 * Begin, flips the leaf and lets PlayTurn play the result up to Finish. Moves change the record
 * before anything is shown, so the page keeps no board of its own: Board() is built afresh at each
 * use, and ShowAtRest redraws everything from it.
 */
#include "events/games/CellEventGame.h"
#include "events/leaves/CellMapleCard.h"
#include "events/leaves/PopupMapleReward.h"
#include "shell/widgets/TooltipPanel.h"

namespace game {

class EventGameMaple : public EventGamePage {
public:
    DESCRIBE(EventGameMaple, EventGamePage);

private:
    static constexpr double GaugeSeconds = 0.4, TierSeconds = 0.6, RingSeconds = 0.9;
    static constexpr double PrizeSeconds = 2;

    FIELD(std::vector<Ref<CellEventGame>>, _rewardList);
    FIELD(std::vector<Ref<GameObject>>, _goFound);
    FIELD(Ref<LeafBonusBar>, _bonusBar);
    // Indexed by place, while _rewardList and _goFound go by card; CardAt leads from a place to
    // its card.
    FIELD(std::vector<Ref<CellMapleCard>>, _leaves);
    FIELD(std::vector<Ref<Text>>, _txtBoomCnt);
    // Indexed by row, like _txtBoomCnt.
    FIELD(std::vector<Ref<GameObject>>, _goRung);
    FIELD(Ref<Text>, _txtDrawInfo);
    FIELD(Ref<Rect>, _tooltip);
    FIELD(Ref<PriceButton>, _btnStart);
    FIELD(Ref<Button>, _btnFinish);
    FIELD(Ref<GameObject>, _goBtnCancel);
    FIELD(Ref<PopupMapleReward>, _mapleRewardPopup);

    LeafBoard Board() const { return LeafBoard(OwnEvent()); }

    void OnCreate() override {
        EventGamePage::OnCreate();
        for (int place = 0; place < LeafBoard::CardCount; ++place) {
            _leaves[place]->GetGameObject().Name = "leaf_" + ToText(place);
            // The place is captured by value, so each leaf reports its own after the loop has
            // ended.
            _leaves[place]->OnTap = [this, place] { OnClickCard(place); };
        }
        for (int card = 0; card < LeafBoard::RewardCount; ++card) {
            // A card without a row in the table leaves its cell as the template has it.
            if (const EventDrawSpecData* row = Board().RowOf(card)) _rewardList[card]->Init(*row);
        }
    }

    void OnEnable() override {
        // Must precede the base OnEnable, whose ShowAtRest already draws the leaves.
        DealLeaves(OwnEvent()).Run();
        KxEventHandler::CallEventDrawCurrencyRefresh.Add(this, &EventGameMaple::RefreshPrices,
                                                         eSpan::Enabled);
        EventGamePage::OnEnable();
    }

    void ShowAtRest() override {
        const LeafBoard board = Board();
        for (int place = 0; place < LeafBoard::CardCount; ++place)
            _leaves[place]->Show(board, place);
        for (int row = 0; row < LeafBoard::Rows; ++row) {
            // Tells whether the row hides a clock even while its leaves are closed; _goRung below
            // waits until the clock is open.
            _txtBoomCnt[row]->Value = board.HasClock(row) ? "<color=#FFCB1E>1</color>" : "0";
            _goRung[row]->SetActive(board.HasOpenClock(row));
        }
        RefreshTopUI();
        // Changes the look alone: a tap still reaches OnClickReset, which can tell the player why
        // the move is refused.
        _btnFinish->LooksEnabled = TakeLeaves(OwnEvent()).IsAllowed();
        SetOpenMode(false);
        // Read from the board each time, so the panel also returns when the page is left and
        // opened again.
        ShowPanel(board.IsBlown() || board.IsCleared());
    }

    void RefreshTopUI() {
        const std::vector<int> open = Board().OpenCards();
        for (int card = 0; card < LeafBoard::RewardCount; ++card) {
            _goFound[card]->SetActive(Holds(open, card));
            _rewardList[card]->SetSelected(Holds(open, card));
        }
        _bonusBar->Show(Board(), GaugeSeconds);
    }

    void SetOpenMode(bool isOn) {
        _isCanCardOpen = isOn;
        _txtDrawInfo->Key = isOn ? "maple_choose" : "maple_rules";
        _goBtnCancel->SetActive(isOn);
        _btnStart->GetGameObject().SetActive(!isOn && !Board().IsBlown());
        RefreshPrices();
        // With false this calls Rest on all leaves, which ends any motion they are in, not just
        // the shaking.
        for (const Ref<CellMapleCard>& leaf : _leaves) leaf->ShowShakeTween(isOn);
    }

    void RefreshPrices() {
        _btnStart->Show(TurnLeaf(OwnEvent(), TurnLeaf::Any));
        _mapleRewardPopup->RefreshPrice(OwnEvent());
    }

    void ShowPanel(bool isShown) {
        if (isShown) return _mapleRewardPopup->ShowPopup(OwnEvent());
        _mapleRewardPopup->GetGameObject().SetActive(false);
    }

    // False if the move would be refused, which the player is told.
    bool MayOffer(const PlayerAction& move) const {
        if (IsPlaying()) return false;
        if (const std::string why = move.RefusalText(); !why.empty()) KxUi::ShowAlert(why);
        // A refusal can be without a text, so the answer does not depend on whether an alert was
        // shown.
        return move.IsAllowed();
    }

    HANDLER(OnClickStart) {
        // In open mode the same handler cancels. Nothing has been paid by then, because MayOffer
        // asks about the move without running it.
        if (_isCanCardOpen) return SetOpenMode(false);
        if (MayOffer(TurnLeaf(OwnEvent(), TurnLeaf::Any))) SetOpenMode(true);
    }

    void OnClickCard(int place) {
        if (!_isCanCardOpen) {
            Sound::Play("click");
            return KxUi::ShowAlert(ToLocalizedString("maple_card_touch_desc1"));
        }
        if (IsPlaying()) return;
        // Has to be read before Begin, which changes the board at once. If the next tier needs 3
        // rewards and 2 were open, the turn that opens the third gives 3 >= 3 and counts as a new
        // tier.
        const LeafBonus before = Board().Bonus();
        TurnLeaf turn(OwnEvent(), place);
        // A refused turn leaves open mode on, so the player can pick another leaf.
        if (!Begin(turn)) return Sound::Play("click");
        // Must come before OpenCard: it puts every leaf to rest and would kill the flip.
        SetOpenMode(false);
        _leaves[place]->OpenCard();
        PlayTurn(place, Board().OpenRewards() >= before.NextCount);
    }

    void PlayTurn(int place, bool isNewTier) {
        constexpr double FlipSeconds = CellMapleCard::FoldSeconds + CellMapleCard::UnfoldSeconds;
        const int card = Board().CardAt(place);
        // Captures the card by value because the timeline may call this after PlayTurn has
        // returned.
        const auto mark = [this, card] {
            RefreshTopUI();
            Celebrate({.Pop = &_rewardList[card]->GetGameObject(), .Sound = ""});
        };
        Tween& steps = Timeline();
        if (card == LeafBoard::Clock) {
            // The leaf is flipped for 0.485 seconds and then rattles for 0.9, so Finish comes
            // after 1.385.
            steps.Wait(FlipSeconds)
                .Call([this, place] {
                    Sound::Play("boom");
                    _leaves[place]->Rattle(RingSeconds);
                })
                .Wait(RingSeconds);
        } else if (isNewTier) {
            Sound::Play("useCurrency");
            _bonusBar->Fill(1, TierSeconds);
            // The bar fills to the top in 0.6 seconds, longer than the flip. Then it drops to 0 at
            // once, and the refresh in mark lets it grow to its place in the new tier; on a
            // cleared board there is no such drop.
            steps.Wait(TierSeconds).Call([this, mark] {
                if (!Board().IsCleared()) _bonusBar->Fill(0, 0);
                _bonusBar->Cheer();
                mark();
            });
        } else {
            Sound::Play("useCurrency");
            mark();
            // The wait lets the flip end, since the redraw in Finish puts all leaves to rest.
            steps.Wait(FlipSeconds);
        }
        steps.Call([this] { Finish(); });
    }

    HANDLER(OnClickReset) {
        if (_isCanCardOpen) SetOpenMode(false);
        // This just opens the panel; the leaves are taken in OnClickEndReward.
        if (MayOffer(TakeLeaves(OwnEvent()))) ShowPanel(true);
    }

    HANDLER(OnclickTooltip) {
        constexpr float Width = 550;
        const std::string topic = Format("event_game_tooltip_{0}", OwnEvent().rNo);
        KxUi::ShowTooltip(*_tooltip, Width, topic + "_title", topic + "_desc");
    }

    HANDLER(OnClickClosePanel) {
        // On a cleared board the panel cannot be closed this way; after a clock it can.
        if (!Board().IsCleared()) ShowPanel(false);
    }

    HANDLER(OnClickContinue) {
        ContinueLeaves move(OwnEvent());
        if (!Begin(move)) return;
        Sound::Play("heal");
        // There is no animation to wait for, so the move ends in the same call, and ShowAtRest
        // decides from the board whether the panel stays.
        Finish();
    }

    HANDLER(OnClickEndReward) {
        TakeLeaves move(OwnEvent());
        if (!Begin(move)) return;
        // Takes the rewards out to show them for 2 seconds; Finish then finds none left and shows
        // nothing more.
        ShowRewardsNow(PrizeSeconds);
        Finish();
        for (int place = 0; place < LeafBoard::CardCount; ++place)
            _leaves[place]->FallIn(place * 0.03);
    }

    // True while a leaf may be picked; SetOpenMode alone changes it, so that texts, buttons and
    // shaking stay in step with it.
    bool _isCanCardOpen = false;
};
COMPONENT(EventGameMaple);

}  // namespace game
