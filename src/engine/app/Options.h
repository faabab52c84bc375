#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "engine/app/Build.h"
#include "engine/draw/Display.h"

namespace engine {

// What the command line asks for.
struct Options {
    bool Help = false;
    bool Check = false;
    std::optional<std::string> Bench;  // the beginning of the measurements' names

    bool Headless = false;
    bool Window = false;
    bool RealTime = false;
    std::optional<double> Seconds;
    std::optional<std::uint64_t> Seed;
    std::optional<std::string> Script;
    std::string Shot;
    std::string Scene;
    std::optional<int> Days;
    std::optional<double> VisitSeconds;  // on each of those days
    std::string Keep;                    // a folder for players of that run

    // Of the states of screens, or of all that is bought: what begins as `Only` says, and of that
    // one share.
    std::string Gallery;
    bool Inspect = false;
    std::optional<std::string> Worth;  // the days of the players
    std::string Only;
    int Share = 0;
    int Shares = 1;

    std::string Language;
    Display::Size Size;
    float Notch = 0;  // in pixels
    std::string Data;
    bool Fresh = false;

    // A mistake throws a DataError that names the word.
    static Options Parse(std::span<const char* const> words, bool isDeveloper = Build::IsDeveloper);
    static std::string Usage(bool isDeveloper = Build::IsDeveloper);

    // Nobody sits in front of it: its clocks follow the frames, and it ends by itself.
    bool IsUnattended() const { return Headless || Seconds || Days || IsScripted(); }
    bool HasWindow() const { return !Headless && (Window || !IsScripted()); }
    bool IsScripted() const { return Script || !Shot.empty() || ShowsStates() || Worth; }
    bool ShowsStates() const { return Inspect || !Gallery.empty(); }
};

}  // namespace engine
