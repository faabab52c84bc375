#pragma once

#include <string>
#include <vector>

#include "engine/ui/templates/TemplateNode.h"

namespace engine {

// The same tree with every template that it uses put in place, and all parameters filled in. Each
// node has the words of its kind first, then its own.
TemplateNode Expand(const TemplateNode& root, std::vector<std::string>& faults);

}  // namespace engine
