#pragma once
#include "core/ui/controls.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/template.h"
#include <chrono>
#include <thread>

namespace GameUI {
// A phone without a display, for tests of screens:
//
//     TestStage stage;
//     stage.Show("UIPanel Shop\n UIButton BuyButton", make<ShopPanel>());
//     stage.Tap("BuyButton");
//     EXPECT_EQ(stage.Find<UIText>("PriceText").text(), "sold out");
struct TestStage {
    explicit TestStage(Vector2 size = {1280, 720}) : device(size) {
        RegisterControls();
        renderer = make<Renderer>(device);
    }

    ~TestStage() { ResetSingletons(); }

    Ref<UIPanel> Show(std::string_view layout, const Ref<UIPanelBusinessBase>& logic = nullptr) {
        const auto component =
            UIComponent::GetUIComponentFromSceneObject(LoadTemplate(layout, "test.layout", nullptr));
        const Ref<UIPanel> panel = ShowPanel(dynamic_cast<UIPanel*>(component.get()), logic);
        Frames();
        return panel;
    }

    void Frames(int count = 1) {
        while (count-- > 0) engine.Frame(0.02f);
    }

    // Runs frames until a page has been loaded in the background.
    void Await(std::string_view name) {
        for (int i = 0; i < 5000 && !engine.Root().Find(name); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Frames();
        }
        Frames(3);
    }

    SceneObject& Object(std::string_view name) {
        SceneObject* found = engine.Root().Find(name);
        if (!found) throw std::invalid_argument("unknown object " + std::string(name));
        return *found;
    }

    template <class T> T& Find(std::string_view name) {
        T* found = Object(name).Get<T>();
        if (!found) throw std::invalid_argument(std::string(name) + " has another type");
        return *found;
    }

    // The center of a control, on the screen.
    Vector2 Middle(std::string_view name) {
        const auto corners = dynamic_cast<RectObject&>(Object(name)).WorldCorners();
        return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
    }

    void Tap(std::string_view name) {
        finger.Tap(Middle(name));
        Frames(2);
    }

    // What an object has drawn in the last frame.
    std::vector<DrawCall> DrawnBy(std::string_view name) {
        const SceneObject& object = Object(name);
        std::vector<DrawCall> drawn;
        for (const DrawCall& call : device.calls)
            if (call.toWorld == object.ToWorld() && call.layer == object.Layer()) drawn.push_back(call);
        return drawn;
    }

    Engine engine;
    RecordingDevice device;
    Ref<Renderer> renderer;
    ScriptedFinger finger;
};
}   // namespace GameUI
