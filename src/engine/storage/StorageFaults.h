#pragma once

#include <functional>

namespace engine {

// A developer's switch that spoils one storage operation: a step in writing the preferences, or a
// commit of the embedded service. Operations are numbered from 1, beginning with the next one.
class StorageFaults {
public:
    static constexpr int ExitCode = 86;

    static void Fail(int number);
    static void EndProcess(int number);  // at once and with `ExitCode`, as a power cut would
    // Spoils none, but calls this before each: the files are as such an end would leave them.
    static void Watch(std::function<void()> beforeEach);
    static void Clear();
    static bool IsSet();  // and has not happened yet; preferences are then written in every frame
    static int OperationCount();  // since the switch was last set or cleared

    // Storage calls it before each operation, on any thread. Throws a std::system_error.
    static void BeforeOperation();
};

}  // namespace engine
