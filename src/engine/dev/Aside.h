#pragma once

#include <functional>

#include "engine/data/JsonValue.h"

namespace engine {

// Does something in a copy of this process, and answers what comes of it. Here nothing has
// happened: the next try begins where this one began, down to the last random number. An error in
// there is thrown here.
JsonValue TryAside(const std::function<JsonValue()>& work);

}  // namespace engine
