/*
 * Runs whole frames of the engine and checks either the calls that a RecordingDevice collected or
 * the pixels that a GlDevice drew into memory. Place() makes an object with its size, and Box()
 * then fills the area it has at that moment, so they are called in this order. Stage bundles what
 * a pixel test needs, and its Frame() runs the engine and reads the picture back. Rows of a
 * picture count upwards, like the canvas: with a stage of 320 x 180, the canvas point (x, y) is at
 * pixel (160 + x, 90 + y).
 */
#include "base/files.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/render/gl_device.h"
#include "engine/render/jpeg.h"
#include "engine/render/renderer.h"
#include "engine/template.h"
#include <gtest/gtest.h>
#include <turbojpeg.h>

namespace {
// Uses the renderer that the object already has, so a test can call this again to give it another
// color or to follow a new size. The color goes into the vertices, apart from the tint that
// SetColor() sets.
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

RectObject& Place(const char* name, SceneObject* parent, Vector2 position, Vector2 size) {
    RectObject& object = RectObject::Create(name, parent);
    object.SetAnchoredPosition(position);
    object.SetSizeDelta(size);
    return object;
}

// A canvas that is drawn into a picture.
struct Stage {
    explicit Stage(Vector2 size) : device(size, GlDevice::Screen::Memory) {
        // With the reference resolution equal to the screen, one canvas unit is one pixel, which
        // lets the tests work out pixel positions by hand.
        top.Add<Canvas>().referenceResolution = size;
    }

    Image Frame() {
        engine.Frame(0.1f);
        return device.Read(nullptr);
    }

    // The order of these members matters: the device needs the GL context, the renderer needs the
    // device, and the canvas comes last. They are destroyed the other way round.
    Engine engine;
    OffscreenContext context;
    GlDevice device;
    Ref<Renderer> renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
};

// SHOW=folder saves the pictures of these tests.
void Show(const char* name, const Image& image) {
    const char* folder = std::getenv("SHOW");
    if (!folder) return;
    const auto png = EncodePng(image);
    WriteFile(std::string(folder) + "/" + name + ".png",
              {reinterpret_cast<const char*>(png.data()), png.size()});
}

Color32 PixelOf(const Image& image, int x, int y) {
    const std::uint8_t* p = image.At(x, y);
    return {p[0], p[1], p[2], p[3]};
}

int Difference(const Image& a, const Image& b) {   // the largest difference
    // Two bytes differ by 255 at most, so 256 marks pictures of different sizes. It fails the
    // limits of the tests and skips the loop, which would read past the end of a smaller `b`.
    int most = a.rgba.size() == b.rgba.size() ? 0 : 256;
    for (std::size_t i = 0; most < 256 && i < a.rgba.size(); ++i)
        most = std::max(most, std::abs(a.rgba[i] - b.rgba[i]));
    return most;
}

Ref<Texture> Checkered(const Color32& a, const Color32& b) {
    auto texture = make<Texture>(8, 8);
    for (std::size_t i = 0; i < 64; ++i) {
        // Fields of 2 x 2 pixels, from the row i / 8 and the column i % 8. Pixel 2 is in row 0,
        // column 2: 0 + 1 is odd, so it gets `a`. Pixel 18 is in row 2, column 2: 1 + 1 is even,
        // so it gets `b`.
        const Color32 c = (i / 8 / 2 + i % 8 / 2) % 2 ? a : b;
        std::copy_n(&c.r, 4, &texture->Pixels()[i * 4]);
    }
    texture->smooth = false;
    return texture;
}

// Turns one side, which faces -z, into all six: four times around y, then up and down around x.
// Sides share no vertices, since each corner needs a different normal on each side; that makes 24
// vertices and 36 indices.
Ref<Mesh> Cube() {
    VertexBuilder cube;
    for (const Vector3& turn :
         {Vector3(0, 0, 0), {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {-90, 0, 0}}) {
        const Quaternion q = Quaternion::Euler(turn);
        Vertex side[4];
        // In the order that AddQuad() expects: lower left, upper left, upper right, lower right.
        const Vector2 corners[]{{0, 0}, {0, 1}, {1, 1}, {1, 0}};
        for (int i = 0; i < 4; ++i) {
            side[i].position = q * Vector3(corners[i].x - 0.5f, corners[i].y - 0.5f, -0.5f);
            side[i].normal = q * Vector3(0, 0, -1);
            side[i].uv0 = corners[i];
        }
        cube.AddQuad(side);
    }
    auto mesh = make<Mesh>();
    cube.CopyTo(*mesh);
    return mesh;
}

// A new material is set up for flat pictures, blended and without depth. A solid body needs the
// depth buffer to hide its far parts, and the lower queue puts it before materials that keep the
// default of 3000.
Ref<Material> Solid(const char* shader) {
    auto material = make<Material>(shader);
    material->blend = Blend::None;
    material->cull = Cull::Back;
    material->depthTest = material->depthWrite = true;
    material->queue = 2000;
    return material;
}

TEST(Render, CanvasesDrawDepthFirstAndByTheirOrder) {
    Engine engine;
    RecordingDevice device;
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>();
    const Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}, {1, 1, 0, 1}};
    RectObject& a = Place("a", &top, {}, {10, 10});
    // The closing material draws the box a second time, after its children. That is why red
    // appears twice in the expected order.
    Box(a, colors[0]).SetClosingMaterial(Material::DefaultUI());
    RectObject& late = Place("late", &a, {}, {10, 10});
    auto& canvas = late.Add<Canvas>();
    // Though a child of `a`, this canvas leaves its parent's place in the order and comes after
    // everything else.
    canvas.overrideSorting = true;
    canvas.sortingOrder = 5;
    Box(late, colors[1]);
    Box(Place("b", &a, {}, {10, 10}), colors[2]);
    Box(Place("c", &top, {}, {10, 10}), colors[3]);
    engine.Frame(0.1f);
    std::vector<Color32> drawn;
    // Each box has its own color, which therefore tells whose call it is.
    for (const DrawCall& call : device.calls) drawn.push_back(call.mesh->vertices[0].color);
    EXPECT_EQ(drawn, (std::vector<Color32>{colors[0], colors[2], colors[0], colors[3], colors[1]}));
    // Takes its children `late` and `b` with it, and its closing call, so only `c` is left.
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
    // Anchors and pivot are all in the upper right, so the object's position is exactly that
    // corner of the canvas and must land on the last pixel corner of the screen, (1440, 720).
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    engine.Frame(0.1f);
    EXPECT_EQ(top.Size(), Vector2(1440, 720));
    const Vector3 onScreen = camera.WorldToScreen(corner.WorldPosition());
    EXPECT_NEAR(onScreen.x, 1440, 0.01f);
    EXPECT_NEAR(onScreen.y, 720, 0.01f);
    // The square of 100 covers 1340 to 1440 across and 620 to 720 up, so these two points lie one
    // pixel inside and one pixel outside its left edge.
    EXPECT_TRUE(ScreenPointInRect(corner, {1341, 621}, &camera));
    EXPECT_FALSE(ScreenPointInRect(corner, {1339, 621}, &camera));
    EXPECT_NEAR(camera.ScreenToWorld(onScreen).x, corner.WorldPosition().x, 0.01f);
}

TEST(Render, CanvasesCanBeAddedAndRemovedWhileResizing) {
    struct Listener : Component {
        // Starts with a function that does nothing, as calling an empty std::function throws, and
        // a resize may come before the test sets its own.
        std::function<void()> resized = [] {};
        void WhenResized() override { resized(); }
    };
    Engine engine;
    RecordingDevice device;
    const auto renderer = make<Renderer>(device);
    RectObject &first = RectObject::Create("first"), &second = RectObject::Create("second");
    first.Add<Canvas>();
    second.Add<Canvas>();
    // Changes the set of canvases in the middle of a resize: one goes and twenty come. Code that
    // walks over the canvases must not rely on references or positions from before the callback.
    first.Add<Listener>().resized = [&] {
        second.Destroy();
        for (int i = 0; i < 20; ++i) RectObject::Create("new").Add<Canvas>();
    };
    device.SetScreenSize({1560, 720});
    engine.Frame(0.1f);
    // Canvases that were made during the first frame have until the end of this one to get the new
    // size.
    engine.Frame(0.1f);
    EXPECT_EQ(dynamic_cast<RectObject*>(engine.Root().Find("new"))->Size(), Vector2(1560, 720));
}

TEST(Render, PicturesShowClippingMasksAndTransparency) {
    Stage stage({320, 180});
    RectObject& top = stage.top;
    Box(Place("red", &top, {-100, 0}, {80, 80}), {1, 0, 0, 1});
    Box(Place("half", &top, {-100, 0}, {40, 40}), {0, 0, 1, 0.5f});
    // The box reaches from -40 to 40, and the clip area leaves only its right half: pixel 150 is
    // at -10 and stays black, pixel 170 is at 10 and is green.
    Box(Place("clipped", &top, {0, 0}, {80, 80}), {0, 1, 0, 1}).EnableClipping({0, -40, 40, 80});

    // The mask writes 1 into the stencil and, with a color mask of 0, shows nothing itself. What
    // it masks is drawn only where that 1 is, so it must come later in the order.
    const StencilState write{.reference = 1, .pass = StencilOp::Replace, .colorMask = 0},
        inside{.reference = 1, .compare = Compare::Equal};
    RectObject& mask = Place("mask", &top, {100, 0}, {40, 40});
    Box(mask, {}).SetMaterial(Material::WithStencil(Material::DefaultUI(), write));
    // Turned by 45 degrees, the square reaches 28.3 from its center along the axes. The point 25
    // above the center is now inside, and the one at (17, 17) is outside; without the turn it
    // would be the reverse.
    mask.SetRotation(Quaternion::Euler({0, 0, 45}));
    Box(Place("masked", &top, {100, 0}, {80, 80}), {1, 1, 0, 1})
        .SetMaterial(Material::WithStencil(Material::DefaultUI(), inside));
    const Image image = stage.Frame();
    Show("masks", image);
    const auto pixel = [&](int x, int y) { return PixelOf(image, x, y); };
    EXPECT_EQ(pixel(25, 90), Color32(255, 0, 0));
    // Blue at half opacity over red: about half of each remains, and the tolerance allows for
    // rounding.
    EXPECT_NEAR(pixel(60, 90).b, 128, 2);
    EXPECT_NEAR(pixel(60, 90).r, 127, 2);
    EXPECT_EQ(pixel(150, 90), Color32(0, 0, 0));
    EXPECT_EQ(pixel(170, 90), Color32(0, 255, 0));
    EXPECT_EQ(pixel(260, 115), Color32(255, 255, 0));   // the tip of the turned mask
    EXPECT_EQ(pixel(277, 107), Color32(0, 0, 0));
}

TEST(Render, NestedMasksShowTheirIntersection) {
    Stage stage({320, 180});
    RectObject& top = stage.top;
    const auto with = [](const StencilState& state) {
        return Material::WithStencil(Material::DefaultUI(), state);
    };
    // Each level of masks has a bit of its own: 1 for the outer one, 2 for the inner one. What is
    // inside both needs the value 3, while `inOne` reads only the lowest bit. With a write mask of
    // 0, the content leaves the stencil as it is.
    const StencilState inOne{.reference = 1, .readMask = 1, .writeMask = 0, .compare = Compare::Equal},
        inTwo{.reference = 3, .readMask = 3, .writeMask = 0, .compare = Compare::Equal};

    RectObject& outer = Place("outer", &top, {-40, 0}, {120, 120});
    CanvasRenderer& outerMask = Box(outer, {0.3f, 0.3f, 0.3f, 1});
    outerMask.SetMaterial(with({.reference = 1, .pass = StencilOp::Replace}));
    // Drawn after the children, this sets the stencil back to zero, so that later objects don't
    // find the mask of this one.
    outerMask.SetClosingMaterial(with({.reference = 1, .pass = StencilOp::Zero, .colorMask = 0}));
    RectObject& inner = Place("inner", &outer, {60, 0}, {80, 80});
    CanvasRenderer& innerMask = Box(inner, {});
    // The read mask of 1 reduces the reference 3 to 1, so the test passes where the outer mask has
    // written. There it writes 3; beyond the outer mask the stencil stays 0, which makes the
    // intersection.
    innerMask.SetMaterial(with({.reference = 3,
                                .readMask = 1,
                                .writeMask = 3,
                                .pass = StencilOp::Replace,
                                .compare = Compare::Equal,
                                .colorMask = 0}));
    // Undoes the inner mask only: the same pixels go from 3 back to 1, so that the rest of the
    // outer mask's children are still masked by it.
    innerMask.SetClosingMaterial(with({.reference = 1,
                                       .readMask = 1,
                                       .writeMask = 3,
                                       .pass = StencilOp::Replace,
                                       .compare = Compare::Equal,
                                       .colorMask = 0}));
    Box(Place("both", &inner, {}, {300, 40}), {1, 0, 0, 1}).SetMaterial(with(inTwo));
    Box(Place("one", &outer, {0, -50}, {300, 10}), {0, 1, 0, 1}).SetMaterial(with(inOne));
    // Lies within the outer mask but above the inner one, where the stencil is 1 and not 3, so
    // none of it may appear.
    Box(Place("none", &outer, {0, 50}, {300, 10}), {0, 0, 1, 1}).SetMaterial(with(inTwo));
    // Looks for the outer mask's 1 after both masks were closed. If the stencil weren't cleared, a
    // yellow bar would cross the gray area at row 90.
    Box(Place("after", &top, {}, {320, 10}), {1, 1, 0, 1}).SetMaterial(with(inOne));
    const Image image = stage.Frame();
    Show("nested_masks", image);
    // The outer mask covers columns 60 to 180 and the inner one 140 to 220, so red may appear from
    // 140 to 180. Row 105 is above the bar of `after`, which covers 85 to 95.
    EXPECT_EQ(PixelOf(image, 150, 105), Color32(255, 0, 0));
    EXPECT_EQ(PixelOf(image, 130, 105), Color32(77, 77, 77));   // outside the inner mask
    EXPECT_EQ(PixelOf(image, 190, 105), Color32(0, 0, 0));      // outside the outer mask
    EXPECT_EQ(PixelOf(image, 100, 40), Color32(0, 255, 0));
    EXPECT_EQ(PixelOf(image, 150, 140), Color32(77, 77, 77));
    EXPECT_EQ(PixelOf(image, 80, 90), Color32(77, 77, 77));   // both masks are cleared
}

TEST(Render, ModelsCanBeSortedBetweenPanels) {
    Stage stage({640, 360});
    SceneObject& eye = SceneObject::Create("eye");
    eye.SetPosition({0, 0, -10});
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 20;
    camera.background = {0.1f, 0.1f, 0.15f, 1};
    auto& light = SceneObject::Create("light").Add<Light>();
    light.Owner().SetRotation(Quaternion::Euler({40, 30, 0}));

    RectObject& top = stage.top;
    auto& canvas = *top.Get<Canvas>();
    canvas.camera = &camera;
    // The panels are 5 from the camera and the cube is 10 away. By distance they would both cover
    // it, so the picture shows whether the sorting order decides.
    canvas.planeDistance = 5;
    const auto panel = [&](const char* name, Vector2 position, int order, const Color& color) -> Canvas& {
        RectObject& object = Place(name, &top, position, {300, 200});
        auto& panelCanvas = object.Add<Canvas>();
        panelCanvas.overrideSorting = true;
        panelCanvas.sortingOrder = order;
        Box(object, color);
        return panelCanvas;
    };
    panel("back", {-60, 0}, 5, {0.2f, 0.4f, 0.8f, 1});
    Canvas& front = panel("front", {120, -80}, 15, {0.9f, 0.7f, 0.2f, 0.8f});

    SceneObject& group = SceneObject::Create("model");
    // Between the panels' 5 and 15.
    group.Add<SortingGroup>().sortingOrder = 10;
    SceneObject& model = SceneObject::Create("cube", &group);
    model.SetRotation(Quaternion::Euler({-20, 30, 0}));
    auto& cube = model.Add<MeshRenderer>();
    cube.mesh = Cube();
    cube.materials = {Solid("Mesh/Lit")};
    cube.texture = Checkered({255, 255, 255}, {200, 60, 60});
    const Image image = stage.Frame();
    Show("model", image);
    EXPECT_EQ(PixelOf(image, 120, 180), Color32(51, 102, 204));
    // This point is above the front panel, which ends at row 200, so only the cube and the back
    // panel are here.
    EXPECT_GT(PixelOf(image, 300, 220).r, 100);   // the cube is in front of the back panel
    front.sortingOrder = 7;                       // now it is in front of the other panel, too
    const Image later = stage.Frame();
    Show("model_in_front", later);
    // The cube and the front panel overlap at the first point, which changes when they swap. The
    // second has the front panel but no cube, so it must stay the same.
    EXPECT_NE(PixelOf(image, 330, 150), PixelOf(later, 330, 150));
    EXPECT_EQ(PixelOf(image, 500, 100), PixelOf(later, 500, 100));
}

TEST(Render, MergedCallsShowTheSamePicture) {
    Engine engine;
    OffscreenContext context;
    // Counts the calls that reach the device, and lets the test switch merging on between two
    // frames of the same scene.
    struct OneByOne : GlDevice {
        using GlDevice::GlDevice;
        bool merges = false;
        int calls = 0;
        bool PrefersMergedCalls() const override { return merges; }

        void Draw(const DrawCall& call) override {
            ++calls;
            GlDevice::Draw(call);
        }
    } device({640, 360}, GlDevice::Screen::Memory);
    const auto renderer = make<Renderer>(device);
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>().referenceResolution = {640, 360};
    const Ref<Texture> checkered = Checkered({255, 255, 255}, {120, 120, 120}),
                       ring = make<Texture>(64, 64, Texture::Format::Alpha);
    for (int i = 0; i < 64 * 64; ++i) {
        // The center of 64 pixels lies between two of them, at 31.5. The ring is opaque for
        // distances from 13 to 29 and fades to nothing at 12 and 30; a distance of 12.5 gives
        // half, which is 127.
        const float x = float(i % 64) - 31.5f, y = float(i / 64) - 31.5f, r = std::sqrt(x * x + y * y);
        ring->Pixels()[i] = std::uint8_t(std::clamp(std::min(r - 12, 30 - r), 0.f, 1.f) * 255);
    }
    const auto gray = make<Material>("UI/GrayScale"), graySplit = make<Material>("UI/GrayScaleSplitAlpha");
    const Ref<Material> materials[]{nullptr, Material::DefaultUISplitAlpha(), gray, graySplit};
    RectObject* turned = nullptr;
    for (int row = 0; row < 4; ++row)
        for (int i = 0; i < 8; ++i) {
            RectObject& object = Place("box", &top, {float(i) * 76 - 266, 130 - float(row) * 86}, {70, 70});
            CanvasRenderer& box = Box(object, {1, 0.3f + float(i) * 0.1f, 0.2f, 1});
            box.SetMaterial(materials[row]);
            box.SetTexture(checkered);
            if (row % 2) box.SetAlphaTexture(ring);
            // Tint, and a rotation below, differ within a row on purpose: neither may keep boxes
            // from being merged.
            box.SetColor({1, 1, 1, i % 3 == 1 ? 0.5f : 1});
            // Cuts at x = 250. The seventh box ends at 225 and stays whole, the eighth begins at
            // 231 and loses a part, and both must still share a call.
            if (i > 5) box.EnableClipping({-320, -180, 570, 360});
            if (i == 3) object.SetRotation(Quaternion::Euler({0, 0, 20}));
            if (i == 3 && row == 0) turned = &object;
        }
    engine.Frame(0.1f);
    const Image apart = device.Read(nullptr);
    EXPECT_EQ(std::exchange(device.calls, 0), 32);
    device.merges = true;
    engine.Frame(0.1f);
    const Image merged = device.Read(nullptr);
    Show("merged", merged);
    // Four materials, each with clipped and unclipped boxes, give 4 * 2 calls in place of 32.
    EXPECT_EQ(std::exchange(device.calls, 0), 8);
    EXPECT_LT(Difference(merged, apart), 3);

    // Merged vertices must follow a later change of tint or rotation. This box is centered on
    // pixel (282, 310), and a tint without red must leave none there.
    turned->SetRotation({});
    turned->Get<CanvasRenderer>()->SetColor({0, 1, 0, 1});
    engine.Frame(0.1f);
    EXPECT_EQ(PixelOf(device.Read(nullptr), 284, 310).r, 0);
}

TEST(Render, HasMovedIsTrueOnlyForMovedObjects) {
    Engine engine;
    RecordingDevice device;
    const auto renderer = make<Renderer>(device);
    SceneObject& eye = SceneObject::Create("eye");
    RectObject& top = RectObject::Create("canvas");
    top.Add<Canvas>().camera = &eye.Add<Camera>();
    RectObject& list = Place("list", &top, {}, {100, 100});
    RectObject& row = Place("row", &list, {}, {100, 20});
    CanvasRenderer &inside = Box(Place("icon", &row, {}, {10, 10}), {}), &outside = Box(list, {});
    // A culled renderer must still notice movement, or it couldn't be found again when it comes
    // back into view.
    inside.SetCulled(true);
    for (int frame = 0; frame < 3; ++frame) {
        engine.Frame(0.1f);
        EXPECT_FALSE(inside.HasMoved());
        // Moves the icon's grandparent, which counts as a move of the icon. The next frame has to
        // reset this, and three rounds show that it does so repeatedly.
        list.SetAnchoredPosition({0, float(frame + 1)});
        EXPECT_TRUE(inside.HasMoved());
    }
    engine.Frame(0.1f);
    // The row is inside the list: its icon moves along, but the list itself stays in place.
    row.SetAnchoredPosition({0, 5});
    EXPECT_TRUE(inside.HasMoved());
    EXPECT_FALSE(outside.HasMoved());
}

TEST(Render, OnlyTextureRowsMarkedChangedAreUploaded) {
    Engine engine;
    OffscreenContext context;
    GlDevice device({16, 16}, GlDevice::Screen::Memory);
    const auto texture = make<Texture>(4, 4, Texture::Format::Alpha);
    const auto target = RenderTarget::GetTemporary(4, 4);
    const auto copy = make<Material>("Hidden/Copy");
    device.Blit(texture, target, copy);
    EXPECT_EQ(PixelOf(device.Read(target), 1, 1), Color32(255, 255, 255, 0));
    // One byte per pixel, row by row: (1, 1) is at 1 * 4 + 1 and (2, 3) at 3 * 4 + 2.
    texture->Pixels()[1 * 4 + 1] = texture->Pixels()[3 * 4 + 2] = 200;
    texture->Changed(1, 2);   // leaves out the last row
    device.Blit(texture, target, copy);
    EXPECT_EQ(PixelOf(device.Read(target), 1, 1).a, 200);
    // Still the old value, though the pixel in memory is 200: whoever writes pixels must mark all
    // the rows concerned.
    EXPECT_EQ(PixelOf(device.Read(target), 2, 3).a, 0);
    // Fills only columns 2 and 3 of the lowest row. Pixel (1, 0) shows that a blit to an area
    // leaves the rest of the target alone.
    device.Blit(Texture::White(), target, copy, {2, 0, 2, 1});
    EXPECT_EQ(PixelOf(device.Read(target), 3, 0).a, 255);
    EXPECT_EQ(PixelOf(device.Read(target), 1, 0).a, 0);
    RenderTarget::ReleaseTemporary(target);
}

TEST(Render, AStillScreenKeepsItsPictureUntilSomethingChanges) {
    Stage stage({64, 64});
    RectObject& box = Place("box", &stage.top, {}, {40, 40});
    CanvasRenderer& renderer = Box(box, {});
    const auto picture = make<Texture>(4, 4);
    const auto material = make<Material>("UI/Default");
    renderer.SetMaterial(material);
    renderer.SetTexture(picture);
    const auto fill = [&](std::uint8_t grey) {
        std::ranges::fill(picture->Pixels(), grey);
        picture->Changed();
    };
    fill(200);
    const auto target = make<RenderTarget>(4, 4);
    // These run in order on the same stage, and none is undone: each one starts from what the one
    // before has left.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"moves", [&] { box.SetAnchoredPosition({5, 0}); }},
        {"other pixels", [&] { fill(100); }},
        {"another color", [&] { Box(box, {1, 0, 0, 1}); }},
        {"comes", [&] { Box(Place("other", &stage.top, {-20, 0}, {9, 9}), {0, 1, 0, 1}); }},
        {"goes", [&] { box.SetActive(false); }},
        {"is drawn into between frames", [&] { stage.device.Blit(picture, target, material); }}};
    for (const auto& [what, change] : changes) {
        // Lets the device come to rest first; otherwise a new picture could still be due to the
        // previous change.
        for (int i = 0; i < 3; ++i) stage.Frame();
        EXPECT_FALSE(stage.device.HasNewPicture()) << what;
        const Image before = stage.Frame();
        change();
        const Image after = stage.Frame();
        EXPECT_TRUE(stage.device.HasNewPicture()) << what;
        // Nothing on the screen shows that target, so the picture stays the same although it has
        // to be drawn anew.
        if (std::string_view(what) != "is drawn into between frames")
            EXPECT_NE(before.rgba, after.rgba) << what;
    }
}

TEST(Render, WhatMovesBehindAFullScreenIsntDrawn) {
    Stage stage({64, 64});
    Camera& camera = SceneObject::Create("eye").Add<Camera>();
    camera.target = make<RenderTarget>(4, 4);
    camera.onlyIfShown = true;
    RectObject& moving = Place("moving", &stage.top, {}, {20, 20});
    Box(moving, {}).SetTexture(camera.target);
    RectObject& back = Place("back", &stage.top, {}, {80, 80});
    auto& screen = back.Add<Canvas>();
    screen.overrideSorting = true;
    screen.sortingOrder = 1;
    // Whether the device keeps its picture while the box moves and the camera's background
    // changes. Both differ between any two successive frames here, so it can rest only if hidden
    // changes are ignored.
    const auto rests = [&] {
        for (int i = 0; i < 4; ++i) {
            moving.SetAnchoredPosition({float(i % 2 * 5), 0});
            camera.background = {1, float(i % 2), 0, 1};
            stage.Frame();
        }
        return !stage.device.HasNewPicture();
    };
    // Opaque, above the rest in the order, and with 80 x 80 larger than the screen of 64 x 64:
    // together these let it hide what is behind.
    Box(back, {0, 0, 1, 1});
    EXPECT_TRUE(rests());
    EXPECT_EQ(PixelOf(stage.Frame(), 32, 32), Color32(0, 0, 255));

    const auto holed = make<Texture>(Image{2, 1, {255, 255, 255, 255, 255, 255, 255, 0}});
    CanvasRenderer& renderer = *back.Get<CanvasRenderer>();
    // Each of these breaks one condition for hiding what is behind. Scaled by 0.7, the box is 56
    // wide and leaves a border. Turned by 45 degrees, it reaches 56.6 along the axes and misses
    // the screen's corners, which would need 64.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a transparent color", [&] { Box(back, {0, 0, 1, 0.9f}); }},
        {"it fades", [&] { renderer.SetColor({1, 1, 1, 0.9f}); }},
        {"a hole in its picture", [&] { renderer.SetTexture(holed); }},
        {"clipped", [&] { renderer.EnableClipping({-32, -32, 40, 64}); }},
        {"too small", [&] { back.SetScale({0.7f, 0.7f, 1}); }},
        {"turned", [&] { back.SetRotation(Quaternion::Euler({0, 0, 45})); }},
        {"gone", [&] { back.SetActive(false); }}};
    for (const auto& [what, change] : changes) {
        change();
        EXPECT_FALSE(rests()) << what;
        // Undoes every change, whichever it was, so that each is tried alone. The hiding must also
        // start again afterwards.
        Box(back, {0, 0, 1, 1});
        renderer.SetColor({});
        renderer.SetTexture(nullptr);
        renderer.DisableClipping();
        back.SetScale({1, 1, 1});
        back.SetRotation({});
        back.SetActive(true);
        EXPECT_TRUE(rests()) << "after " << what;
    }
    // The camera could skip its drawing while its picture was covered. A single frame must now
    // show the new background and not an old picture.
    back.SetActive(false);
    camera.background = {0, 1, 1, 1};
    EXPECT_EQ(PixelOf(stage.Frame(), 32, 32), Color32(0, 255, 255)) << "at once";
}

TEST(Render, ImagesAreDecodedSafely) {
    Image image{40, 30, std::vector<std::uint8_t>(40 * 30 * 4)};
    // A ramp from 0 on the left to 234 on the right, opaque, so that later checks can tell the
    // sides apart.
    for (std::size_t i = 0; i < image.rgba.size(); ++i)
        image.rgba[i] = i % 4 == 3 ? 255 : std::uint8_t(i / 4 % 40 * 6);
    const std::vector<std::uint8_t> png = EncodePng(image);
    const auto decoded = DecodeImage(png);
    ASSERT_TRUE(decoded);
    EXPECT_EQ(decoded->rgba, image.rgba);

    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const tjhandle encoder = tjInitCompress();
    // The flag is needed because the rows of an Image start at the bottom. A pitch of 0 means rows
    // without gaps.
    tjCompress2(encoder, image.rgba.data(), 40, 0, 30, TJPF_RGBA, &bytes, &size, TJSAMP_420, 95,
                TJFLAG_BOTTOMUP);
    const std::vector<std::uint8_t> jpeg(bytes, bytes + size);
    // The library allocated these bytes, so it must free them; the vector above holds a copy.
    tjFree(bytes);
    tjDestroy(encoder);
    const auto photo = DecodeImage(jpeg);
    ASSERT_TRUE(photo);
    // JPEG loses detail, so only closeness can be asked for, unlike with PNG above.
    EXPECT_LT(Difference(*photo, image), 12);

    for (const auto& file : {png, jpeg})
        EXPECT_EQ(PictureSize(std::string(file.begin(), file.end())), std::pair(40, 30));
    EXPECT_EQ(PictureSize("GIF89a"), std::pair(0, 0));
    // These pixels take 96,000,000 bytes, more than the bound of 67,108,864 in the loop below. The
    // decoder may return a smaller picture, so only the ratio of 3 to 2 is checked.
    const auto large = EncodeJpeg({6000, 4000, std::vector<std::uint8_t>(6000 * 4000 * 4, 90)}, 50);
    const auto smaller = DecodeImage(large);
    ASSERT_TRUE(smaller);
    EXPECT_EQ(smaller->width * 2, smaller->height * 3);
    // The camera was held upright: what it saw on the left is at the top.
    std::string note("\xff\xe1\0\x22"
                     "Exif\0\0II*\0\x8\0\0\0\1\0\x12\1\3\0\1\0\0\0\6\0\0\0\0\0\0\0",
                     36);
    auto upright = jpeg;
    // Goes behind the two bytes that begin every JPEG file, ahead of the other segments.
    upright.insert(upright.begin() + 2, note.begin(), note.end());
    const auto turned = DecodeImage(upright);
    ASSERT_TRUE(turned);
    EXPECT_EQ(std::pair(turned->width, turned->height), std::pair(30, 40));
    // Row 39 is the top one. It holds the dark left side of the ramp, and row 0 holds the bright
    // right side.
    EXPECT_LT(*turned->At(15, 39), 20);
    EXPECT_GT(*turned->At(15, 0), 200);

    auto huge = png;   // according to its header
    // Raises the third of the four bytes of width and height, which gives 32552 x 32542 pixels.
    // That would take over 4 GB, while the file holds 40 x 30.
    huge[18] = huge[22] = 0x7F;
    EXPECT_FALSE(DecodeImage(huge));
    EXPECT_FALSE(DecodeImage({}));
    for (const auto& file : {png, jpeg})
        for (std::size_t i = 0; i < file.size(); ++i) {
            auto damaged = file;
            // The value is between 1 and 255 and never 0, so the byte does change.
            damaged[i] ^= std::uint8_t(1 + i % 255);
            // Damaged and cut files may fail or still give a picture. What counts is that the size
            // stays bounded, and that a cut file which can be decoded keeps its width.
            const auto changed = DecodeImage(damaged), cut = DecodeImage(std::span(file).first(i));
            EXPECT_LE(changed ? changed->rgba.size() : 0, std::size_t(1) << 26);
            EXPECT_EQ(cut ? cut->width : 40, 40);
        }
}

TEST(Render, AMissingShaderIsLoggedOnceAndReplaced) {
    Stage stage({320, 180});
    Box(stage.top, {1, 0, 0, 1}).SetMaterial(make<Material>("No/Such"));
    // Begins before the first frame, so that it catches the message when the shader is first
    // needed.
    LogCapture log;
    stage.Frame();
    // A second frame with the same material: the substitute still shows the box's own color, and
    // the log must not get another line.
    EXPECT_EQ(PixelOf(stage.Frame(), 160, 90), Color32(255, 0, 0));
    EXPECT_EQ(log.Lines(), std::vector<std::string>{"Missing shader 'No/Such'"});
}
}   // namespace
