#include "engine/ui/templates/Plan.h"

namespace engine {

void Plan::Pose::ApplyTo(GameObject& object) const {
    object.Position = Position;
    object.Scale = Scale;
    object.Rotation = Rotation;
    object.IsTurned = IsTurned;
    object.Layer = Layer;
}

static void* FieldOf(const Copy& copy, const Plan::Member& member) {
    return member.Entry->FieldOf(*copy.Components[member.Part]);
}

static void Follow(const Copy& copy, const Plan::Call& call) {
    void* event = FieldOf(copy, call.Event);
    GameObject* object = call.Node == Plan::None ? nullptr : copy.Objects[call.Node];
    if (!call.Handler.Entry) {
        const auto show = [object, shows = call.Shows](std::string_view) {
            object->SetActive(shows);
        };
        return call.Event.Entry->Follow(event, object, show);
    }
    Component* target = copy.Components[call.Handler.Part];
    call.Event.Entry->Follow(event, target,
                             [target, slot = call.Handler.Entry, argument = call.Argument,
                              named = Ref(object)](std::string_view value) {
                                 slot->Call(*target, slot->Handler,
                                            argument.empty() ? value : argument, named.Get());
                             });
}

Copy Plan::Build(GameObject* parent) const {
    Copy copy;
    copy.Objects.reserve(Nodes.size());
    copy.Components.reserve(Parts.size());
    for (const Node& node : Nodes) {
        const bool isRoot = node.Parent == None;
        GameObject& object = GameObject::Create(
            node.Name, isRoot ? parent : copy.Objects[node.Parent], !isRoot && !node.IsHidden);
        node.Placed.ApplyTo(object);
        copy.Objects.push_back(&object);
    }
    for (const Part& part : Parts) {
        Component& component = part.Type->AddTo(*copy.Objects[part.Node]);
        if (!part.IsEnabled) component.SetEnabled(false);
        copy.Components.push_back(&component);
    }
    for (const Setting& setting : Settings) {
        setting.Field.Entry->SetText(FieldOf(copy, setting.Field), setting.Text);
    }
    for (const auto& [field, node, part] : Bindings) {
        Object* target = copy.Objects[node];
        if (part != None) target = copy.Components[part];
        field.Entry->SetPart(FieldOf(copy, field), *target);
    }
    for (const Call& call : Calls) Follow(copy, call);
    return copy;
}

}  // namespace engine
