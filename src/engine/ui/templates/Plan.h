#pragma once

#include <string>
#include <vector>

#include "engine/ui/templates/ComponentType.h"
#include "engine/ui/templates/TemplateNode.h"

namespace engine {

// What was made by a plan, in the order of its nodes and parts.
struct Copy {
    std::vector<GameObject*> Objects;
    std::vector<Component*> Components;
};

// A template with all names looked up and all words checked, so that a copy costs little more than
// its objects. Numbers are places in `Nodes` and `Parts`.
struct Plan {
    static constexpr int None = -1;

    struct Pose {
        Vector3 Position;
        Vector3 Scale{1, 1, 1};
        float Rotation = 0;
        bool IsTurned = false;
        int Layer = 0;

        void ApplyTo(GameObject& object) const;
        bool operator==(const Pose&) const = default;
    };
    struct Node {
        std::string Name;
        int Parent = None;
        Origin From;
        Pose Placed;
        bool IsHidden = false;
    };
    struct Part {  // a component
        int Node;
        const ComponentType* Type;
        bool IsEnabled = true;

        bool operator==(const Part&) const = default;
    };
    struct Member {
        int Part = None;
        const Slot* Entry = nullptr;

        bool operator==(const Member&) const = default;
    };
    struct Setting {
        Member Field;
        std::string Text;
        Origin From;
    };
    struct Binding {
        Member Field;
        int Node;
        int Part;  // None for the object itself

        bool operator==(const Binding&) const = default;
    };
    struct Call {
        Member Event;
        Member Handler;  // without one the call shows or hides the node
        std::string Argument;
        int Node = None;
        bool Shows = false;

        bool operator==(const Call&) const = default;
    };

    // The first object is inactive, so no hook has run.
    Copy Build(GameObject* parent) const;

    std::string Name;
    std::vector<Node> Nodes;  // in the order of the tree
    std::vector<Part> Parts;
    std::vector<Setting> Settings;
    std::vector<Binding> Bindings;
    std::vector<Call> Calls;
    std::vector<std::string> Faults;  // with file and line; what is at fault is left out
};

Plan MakePlan(const std::string& name, const TemplateNode& root);

}  // namespace engine
