#include "game/PowerCutTest.h"

#include <gtest/gtest-spi.h>

#include "backend/Backend.h"
#include "engine/base/Background.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/StorageFaults.h"
#include "game/dev/Shortcuts.h"
#include "playerdata/CurrencyUserData.h"
#include "playerdata/KeyValueUserData.h"

namespace game {

static void FinishWriting() {
    Background::Finish();
    Preferences::Flush();
}

// Most of the time would go into waiting for a disk.
static std::filesystem::path QuickPlace() {
    return std::filesystem::exists("/dev/shm") ? "/dev/shm"
                                               : std::filesystem::temp_directory_path();
}

PowerCutTest::PowerCutTest() : _device(QuickPlace()), _cuts(QuickPlace()) {
    MoveTo(_device.Path);
    EXPECT_TRUE(SignInAndLoad());
    Shortcuts::SkipTutorials();
    Shortcuts::SkipOffers();
}

PowerCutTest::~PowerCutTest() {
    StorageFaults::Clear();
    EndGame();
    Backend::Close();
    Preferences::Close();
}

void PowerCutTest::MoveTo(const std::string& folder) {
    EndGame();
    Backend::Close();
    Preferences::Open(folder);
    Backend::Open(folder);
}

void PowerCutTest::AtEveryCut(const std::function<void()>& action,
                              const std::function<void()>& check) {
    KxUserData::SaveAtOnce();
    FinishWriting();
    Lines cuts;
    const auto copyFiles = [&] {
        cuts.push_back(_cuts / ToText(cuts.size()));
        std::filesystem::copy(_device.Path, cuts.back(), std::filesystem::copy_options::recursive);
    };
    {
        const Token watching([] { FinishWriting(), StorageFaults::Clear(); });
        StorageFaults::Watch(copyFiles);
        action();
        Run(1);
    }
    copyFiles();
    for (std::size_t cut = 0; cut < cuts.size() && !HasFailure(); ++cut) {
        SCOPED_TRACE(Format("cut {0} of {1}", cut + 1, cuts.size()));
        MoveTo(cuts[cut]);
        Restart();
        check();
    }
}

void PowerCutTest::ExpectOnce(const std::function<void()>& action,
                              const std::function<Goods()>& goods,
                              const std::function<void()>& again) {
    const Goods before = goods();
    Goods after, found;
    const auto act = [&] {
        action();
        after = goods();
        EXPECT_NE(after, before) << "the action has changed nothing";
    };
    AtEveryCut(act, [&] {
        found = goods();
        if (found != before) {
            EXPECT_EQ(found, after) << "only a part of the action was kept";
        }
        if (!again) return;
        again();
        EXPECT_EQ(goods(), after) << "after a second try";
    });
    if (!HasFailure()) {
        EXPECT_EQ(found, after) << "the action was not saved";
    }
}

// Sets a mark and pays, with what is to happen between the two.
static void ClaimGift(const std::function<void()>& between) {
    if (KxUserData::GetKeyValue("gift").valueInt == 1) return;
    KxUserData::SetKeyValue("gift", 1);
    between();
    KxUserData::AddGem(10, "gift", false);
    KxUserData::SaveServerData();
}

static std::vector<double> GiftGoods() {
    return {1.0 * KxUserData::GetKeyValue("gift").valueInt, 1.0 * KxUserData::GetGem()};
}

TEST_F(PowerCutTest, AWholeClaimComesThrough) {
    StartGame();
    const auto claim = [] { ClaimGift([] {}); };
    ExpectOnce(claim, &GiftGoods, claim);
}

TEST_F(PowerCutTest, AClaimThatIsSavedHalfWayIsFoundOut) {
    StartGame();
    const auto saveHalf = [] { KxUserData::SaveData(), Run(0.25); };
    testing::TestPartResultArray failures;
    {
        const testing::ScopedFakeTestPartResultReporter catching(&failures);
        ExpectOnce([&] { ClaimGift(saveHalf); }, &GiftGoods);
    }
    ASSERT_GT(failures.size(), 0);
    EXPECT_TRUE(Contains(failures.GetTestPartResult(0).message(), "only a part"));
}

}  // namespace game
