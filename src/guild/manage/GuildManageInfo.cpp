/*
 * Lets the guild's text, emblem and joining terms be edited on one page and sent together. The
 * fields are filled from MyGuild when the page is enabled and keep the edits until
 * OnClickChangeInfo sends them. Choosing an emblem in the popup changes only this page; it goes
 * out with the rest.
 */
#include "backend/GuildLimits.h"
#include "core/clock/KxTimer.h"
#include "engine/ui/widgets/InputField.h"
#include "guild/cells/GuildTerms.h"
#include "guild/client/GuildFunc.h"
#include "guild/client/MyGuild.h"
#include "guild/join/RootGuildEmblemSelect.h"

namespace game {

// Where the master says what his guild is like, and who may join it.
class GuildManageInfo : public Component {
public:
    DESCRIBE(GuildManageInfo);

private:
    // Counted from the moment a change is sent: after one at 12:00 the next is taken from 12:05
    // on.
    static constexpr auto EditRest = std::chrono::minutes(5);

    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<Text>, _txtGuildName);
    FIELD(Ref<InputField>, _inpGuildContent);
    FIELD(Ref<GuildTerms>, _terms);
    HANDLER(OnClickChangeEmblem) {
        // The emblem popup may outlast this page, so its callback holds a Ref and tests it.
        KxUi::Open<RootGuildEmblemSelect>(_curEmblemId, [page = Ref(this)](int emblemId) {
            if (page) page->ShowEmblem(emblemId);
        });
    }
    HANDLER(OnClickChangeInfo);

    // What others change meanwhile must not take away what he has typed, so it shows only now.
    void OnEnable() override {
        const GuildInfo* guild = MyGuild::Get().Info();
        // With no guild there is nothing to edit, so the page hides itself.
        if (!guild) return GetGameObject().SetActive(false);
        _txtGuildName->Value = guild->_guildName;
        _inpGuildContent->Limit = GuildLimits::Description;
        _inpGuildContent->Value = guild->_content;
        _terms->Show(guild->_immediateRegistration, guild->_joinConditionLevel);
        ShowEmblem(guild->_emblemId);
    }

    // Stores the id and shows it in one step, so the emblem on view is the one that will be sent.
    void ShowEmblem(int emblemId) { _emblemUI->SetEmblem(_curEmblemId = emblemId); }

    int _curEmblemId = 0;
    DateTime _nextRefreshTime;  // no change is taken before
};
COMPONENT(GuildManageInfo);

void GuildManageInfo::OnClickChangeInfo() {
    const DateTime now = KxTimer::GetTime();
    if (now < _nextRefreshTime) {
        // Whole seconds, with the fraction cut off: 299.6 seconds left reads as 299.
        const auto seconds =
            std::chrono::duration_cast<std::chrono::seconds>(_nextRefreshTime - now).count();
        return KxUi::ShowAlert(ToLocalizedStringFormat("alert_guild_edit_time", seconds));
    }
    // Set before the answer is known and not taken back, so a change that fails starts the wait as
    // well. It also stops a second tap while the first request is under way.
    _nextRefreshTime = now + EditRest;
    GuildMasterFunc::ModifyGuildInfo(
        _inpGuildContent->Value, _terms->JoinLevel(), _curEmblemId, _terms->IsJoinImmediate(),
        [](bool isDone) {
            KxUi::ShowAlert(ToLocalizedString(isDone ? "alert_guild_change_info_success"
                                                     : "alert_guild_change_info_failed"));
        });
}

}  // namespace game
