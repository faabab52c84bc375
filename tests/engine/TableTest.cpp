#include "EngineTest.h"
#include "engine/data/Csv.h"

namespace engine {
namespace {

ENUM(eFruit, apple, pear, none);

struct Crate {
    DESCRIBE(Crate);
    FIELD(int, rNo) = 0;
    FIELD(std::string, key);
    FIELD(eFruit, fruit, eRule::Lenient) = eFruit::none;
    FIELD(std::vector<double>, weights);
    FIELD(DateTime, picked);
    FIELD(int, price, eRule::Optional) = 7;
};

int timesInUse = 0;
Table<Crate> crates("Crate", nullptr, [] { ++timesInUse; });
const RowsBy keys(crates, &Crate::key);
const Derived crateCount(+[] { return crates.Count(); });

class TableTest : public EngineTest {
protected:
    static std::string Json(const std::string& rows) {
        return Csv::Parse("rNo,key,fruit,weights,picked\n" + rows, "").ToTableJson();
    }
};

TEST_F(TableTest, CellsMayHoldListsOrBeLeftOut) {
    TableBase::Load("Crate", Json("1,a,PEAR,12.5_20,\n2,b,plum,,\n"));
    EXPECT_EQ(crates.At(1)->fruit, eFruit::pear);
    EXPECT_EQ(crates.At(1)->weights, std::vector({12.5, 20.0}));
    EXPECT_EQ(crates.At(1)->price, 7);
    EXPECT_EQ(crates.At(2)->fruit, eFruit::none);
    EXPECT_TRUE(crates.At(2)->weights.empty());
    for (const std::string list : {"1__2", "1_", "_1", "1_x"}) {
        EXPECT_NE(crates.Read(Json("1,a,," + list + ",\n"))->Fault, "") << list;
    }
}

TEST_F(TableTest, ABadDateIsNotedAndStopsNothing) {
    const auto content = crates.Read(Json("1,a,,,2023-02-29 00:00:00\n2,b,,,2024-05-01\n3,c,,,\n"));
    EXPECT_EQ(content->Fault, "");
    EXPECT_EQ(content->BadDates, Lines({"2023-02-29 00:00:00", "2024-05-01"}));
}

TEST_F(TableTest, AFirstLoadKeepsTheRowsBeforeAFaultButNoIndex) {
    EXPECT_THROW(TableBase::Load("Crate", Json("1,a,,,\nx,b,,,\n3,c,,,\n")), DataError);
    EXPECT_EQ(crates.Count(), 1);
    EXPECT_EQ(keys.First("a"), nullptr);
    EXPECT_FALSE(crates.IsWhole());
    EXPECT_FALSE(TableBase::Load("Crates", "[]"));
}

TEST_F(TableTest, DamagedChartsLeaveGoodRowsInUse) {
    const std::string good = Json("1,a,,,\n2,b,,,\n");
    TableBase::Load("Crate", good);
    const int before = timesInUse;
    Lines damaged = {Json("1.5,a,,,\n"),      good + "]", "{}", "[1]", R"([{"rNo":"1"}])",
                     R"([{"rNo":{"S":"1"}}])"};
    for (std::size_t size = 0; size < good.size(); ++size) damaged.push_back(good.substr(0, size));
    for (const std::string& json : damaged) {
        EXPECT_THROW(TableBase::Load("Crate", json), DataError) << json;
    }
    EXPECT_EQ(keys.First("b"), crates.At(2));
    EXPECT_EQ(crates.Count(), 2);
    EXPECT_EQ(timesInUse, before);
}

TEST_F(TableTest, WhatWasAnsweredOutlivesAReload) {
    TableBase::Load("Crate", Json("1,a,,,\n2,a,,,\n"));
    const RowList<Crate>& list = keys.All("a");
    const int& count = *crateCount;

    const auto content = crates.Read(Json("9,a,,,\n"));
    EXPECT_EQ(crates.Count(), 2) << "reading alone changes nothing";
    TableBase::Use(content);

    EXPECT_EQ(keys.First("a")->rNo, 9);
    EXPECT_EQ(*crateCount, 1);
    EXPECT_EQ(NthRow(list, 2)->rNo, 2);
    EXPECT_EQ(count, 2);
}

}  // namespace
}  // namespace engine
