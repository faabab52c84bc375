#pragma once

#include <functional>
#include <string>

#include "engine/data/JsonValue.h"
#include "engine/dev/Ignored.h"

namespace engine {

// What `--bench` measures. A measurement begins with an empty scene on a display of 720 x 1280:
//   static const bool isMeasured = Bench::Add("sprites", &MeasureSprites);
class Bench {
public:
#ifdef RELEASE
    static constexpr bool Add(Ignored, void (*)()) { return true; }
#else
    static bool Add(std::string name, void (*measure)());
#endif
    // For those that start games of their own, and would spoil what the others find.
    static bool AddLast(std::string name, std::function<void()> measure);

    // For measurements: the median of some runs in milliseconds, and a figure for the report.
    static double Milliseconds(int runs, const std::function<void()>& work);
    static double CpuMilliseconds(const std::function<void()>& work);  // of one run, on this thread
    // The last line of JSON that this program prints when it is started with such words.
    static JsonValue InOwnProcess(const std::string& words);
    static void Report(const std::string& name, double value);
    static void Report(const std::string& name, const std::string& text);

    // Those whose name begins so; answers all figures as one line of JSON.
    static std::string RunAll(const std::string& only = "");
};

}  // namespace engine
