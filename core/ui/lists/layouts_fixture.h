#pragma once
#include "core/ui/test_stage.h"
#include <gtest/gtest.h>

// For tests: a box whose children are placed by a layout.
namespace GameUI {
struct Layouts : testing::Test, TestStage {
    void Open(const std::string& layout, std::initializer_list<const char*> sizes) {
        std::string text = "UIPanel P\n UILayoutMonoHelper Box size=300,200\n  + " + layout + "\n";
        for (const char* size : sizes) text += "  UIComponent E size=" + std::string(size) + "\n";
        panel = Show(text);
        Frames(2);
    }

    std::string Places() {   // positions in the box, from its upper left corner, with y pointing down
        std::string places;
        SceneObject& box = Object("Box");
        const Rect area = dynamic_cast<RectObject&>(box).Area();
        for (std::size_t i = 0; i < box.ChildCount(); ++i) {
            const Vector3 place = box.Child(i).Position();
            places += Format("{0:F0},{1:F0} ", place.x - area.x, area.Top() - place.y);
        }
        return places;
    }

    Vector2 SizeOf(const char* name) { return dynamic_cast<RectObject&>(Object(name)).Size(); }
    Ref<UIPanel> panel;
};
}   // namespace GameUI
