#include "engine/app/Build.h"

namespace engine::Build {

const std::string Version = APP_VERSION;
const std::string SourceFolder = IsDeveloper ? SOURCE_FOLDER : "";

}  // namespace engine::Build
