// How either arena finds somebody to meet.

#include "backend/Backend.h"
#include "core/rules/ArenaRules.h"
#include "modes/arenas/Arena.h"
#include "shell/Screen.h"

namespace game {
namespace {

constexpr int PVP_TARGET_CNT = 10;  // rows on either side of the player's

using OnOpponent = std::function<void(const ArenaOpponent*)>;

std::vector<RankItemData> ReadCandidates(const JsonValue& body) {
    const OptionSpecData* levelColumn = KxSpecData::GetOption("pvpExtraName");
    std::vector<RankItemData> candidates;
    for (const JsonValue& cells : body["rows"].Elements()) {
        RankItemData row;
        row.gamerInDate = cells["gamerInDate"].ToText();
        row.nickname = cells["nickname"].ToText();
        if (Backend::IsMe(row.gamerInDate, row.nickname)) continue;
        row.score = cells["score"].ToText();
        row.index = cells["index"].ToText();
        row.rank = cells["rank"].ToText();
        row.totalCount = body["totalCount"].ToText();
        if (const auto level = ParseInt(levelColumn ? cells[levelColumn->desc2].ToText() : "")) {
            row.heroLv = std::max(*level, 0);
            row.calHeroLv = KxUserData::Mine().GetHeroLevel() - row.heroLv;
            row.levelPoint = Utils::GetPvpLevelPoint(row.calHeroLv);
        }
        candidates.push_back(std::move(row));
    }
    return candidates;
}

// Stays none when he has no row in that table, and is "" when the row cannot be read.
Routine ReadColumn(std::string table, std::string owner, std::string column,
                   std::shared_ptr<std::optional<std::string>> text) {
    const BackendReply rows = co_await Backend::GetRowsOf(table, owner);
    if (!rows.IsSuccess() || rows.Body["rows"].Elements().empty()) co_return;
    const std::string inDate = rows.Body["rows"].Elements()[0]["inDate"].ToText();
    const BackendReply row = co_await Backend::GetRow(table, inDate, owner);
    *text = row.IsSuccess() ? row.Body["row"][column].ToText() : "";
}

Routine SearchOpponent(Arena arena, OnOpponent onResult) {
    const bool isOfPets = arena.Mode() == eStageType::PvpPet;
    Token block = CvsLoading::Block(isOfPets ? "PvpPetFindTarget" : "PvpFindTarget");
    const auto fail = [&](const char* key) {
        block.Release();
        KxUi::ShowAlert(ToLocalizedString(key));
        onResult(nullptr);
    };
    const std::optional<std::string> ranking = arena.RankingId();
    if (!ranking) co_return fail("network_error_2");
    const BackendReply neighbours = co_await Backend::GetMyRank(*ranking, PVP_TARGET_CNT);
    if (!neighbours.IsSuccess()) co_return fail("network_error_2");
    const std::vector<RankItemData> candidates = ReadCandidates(neighbours.Body);
    if (candidates.empty()) co_return fail("pvp_find_not_opponent");

    co_await Seconds(1);
    const RankItemData row = *Utils::GetPvpLevelPointToTarget(candidates);
    const auto record = std::make_shared<std::optional<std::string>>();
    const auto save = std::make_shared<std::optional<std::string>>();
    co_await ReadColumn("PvpUserData", row.gamerInDate, "pvpUserDatas", record);
    if (*record) co_await ReadColumn("NewUserData", row.gamerInDate, "UserDataJson", save);
    if (save->value_or("").empty()) co_return fail("pvp_find_not_opponent");

    block.Release();
    const ArenaOpponent opponent{row, **save, **record};
    onResult(&opponent);
}

}  // namespace

void Arena::FindOpponent(const Object& asker, OnOpponent onResult) const {
    Routines::Start(SearchOpponent(*this, std::move(onResult)), Lifetime(&asker, eSpan::Existence));
}

}  // namespace game
