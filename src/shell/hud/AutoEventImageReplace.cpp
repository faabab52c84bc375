/*
 * Keeps a side icon in step with the running event: it is set when the component is enabled and
 * again at each CallChangeEvent while enabled, and gets an empty sprite name when no event runs.
 */
#include "core/KxEventHandler.h"
#include "engine/ui/Widgets.h"
#include "tables/live/EventData.h"
#include "tables/live/EventTables.h"

namespace game {

// Gives a `side-button` the picture of the running event.
class AutoEventImageReplace : public Component {
public:
    DESCRIBE(AutoEventImageReplace);

private:
    FIELD(Ref<Image>, _imgSideIcon);

    void OnEnable() override {
        KxEventHandler::CallChangeEvent.Add(this, &AutoEventImageReplace::Refresh, eSpan::Enabled);
        Refresh();
    }

    void Refresh() {
        const EventData* event = KxSpecData::GetEventData();
        _imgSideIcon->Sprite = std::string(event ? event->EventIcon : "");
    }
};
COMPONENT(AutoEventImageReplace);

}  // namespace game
