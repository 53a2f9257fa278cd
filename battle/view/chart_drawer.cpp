/*
 * Keeps a queue of numbers for each chart and turns them all into one mesh of thin quads. Each
 * call of DrawMoveChart trims the queues to the screen's width, rebuilds the mesh and hands it to
 * an object that is created on the first call.
 */
#include "battle/view/chart_drawer.h"
#include "core/ui/ui_root.h"

// The stored values stay, so a later DrawMoveChart can show them again on a new object.
void ChartDrawer::OnDestroyMaterial() {
    if (drawing_) drawing_->Destroy();
}

void ChartDrawer::DrawMoveChart() {
    constexpr int step = 5;   // pixels between two values
    constexpr Color colors[] = {{1, 0, 0, 1}, {0, 1, 0, 1}, {0, 0, 1, 1}};
    const UIRoot& root = UIRoot::Instance();
    if (!drawing_) {
        RectObject& object = RectObject::Create("Charts", &root.Mount());
        auto& canvas = object.Add<Canvas>();
        canvas.overrideSorting = true;
        canvas.sortingOrder = 30000;   // above everything else
        auto& renderer = object.Add<CanvasRenderer>();
        renderer.SetMaterialCount(1);
        renderer.SetMaterial(Material::DefaultUI());
        renderer.SetTexture(Texture::White());
        drawing_ = &object;
    }
    RectObject& object = *drawing_;
    object.SetAnchors({0, 0}, {0, 0});
    object.SetAnchoredPosition({0, 0});
    object.SetScale(Vector3{1, 1, 1} / root.Scale());   // one unit is one pixel

    const float width = Engine::Get().ScreenSize().x;
    VertexBuilder lines;
    int row = 0;
    // At a width of 1280 there is room for 1280 / 5 = 256 values; older ones are dropped for good.
    for (auto& [chart, values] : charts_) {
        while (values.size() > std::size_t(width) / step) values.pop_front();
        // Rows count only the charts present, in enum order: baselines 100, 170, 240.
        const float baseline = 100 + 70 * float(row);
        const Color32 color = colors[row++ % 3];
        for (std::size_t i = 1; i < values.size(); ++i) {
            const Vector2 to{width - float(step * (values.size() - 1 - i)), baseline + values[i]},
                from{to.x - step, baseline + values[i - 1]};
            // A unit vector across the line, which makes it two pixels thick.
            const Vector2 way = (to - from).Normalized(), aside{-way.y, way.x};
            Vertex corners[4];
            const Vector2 places[] = {from - aside, from + aside, to + aside, to - aside};
            for (std::size_t k = 0; k < 4; ++k) {
                corners[k].position = Vector3(places[k]);
                corners[k].color = color;
            }
            lines.AddQuad(corners);
        }
    }
    const Ref<Mesh> mesh = make<Mesh>();
    lines.CopyTo(*mesh);
    object.Get<CanvasRenderer>()->SetMesh(*mesh);
}
