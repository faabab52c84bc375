#pragma once

#include "GameTest.h"
#include "backend/Backend.h"
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "playerdata/KxUserData.h"
#include "shell/Alerts.h"
#include "shell/CvsLoading.h"
#include "tables/Localized.h"

namespace game {

// A game whose texts a test sets, and whose logs it reads.
class CoreTest : public GameTest {
protected:
    // Every other key shows itself.
    static void SetTexts(std::vector<Lines> keysAndTexts) {
        keysAndTexts.insert(keysAndTexts.begin(), {"key", "en"});
        KxSpecData::SetLanguage(eLanguage::en);
        LoadTable<LocalizedSpecData>("Localized", keysAndTexts);
    }

    // The values of the logs of one type, oldest first.
    static std::vector<JsonValue> LogsOf(std::string_view type) {
        const BackendReply reply = Await(Operator::GetLogs(100));
        std::vector<JsonValue> logs;
        for (const JsonValue& row : reply.Body["rows"].Elements()) {
            if (row["type"].ToText() == type) logs.insert(logs.begin(), row["values"]);
        }
        return logs;
    }

    struct : Object {
    } Owner;
};

}  // namespace game
