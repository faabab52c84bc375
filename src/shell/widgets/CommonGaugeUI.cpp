#include "shell/widgets/CommonGaugeUI.h"

namespace game {

COMPONENT(CommonGaugeUI);

}  // namespace game
