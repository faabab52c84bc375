#include "playerdata/arena/MyRank.h"

#include "backend/Backend.h"
#include "core/online/Rankings.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "playerdata/store/StoreSession.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game::KxUserData {
namespace {

constexpr double AlertSeconds = 2.5;

struct LookUp {
    std::optional<std::string> RankingId;
    const char* LoadingKey;
    std::optional<PVPRankData> MyRanks::*Kept;
    bool ShowsError = true;
};

int WholeOr(const JsonValue& cell, int otherwise) {
    return ParseInt(cell.ToText()).value_or(otherwise);
}

PVPRankData ReadRow(const JsonValue& row) {
    return {row["gamerInDate"].ToText(), WholeOr(row["index"], -1), WholeOr(row["rank"], -1),
            row["nickname"].ToText(), WholeOr(row["score"], 0)};
}

Routine Ask(LookUp lookUp, RankCallback onResult) {
    if (!lookUp.RankingId || lookUp.RankingId->empty()) {
        KxUi::ShowAlert(ToLocalizedString("not_finding_user_data"), AlertSeconds);
        onResult(nullptr);
        co_return;
    }
    Token block = CvsLoading::Block(lookUp.LoadingKey);
    const BackendReply reply = co_await Backend::GetMyRank(*lookUp.RankingId);
    block.Release();
    if (!reply.IsSuccess()) {
        if (lookUp.ShowsError) {
            KxUi::ShowAlert(ToLocalizedString("my_rank_checking_failed_desc"), AlertSeconds);
        }
        onResult(nullptr);
        co_return;
    }
    for (const JsonValue& cells : reply.Body["rows"].Elements()) {
        const PVPRankData row = ReadRow(cells);
        if (!Backend::IsMe(row.gamerInDate, row.nickName)) continue;
        Session().Ranks.*lookUp.Kept = row;
        onResult(&row);
        break;
    }
}

}  // namespace

const MyRanks& GetMyRanks() { return Session().Ranks; }

void GetMyPvpRankData(RankCallback onResult) {
    Session().Start(
        Ask({Utils::GetBackEndPVPuuid(), "GetMyPVPRankData", &MyRanks::Pvp}, std::move(onResult)));
}

void GetMyPvpPetRankData(RankCallback onResult) {
    Session().Start(Ask({Utils::GetBackEndPvpPetuuid(), "GetMyPVPPetRankData", &MyRanks::PvpPet},
                        std::move(onResult)));
}

void GetMyTranscendRankData(RankCallback onResult, bool showsError) {
    Session().Start(Ask(
        {Utils::GetBackEndTransUUID(), "GetMyTranscendRankData", &MyRanks::Transcend, showsError},
        std::move(onResult)));
}

}  // namespace game::KxUserData
