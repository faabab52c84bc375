#pragma once

#include <string>
#include <vector>

namespace engine {

// All that is wrong with a template, with file and line: its words, the names of texts, pictures
// and sounds, and how it is laid out on the smallest screen in the present language.
std::vector<std::string> CheckTemplate(const std::string& name, const std::string& language = "");

}  // namespace engine
