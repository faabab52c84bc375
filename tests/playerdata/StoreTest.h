#pragma once

#include <string>

#include "GameTest.h"
#include "backend/Backend.h"
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "core/text/SaveText.h"
#include "engine/storage/Preferences.h"
#include "game/GameState.h"
#include "playerdata/PlayerRecords.h"
#include "playerdata/store/CloudWriter.h"
#include "playerdata/store/Loading.h"

namespace game {

// A player who is signed in and in the game. The intro is an empty scene.
class StoreTest : public GameTest {
protected:
    StoreTest() {
        Scene::Define("Intro", [] {});
        SetOptions({{"backend_log", 1}});
        EXPECT_TRUE(SignInAndLoad());
        gameState.IsOfflineInit = true;
    }

    static const std::string& SaveKey() { return Utils::Shared().USER_DATA_IN_DATE; }

    static std::string SaveText(int gold, const std::string& time = "") {
        return Utils::CompressString(R"({"_profile":{"_offlineTime":")" + time +
                                     R"("},"_currency":{"_gold":)" + std::to_string(gold) + "}}");
    }

    // -1 for what is no save.
    static double GoldIn(const std::string& saveText) {
        const auto save = DecodeSave(saveText);
        return save ? save->_currency._gold : -1;
    }

    static JsonValue Row(const char* table) {
        return Await(Backend::GetMyRows(table)).Body["rows"][std::size_t{0}];
    }
    static double UploadedGold() {
        return GoldIn(Row(Cloud::SaveTable)[Cloud::SaveColumn].ToText());
    }
    static double LocalGold() { return GoldIn(Preferences::GetText(SaveKey())); }

    static void SetColumn(const char* table, const char* column, const std::string& text) {
        const JsonValue columns = JsonValue::Object({{column, text}});
        ASSERT_TRUE(Await(Operator::CorrectRow(table, Backend::UserInDate(), columns)).IsSuccess());
    }

    // As after a start of the program: what was only in memory is gone.
    static bool Reload() {
        KxUserData::LogOut();
        const bool isLoaded = Await(KxUserData::InitData());
        Run(0.5);  // for the writes that a load may start
        return isLoaded;
    }
};

}  // namespace game
