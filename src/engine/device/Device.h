#pragma once

#include <string>

#include "engine/data/Enum.h"

namespace engine {

ENUM(eSystemLanguage, Unknown, Korean, Japanese, Chinese, ChineseSimplified, ChineseTraditional,
     English, Finnish, Indonesian, Portuguese, Russian, Spanish, Thai, Vietnamese);

// What the phone or computer tells of itself and does for the game.
class Device {
public:
    static bool IsNetworkReachable();
    static void SetNetworkReachable(bool isReachable);  // for tests and developers

    static eSystemLanguage SystemLanguage();
    static void SetSystemLanguage(eSystemLanguage language);           // for tests
    static eSystemLanguage LanguageOfLocale(std::string_view locale);  // "zh_TW.UTF-8"

    static std::string Model();
    static std::string OperatingSystem();
    static std::string PackageId();
    static double UsedMemoryMB();  // by this process
    // Pictures are read in large blocks. Unless told so, the system's library would keep the room
    // of those that were given back.
    static void ReturnLargeBlocks();
    static void ReturnFreeRoom();  // all that is free now; takes some milliseconds

    // Without a battery: full and charging.
    struct Battery {
        float Level = 1;
        bool IsCharging = true;
    };
    static Battery ReadBattery();

    // "https:", "mailto:" and a store page only. Runs without a window open nothing.
    static bool OpenLink(const std::string& link);
    static const std::string& LastLink();
};

}  // namespace engine
