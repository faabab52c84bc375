#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/ui/templates/Plan.h"
#include "engine/ui/templates/TemplateNode.h"

// What stands behind `Templates`, for the builder and the developer's tools.
namespace engine::Library {

// The text of the kinds that are always there.
extern const std::string_view BuiltInKinds;
constexpr char BuiltInFile[] = "built-in kinds";

const TemplateNode* Find(std::string_view name);

// Worked out at the first question after a file was loaded. Throws for an unknown name.
std::shared_ptr<const Plan> PlanOf(const std::string& name);

// Gives up what was worked out, for a template of which there will be no second copy soon.
void Forget(const std::string& name);

// What the first line of a template says, without working it out: the value of a setting, or "".
std::string_view FirstLineSetting(std::string_view name, std::string_view setting);

// While set, it is told of each copy before its first hook runs.
inline void (*OnCopied)(const std::shared_ptr<const Plan>& plan, const Copy& copy) = nullptr;

}  // namespace engine::Library
