#include "engine/storage/StorageFaults.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <limits>
#include <mutex>
#include <system_error>

#include "engine/base/Background.h"
#include "engine/device/Application.h"
#include "engine/storage/StorageNotices.h"

namespace engine {

static std::atomic<int> count = 0;
static std::atomic<int> spoiled = 0;
static std::atomic<bool> endsProcess = false;
static std::mutex watcherMutex;
static std::function<void()> watcher;

static void Set(int number, bool isFatal, std::function<void()> beforeEach = {}) {
    const std::lock_guard lock(watcherMutex);
    watcher = std::move(beforeEach);
    spoiled = 0;
    count = 0;
    endsProcess = isFatal;
    spoiled = number;
}

void StorageFaults::Fail(int number) { Set(number, false); }
void StorageFaults::EndProcess(int number) { Set(number, true); }
void StorageFaults::Watch(std::function<void()> beforeEach) {
    Set(std::numeric_limits<int>::max(), false, std::move(beforeEach));
}
void StorageFaults::Clear() { Set(0, false); }
bool StorageFaults::IsSet() { return spoiled > count; }
int StorageFaults::OperationCount() { return count; }

void StorageFaults::BeforeOperation() {
    if (IsSet()) {
        const std::lock_guard lock(watcherMutex);
        if (watcher) watcher();
    }
    if (++count != spoiled) return;
    if (endsProcess) std::_Exit(ExitCode);
    throw std::system_error(std::make_error_code(std::errc::io_error), "a developer's switch");
}

void StorageNotices::Tell(const char* key) {
    Background::Post([key] {
        auto& notices = Application::Notices;
        if (std::ranges::find(notices, key) == notices.end()) notices.push_back(key);
    });
}

}  // namespace engine
