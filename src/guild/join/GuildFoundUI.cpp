/*
 * Lets a player set up a new guild: emblem, name, description and terms of joining. The emblem is
 * picked in a popup of its own, which hands the chosen id back to ShowEmblem; OnClickFound checks
 * the gems and the name and then sends everything off together.
 */
#include "backend/GuildLimits.h"
#include "engine/base/Text.h"
#include "engine/ui/widgets/InputField.h"
#include "guild/cells/GuildTerms.h"
#include "guild/client/GuildFunc.h"
#include "guild/join/RootGuildEmblemSelect.h"
#include "playerdata/CurrencyUserData.h"

namespace game {

// The form with which a player founds a guild.
class GuildFoundUI : public Component {
public:
    DESCRIBE(GuildFoundUI);

private:
    FIELD(Ref<GuildEmblemUI>, _emblemUI);
    FIELD(Ref<InputField>, _inpGuildName);
    FIELD(Ref<InputField>, _inpGuildInfo);
    FIELD(Ref<GuildTerms>, _terms);
    FIELD(Ref<PriceButton>, _btnFound);
    HANDLER(OnClickChangeEmblem) {
        // The form may be gone by the time an emblem is picked, so the callback holds a Ref and
        // asks it first.
        KxUi::Open<RootGuildEmblemSelect>(_curEmblemId, [page = Ref(this)](int emblemId) {
            if (page) page->ShowEmblem(emblemId);
        });
    }
    HANDLER(OnClickFound);

    // Name and description keep what was typed.
    void OnEnable() override {
        _inpGuildInfo->Limit = GuildLimits::Description;
        _terms->Show(true, 0);
        _btnFound->Show(Price{eItemType::gem, static_cast<double>(NoGuildFunc::GetFoundPrice())});
        ShowEmblem(0);
    }

    // Drawing and remembering go together, so the emblem on show is the one that is sent.
    void ShowEmblem(int emblemId) { _emblemUI->SetEmblem(_curEmblemId = emblemId); }

    int _curEmblemId = 0;
};
COMPONENT(GuildFoundUI);

void GuildFoundUI::OnClickFound() {
    // The price is asked again at the click, and a lack of gems is reported before a bad name.
    if (KxUserData::GetGem() < NoGuildFunc::GetFoundPrice())
        return KxUi::ShowAlert(ToLocalizedString("need_currency_desc"));
    if (!IsValidName(*_inpGuildName->Value))
        return KxUi::ShowAlert(ToLocalizedString("popup_guild_name_error"));
    NoGuildFunc::GuildFound(_inpGuildName->Value, _inpGuildInfo->Value, _curEmblemId,
                            _terms->IsJoinImmediate(), _terms->JoinLevel());
}

}  // namespace game
