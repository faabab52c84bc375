#include "modes/heroarena/PvpHero.h"

#include "core/text/SaveText.h"
#include "engine/data/Json.h"
#include "game/KxGame.h"
#include "playerdata/PlayerRecords.h"
#include "shell/Screen.h"

namespace game {
namespace {

void CheckHeroTickets(int) {
    KxNoti::Set("btn_pvp/pvp_btn_enter/enter_pvp",
                KxUserData::GetTicketCnt(eStageType::Pvp) != 0 ||
                    KxUserData::GetAdsTicketCnt(eStageType::Pvp) != 0);
}

const bool hasHeroTicketRule = KxNoti::AddRule(eNoti::CheckPvpTicket, &CheckHeroTickets,
                                               {.Currencies = {eItemType::ticket_pvp}});

}  // namespace

PvpHero& PvpHero::Get() { return KxGame::ins->GetGameObject().GetOrAddComponent<PvpHero>(); }

void PvpHero::OnClickEnterPVP(std::function<void(bool)> onResult) {
    const auto refuse = [onResult](std::string_view key) {
        KxUi::ShowAlert(ToLocalizedString(key));
        onResult(false);
    };
    if (const std::string_view refusal = Rules().Refusal(); !refusal.empty())
        return refuse(refusal);
    if (KxUserData::Mine().CountryCode().empty()) return onResult(false);
    Rules().FindOpponent(*this, [=, this](const ArenaOpponent* opponent) {
        if (!opponent) return onResult(false);
        if (!SetTarget(*opponent)) return refuse("pvp_find_not_opponent");
        Tween::After(1, this, [=, this] { StartPvp(onResult); }).RealTime();
    });
}

void PvpHero::StartPvp(std::function<void(bool)> onResult) {
    const auto onPaid = [this] { MyBeforeTier = Rules().TierOf(Rules().Score()); };
    Rules().Enter(TargetRow.nickname, onPaid, std::move(onResult));
}

bool PvpHero::SetTarget(const ArenaOpponent& opponent) {
    auto record = UserDataEntity::OfOpponent(opponent.SaveText, opponent.ArenaJson);
    if (!record) return false;
    Target = std::move(record);
    TargetRow = opponent.Row;
    return true;
}

ArenaOpponent PvpHero::MakeOwnCopy() {
    const UserDataEntity& mine = KxUserData::Mine();
    ArenaOpponent copy{{}, Utils::CompressString(ToJson(mine.Data())), ToJson(mine.Arena())};
    copy.Row.nickname = "SunnyJam";
    return copy;
}

}  // namespace game
