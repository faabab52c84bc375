/*
 * Lists the latest notices in the player's language and lights a dot when one is newer than the
 * last seen. The dot's rule asks for a single notice and compares its date with the version in the
 * record; the popup asks for five and moves that version on. The popup keeps its list between
 * openings and reads it again only when the dot is lit, the language has changed or no reading has
 * succeeded yet.
 */
#include "backend/Operator.h"
#include "backend/Realtime.h"
#include "core/online/Replies.h"
#include "core/rules/PlayRules.h"
#include "engine/dev/Script.h"
#include "game/dev/Showcase.h"
#include "playerdata/ProfileUserData.h"
#include "shell/Screen.h"
#include "shop/mail/Letters.h"
#include "shop/store/StoreLink.h"
#include "tables/Localized.h"
#include "tables/guide/ContentsUnlockTable.h"

namespace game {

static constexpr char NoticeDot[] = "btn_menu/btn_notice";

struct NoticeData {
    std::string title;
    std::string contents;
    DateTime postingDate;
};

static Backend::Request AskForNotices(int limit) {
    return Backend::GetNotices(limit, std::string(ToName(KxSpecData::GetLanguage())));
}

static std::vector<NoticeData> ReadNotices(const BackendReply& reply) {
    std::vector<NoticeData> notices;
    for (const JsonValue& row : reply.Body["rows"].Elements()) {
        notices.push_back({row["title"].ToText(), row["content"].ToText(),
                           ToDateStringReplace(row["postingDate"].ToText())});
    }
    return notices;
}

static Routine AskForNoticeDot() {
    const BackendReply reply = co_await AskForNotices(1);
    const std::vector<NoticeData> newest = ReadNotices(reply);
    // A failed request, an empty list or a date equal to the recorded one all leave the dot off.
    KxNoti::Set(NoticeDot, Utils::CommonError(reply) && !newest.empty() &&
                               newest.front().postingDate > KxUserData::GetNotiVersion());
}

static void CheckNoticeDot(int) {
    // While the notices are locked, a dot from before is cleared and the service is not asked.
    if (Utils::IsContentLock(eButtonUnlockType::btn_notice)) return KxNoti::ClearNoti(NoticeDot);
    Routines::Start(AskForNoticeDot());
}

static const bool hasNoticeRule =
    KxNoti::AddRule(eNoti::CheckNotice, &CheckNoticeDot, {.AsksServer = true});

// As the language writes its dates.
static std::string PostingTime(DateTime time) {
    return KxSpecData::GetLanguage() == eLanguage::en ? ToMonthFirstText(time) : ToText(time);
}

class CellNoticeTitle : public ListCell<NoticeData> {
public:
    DESCRIBE(CellNoticeTitle);

    void Show(const NoticeData& notice) override {
        _txtTitle->Value = Letters::Shortened(notice.title, TitleWidth);
        _txtTime->Value = PostingTime(notice.postingDate);
    }
    void SetSelected(bool isSelected) override { _imgRow->Skin = isSelected ? "day-today" : "day"; }

private:
    // Forty Latin letters, or twenty of a wider script, before the title is cut.
    static constexpr int TitleWidth = 40;

    FIELD(Ref<Image>, _imgRow);
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtTime);
};
COMPONENT(CellNoticeTitle);

class PopupNotice : public Popup {
public:
    DESCRIBE(PopupNotice, Popup);

private:
    static constexpr int MostListed = 5;

    FIELD(Ref<ItemList>, _cells);
    FIELD(Ref<ScrollArea>, _scroll);
    FIELD(Ref<Text>, _txtHeading);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<GameObject>, _goEmpty);

    void OnEnable() override { StartRoutine(Init()); }

    // The store settles the player's country, which the service goes by.
    Routine Init() {
        // The loading block is held only if there is something to wait for, and its scope ends
        // before Read starts a request of its own.
        if (!KxIap::IsStoreInitialized()) {
            const Token block = CvsLoading::Block("Notice_wait_country");
            while (!KxIap::IsStoreInitialized()) co_await NextFrame();
        }
        Read();
    }

    void Read() {
        // The dot must be read before it is cleared, as it is the sign that the kept list is out
        // of date. An empty _readIn equals no language, so the list is then asked for again.
        if (KxNoti::IsShow(NoticeDot)) _readIn.reset();
        KxNoti::ClearNoti(NoticeDot);
        if (_readIn == KxSpecData::GetLanguage()) return;
        KxUi::Ask(
            *this, "PopupNotice", AskForNotices(MostListed),
            [this](const BackendReply& reply) { Show(ReadNotices(reply)); },
            [](const BackendReply&) { Letters::GiveUp(ePopup::PopupNotice); });
    }

    void Show(const std::vector<NoticeData>& notices) {
        // Set only once a reply has come, so that after a failure the next opening asks again.
        _readIn = KxSpecData::GetLanguage();
        _cells->Show(notices);
        _goEmpty->SetActive(notices.empty());
        _txtHeading->Value = _txtDesc->Value = "";
        if (notices.empty()) return;
        _cells->Select(0);
        // The cells must hold the notices by now, because OnClickCell takes its notice from them.
        OnClickCell(0);
        // The version does not move back: if the first notice is older than the recorded date,
        // nothing is written. Otherwise its date is saved, and the dot then waits for a later one.
        if (notices.front().postingDate < KxUserData::GetNotiVersion()) return;
        KxUserData::SetNotiVersion(notices.front().postingDate);
        KxUserData::SaveData();
    }

    HANDLER(OnClickCell, int index) {
        const NoticeData& notice = _cells->Items<NoticeData>()[index];
        _txtHeading->Value = notice.title;
        _txtDesc->Value = notice.contents;
        // Starts each notice from the same position, whatever was scrolled in the one before.
        _scroll->SetPosition({0, 1});
    }

    // Compared with the current language in Read, so switching languages also brings a new list.
    std::optional<eLanguage> _readIn;  // none while the list is still to be read
};
COMPONENT(PopupNotice);

// Shows the list with a title and a text of 100 oversized lines each, which the row must shorten
// and the page must scroll. The long notice is awaited, so that it is posted before the popup asks
// for the list.
static void ShowLongNotice() {
    Realtime::Disconnect();  // no alert over the picture
    std::string flood;
    for (int line = 0; line < 100; ++line) flood += "<size=400>Wake up!\n";
    Operator::PostNotice("Planned maintenance", "Back in five minutes.");
    Script::Await(Operator::PostNotice(flood, flood));
    Showcase::Ready();
    Showcase::Open(ePopup::PopupNotice);
}

static const bool areNoticesShown = Showcase::Add("PopupNotice/new") &&
                                    Showcase::Add("PopupNotice/long", &ShowLongNotice) &&
                                    Showcase::Measure("notices_open_ms", "PopupNotice");

}  // namespace game
