/*
 * Shows the people asking to join the guild and lets the viewer accept or refuse them. Enabling
 * the page reloads from offset 0; later pages are added to _applicants, which is then handed whole
 * to the scroll view. A cell keeps its own copy of an applicant and passes clicks up to the page,
 * which asks the service and then drops the row or reloads. _load and _isLoading keep outdated and
 * doubled loads out of the list.
 */
#include "guild/cells/GuildPlayerUI.h"
#include "guild/client/GuildDots.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"

namespace game {

using GuildViceMasterFunc::Applicant;

// The players who would like to join, read page by page, the first to knock first.
class GuildManageJoin : public Component {
public:
    DESCRIBE(GuildManageJoin);

    void Approve(const Applicant& applicant);
    void Reject(const Applicant& applicant);

private:
    static constexpr int PageSize = 20;

    FIELD(Ref<ItemList>, _scrollView);
    FIELD(Ref<Text>, _txtMember);
    HANDLER(LoadNextApplicantList) { Load(static_cast<int>(_applicants.size())); }

    void OnEnable() override {
        KxEventHandler::CallGuildUIRefresh.Add(this, &GuildManageJoin::ShowChairs, eSpan::Enabled);
        ShowChairs();
        ReloadApplicantList();
    }
    // Raising the number makes an answer still under way outdated, so it can't fill a page that
    // has been closed meanwhile.
    void OnDisable() override { ++_load; }

    void ShowChairs();
    void ReloadApplicantList();
    void Load(int offset);
    void LookAgain() {
        if (IsActiveAndEnabled()) ReloadApplicantList();
    }
    void RemoveApplicant(const std::string& inDate);

    std::vector<Applicant> _applicants;
    int _load = 0;  // answers to an older one are dropped
    bool _isLoading = false;
};
COMPONENT(GuildManageJoin);

class CellManageJoin : public ListCell<Applicant> {
public:
    DESCRIBE(CellManageJoin);

    void Show(const Applicant& applicant) override {
        _applicant = applicant;
        _player->ShowApplicant(applicant.Nickname, applicant.InDate);
    }

private:
    FIELD(Ref<GuildPlayerUI>, _player);
    HANDLER(OnClickApprove) { Page().Approve(_applicant); }
    HANDLER(OnClickReject) { Page().Reject(_applicant); }

    // Works only for a cell that sits below a GuildManageJoin, since the result is dereferenced at
    // once.
    GuildManageJoin& Page() const {
        return *GetGameObject().GetComponentInParent<GuildManageJoin>();
    }

    Applicant _applicant;
};
COMPONENT(CellManageJoin);

// Whoever is let in needs a free one.
void GuildManageJoin::ShowChairs() {
    constexpr Color Full{1, 0.69F, 0.63F, 1};
    const GuildInfo* guild = MyGuild::Get().Info();
    if (!guild) return;
    _txtMember->Value = guild->GetMemberToString();
    _txtMember->Tint = guild->IsFull() ? Full : White;
}

void GuildManageJoin::ReloadApplicantList() {
    ++_load;
    // An outdated answer returns before it clears the flag, so it has to be cleared here, or
    // Load(0) would end at its first line.
    _isLoading = false;
    Load(0);
}

void GuildManageJoin::Load(int offset) {
    // A second request while one is under way ends here, so the same offset isn't fetched and
    // appended twice.
    if (std::exchange(_isLoading, true)) return;
    GuildViceMasterFunc::LoadApplicantUserListAsync(
        PageSize, offset, [=, page = Ref(this), load = _load](const std::vector<Applicant>* users) {
            if (!page || page->_load != load) return;
            page->_isLoading = false;
            // A failed load keeps the rows as they are, and the flag is already down, so the same
            // offset can be asked for again.
            if (!users) return;
            // The old rows stay until the first page has arrived. Offset 0 replaces them, offset
            // 20 adds the rows from the 21st on.
            if (offset == 0) page->_applicants.clear();
            std::ranges::copy(*users, std::back_inserter(page->_applicants));
            page->_scrollView->Show(page->_applicants);
            GuildDots::SetApplicants(false);
        });
}

// Whoever can be neither taken in nor turned away has gone, or somebody else has decided.
void GuildManageJoin::Approve(const Applicant& applicant) {
    GuildViceMasterFunc::LoadApproveApplicant(
        applicant.InDate, applicant.Nickname,
        [page = Ref(this), applicant](bool isDone, bool mustReject) {
            if (!page) return;
            // The service may answer an approval by demanding a refusal; Reject then removes the
            // row or reloads by its own answer.
            if (mustReject) return page->Reject(applicant);
            isDone ? page->RemoveApplicant(applicant.InDate) : page->LookAgain();
        });
}

void GuildManageJoin::Reject(const Applicant& applicant) {
    GuildViceMasterFunc::RejectApplicant(
        applicant.InDate, [page = Ref(this), inDate = applicant.InDate](bool isDone) {
            if (!isDone) MyGuild::Get().Redraw();
            if (page) isDone ? page->RemoveApplicant(inDate) : page->LookAgain();
        });
}

// All behind him move up one place on the service, too; so the list's length is the next offset.
void GuildManageJoin::RemoveApplicant(const std::string& inDate) {
    // Matched by InDate and not by position, because the list may have been reloaded between the
    // click and the answer. If he is no longer in it, nothing is erased.
    std::erase_if(_applicants, [&](const auto& user) { return user.InDate == inDate; });
    _scrollView->Show(_applicants);
}

}  // namespace game
