#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/data/JsonValue.h"

namespace engine {

// The preferences on the disk. An index with a checksum holds the small values; each large one is a
// file named after its hash. Replacing the index is the one step that makes a write count. The
// index has a twin, and a large value the one that it replaced, for when a file is damaged.
class PreferenceFiles {
public:
    using Value = std::shared_ptr<const std::string>;  // shared, so that a snapshot is cheap
    using Values = std::map<std::string, Value, std::less<>>;

    // The player does not hear of damage to a cache.
    explicit PreferenceFiles(std::string folder, bool isCache = false)
        : _folder(std::move(folder)), _isCache(isCache) {}

    Values Read();                     // first of all; mends what is damaged
    void Write(const Values& values);  // throws when it cannot

private:
    struct LargeValue {
        Value Contents;
        std::string File;
        std::string FileBefore;
    };
    using LargeValues = std::map<std::string, LargeValue>;

    std::optional<JsonValue> ReadIndex(const char* name) const;
    JsonValue ReadEitherIndex();
    Value ReadLarge(const std::string& file) const;
    LargeValue WriteLarge(const std::string& key, const Value& value) const;
    void WriteOne(const std::string& name, const std::string& text) const;
    void NoteDamage(bool isRestored);
    void RemoveUnused() const;
    std::string PathOf(const std::string& name) const { return _folder + "/" + name; }

    std::string _folder;
    bool _isCache;
    LargeValues _large;  // as the index on the disk has them
    bool _needsMending = false;
};

}  // namespace engine
