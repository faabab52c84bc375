#pragma once

#include <string>
#include <vector>

namespace engine {

// What `--check` looks at. Whoever reads a kind of file adds the check for it, in a file of its
// own:
//   static const bool isChecked = Checks::Add(eCheck::Tables, &CheckPets);
enum class eCheck { Art, Loading, Tables, Templates };  // in the order in which they run

class Checks {
public:
    // A line for each fault, with file and line where they are known. Errors that are reported or
    // thrown while a check runs count as faults, too.
    using Faults = std::vector<std::string>;

#ifdef RELEASE
    static constexpr bool Add(eCheck, void (*)(Faults&)) { return true; }
#else
    static bool Add(eCheck stage, void (*check)(Faults& faults));
#endif
    static Faults RunAll();
};

}  // namespace engine
