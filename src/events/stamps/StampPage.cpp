/*
 * Shows the player's board of one event and turns taps into moves on it. A press either makes a
 * move at once or, for a shift, walks `_state` through the choice of two squares until `_moveFrom`
 * and `_moveTo` are filled. `Make` runs the move, which changes the record at once, and `Play`
 * then animates its outcome. While that plays, the squares are drawn from the outcome's stamps and
 * the kept `_picture`, until `RefreshUI` goes back to the record. A rule at the end sets the dot
 * for a stamp that can be placed.
 */
#include "events/games/EventGame.h"
#include "events/stamps/StampCell.h"
#include "events/stamps/StampRules.h"

namespace game {

// One square of the small board, which tells a stamp on the picture from one beside it.
class EventMatchWordMiniBlock : public Component {
public:
    DESCRIBE(EventMatchWordMiniBlock);

    // At most one of hit and miss is on, and the hint stays on under a hit unless the picture is
    // hidden.
    void Show(bool isStamped, bool isAnswer, bool isHidden) {
        _goAnswerHint->SetActive(isAnswer && !isHidden);
        _goHit->SetActive(isStamped && isAnswer);
        _goMiss->SetActive(isStamped && !isAnswer);
    }

private:
    FIELD(Ref<GameObject>, _goAnswerHint);
    FIELD(Ref<GameObject>, _goHit);
    FIELD(Ref<GameObject>, _goMiss);
};
COMPONENT(EventMatchWordMiniBlock);

class EventMatchWordLayout : public EventGamePage {
public:
    DESCRIBE(EventMatchWordLayout, EventGamePage);

private:
    using Block = EventMatchWordBlock;
    using eChoice = Block::eChoice;

    // A shift goes through these in order: pick a stamped square, pick an empty one, then confirm
    // by a second press of the move button. Cancel returns to `None`.
    enum class eState { None, MovePickStamp, MovePickBlock, MoveComfirm };

    static constexpr int Columns = 5;

    FIELD(Ref<GameObject>, _playBoard);
    FIELD(Ref<GameObject>, _answerBoard);
    FIELD(Ref<PriceButton>, _btnMove);
    FIELD(Ref<PriceButton>, _btnPick);
    FIELD(Ref<ItemList>, _rewards);
    FIELD(Ref<Text>, _txtDrawInfo);
    FIELD(Ref<Text>, _txtSaying);
    FIELD(Ref<GameObject>, _goHiden);
    FIELD(Ref<GameObject>, _goBtnCancel);
    FIELD(Ref<GameObject>, _goMoveArrow);
    FIELD(Ref<Group>, _stamper);
    FIELD(Ref<CheckBox>, _skipFx);

    void OnCreate() override {
        EventGamePage::OnCreate();
        _board.emplace(OwnEvent());
        for (int cell = 0; cell < StampCellCount; ++cell) {
            Block& block = Instantiate<Block>(_playBoard.Get());
            block.GetGameObject().Name = "square_" + ToText(cell);
            block.OnTap = [this, cell] { ChooseCell(cell); };
            _blocks.emplace_back(&block);
            _miniBlocks.emplace_back(&Instantiate<EventMatchWordMiniBlock>(_answerBoard.Get()));
        }
    }

    void OnEnable() override {
        EventGamePage::OnEnable();
        // Refused unless the board is complete. If it goes through, the outcome names no stamped
        // square, so `Play` goes straight to the clearing.
        Make(StampMove(*_board));
    }

    void ShowAtRest() override {
        _stamper->Alpha = 0;
        _state = eState::None;
        _moveFrom = _moveTo = NoStampCell;
        RefreshUI();
    }

    HANDLER(OnClickStamp) { Make(PlaceStamp(*_board)); }

    HANDLER(OnClickMove) {
        if (IsPlaying()) return;
        // Holds its own copy of both cells, so it stays whole when `ShowAtRest` clears them below.
        // In `None` both are `NoStampCell`, and it only tells whether a shift may begin.
        const ShiftStamp shift(*_board, _moveFrom, _moveTo);
        if (_state == eState::MoveComfirm) {
            ShowAtRest();
            Make(shift);
        } else if (_state == eState::None && shift.IsAllowed()) {
            _state = eState::MovePickStamp;
            RefreshUI();
        } else if (_state == eState::None) {
            Make(shift);  // tells why not
        }
    }

    HANDLER(OnClickCancel) { ShowAtRest(); }

    void ChooseCell(int cell) {
        // A square is `Open` only in the two picking states, so the state is one of those from
        // here on.
        if (ChoiceOf(cell) != eChoice::Open) return;
        const bool isSource = _state == eState::MovePickStamp;
        (isSource ? _moveFrom : _moveTo) = cell;
        _state = isSource ? eState::MovePickBlock : eState::MoveComfirm;
        Sound::Play("click");
        RefreshUI();
    }

    template <class Move>
    void Make(Move move) {
        if (Begin(move)) StartRoutine(Play(move.Result()));
    }

    // The outcome is taken by value, because the coroutine runs on after `Make` has returned and
    // its move is gone.
    Routine Play(StampMove::Outcome move) {
        // Skipping shortens the stamping only; a completed board is still played in full.
        if (move.Stamped != NoStampCell && !_skipFx->IsCheck()) {
            if (move.Lifted != NoStampCell)
                _blocks[move.Lifted]->PlayRemoveStampAnim(Block::FallSeconds);
            _blocks[move.Stamped]->PlayPickStampAnim();
            SwingStamper(_blocks[move.Stamped]->GetGameObject().WorldPosition());
            co_await RealSeconds(Block::FallSeconds);
            // Held back until the stamp lands, or the small board would give the square away.
            ShowAnswerBoard(move.Stamps);
            co_await RealSeconds(Block::RiseSeconds);
        } else if (move.Stamped != NoStampCell) {
            ShowPlayBoard(move.Stamps);
            ShowAnswerBoard(move.Stamps);
            GameObject& square = _blocks[move.Stamped]->GetGameObject();
            Celebrate({.Sparks = &square, .Pop = &square, .Sound = "eqOver1"});
        }
        if (move.IsCleared) {
            ShowRewardsNow(KxUi::RewardSeconds, "event_match_word_desc_1");
            co_await RealSeconds(0.3);
            Sound::Play("dungeon_clear");
            // Lights the squares in diagonals: the last, in row 4 and column 4, waits 0.56 s and
            // glows for 0.4 s, which fits in the second below.
            for (int cell = 0; cell < StampCellCount; ++cell)
                _blocks[cell]->ShowFxLighting((cell / Columns + cell % Columns) * 0.07);
            co_await RealSeconds(1);
            // The record is already on the next board, so the stamps to remove come from the
            // outcome.
            for (int cell = 0; cell < StampCellCount; ++cell) {
                if (move.Stamps[cell]) _blocks[cell]->PlayRemoveStampAnim(0.5);
            }
            co_await RealSeconds(0.5);
            RefreshUI();
            Celebrate({.Pop = _answerBoard.Get(), .Sound = ""});
            co_await RealSeconds(1);
        }
        Finish();
    }

    // It swings over the square, draws back, lands, and fades as it rises.
    void SwingStamper(Vector3 square) {
        GameObject& stamper = _stamper->GetGameObject();
        const Vector3 down = square + Vector3{0, 44, 0};
        stamper.SetWorldPosition(down + Vector3{90, 40, 0});
        stamper.Rotation = -25;
        // Drawing back takes 0.35 s and the drop the other 0.25 s, so it lands after
        // `FallSeconds`, as the square shows its stamp.
        Timeline()
            .To(_stamper, &Group::Alpha, 1, 0.12)
            .Join()
            .Turn(stamper, 0, 0.35)
            .Join()
            .MoveInWorld(stamper, down + Vector3{0, 110, 0}, 0.35, eEase::OutQuad)
            .MoveInWorld(stamper, down, Block::FallSeconds - 0.35, eEase::InBack)
            .Wait(0.2)
            .MoveInWorld(stamper, down + Vector3{30, 130, 0}, 0.5, eEase::OutQuad)
            .To(_stamper, &Group::Alpha, 0, 0.5);
    }

    eChoice ChoiceOf(int cell) const {
        if (cell == _moveFrom || cell == _moveTo) return eChoice::Chosen;
        if (_state == eState::None || _state == eState::MoveComfirm) return eChoice::None;
        // While a stamp is picked, stamped squares are open and empty ones barred; while its
        // target is picked, it is the other way round.
        const bool wantsStamp = _state == eState::MovePickStamp;
        return _board->Stamps()[cell] == wantsStamp ? eChoice::Open : eChoice::Barred;
    }

    void ShowPlayBoard(StampCells stamps) {
        for (int cell = 0; cell < StampCellCount; ++cell)
            _blocks[cell]->Show(stamps[cell], _picture[cell], _isHidden, ChoiceOf(cell));
    }

    void ShowAnswerBoard(StampCells stamps) {
        for (int cell = 0; cell < StampCellCount; ++cell)
            _miniBlocks[cell]->Show(stamps[cell], _picture[cell], _isHidden);
        _goHiden->SetActive(_isHidden && stamps.none());
    }

    void RefreshUI() {
        // This also guards the use of `Row()` below, which is null when the board has no row.
        if (!_board->IsPlayable()) return GetGameObject().SetActive(false);
        const EventMatchWordSpecData& row = *_board->Row();
        // Set before the boards are drawn, since both read the picture and `_isHidden`.
        _picture = _board->Picture();
        _isHidden = row.is_hiden != 0;
        ShowPlayBoard(_board->Stamps());
        ShowAnswerBoard(_board->Stamps());
        _txtSaying->Key = _state == eState::None            ? row.hint_local_key
                          : _state == eState::MovePickStamp ? "match_word_move_from"
                          : _state == eState::MovePickBlock ? "match_word_move_to"
                                                            : "match_word_move_confirm";
        const OptionSpecData* option = _board->GetOptionSpecData();
        _txtDrawInfo->Value =
            Format(ToLocalizedString("event_draw_desc_" + ToText(_board->Spec().rNo)),
                   option ? option->value_0 : 0);
        _rewards->Show(StampBoard::RewardsOf(row));
        _goBtnCancel->SetActive(_state != eState::None);
        _btnPick->GetGameObject().SetActive(_state == eState::None);
        _btnPick->Show(PlaceStamp(*_board));
        // Half a move is refused, which dulls the button until both squares are chosen.
        const bool isChoosing = _state == eState::MovePickStamp || _state == eState::MovePickBlock;
        // Cell 0 as both source and target fails however it stands, as it would have to be stamped
        // and empty at once.
        _btnMove->Show(isChoosing ? ShiftStamp(*_board, 0, 0) : ShiftStamp(*_board));
        _goMoveArrow->SetActive(_state == eState::MoveComfirm);
    }

    std::optional<StampBoard> _board;
    std::vector<Ref<Block>> _blocks;
    std::vector<Ref<EventMatchWordMiniBlock>> _miniBlocks;
    StampCells _picture;  // of the board that shows
    bool _isHidden = false;
    eState _state = eState::None;
    int _moveFrom = NoStampCell;
    int _moveTo = NoStampCell;
};
COMPONENT(EventMatchWordLayout);

static void CheckPickDot(int) {
    const EventSpecData* event = KxSpecData::GetEvent();
    // The event is tested for null and for its type before a board is made of it.
    KxNoti::Set("btn_event/draw/pick", event && event->event_type == "match_word" &&
                                           PlaceStamp(StampBoard(*event)).IsAllowed());
}

static const bool hasPickRule =
    KxNoti::AddRule(eNoti::CheckEventDraw, &CheckPickDot, {.Currencies = {eItemType::event_draw}});

}  // namespace game
