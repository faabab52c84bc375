#include "engine/app/Build.h"

namespace engine::Build {

const std::string Version = APP_VERSION;
const bool IsDeveloper = IS_DEVELOPER;
const std::string SourceFolder = IS_DEVELOPER ? SOURCE_FOLDER : "";

}  // namespace engine::Build
