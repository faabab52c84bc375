/*
 * Fetches our own row of a ranking from the backend and keeps it in the store session. The four
 * request functions fill a LookUp and start Ask, which checks the ranking id, waits for the reply,
 * picks the row that IsMine accepts, stores it for GetMyRanks and then calls back. A failure
 * leaves the row kept before untouched.
 */
#include "playerdata/arena/MyRank.h"

#include "backend/Backend.h"
#include "core/online/Rankings.h"
#include "core/text/Extensions.h"
#include "engine/base/Text.h"
#include "playerdata/store/StoreSession.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"

namespace game {

PVPRankData PVPRankData::Read(const JsonValue& row) {
    const auto whole = [&](const char* key, int otherwise) {
        return ParseInt(row[key].ToText()).value_or(otherwise);
    };
    // The values go in by position, so this order must match the members of PVPRankData; idx and
    // rank are both int and would swap unnoticed.
    return {row["gamerInDate"].ToText(), whole("index", -1),
            whole("rank", -1),           row["nickname"].ToText(),
            whole("score", 0),           ParseDouble(row["score"].ToText()).value_or(0)};
}

bool PVPRankData::IsMine() const { return Backend::IsMe(gamerInDate, nickName); }

}  // namespace game

namespace game::KxUserData {
namespace {

constexpr double AlertSeconds = 2.5;
constexpr int NoOwnRow = 404;

void TellFailure() {
    KxUi::ShowAlert(ToLocalizedString("my_rank_checking_failed_desc"), AlertSeconds);
}

struct LookUp {
    std::optional<std::string> RankingId;
    const char* LoadingKey;
    std::optional<PVPRankData> MyRanks::*Kept;
    std::function<void()> OnFailure = &TellFailure;
};

// Both parameters are taken by value, so they live in the coroutine's frame across the wait.
Routine Ask(LookUp lookUp, RankCallback onResult) {
    if (!lookUp.RankingId || lookUp.RankingId->empty()) {
        KxUi::ShowAlert(ToLocalizedString("not_finding_user_data"), AlertSeconds);
        onResult(nullptr);
        co_return;
    }
    Token block = CvsLoading::Block(lookUp.LoadingKey);
    const BackendReply reply = co_await Backend::GetMyRank(*lookUp.RankingId);
    block.Release();
    // NoOwnRow is let through as an answer without a row, so it does not reach OnFailure.
    if (!reply.IsSuccess() && reply.StatusCode != NoOwnRow) {
        lookUp.OnFailure();
        onResult(nullptr);
        co_return;
    }
    std::optional<PVPRankData> mine;
    for (const JsonValue& cells : reply.Body["rows"].Elements()) {
        if (const PVPRankData row = PVPRankData::Read(cells); row.IsMine()) mine = row;
    }
    Session().Ranks.*lookUp.Kept = mine;
    // The pointer leads to a local of this routine, so the callback must copy what it wants to
    // keep.
    onResult(mine ? &*mine : nullptr);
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
    LookUp lookUp{Utils::GetBackEndTransUUID(), "GetMyTranscendRankData", &MyRanks::Transcend};
    // Silences a failed reply only; the alert for a missing ranking id still comes.
    if (!showsError) lookUp.OnFailure = [] {};
    Session().Start(Ask(std::move(lookUp), std::move(onResult)));
}

void GetMyCrystalRankData(RankCallback onResult, std::function<void()> onFailure) {
    // onFailure has to hold a function, because Ask calls it unchecked.
    Session().Start(
        Ask({Utils::GetBackEndCrystalUUID(), "GetMyRank", &MyRanks::Crystal, std::move(onFailure)},
            std::move(onResult)));
}

}  // namespace game::KxUserData
