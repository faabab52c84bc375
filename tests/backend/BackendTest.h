/*
 * Base of the service tests: it opens an empty service in memory and turns requests, which are
 * answered over several frames, into plain calls. Await runs frames until the answer is there.
 * Status and Ask build on it, the first for answers of any outcome, the second for those that must
 * succeed. The remaining helpers use these to sign in and to write and read rows.
 */
#pragma once

#include "EngineTest.h"
#include "Prelude.h"
#include "backend/Backend.h"
#include "backend/BackendFaults.h"
#include "backend/Operator.h"
#include "engine/base/Background.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/storage/StorageFaults.h"
#include "engine/time/Clock.h"

namespace game {

// An empty service in memory, on a Monday at 09:00 of its zone.
class BackendTest : public EngineTest {
protected:
    BackendTest() {
        // Midnight on the clock is 09:00 for the service, whose zone is nine hours ahead.
        Clock::FollowFrames(MakeDateTime(2027, 1, 4));
        Backend::OpenInMemory();
    }

    // Faults, network and notices are static and would otherwise reach the next test. Errors are
    // checked after this, in the destructor of EngineTest.
    ~BackendTest() override {
        Backend::Close();
        Background::DeliverResults();
        StorageFaults::Clear();
        Device::SetNetworkReachable(true);
        Application::Notices.clear();
    }

    static BackendReply Await(const Backend::Request& request) {
        // Callers may count on going on before the answer comes, so one that is there at once
        // fails the test.
        EXPECT_FALSE(request.await_ready()) << "answered inside the question";
        // At most 1000 frames of 0.0625 seconds, which is 62.5 seconds of the test's clock.
        for (int i = 0; i < 1000 && !request.await_ready(); ++i) Run();
        EXPECT_TRUE(request.await_ready()) << "never answered";
        return request.await_resume();
    }

    static int Status(const Backend::Request& request) { return Await(request).StatusCode; }

    // The body of a request that must succeed.
    static JsonValue Ask(const Backend::Request& request) {
        const BackendReply reply = Await(request);
        EXPECT_TRUE(reply.IsSuccess()) << reply.StatusCode << " " << reply.Message;
        return reply.Body;
    }

    static JsonValue Json(std::string_view text) { return JsonValue::Parse(text); }

    // Signs in under this name, which is also the nickname; answers the account's in-date.
    static std::string Become(const std::string& name) {
        // A name used before leads back to its account. Either way the account signed in until now
        // is left, so later requests come from this one.
        if (!Await(Backend::SignIn(name, "secret-" + name, "")).IsSuccess()) {
            Ask(Backend::SignUp(name, "secret-" + name));
            Ask(Backend::ChangeNickname(name));
        }
        return Backend::UserInDate();
    }

    // Answers the new row's in-date, by which UpdateRow finds it.
    static std::string Insert(const std::string& table, std::string_view columns = "{}") {
        return Ask(Backend::InsertRow(table, Json(columns)))["inDate"].ToText();
    }

    // Null if the account has no row in the table.
    static JsonValue MyRow(const std::string& table) {
        return Ask(Backend::GetMyRows(table))["rows"][0];
    }

    static Lines Column(const JsonValue& rows, std::string_view key) {
        Lines cells;
        for (const JsonValue& row : rows.Elements()) cells.push_back(row[key].ToText());
        return cells;
    }
};

}  // namespace game
