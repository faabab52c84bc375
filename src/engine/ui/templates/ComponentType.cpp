#include "engine/ui/templates/ComponentType.h"

#include <stdexcept>
#include <unordered_map>

namespace engine {

// Filled before `main` runs, so it is made by its first use; like the samples it stays to the end.
static std::unordered_map<std::string_view, ComponentType>& Types() {
    static auto& types = *new std::unordered_map<std::string_view, ComponentType>;
    return types;
}

bool ComponentType::Register(std::string_view name, Add add, Describe describe) {
    ComponentType& type = Types()[name];
    if (type._add) throw std::logic_error("two classes are called " + std::string(name));
    type._name = name;
    type._add = add;
    type._describe = describe;
    return true;
}

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = Types().find(name);
    if (found == Types().end()) return nullptr;
    ComponentType& type = found->second;
    if (!type._sample) type._describe(type);
    return &type;
}

void ComponentType::AddSlot(const Slot& slot) { _slots.push_back(slot); }

// From the end, because a member hides one of the same name in its base class.
const Slot* ComponentType::FindSlot(std::string_view name) const {
    for (auto slot = _slots.rbegin(); slot != _slots.rend(); ++slot) {
        if (EqualsIgnoreCase(slot->Name, name)) return &*slot;
    }
    return nullptr;
}

}  // namespace engine
