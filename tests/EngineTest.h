#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/Precompiled.h"
#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Table.h"
#include "engine/object/Scene.h"
#include "engine/ui/input/Touches.h"

namespace engine {

using Lines = std::vector<std::string>;

// An empty scene with a clock that only `Run` moves. Errors that a test does not expect fail it.
class EngineTest : public testing::Test {
protected:
    static constexpr double Frame = 0.0625;  // sums of it are exact

    EngineTest() {
        Random::SetSeed(1);
        SetErrorHandler([this](const std::string& text) { Errors.push_back(text); });
    }

    ~EngineTest() override {
        Touches::Reset();
        Scene::Reset();
        TableBase::ClearAll();
        EXPECT_EQ(Errors, Lines());
        SetErrorHandler({});
    }

    static void Run(double seconds = Frame) {
        for (double time = 0; time < seconds; time += Frame) Scene::RunFrame(Frame);
    }

    Lines TakeLog() { return std::exchange(Log, {}); }

    // A widget below an object by the name of its part, or else of what it calls; the first is 0.
    template <class Widget>
    static Widget& Find(const GameObject& object, std::string_view name, int number = 0) {
        for (Widget* widget : object.GetComponentsInChildren<Widget>()) {
            if (widget->GetGameObject().Name == name && number-- == 0) return *widget;
        }
        throw std::out_of_range("no widget is called " + std::string(name));
    }
    template <class Widget>
    static Widget& Find(const Component& component, std::string_view name, int number = 0) {
        return Find<Widget>(component.GetGameObject(), name, number);
    }

    // Fills a design table for this test. The first line names columns, the next ones are rows; all
    // other columns are empty.
    template <class Row>
    static void LoadTable(const std::string& name, const std::vector<Lines>& lines) {
        JsonWriter out;
        out.Begin('[');
        for (std::size_t row = 1; row < lines.size(); ++row) {
            out.Begin('{');
            ForEachMember<Row>([&](const auto& column) {
                const Lines& names = lines[0];
                const auto place = std::find(names.begin(), names.end(), column.Name);
                out.Key(column.Name);
                out.Begin('{');
                out.Key("S");
                out.Value(std::string_view(
                    place == names.end() ? "" : lines[row].at(place - names.begin())));
                out.End('}');
            });
            out.End('}');
        }
        out.End(']');
        TableBase::Load(name, out.TakeText());
    }

    Lines Errors;
    Lines Log;
};

}  // namespace engine
