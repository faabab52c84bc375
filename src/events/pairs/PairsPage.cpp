/*
 * Runs the page of a pairs game and the notification for its hints. A tap goes through PickCard,
 * which lets the move change the record first and then starts PlayPick to act out the stored
 * outcome. While that runs the cards lag behind the record, so the routine chooses when to call
 * RefreshUI. ShowAtRest is the other way to draw: it sets all cards from the record at once, after
 * a deal or a hint.
 */
#include "engine/ui/input/Touches.h"
#include "events/games/EventGame.h"
#include "events/pairs/PairsCard.h"
#include "events/pairs/PairsRules.h"
#include "shell/ads/KxAds.h"

namespace game {

class EventFindingSamePictureLayout : public EventGamePage {
public:
    DESCRIBE(EventFindingSamePictureLayout, EventGamePage);

private:
    using Card = EventFindingSamePictureBlock;
    using eLook = Card::eLook;

    static constexpr int Columns = 4;
    static constexpr double MissSeconds = 1;
    static constexpr double PairSeconds = 2;
    static constexpr double ClearSeconds = 1.5;
    static constexpr double PrizeSeconds = 2;

    FIELD(Ref<GameObject>, _goCards);
    FIELD(std::vector<Ref<CellReward>>, _rewards);
    FIELD(std::vector<Ref<GameObject>>, _goRewardLocks);
    FIELD(Ref<CheckBox>, _skipFx);
    FIELD(Ref<PriceButton>, _btnInsertCoin);
    FIELD(Ref<GameObject>, _btnAdsHint);
    FIELD(Ref<Text>, _txtRemainAdsHint);
    FIELD(Ref<PriceButton>, _btnDrawHint);
    FIELD(Ref<Text>, _txtRemainDrawHint);
    FIELD(Ref<Text>, _txtNoHint);
    FIELD(Ref<Text>, _txtClickCount);
    FIELD(Ref<Text>, _txtDrawInfo);

    void OnCreate() override {
        EventGamePage::OnCreate();
        _board.emplace(OwnEvent());
        _txtDrawInfo->Key = "event_find_same_picture_rules";
        for (int cell = 0; cell < PairsBoard::CardCount; ++cell) {
            Card& card = Instantiate<Card>(_goCards.Get());
            card.GetGameObject().Name = "card_" + ToText(cell);
            card.OnTap = [this, cell] { PickCard(cell); };
            _blocks.emplace_back(&card);
        }
    }

    void OnEnable() override {
        // SettlePairs acts on a board that is complete but still marked as started, so its prize
        // is paid before the page draws its state.
        KxUi::Try(SettlePairs(*_board), PrizeSeconds);
        InitRewards();
        EventGamePage::OnEnable();
    }

    void ShowAtRest() override {
        for (int cell = 0; cell < PairsBoard::CardCount; ++cell)
            _blocks[cell]->Show(LookOf(cell), _board->GetCardIdx(cell));
        RefreshUI();
    }

    HANDLER(OnclickInsertCoin) {
        if (IsPlaying() || !KxUi::Try(DealPairs(*_board))) return;
        // All cards are first set to their new looks at full size; Deal then shrinks each one and
        // lets it grow again, cell 5 after 0.15 seconds.
        ShowAtRest();
        Sound::Play("merge");
        if (_skipFx->IsCheck()) return;
        for (int cell = 0; cell < PairsBoard::CardCount; ++cell) _blocks[cell]->Deal(cell * 0.03);
    }

    HANDLER(OnclickHint) {
        if (IsPlaying()) return;
        // An advert may outlast the page.
        const auto take = [page = Ref(this), board = *_board, kind = _board->GetHintState()] {
            if (!KxUi::Try(TakePairsHint(board, kind)) || !page) return;
            Sound::Play("heal");
            page->ShowAtRest();
        };
        // An advert is started only for a hint that can really be taken that way. Paid hints and
        // refusals go straight to the move, which names the price or the reason.
        if (!TakePairsHint(*_board, eHint::Ads).IsAllowed()) return take();
        KxAds::ShowRewardedAd(take, "Event_SamePicture_Hint");
    }

    void PickCard(int cell) {
        // Counted before the move, because a match raises the number and a completed board is
        // wiped to zero. With two pairs found before, a match makes the reward at index 2 pop.
        const int pairsBefore = _board->GetAnswerCount() / 2;
        PickPairsCard pick(*_board, cell);
        if (Begin(pick)) StartRoutine(PlayPick(pick.Result(), pairsBefore));
    }

    // The outcome is taken by value, since the move it comes from is gone once PickCard returns,
    // while this routine goes on over many frames.
    Routine PlayPick(PickPairsCard::Outcome pick, int pairsBefore) {
        const Token lock = Touches::Block();
        const bool isSkipped = _skipFx->IsCheck();
        // Show and Turn take the same arguments, so one pointer serves both the instant and the
        // animated way.
        const auto turn = isSkipped ? &Card::Show : &Card::Turn;
        Card& card = *_blocks[pick.Cell];
        // A miss has already raised the turn count, so the text may change at once. A match is
        // refreshed further down, or the unlocked reward would give the result away before the
        // card is up.
        if (pick.State == ePickState::NotSame) RefreshUI();
        (card.*turn)(eLook::Open, pick.Picture);
        if (!isSkipped) co_await RealSeconds(Card::TurnSeconds);

        if (pick.State == ePickState::NotSame) {
            for (const int cell : {pick.First, pick.Cell}) _blocks[cell]->ShakeHead();
            // This wait stays even with effects skipped, as otherwise the second picture would
            // vanish before it could be seen.
            co_await RealSeconds(MissSeconds);
            // LookOf gives a card that is still in the hint list its hint back instead of a plain
            // back. The picture 0 keeps the portrait as it was.
            for (const int cell : {pick.First, pick.Cell}) (*_blocks[cell].*turn)(LookOf(cell), 0);
            if (!isSkipped) co_await RealSeconds(Card::TurnSeconds);
        } else if (pick.State == ePickState::Same) {
            Sound::Play("collect_levelup");
            for (const int cell : {pick.First, pick.Cell}) {
                _blocks[cell]->Show(eLook::Found, pick.Picture);
                if (!isSkipped) _blocks[cell]->PlayAnswerAnim();
            }
            // On the last pair the record is already reset, so a refresh here would lock all
            // rewards again and offer a new game in the middle of the celebration.
            if (!pick.IsCleared) RefreshUI();
            // There may be more pairs than reward cells; the later ones have nothing to pop.
            if (pairsBefore < std::ssize(_rewards))
                Celebrate({.Pop = &_rewards[pairsBefore]->GetGameObject(), .Sound = ""});
            if (!isSkipped) co_await RealSeconds(PairSeconds);
        }

        if (pick.IsCleared) {
            ShowRewardsNow(PrizeSeconds);
            RefreshUI();
            Sound::Play("dungeon_clear");
            for (int cell = 0; cell < PairsBoard::CardCount; ++cell)
                _blocks[cell]->ClearAnim((cell / Columns + cell % Columns) * 0.12);
            co_await RealSeconds(ClearSeconds);
            for (const Ref<Card>& block : _blocks) (*block.*turn)(eLook::Back, 0);
            if (!isSkipped) co_await RealSeconds(Card::TurnSeconds);
        }
        // All outcomes come through here, also a first pick, which has nothing to compare yet.
        Finish();
    }

    eLook LookOf(int cell) const {
        // The open card is tested before the hint, because a hinted card stays in the hint list
        // while it is open and must show its face.
        if (_board->IsLastPickCard(cell)) return eLook::Open;
        if (_board->IsAnswerCard(cell)) return eLook::Found;
        return _board->IsHintCard(cell) ? eLook::Hint : eLook::Back;
    }

    void InitRewards() {
        // All cells are hidden first, so those without a usable row stay hidden. If two rows name
        // the same slot, the later one is shown.
        for (const Ref<CellReward>& cell : _rewards) cell->GetGameObject().SetActive(false);
        for (const EventDrawSpecData* row : KxSpecData::GetEventDrawList(_board->Spec().rNo)) {
            if (row->slot < 0 || row->slot >= std::ssize(_rewards)) continue;
            const auto reward = Utils::ReplaceRewardData(row->reward_type, row->reward_count);
            if (!reward) continue;
            _rewards[row->slot]->GetGameObject().SetActive(true);
            _rewards[row->slot]->Init(*reward);
        }
    }

    void RefreshUI() {
        const EventFindingSamePicturesUserData& record = _board->Record();
        const bool isInPlay = record._isStart;
        // Outside a game the state is forced to Error, which matches neither hint button nor the
        // text below, so all three are hidden.
        const eHint hint = isInPlay ? _board->GetHintState() : eHint::Error;
        _btnInsertCoin->GetGameObject().SetActive(!isInPlay);
        _btnInsertCoin->Show(DealPairs(*_board));
        _btnAdsHint->SetActive(hint == eHint::Ads);
        _btnDrawHint->GetGameObject().SetActive(hint == eHint::NeedDraw);
        // The price is asked for in this state alone, since its formula counts from the first paid
        // hint.
        if (hint == eHint::NeedDraw) _btnDrawHint->Show(TakePairsHint(*_board, hint));
        _txtNoHint->GetGameObject().SetActive(hint == eHint::UseUp || hint == eHint::ShowingHint);
        _txtNoHint->Key = hint == eHint::UseUp ? "event_find_same_picture_no_hint"
                                               : "event_find_same_picture_hint_toast";
        const int hints = _board->Spec().need_cnt_up;
        _txtRemainAdsHint->Value = Format("{0} / {1}", record._remainAdsCount, hints);
        _txtRemainDrawHint->Value =
            Format("{0} ({1}/{2})", ToLocalizedString("event_find_same_picture_view_hint"),
                   record._remainAdsCount, hints);
        _txtClickCount->Value = StatusText();
        const int pairs = _board->GetAnswerCount() / 2;
        for (int slot = 0; slot < std::ssize(_goRewardLocks); ++slot)
            _goRewardLocks[slot]->SetActive(slot >= pairs);
        KxNoti::Check(eNoti::CheckEventDraw);
    }

    std::string StatusText() const {
        if (!_board->Record()._isStart)
            return ToLocalizedString("event_find_same_picture_toast_start");
        const PairsBonus bonus = _board->GetBonusInfo();
        // At 100 percent there is no bonus to count down, so the turns made so far are told
        // instead.
        if (bonus.Percent == 100) {
            return Format(ToLocalizedString("event_find_same_picture_total_reverse_count"),
                          _board->Record()._reverseCount);
        }
        return Format(ToLocalizedString("event_find_same_picture_remain_bonus"), bonus.Percent,
                      bonus.TurnsLeft);
    }

    std::optional<PairsBoard> _board;
    std::vector<Ref<Card>> _blocks;
};
COMPONENT(EventFindingSamePictureLayout);

static bool HasHint(const PairsBoard& board) {
    // The current state is passed as the kind, so the question is whether the hint on offer now
    // could be taken, its price included.
    return TakePairsHint(board, board.GetHintState()).IsAllowed();
}

static void CheckHintDot(int) {
    const EventSpecData* event = KxSpecData::GetEvent();
    // The type is tested before a PairsBoard is built, as the current event may be missing or
    // belong to another game.
    KxNoti::Set("btn_event/draw/hint",
                event && event->event_type == "same_picture" && HasHint(PairsBoard(*event)));
}

static const bool hasHintRule =
    KxNoti::AddRule(eNoti::CheckEventDraw, &CheckHintDot, {.Currencies = {eItemType::event_draw}});

}  // namespace game
