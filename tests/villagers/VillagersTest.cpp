#include <set>

#include "GameTest.h"
#include "backend/Backend.h"
#include "backend/Operator.h"
#include "core/enums/StageType.h"
#include "core/online/Rankings.h"
#include "core/text/SaveText.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/data/Json.h"
#include "engine/device/Folders.h"
#include "engine/storage/StorageFaults.h"
#include "engine/time/Clock.h"
#include "playerdata/PlayerRecords.h"
#include "tables/Localized.h"
#include "tables/collection/PetTables.h"

namespace game {
namespace {

constexpr char HeroRanking[] = "rank-pvp-kr", PetRanking[] = "rank-pvp-pet-kr";
constexpr const char* AllRankings[] = {HeroRanking, PetRanking, "rank-crystal-kr", "rank-trans-kr"};
constexpr double AnHour = 3600, ADay = 24 * AnHour;

// It is Monday, 09:00.
class Villagers : public GameTest {
protected:
    Villagers() { Begin(); }
    ~Villagers() override { KxSpecData::SetLanguage(std::nullopt); }

    // A new service, and in it one account that has uploaded the player of that day.
    void Begin(int day = 30) {
        Clock::FollowFrames(MakeDateTime(2027, 1, 4));
        Backend::OpenInMemory();
        Ask(Backend::SignUp("ann", "secret"));
        Ask(Operator::SetVillagers(true));
        _scoreRow = Ask(Backend::InsertRow("AnalysisData", {}))["inDate"].ToText();
        _saveRow = Ask(Backend::InsertRow("NewUserData", {}))["inDate"].ToText();
        Upload(day);
    }

    void Upload(int day) {
        const std::string file =
            *ReadFile(Format("{0}/players/day{1}.jsonl", Folders::Assets(), day));
        Upload(Utils::CompressString(Split(file, '\n')[0]));
    }

    void Upload(const std::string& saveText) {
        ModelText = saveText;
        Ask(Backend::UpdateRow("NewUserData", _saveRow,
                               JsonValue::Object({{"UserDataJson", ModelText}})));
    }

    static JsonValue Ask(const Backend::Request& request) {
        const BackendReply reply = Await(request);
        EXPECT_TRUE(reply.IsSuccess()) << reply.StatusCode << " " << reply.Message;
        return reply.Body;
    }

    void Score(int points) {
        Ask(Backend::UpdateScore(HeroRanking, "AnalysisData", _scoreRow,
                                 JsonValue::Object({{"pvpPoint", points}})));
    }

    static std::vector<JsonValue> Best(const char* ranking, int count = 100) {
        return Ask(Backend::GetRankList(ranking, count))["rows"].Elements();
    }

    static Lines Standings(const char* ranking) {
        Lines lines;
        for (const JsonValue& row : Best(ranking))
            lines.push_back(row["nickname"].ToText() + " " + row["score"].ToText());
        return lines;
    }

    static JsonValue RowOf(const JsonValue& ranked, const char* table) {
        return Ask(Backend::GetRowsOf(table, ranked["gamerInDate"].ToText()))["rows"][0];
    }

    static Lines RankMails() {
        Lines ranks;
        const JsonValue body = Ask(Backend::GetMails(Backend::eMailKind::Ranking, 100));
        for (const JsonValue& mail : body["postList"].Elements())
            ranks.push_back(mail["items"][0]["item"]["desc"].ToText());
        return ranks;
    }

    std::string ModelText;

private:
    std::string _scoreRow, _saveRow;
};

TEST_F(Villagers, AreMarkedAndKeepTheNamesOfTheirFirstDay) {
    KxSpecData::SetLanguage(eLanguage::jp);
    const Lines first = Standings(HeroRanking);
    KxSpecData::SetLanguage(eLanguage::en);
    EXPECT_EQ(Standings(HeroRanking), first);
    for (const JsonValue& row : Best(HeroRanking)) {
        const std::string name = row["nickname"].ToText();
        EXPECT_TRUE(name.ends_with("·NPC")) << name;
        EXPECT_GE(static_cast<unsigned char>(name.front()), 0x80) << name;
    }
    EXPECT_EQ(Await(Backend::ChangeNickname("Ann·NPC")).StatusCode, 400);
    EXPECT_EQ(Ask(Backend::GetNotices(1, "en"))["rows"][0]["title"].ToText(), "Meet the Villagers");
}

TEST_F(Villagers, StayAwayWhenSwitchedOff) {
    Ask(Operator::SetVillagers(false));
    Score(10);
    EXPECT_EQ(Best(HeroRanking).size(), 1U);
}

TEST_F(Villagers, AreFoundWithoutAnOwnRowAsTheWeekBeginsAndAfterALongAbsence) {
    const double untilMonday0501 = 7 * ADay - 4 * AnHour + 60;
    for (const double away : {0.0, untilMonday0501, 400 * ADay}) {
        Clock::Skip(away);
        for (const char* ranking : {HeroRanking, PetRanking}) {
            const JsonValue rows = Ask(Backend::GetMyRank(ranking, 10))["rows"];
            ASSERT_EQ(rows.Size(), 10U) << away;
            EXPECT_GT(rows[0]["level"].ToWhole(), 0);
            EXPECT_NE(RowOf(rows[0], "PvpUserData")["pvpUserDatas"].ToText(), "");
            EXPECT_NE(RowOf(rows[0], "NewUserData")["UserDataJson"].ToText(), "");
            for (const char* column : {"heroLv", "offlineTime", "equipCostumeId"})
                EXPECT_NE(RowOf(rows[0], "UserData")[column].ToText(), "");
        }
        if (away == untilMonday0501) {
            EXPECT_EQ(Best(HeroRanking, 1).at(0)["score"].ToText(), "0");
        }
    }
}

TEST_F(Villagers, RecordsLoadWithNothingDroppedAndLieAroundTheModel) {
    for (const int day : {7, 30, 120, 365}) {
        SCOPED_TRACE(day);
        Upload(day);
        Clock::Skip(ADay);
        const auto model = UserDataEntity::OfOpponent(ModelText, "");
        const auto gearOf = [](EquipmentUserDatas& gear) {
            int levels = 0;
            for (const EquipmentUserData& item : gear._list) levels += item._level;
            return levels;
        };
        std::set<std::string> kindsOwned;
        for (const PetInfo& pet : model->Pets()._inventory) {
            if (pet._isHave) kindsOwned.insert(pet.GetSpecData()->pet_key);
        }

        // The crystal's ranking is in the order of strength.
        const JsonValue weakest = Ask(Backend::GetMyRank("rank-crystal-kr", 1))["rows"][0];
        std::vector<int> gear;
        for (const JsonValue& row : {weakest, Best("rank-crystal-kr", 1).at(0)}) {
            const std::string saveText = RowOf(row, "NewUserData")["UserDataJson"].ToText();
            const std::string arenaJson = RowOf(row, "PvpUserData")["pvpUserDatas"].ToText();
            const auto sent = DecodeSave(saveText);
            const auto loaded = UserDataEntity::OfOpponent(saveText, arenaJson);
            ASSERT_TRUE(sent && loaded);
            EXPECT_EQ(gearOf(loaded->Equipments()), gearOf(sent->_equipments));
            EXPECT_EQ(ToJson(loaded->Pets()._inventory), ToJson(sent->_petUserData._inventory));
            EXPECT_EQ(ToJson(loaded->Skills()), ToJson(model->Skills()));
            EXPECT_EQ(ToJson(loaded->Card()), ToJson(model->Card()));
            EXPECT_EQ(ToJson(loaded->Wing()._wingList), ToJson(model->Wing()._wingList));
            EXPECT_EQ(ToJson(sent->_currency), ToJson(CurrencyUserData()));
            EXPECT_NEAR(loaded->GetHeroLevel(), model->GetHeroLevel(), 30);
            gear.push_back(gearOf(loaded->Equipments()));

            const PvpPetPresetData& team = loaded->Arena()._pvpPet.GetPresetData();
            std::set<std::string> kinds;
            for (const PetInfo* pet : team.GetPetUserData(loaded->Pets())) {
                if (pet && pet->_isHave) kinds.insert(pet->GetSpecData()->pet_key);
            }
            EXPECT_EQ(kinds.size(), std::min<std::size_t>(kindsOwned.size(), 6));
            EXPECT_TRUE(kinds.empty() || team.IsEquipedPet(team._leaderId));
        }
        EXPECT_LT(gear[0], gearOf(model->Equipments()));
        EXPECT_GE(gear[1], gearOf(model->Equipments()));
    }
}

TEST_F(Villagers, FollowThePlayerOnceADayAndComeBackAfterOthersWereMet) {
    const std::vector<JsonValue> rows = Best(HeroRanking, 18);
    const auto levelOfFirst = [&] {
        return DecodeSave(RowOf(rows[0], "NewUserData")["UserDataJson"].ToText())->_profile._level;
    };
    const int level = levelOfFirst();
    Upload(120);
    for (const JsonValue& row : rows) RowOf(row, "PvpUserData");
    EXPECT_EQ(levelOfFirst(), level);
    Clock::Skip(ADay);
    EXPECT_GT(levelOfFirst(), level);
    EXPECT_EQ(RowOf(rows[0], "UserData")["heroLv"].ToWhole(), levelOfFirst());
}

TEST_F(Villagers, HaveATasteOfTheirOwnThatLasts) {
    // What is seen of him in the hero arena.
    struct Look {
        std::set<std::string> Pets;
        std::multiset<eGrade> Grades;
        int Costume = 0, Wing = 0;
        std::vector<int> Skills;
        auto operator<=>(const Look&) const = default;
    };
    const auto lookOf = [](UserDataEntity& player) {
        Look look;
        for (const int id : player.Pets().GetPetEquipData(player.GetPresetIdx())._petIds) {
            const PetSpecData* pet = KxSpecData::GetPet(id);
            if (!pet) continue;
            look.Pets.insert(pet->pet_key);
            look.Grades.insert(pet->grade);
        }
        look.Costume = player.GetEquipCostumeId(player.Data()._weaponType, 0);
        look.Wing = player.GetWingEquipId();
        look.Skills = player.Arena()._pvp._pvpSkillPresets.Get(player.GetPVPPresetIdx())._equipList;
        return look;
    };
    const std::vector<JsonValue> rows = Best(HeroRanking, 10);
    const auto meet = [&] {
        std::vector<Look> looks;
        for (const JsonValue& row : rows) {
            const auto rival =
                UserDataEntity::OfOpponent(RowOf(row, "NewUserData")["UserDataJson"].ToText(),
                                           RowOf(row, "PvpUserData")["pvpUserDatas"].ToText());
            looks.push_back(lookOf(*rival));
        }
        return looks;
    };
    const std::vector<Look> first = meet();
    Clock::Skip(7 * ADay);
    EXPECT_EQ(meet(), first);

    const Look mine = lookOf(*UserDataEntity::OfOpponent(ModelText, ""));
    std::set<std::set<std::string>> teams;
    for (const Look& look : first) {
        EXPECT_EQ(look.Grades, mine.Grades);
        EXPECT_NE(look.Pets, mine.Pets);
        teams.insert(look.Pets);
    }
    EXPECT_EQ(teams.size(), first.size());
}

TEST_F(Villagers, BestRunsNeverFallWithinAWeek) {
    Clock::Skip(3 * ADay);
    const double before = Best("rank-trans-kr").back()["score"].ToDouble();
    Upload(7);
    Clock::Skip(3 * ADay);
    EXPECT_GE(Best("rank-trans-kr").back()["score"].ToDouble(), before);
}

TEST_F(Villagers, HaveRivalsForThePlayersBestCrystalRun) {
    const BigInt record = BigInt::PowerOfTen(40);  // far more than any boss has
    const std::unique_ptr<UserData> save = DecodeSave(ModelText);
    save->_dungeon.GetDungeonRecordData(eStageType::DungeonCrystal).SetRecordValue1(record);
    Upload(Utils::CompressString(ToJson(*save)));
    Clock::Skip(6 * ADay);
    const double mine = Utils::ToShortDouble(record);
    const std::vector<JsonValue> rows = Best("rank-crystal-kr");
    const auto isAhead = [&](const JsonValue& row) { return row["score"].ToDouble() > mine; };
    EXPECT_GE(std::ranges::count_if(rows, isAhead), 10);
    EXPECT_LT(std::ranges::count_if(rows, isAhead), 100);
}

TEST_F(Villagers, OneVisitAWeekOrFiftyGiveTheSameStandingsAndMail) {
    const auto playWeek = [&](int visits) {
        Begin();
        Score(700);
        std::vector<Lines> seen;
        for (int visit = 0; visit < visits; ++visit) {
            Clock::Skip((6 * ADay + 16 * AnHour) / visits);
            seen.clear();
            for (const char* ranking : AllRankings) seen.push_back(Standings(ranking));
        }
        Clock::Skip(ADay);
        seen.push_back(RankMails());
        return seen;
    };
    EXPECT_EQ(playWeek(1), playWeek(50));
}

TEST_F(Villagers, LeaveTheFirstTenToWhoeverPlaysEveryMatch) {
    Clock::Skip(6 * ADay + 16 * AnHour);
    Score(49 * 22);  // three wins in five
    EXPECT_LE(Ask(Backend::GetMyRank(HeroRanking))["rows"][0]["rank"].ToWhole(), 10);
}

TEST_F(Villagers, FinishTheWeekOfAPlayerWhoNeverLookedAndHisMailComesOnce) {
    Score(775);  // an ordinary week
    Clock::Skip(400 * ADay);
    StorageFaults::Fail(1);  // the settlement is lost, as at a power cut
    EXPECT_FALSE(Await(Backend::GetMails(Backend::eMailKind::Ranking, 100)).IsSuccess());
    StorageFaults::Clear();
    const Lines mails = RankMails();
    ASSERT_EQ(mails.size(), 1U);
    const int rank = *ParseInt(mails[0].substr(1));
    EXPECT_GE(rank, 8);
    EXPECT_LE(rank, 50);
    Best(HeroRanking);
    Clock::Skip(7 * ADay);
    EXPECT_EQ(RankMails(), mails);
}

}  // namespace
}  // namespace game
