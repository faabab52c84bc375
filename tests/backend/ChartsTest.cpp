/*
 * Checks how the service makes charts from the CSV files of an assets folder and how the client
 * keeps copies of them. The files are written before the service opens, and some tests change one
 * afterwards to see that the next list takes notice. A chart is fetched by the file id in that
 * list, and the id depends on the contents.
 */
#include "TempFolder.h"
#include "backend/BackendTest.h"

namespace game {
namespace {

class BackendCharts : public BackendTest {
protected:
    BackendCharts() {
        Assets.Write("tables/Stage.csv", "rNo,hp\n1,10\n");
        Assets.Write("texts/a.csv", "key,en\nyes,Yes\n");
        Assets.Write("texts/b.csv", "key,en\nno,No\n");
        // Takes the place of the service without assets that BackendTest has opened.
        Backend::OpenInMemory(Assets.Path);
    }

    // The first id is that of Stage, the second that of the joined texts.
    static Lines FileIds() {
        return Column(Ask(Backend::GetChartList())["rows"], "selectedChartFileId");
    }

    TempFolder Assets;
};

TEST_F(BackendCharts, AllTextsAreOneChart) {
    EXPECT_EQ(Column(Ask(Backend::GetChartList())["rows"], "chartName"),
              (Lines{"0_Stage", "0_Localized"}));
    // The rows arrive as JSON in a text and have to be parsed once more. A cell is an object such
    // as {"S":"Yes"}.
    const JsonValue rows = Json(Ask(Backend::GetChartContents(FileIds()[1]))["rows"].ToText());
    EXPECT_EQ(Column(rows, "en"), (Lines{R"({"S":"Yes"})", R"({"S":"No"})"}));
}

TEST_F(BackendCharts, IdsFollowTheContents) {
    const Lines before = FileIds();
    Assets.Write("tables/Stage.csv", "rNo,hp\n1,20\n");
    const Lines after = FileIds();
    EXPECT_NE(after[0], before[0]);
    // The texts have not changed, so their id stays and a client need not fetch them again.
    EXPECT_EQ(after[1], before[1]);
    EXPECT_EQ(Status(Backend::GetChartContents(before[0])), 404);
}

TEST_F(BackendCharts, ABrokenFileIsNamedWithItsLine) {
    Assets.Write("tables/Stage.csv", "rNo,hp\n1,2,3\n");
    const BackendReply reply = Await(Backend::GetChartContents(FileIds()[0]));
    EXPECT_EQ(reply.Failure, eFailure::Other);
    EXPECT_NE(reply.Message.find("Stage.csv:2"), std::string::npos) << reply.Message;
}

TEST_F(BackendCharts, CopiesLastUntilDeletedOrOutdated) {
    const std::string id = FileIds()[0], key = "Stage" + id;
    Ask(Backend::GetChartAndSave(id, key));
    // Asking for the list drops outdated copies; this one is still current and must survive it.
    FileIds();
    EXPECT_EQ(Backend::GetLocalChart(key).ToText(), R"([{"rNo":{"S":"1"},"hp":{"S":"10"}}])");
    // The name without the id is enough to delete a copy kept under name and id.
    Backend::DeleteLocalChart("Stage");
    EXPECT_EQ(Backend::GetLocalChart(key).ToText(), "");

    Ask(Backend::GetChartAndSave(id, key));
    Assets.Write("tables/Stage.csv", "rNo,hp\n1,20\n");
    // The changed file has a new id, so the list makes the copy outdated.
    FileIds();
    EXPECT_EQ(Backend::GetLocalChart(key).ToText(), "");
}

}  // namespace
}  // namespace game
