/*
 * Lists a player's mails under two tabs, ranking and operator, and hands out what they carry.
 * Service mails are kept in `_ofService` until the next load, while local mails are read from the
 * user data at each listing. A row passes its mail to the popup that holds it; the popup asks the
 * service where it must, then TakeAll grants, forgets, redraws and saves. Vouchers leave this path
 * and open a popup of choices instead. The rest registers showcases and errands that work the same
 * popup by taps.
 */
#include "backend/Operator.h"
#include "backend/Realtime.h"
#include "engine/base/Numbers.h"
#include "engine/dev/Script.h"
#include "game/dev/Errands.h"
#include "game/dev/Showcase.h"
#include "growth/equipment/sss/PopupEquipExchange.h"
#include "growth/skills/PopupSkillSelectExchange.h"
#include "shell/Screen.h"
#include "shop/mail/Letters.h"
#include "shop/mail/Mails.h"

namespace game {

using Backend::eMailKind;

// Whoever sends mails may write anything.
static std::string TitleOf(const PostData& mail) {
    constexpr int Width = 40;
    return Letters::Shortened(ToLocalizedString(mail.title), Width);
}

// A letter on a sheet as long as it is, up to where it scrolls.
class MailLetter : public Component {
public:
    DESCRIBE(MailLetter);

    void Show(const PostData& mail) {
        _txtTitle->Tags = false;
        _txtTitle->Value = TitleOf(mail);
        _txtLetter->Value = ToLocalizedString(mail.content);
    }

private:
    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtLetter);
};
COMPONENT(MailLetter);

class PopupPost : public Popup {
public:
    DESCRIBE(PopupPost, Popup);

    // The order of the cases matters. A voucher is sent to its choice before anything else, and an
    // obstacle is looked for before the request goes out, so a mail that cannot be taken is not
    // asked for at the service.
    void Receive(const PostData& mail) {
        if (Mails::IsVoucher(mail)) return OpenVoucher(mail);
        if (const std::string_view obstacle = Mails::Obstacle(mail); !obstacle.empty()) {
            return KxUi::ShowAlert(ToLocalizedString(obstacle));
        }
        // Grants from the mail captured here; the reply is not read. Both captures outlive this
        // call, and TakeAll copes with a null popup.
        const auto take = [popup = Ref(this), mail](const BackendReply&) {
            TakeAll(popup, {mail});
        };
        // A mail without an inDate needs no request, so it is taken at once with an empty reply.
        if (mail.inDate.empty()) return take({});
        const auto refuse = [popup = Ref(this)](const BackendReply& reply) {
            // A 404 means this one mail is gone, so the list is loaded anew. Other failures go to
            // Fail, which gives up the popup.
            reply.StatusCode == Gone ? TellOfExpiry(popup) : Fail(reply);
        };
        KxUi::Send("OnClickReceive", Backend::ReceiveMail(_kind, mail.inDate), take, refuse);
    }

    void Read(const PostData& mail) {
        _letter->Show(mail);
        _goLetter->SetActive(true);
    }

    void OnHidden() override { _goLetter->SetActive(false); }

private:
    static constexpr int MostListed = 100, Gone = 404;
    static constexpr double RewardSeconds = 5;

    FIELD(Ref<ItemList>, _cellPosts);
    FIELD(Ref<Button>, _uiButton);
    FIELD(Ref<CommonTab>, _tabs);
    FIELD(Ref<GameObject>, _goLetter);
    FIELD(Ref<MailLetter>, _letter);

    // Goes back to the tab of the last visit, as `_kind` outlives the closing. Load is not called
    // here; it runs from the tab's handler.
    void OnEnable() override { _tabs->Select(_kind == eMailKind::Ranking ? 1 : 0); }

    HANDLER(OnClickTab, int index) {
        _kind = index == 1 ? eMailKind::Ranking : eMailKind::Operator;
        Load();
    }

    void Load() {
        _ofService.clear();
        KxUserData::ExpireLocalPostCheck();
        // Shown without Refresh, so the button and the dot keep their state until the service
        // answers. Until then the operator tab has its local mails and the ranking tab has none.
        _cellPosts->Show(Listed());
        _cellPosts->ScrollTo(0);
        const auto show = [this, kind = _kind](const BackendReply& reply) {
            // A reply for a tab left in the meantime is dropped; otherwise ranking mails could
            // land among the operator's.
            if (kind != _kind) return;
            _ofService = Mails::ReadList(kind, reply);
            // A full listing is taken as a sign that more may wait: 100 mails set this, 99 do not.
            // Exactly 100 in all costs one needless load.
            _hasMore = std::ssize(_ofService) == MostListed;
            Refresh();
        };
        KxUi::Ask(*this, "GetPostList", Backend::GetMails(_kind, MostListed), show, &Fail);
    }

    static void TellOfExpiry(const Ref<PopupPost>& popup) {
        KxUi::ShowAlert(ToLocalizedString("post_expired_desc"));
        if (popup && popup->IsActive()) popup->Load();
    }

    // The local mails wait for the service's answer, so that a failure leaves all as it was.
    HANDLER(AllReceive) {
        std::vector<PostData> local = Listed();
        if (local.empty()) return KxUi::ShowAlert(ToLocalizedString("post_empty"));
        // Listed puts the local mails first, so cutting the service's count off the end leaves
        // just those: 2 local and 3 of the service make 5, cut to 2. On the ranking tab nothing is
        // left.
        local.resize(local.size() - _ofService.size());
        if (_ofService.empty()) return TakeAll(this, local);
        const auto take = [popup = Ref(this), kind = _kind, local](const BackendReply& reply) {
            std::vector<PostData> mails = local;
            std::ranges::move(Mails::ReadReceived(kind, reply), std::back_inserter(mails));
            // Equal sizes mean that the service handed over nothing, though it had mails listed.
            // The player is told so, and the local mails are still taken below.
            if (mails.size() == local.size()) TellOfExpiry(popup);
            TakeAll(popup, mails);
        };
        KxUi::Send("AllReceive", Backend::ReceiveAllMails(_kind), take, [](const BackendReply&) {
            shellState.ClosePopup(ePopup::PopupPost);
            KxUi::ShowAlert(ToLocalizedString("network_error_2"));
        });
    }

    static void Fail(const BackendReply&) { Letters::GiveUp(ePopup::PopupPost); }

    // Grants even when the popup is null; just the drawing is skipped then. The mails passed in
    // must not be `_ofService` itself, because Forget erases from it during the loop.
    static void TakeAll(const Ref<PopupPost>& popup, const std::vector<PostData>& mails) {
        std::vector<RewardData> granted;
        std::string_view obstacle;
        bool isAnyTaken = false;
        for (const PostData& mail : mails) {
            if (const auto goods = Mails::Take(mail)) {
                // Kept apart from `granted`, so that a mail taken with an empty list of goods
                // still leads to a save.
                isAnyTaken = true;
                granted.insert(granted.end(), goods->begin(), goods->end());
                if (popup) popup->Forget(mail.inDate);
            } else if (obstacle.empty()) {
                // The first obstacle found is the one told. A voucher gives an empty text, so it
                // is passed over in silence and a later mail can still set the obstacle.
                obstacle = Mails::IsVoucher(mail) ? "" : Mails::Obstacle(mail);
            }
        }
        if (!obstacle.empty()) KxUi::ShowAlert(ToLocalizedString(obstacle));
        if (popup) popup->Refresh();
        if (!isAnyTaken) return;
        // The callback owns the loading block, which therefore lasts at least until the save has
        // answered.
        KxUserData::SaveAllServerData([block = CvsLoading::Block("OnClickReceive"),
                                       shown = Mails::ToBeShown(granted), popup](bool) {
            KxUi::ShowRewards(shown, RewardSeconds);
            // The service goes on listing what was taken until it has the goods.
            const bool isNextDue = popup && popup->_hasMore && popup->_ofService.empty();
            // Loads again when the last listing was full and is used up: 100 listed and 100 taken
            // loads, 100 listed and 99 taken does not.
            if (isNextDue && popup->IsActive()) popup->Load();
        });
    }

    // The voucher stays until its choice is made.
    void OpenVoucher(const PostData& mail) {
        const std::vector<RewardData> rewards = RewardsOf(mail.items);
        if (rewards.empty()) return KxUi::ShowAlert(ToLocalizedString("post_kept_desc"));
        // Handed to the popup of choices as its callback. Until that runs the voucher stays in the
        // mailbox, so leaving without a choice costs nothing.
        const auto spend = [popup = Ref(this), mail] {
            Mails::RemoveLocal(mail);
            KxUserData::SaveServerData();
            if (popup) popup->Refresh();
        };
        // One reward of the exchange type is enough to make it an equipment voucher. Otherwise the
        // first reward alone sets the type and count for the skill choice.
        const bool isEquipment = std::ranges::count(rewards, eItemType::equipment_sss_exchange,
                                                    &RewardData::_eItemType) > 0;
        if (isEquipment) {
            if (auto* choice = KxUi::Open<PopupEquipExchange>()) choice->CallBackReward = spend;
        } else if (auto* choice = KxUi::Open<PopupSkillSelectExchange>(
                       rewards.front()._itemType, Truncate<int>(rewards.front()._cnt))) {
            choice->CallBackReward = spend;
        }
    }

    void Forget(const std::string& inDate) {
        std::erase_if(_ofService, [&](const PostData& mail) { return mail.inDate == inDate; });
    }

    // Local mails must stay ahead of the service's, since AllReceive cuts the service's part off
    // the end.
    std::vector<PostData> Listed() const {
        if (_kind == eMailKind::Ranking) return _ofService;
        const PostList& local = KxUserData::GetLocalPosts();
        std::vector<PostData> mails(local.begin(), local.end());
        mails.insert(mails.end(), _ofService.begin(), _ofService.end());
        return mails;
    }

    void Refresh() {
        _cellPosts->Show(Listed());
        const std::vector<PostData>& mails = _cellPosts->Items<PostData>();
        // `all_of` is true for an empty list, so the button looks disabled both with no mails and
        // with nothing but vouchers.
        _uiButton->LooksEnabled = !std::ranges::all_of(mails, &Mails::IsVoucher);
        KxNoti::Set(Mails::DotPath(_kind), !mails.empty());
    }

    eMailKind _kind = eMailKind::Operator;
    std::vector<PostData> _ofService;
    bool _hasMore = false;  // than the service has listed
};
COMPONENT(PopupPost);

class CellPost : public ListCell<PostData> {
public:
    DESCRIBE(CellPost);

    const PostData& Mail() const { return _postData; }
    bool HoldsVoucher() const { return Mails::IsVoucher(_postData); }

    void Show(const PostData& mail) override {
        _postData = mail;
        _txtTitle->Value = TitleOf(mail);
        _txtDesc->Value = Letters::Shortened(ToLocalizedString(mail.content), BodyWidth);
        _txtTime->Until(Mails::ExpiryOf(mail));
        _txtButton->Key = HoldsVoucher() ? "post_choose" : "receive";
        _cellRewards->Show(RewardsOf(mail.items));
    }

private:
    static constexpr int BodyWidth = 100;

    FIELD(Ref<Text>, _txtTitle);
    FIELD(Ref<Text>, _txtDesc);
    FIELD(Ref<Text>, _txtButton);
    FIELD(Ref<Countdown>, _txtTime);
    FIELD(Ref<ItemList>, _cellRewards);
    // A copy, since the row may show another mail before the call is over.
    HANDLER(OnClickReceive) { Mailbox().Receive(PostData(_postData)); }
    HANDLER(OnClickRead) { Mailbox().Read(_postData); }

    // The result is dereferenced unchecked, so a row has to stand somewhere below a PopupPost.
    PopupPost& Mailbox() const { return *GetGameObject().GetComponentInParent<PopupPost>(); }

    PostData _postData;
};
COMPONENT(CellPost);

// Tries the layout with an extreme mail: 200 lines of oversized markup as title and text, and 16
// items of 999,999,999. An ordinary mail and a voucher stand beside it for comparison.
static void ShowMixedMails() {
    Realtime::Disconnect();  // no alert over the picture
    std::string flood;
    for (int line = 0; line < 200; ++line) flood += "<size=400>Wake up!\n";
    Script::Await(Operator::SendMail(flood, flood,
                                     std::vector<Operator::Item>(16, {"gold", 999'999'999, ""})));
    Script::Await(
        Operator::SendMail("post_festival_title", "post_festival_desc", {{"ticketSpin", 3, ""}}));
    Showcase::Give("skill_exchange_a", 2);
    Finger::Wait(KxUi::AlertSeconds);
    Showcase::Ready();
    Showcase::Open(ePopup::PopupPost);
}

static void ShowFullMailbox() {
    Realtime::Disconnect();  // no alert over the picture
    // As many mails as MostListed, enough to fill one listing. The gem counts run from 1 to 100,
    // which tells the rows apart.
    for (int count = 1; count <= 100; ++count) {
        Operator::SendMail("post_update_title", "post_update_desc",
                           {{"gem", count, ""}, {"dice", 5, ""}});
    }
    Finger::Wait(1);
    Showcase::Ready();
    Showcase::Open(ePopup::PopupPost);
}

// Registered while the program's statics are set up. The chain stops at the first call that
// returns false.
static const bool areMailsShown =
    Showcase::Add("PopupPost/new") && Showcase::Add("PopupPost/mixed", &ShowMixedMails) &&
    Showcase::Add("PopupPost/full", {.Day = 365}, &ShowFullMailbox) &&
    Showcase::Add("PopupPost/letter",
                  [] {
                      ShowMixedMails();
                      Finger::Tap("btnRead");
                  }) &&
    Showcase::Add("PopupPost/empty",
                  [] {
                      Showcase::Open(ePopup::PopupPost);
                      Finger::Tap("tabRanking");
                  }) &&
    Showcase::Measure("mail_open_ms", "PopupPost") &&
    Showcase::Measure("mail_claim_all_ms", "PopupPost/full", [] { Finger::Tap("btnClaimAll"); });

// Compares with the localised text, not with the key, so a title has to equal the text of the
// language in use.
static bool IsOfArena(const PostData& mail) {
    return mail.title == ToLocalizedString("popup_pvp_tier_reward_post_title") ||
           mail.title == ToLocalizedString("popup_pvp_pet_tier_reward_post_title");
}

static void ReadArenaMails() {
    Finger::Tap("tabRanking");
    Finger::TryTap("btnClaimAll");
    Finger::Tap("tabLetters");
    const auto isOfArena = [](CellPost& cell) { return IsOfArena(cell.Mail()); };
    // Takes arena mails one by one and leaves the others on this tab. It ends at the first tap
    // that fails, so it counts on each tap removing its mail.
    while (Finger::TryTap({Finger::Find<CellPost>(isOfArena), "btnReceive"})) {
    }
}

static void EmptyMailbox() {
    Finger::Tap("tabLetters");
    Finger::TryTap("btnClaimAll");
    // Claiming all leaves the vouchers, which are opened and closed one at a time. The count taken
    // at the start bounds the loop, as a voucher closed without a choice is found again.
    for (auto left = KxUserData::GetLocalPosts().size(); left > 0; --left) {
        const CellPost* voucher = Finger::Find<CellPost>(&CellPost::HoldsVoucher);
        if (!Finger::TryTap({voucher, "btnReceive"}) || Finger::TopPopup() == ePopup::PopupPost)
            return;
        Finger::CloseTop();
    }
}

// Arena mails may lie on either tab: the dot answers for the ranking tab, the titles for the local
// mails.
static bool HasArenaMails() {
    return KxNoti::IsShow(Mails::DotPath(eMailKind::Ranking)) ||
           std::ranges::any_of(KxUserData::GetLocalPosts(), &IsOfArena);
}

static const bool hasMailErrands =
    Errands::Add({.Name = "arena-mails",
                  .Screen = ePopup::PopupPost,
                  .IsDue = &HasArenaMails,
                  .Do = &ReadArenaMails}) &&
    Errands::Add({.Name = "mail",
                  .Screen = ePopup::PopupPost,
                  .IsDue = [] { return KxNoti::IsShow(Mails::DotPath(eMailKind::Operator)); },
                  .Do = &EmptyMailbox});

}  // namespace game
