/*
 * Runs the chat page and the popup for editing the notice. The cells are made once and used in a
 * ring by PutLine. Lines reach it by two ways: ShowLines catches up from the kept lines on opening
 * or after a reset, and AddLine takes each new one while the page is enabled. Both move _lastIdx
 * on, which keeps a line from being shown twice. RefreshUI redraws the notice and the senders when
 * the guild changes.
 */
#include "backend/GuildLimits.h"
#include "engine/ui/widgets/InputField.h"
#include "guild/chat/CellChat.h"
#include "guild/client/GuildDots.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"
#include "tables/Localized.h"

namespace game {

// The guild's notice and its chat. There is a cell for each line that the chat keeps; a new line
// takes the cell of the oldest.
class GuildChatUI : public Component {
public:
    DESCRIBE(GuildChatUI);

private:
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<GameObject>, _lines);
    FIELD(Ref<GameObject>, _goEmpty);
    FIELD(Ref<Text>, _txtEmpty);
    FIELD(Ref<Button>, _btnConnect);
    FIELD(Ref<GameObject>, _goNewLines);
    FIELD(Ref<Rect>, _notice);
    FIELD(Ref<Rect>, _noticeView);
    FIELD(Ref<Text>, _txtNotice);
    FIELD(Ref<GameObject>, _goEditNotices);
    FIELD(Ref<GameObject>, _goArrowDown);
    FIELD(Ref<InputField>, _inpChat);
    FIELD(Ref<Button>, _btnSend);
    HANDLER(OnClickSendMessage);
    HANDLER(OnClickConnectChattingServer) { KxBackendChat::ins->GuildJoinChannel(); }
    HANDLER(OnClickNewLines) { ShowLatest(); }
    HANDLER(OnClickArrowDown) { UnfoldNotice(!_isNoticeOpen); }
    HANDLER(OnclickGuildChatNotice) { KxUi::OpenPopup(ePopup::RootGuildChatNotice); }
    HANDLER(OnScroll) {
        if (IsAtEnd()) _goNewLines->SetActive(false);
    }

    void OnCreate() override;
    void OnEnable() override;
    // Lines that came while the page was open need no dot, so it is cleared on leaving as well as
    // on entering.
    void OnDisable() override { GuildDots::SetChat(false); }

    void RefreshUI();
    void UnfoldNotice(bool isOpen);
    void Reset();
    void ShowLines();
    void AddLine(const ChatData* line);
    CellChat& PutLine(const ChatData& line);
    void ShowState();
    void RefreshTimes();
    bool IsAtEnd() const { return !_scroll->HasMoreBelow(); }
    void ShowLatest() { _scroll->SetPosition({0, 0}); }
    void GlideTo(const CellChat& latest);

    std::vector<Ref<CellChat>> _cells;  // the next to be used is `_next`
    std::size_t _next = 0;
    // ShowLines puts only lines with a higher index, so indices have to rise and start above 0.
    std::uint64_t _lastIdx = 0;
    bool _isNoticeOpen = false;
};
COMPONENT(GuildChatUI);

void GuildChatUI::OnCreate() {
    _inpChat->Limit = GuildLimits::ChatLine;
    // The cells start hidden, and their number stays fixed from here on. PutLine divides by it, so
    // there has to be at least one.
    for (int i = 0; i < GuildLimits::ChatHistory; ++i) {
        GameObject& cell = Templates::Create("CellChat", &*_lines, false);
        _cells.push_back(cell.GetComponent<CellChat>());
    }
    // Unlike the subscriptions in OnEnable these are not tied to the enabled span, so a reset also
    // reaches the hidden page.
    KxBackendChat::ins->CallReset.Add(this, &GuildChatUI::Reset);
    KxSpecData::TextsChanged().Add(this, &GuildChatUI::Reset);  // lines show titles
}

void GuildChatUI::OnEnable() {
    KxBackendChat& chat = *KxBackendChat::ins;
    KxEventHandler::CallGuildUIRefresh.Add(this, &GuildChatUI::RefreshUI, eSpan::Enabled);
    KxEventHandler::CallOneSecend.Add(this, &GuildChatUI::RefreshTimes, eSpan::Enabled);
    chat.CallNewLine.Add(this, &GuildChatUI::AddLine, eSpan::Enabled);
    GuildDots::SetChat(false);
    // Clears the open flag, which RefreshUI hands back to UnfoldNotice after setting the text; so
    // each opening starts folded.
    UnfoldNotice(false);
    RefreshUI();
    ShowLines();
}

void GuildChatUI::RefreshUI() {
    const GuildInfo* guild = MyGuild::Get().Info();
    if (!guild) return;
    _txtNotice->Value =
        guild->_notice.empty() ? ToLocalizedString("popup_guild_notice_no_text") : guild->_notice;
    _goEditNotices->SetActive(MyGuild::Get().Position == GuildPosition::master);
    for (const Ref<CellChat>& cell : _cells) {
        // Hidden cells hold no line that counts, so they are left out.
        if (cell->IsActiveAndEnabled()) cell->RefreshSender();
    }
    // Another text may have another height, so the notice is measured again in its present state.
    UnfoldNotice(_isNoticeOpen);
}

// A long notice shows its first two lines until it is tapped.
void GuildChatUI::UnfoldNotice(bool isOpen) {
    constexpr float Room = 524, TwoLines = 58, Edges = 16, Least = 72;
    // A height of 100 is long: folded, the view has 58 and the frame 74; open, they have 100 and
    // 116. A height of 29 gives 45 with the edges and is raised to 72, with neither arrow nor tap.
    const float whole = _txtNotice->NaturalHeight(Room);
    const bool isLong = whole > TwoLines;
    // A short notice never counts as open, so one that shrinks while unfolded folds itself.
    _isNoticeOpen = isOpen && isLong;
    _noticeView->H = _isNoticeOpen ? whole : std::min(whole, TwoLines);
    _notice->H = std::max(_noticeView->H + Edges, Least);
    _notice->GetGameObject().GetComponent<Button>()->Interactable = isLong;
    _goArrowDown->SetActive(isLong);
    _goArrowDown->Rotation = _isNoticeOpen ? 90.0F : -90.0F;
}

void GuildChatUI::Reset() {
    for (const Ref<CellChat>& cell : _cells) cell->GetGameObject().SetActive(false);
    // Back at 0, the next ShowLines takes every kept line again. _next may stay where it is, since
    // the order on the page comes from the siblings and not from _cells.
    _lastIdx = 0;
    if (IsActiveAndEnabled()) ShowLines();
}

// Those that came while the page was hidden, or all.
void GuildChatUI::ShowLines() {
    for (const ChatData& line : KxBackendChat::ins->GetLines()) {
        if (line._idx > _lastIdx) PutLine(line);
    }
    ShowState();
    // Cells filled before the page was hidden have missed the refresh of each second.
    RefreshTimes();
    ShowLatest();
}

void GuildChatUI::AddLine(const ChatData* line) {
    // Asked before PutLine, because the new line makes the content longer and the end would then
    // seem to be further down.
    const bool follows = IsAtEnd() || line->_isOwner;
    CellChat& cell = PutLine(*line);
    cell.SlideIn();
    ShowState();
    // Who reads further up keeps his place and gets only the mark for new lines.
    follows ? GlideTo(cell) : _goNewLines->SetActive(true);
}

void GuildChatUI::GlideTo(const CellChat& latest) {
    constexpr double Seconds = 0.2;
    const auto heightOf = [](const GameObject& object) {
        return object.GetComponent<Rect>()->Size().Y;
    };
    ShowLatest();
    // The heights below have to include the new line already.
    _scroll->GetGameObject().GetComponent<Rect>()->RebuildNow();
    const float range = heightOf(*_lines) - heightOf(_scroll->GetGameObject());
    // If everything fits there is no way to glide, and the division below would have no valid
    // divisor.
    if (range <= 0) return;
    // Position 0 is the end and 1 the top. With 1000 of lines in a view of 600 the range is 400,
    // so a line of 80 starts at 0.2 and glides to 0. A line taller than the range starts at 1.
    const float way = std::min(heightOf(latest.GetGameObject()) / range, 1.0F);
    const auto glide = [this](double left) { _scroll->SetPosition({0, static_cast<float>(left)}); };
    Tween::Start(this).Animate(way, 0, Seconds, glide, eEase::OutQuad).RealTime();
}

CellChat& GuildChatUI::PutLine(const ChatData& line) {
    CellChat& cell = *_cells[_next];
    // With three cells the order is 0, 1, 2, 0, so the cell filled longest ago is always next.
    _next = (_next + 1) % _cells.size();
    _lastIdx = line._idx;
    cell.GetGameObject().SetActive(true);
    // The cell still stands where its old line was and has to move to the end.
    cell.GetGameObject().SetSiblingIndex(-1);
    cell.Show(line);
    return cell;
}

void GuildChatUI::ShowState() {
    using enum KxBackendChat::eState;
    const KxBackendChat::eState state = KxBackendChat::ins->GetState();
    const bool isJoined = state == Joined;
    _inpChat->Interactable = isJoined;
    _btnSend->LooksEnabled = isJoined;
    _goEmpty->SetActive(KxBackendChat::ins->GetLines().empty());
    // Off has no text of its own and reads like a failure; in both cases the button to connect is
    // there.
    _txtEmpty->Key = isJoined              ? "guild_chat_empty"
                     : state == Connecting ? "guild_chat_connecting"
                                           : "guild_chat_failed";
    _btnConnect->GetGameObject().SetActive(state == Off || state == Failed);
}

void GuildChatUI::RefreshTimes() {
    for (const Ref<CellChat>& cell : _cells) {
        if (cell->IsActiveAndEnabled()) cell->RefreshTime();
    }
}

void GuildChatUI::OnClickSendMessage() {
    // A message of nothing but blanks counts as empty.
    const std::string message(Trim(*_inpChat->Value));
    if (message.empty()) return KxUi::ShowAlert(ToLocalizedString("guild_chat_hint"));
    // If the chat doesn't take the message, the text stays in the field for another try.
    if (!KxBackendChat::ins->SendGuildMessage(message)) return;
    _inpChat->Value = "";
}

// Where the master writes the notice.
class RootGuildChatNotice : public Popup {
public:
    DESCRIBE(RootGuildChatNotice, Popup);

private:
    FIELD(Ref<InputField>, _inpNotice);

    void OnEnable() override {
        const GuildInfo* guild = MyGuild::Get().Info();
        // Kept for OnClickCommit, which compares the field with it.
        _currentText = guild ? guild->_notice : "";
        _inpNotice->Limit = GuildLimits::Notice;
        _inpNotice->Value = _currentText;
    }

    HANDLER(OnClickCommit) {
        // An unchanged notice is reported as done without a request. An empty one is sent even if
        // unchanged.
        if (_inpNotice->Value == _currentText && !_currentText.empty()) return TellSuccess();
        // The popup may be closed before the answer comes, hence the reference that is checked
        // below. A failure is told either way, and an open popup then stays with its text.
        GuildMasterFunc::ModifyNotice(_inpNotice->Value, [popup = Ref(this)](bool isDone) {
            if (!isDone)
                return KxUi::ShowAlert(ToLocalizedString("alert_guild_change_info_failed"));
            if (popup) popup->TellSuccess();
        });
    }

    void TellSuccess() {
        KxUi::ShowAlert(ToLocalizedString("alert_guild_change_notification_success"));
        ClosePopup();
    }

    std::string _currentText;
};
COMPONENT(RootGuildChatNotice);

}  // namespace game
