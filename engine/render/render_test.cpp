#include "base/log.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include "engine/template.h"
#include <gtest/gtest.h>

namespace {
CanvasRenderer& Box(RectObject& object, const Color& color) {
    CanvasRenderer* renderer = object.Get<CanvasRenderer>();
    if (!renderer) renderer = &object.Add<CanvasRenderer>();
    const Rect a = object.Area();
    VertexBuilder quad;
    quad.AddQuad({a.x, a.y}, {a.Right(), a.Top()}, color, {0, 0}, {1, 1});
    Mesh mesh;
    quad.CopyTo(mesh);
    renderer->SetMesh(mesh);
    renderer->SetMaterialCount(1);
    return *renderer;
}
RectObject& Place(const char* name, SceneObject* parent, Vector2 at, Vector2 size) {
    RectObject& object = RectObject::Create(name, parent);
    object.SetAnchoredPosition(at);
    object.SetSizeDelta(size);
    return object;
}

TEST(Render, CanvasesDrawDepthFirstAndByTheirOrder) {
    Engine engine;
    RecordingDevice device;
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>();
    const Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 1, 0, 1}};
    RectObject& a = Place("a", &top, {}, {10, 10});
    Box(a, colors[0]).SetClosingMaterial(Material::DefaultUI());
    RectObject& late = Place("late", &a, {}, {10, 10});
    auto& canvas = late.Add<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingOrder = 5;
    Box(late, colors[1]);
    Box(Place("b", &a, {}, {10, 10}), colors[2]);
    Box(Place("c", &top, {}, {10, 10}), colors[3]);
    engine.Frame(0.1f);
    std::vector<Color32> drawn;
    for (const DrawCall& call : device.calls) drawn.push_back(call.mesh->vertices[0].color);
    EXPECT_EQ(drawn, (std::vector<Color32>{colors[0], colors[2], colors[0], colors[3], colors[1]}));
    a.SetActive(false);
    engine.Frame(0.1f);
    EXPECT_EQ(device.calls.size(), 1u);
}

TEST(Render, TheOutermostCanvasCoversTheScreenOfItsCamera) {
    Engine engine;
    RecordingDevice device({1440, 720});
    const auto renderer = make<Renderer>(device);
    SceneObject& eye = SceneObject::Create("eye");
    eye.SetPosition({0, 0, -10});
    auto& camera = eye.Add<Camera>();
    camera.orthographic = true;
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>().camera = &camera;
    RectObject& corner = Place("corner", &top, {}, {100, 100});
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    engine.Frame(0.1f);
    EXPECT_EQ(top.Size(), Vector2(1440, 720));
    const Vector3 seen = camera.WorldToScreen(corner.WorldPosition());
    EXPECT_NEAR(seen.x, 1440, 0.01f);
    EXPECT_NEAR(seen.y, 720, 0.01f);
    EXPECT_TRUE(ScreenPointInRect(corner, {1341, 621}, &camera));
    EXPECT_FALSE(ScreenPointInRect(corner, {1339, 621}, &camera));
    EXPECT_NEAR(camera.ScreenToWorld(seen).x, corner.WorldPosition().x, 0.01f);
}

TEST(Render, PicturesShowClippingMasksAndTransparency) {
    Engine engine;
    OffscreenContext context;
    GlDevice device({320, 180}, GlDevice::Screen::Memory);
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>().referenceResolution = {320, 180};
    Box(Place("red", &top, {-100, 0}, {80, 80}), {1, 0, 0, 1});
    Box(Place("half", &top, {-100, 0}, {40, 40}), {0, 0, 1, 0.5f});
    Box(Place("clipped", &top, {0, 0}, {80, 80}), {0, 1, 0, 1}).EnableClipping({0, -40, 40, 80});

    const StencilState write{.reference = 1, .pass = StencilOp::Replace, .colorMask = 0},
        inside{.reference = 1, .compare = Compare::Equal};
    RectObject& mask = Place("mask", &top, {100, 0}, {40, 40});
    Box(mask, {}).SetMaterial(Material::WithStencil(Material::DefaultUI(), write));
    mask.SetRotation(Quaternion::Euler({0, 0, 45}));
    Box(Place("masked", &top, {100, 0}, {80, 80}), {1, 1, 0, 1})
        .SetMaterial(Material::WithStencil(Material::DefaultUI(), inside));
    engine.Frame(0.1f);

    const Image image = device.Read(nullptr);
    if (const char* path = std::getenv("SHOW")) {
        const auto png = EncodePng(image);
        WriteFile(path, {reinterpret_cast<const char*>(png.data()), png.size()});
    }
    const auto pixel = [&](int x, int y) {
        const std::uint8_t* p = image.At(x, y);
        return Color32(p[0], p[1], p[2], p[3]);
    };
    EXPECT_EQ(pixel(25, 90), Color32(255, 0, 0));
    EXPECT_NEAR(pixel(60, 90).b, 128, 2);
    EXPECT_NEAR(pixel(60, 90).r, 127, 2);
    EXPECT_EQ(pixel(150, 90), Color32(0, 0, 0));
    EXPECT_EQ(pixel(170, 90), Color32(0, 255, 0));
    EXPECT_EQ(pixel(260, 115), Color32(255, 255, 0));   // the tip of the turned mask
    EXPECT_EQ(pixel(277, 107), Color32(0, 0, 0));

    const auto again = DecodeImage(EncodePng(image));
    ASSERT_TRUE(again);
    EXPECT_EQ(again->rgba, image.rgba);
    const std::uint8_t rubbish[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n', 1, 2, 3};
    EXPECT_FALSE(DecodeImage(rubbish));
}
}   // namespace
