// What takes the place of the smaller services where there is no phone.

#include <fstream>

#include "Prelude.h"
#include "engine/app/Build.h"
#include "engine/base/Background.h"
#include "engine/base/Codecs.h"
#include "engine/device/Device.h"
#include "engine/device/Folders.h"
#include "engine/storage/DeviceId.h"
#include "services/Analytics.h"
#include "services/OutsideSignIn.h"
#include "services/Push.h"
#include "services/RewardedAds.h"
#include "services/SocialKit.h"
#include "services/Store.h"

namespace game {
namespace {

// Both copies of `answer` share one result, so the caller can hold its copy before the posted call
// delivers. This keeps the rule that no answer comes inside the request.
template <class Value>
Pending<Value> InNextFrame(Value value) {
    const Pending<Value> answer;
    Background::Post([answer, value] { answer.Deliver(value); });
    return answer;
}

// The token is made from the device id, so a device signs in as the same test player each time.
// Outside a developer's build the request fails with an error text.
class TestSignIn : public OutsideSignIn {
    bool IsSupported(int) const override { return Build::IsDeveloper; }

    Pending<Result> Request(int kind, const std::string&) override {
        if (!IsSupported(kind)) return InNextFrame(Result{false, "not supported here", ""});
        return InNextFrame(Result{true, "", TestToken + Sha256("identity" + DeviceId::Get())});
    }
};

class SilentPush : public Push {
    bool HasPermission() const override { return true; }
    void RequestPermission() override {}

    Pending<std::optional<std::string>> GetDeviceToken() override {
        std::optional<std::string> token;
        // Without a network there is no token, which lets the failure path of `SetPush` be tried.
        if (Device::IsNetworkReachable()) token = "silent-device";
        return InNextFrame(token);
    }
};

class LoggedAnalytics : public Analytics {
    Pending<bool> CheckDependencies() override { return InNextFrame(true); }

    void LogEvent(const std::string& name, const std::string& parameter,
                  const std::string& value) override {
        Write("event " + name + ", " + parameter, value);
    }
    void SetUserId(const std::string& id) override { Write("user", id); }
    void SetCustomKey(const std::string& key, const std::string& value) override {
        Write(key, value);
    }

    // The developer's log lies among the player's files and holds the last run.
    void Write(const std::string& name, const std::string& value) {
        if (!Build::IsDeveloper || Folders::Data().empty()) return;
        // Opened at the first line written, when the data folder is known. Opening without append
        // mode empties the file, and `std::endl` flushes each line, so those before a crash are
        // kept.
        if (!_log.is_open()) _log.open(Folders::Data() + "/analytics.log");
        _log << name << " = " << value << std::endl;
    }

    std::ofstream _log;
};

class IdleSocialKit : public SocialKit {
    bool IsInitialized() const override { return true; }
    // Posted rather than called, so that `done` never runs inside `Initialize`.
    void Initialize(std::function<void()> done) override { Background::Post(std::move(done)); }
    void ActivateApp() override {}
};

}  // namespace

// These factories stand here because the classes are hidden in the unnamed namespace.
// `Service::Get` calls them when nothing is in use.
std::unique_ptr<OutsideSignIn> OutsideSignIn::MakeStandIn() {
    return std::make_unique<TestSignIn>();
}
std::unique_ptr<Push> Push::MakeStandIn() { return std::make_unique<SilentPush>(); }
std::unique_ptr<Analytics> Analytics::MakeStandIn() { return std::make_unique<LoggedAnalytics>(); }
std::unique_ptr<SocialKit> SocialKit::MakeStandIn() { return std::make_unique<IdleSocialKit>(); }

// Each service is destroyed now and made again at its next `Get`, so a reference kept from before
// is no longer valid. A new kind of service needs its own line here, or its state passes from one
// test to the next.
void ResetServices() {
    RewardedAds::Replace(nullptr);
    OutsideSignIn::Replace(nullptr);
    Store::Replace(nullptr);
    Push::Replace(nullptr);
    Analytics::Replace(nullptr);
    SocialKit::Replace(nullptr);
}

}  // namespace game
