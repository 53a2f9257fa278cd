#pragma once
#include "engine/render/renderer.h"

// The area that the camera of the battle's HUD shows.
struct HudSpace {
    static inline float HalfWidth = 0, HalfHeight = 0;   // half the size of the visible area
    static inline Vector2 UIMeshMultiplier;              // the size of one screen pixel
    static void Follow(const Camera& hudCamera);
};

// Draws many rectangles on the screen at once: bars, icons and markers of the battle. To use one, append it,
// keep the number of its first corner, and change it with that number; EndDraw shows all changes. Positions
// are in screen pixels from the lower left corner.
//
//     int quad = hud->BuildQuad_LT({100, 80, 64, 8}, 256, 256, {0, 0, 32, 8});
//     hud->SetVertPosDelta(quad, {0, 5}, 1);
class UIBaseMesh : public Object {
public:
    using Corners = std::array<Vector2, 4>;   // lower left, upper left, upper right, lower right

    UIBaseMesh(SceneObject& parent, const std::string& name, const Ref<Material>& mat, int sortingOrder,
               int initVertNum);
    virtual void Dispose();   // also destroys its object

    const Ref<Material>& mat() const { return renderer_->materials[0]; }
    Ref<Texture> MainTex() const { return mat()->Get<Ref<Texture>>("_MainTex"); }
    void SetMainTex(const Ref<Texture>& texture) { mat()->Set("_MainTex", texture); }
    void SetMainTex(const Sprite& sprite);   // includes its transparency texture, if it has one
    const Ref<Mesh>& mesh() const { return renderer_->mesh; }
    bool Enable() const { return renderer_->Enabled(); }
    void SetEnable(bool enable) { renderer_->SetEnabled(enable); }

    // `rect` is the part of the texture in pixels; `uv` is the same from 0 to 1. The versions with a color
    // add nothing and return -1 if the mesh has no colors.
    int BuildQuad_LT(const Rect& screenPos, int texWidth, int texHeight, const Rect& rect);
    int BuildQuad_Simple(const Rect& screenPos);
    virtual int BuildQuad_Simple(const Rect&, const Color&) { return -1; }
    int BuildQuad_Alter(const Rect& screenPos, const Corners& uv);
    virtual int BuildQuad_Alter(const Rect&, const Corners&, const Color&) { return -1; }
    int BuildQuad_Corner(const Corners& screenPos, int texWidth, int texHeight, const Rect& rect, float z);
    int BuildQuad_Direct(const Rect& place, const Corners& uv);   // in HUD space

    void SetVertPos(int quad, const Rect& screenPos, float z) { SetVertPos(quad, CornersOf(screenPos), z); }
    void SetVertPos(int quad, const Corners& screenPos, float z);
    void SetVertPos_Direct(int quad, const Rect& place);
    void SetVertPosDelta(int quad, const Vector2& deltaPos, float z);

    void SetVertPosAndUV(int quad, const Rect& screenPos, int texWidth, int texHeight, const Rect& rect,
                         float z) {
        SetVertPosAndUV(quad, CornersOf(screenPos), texWidth, texHeight, rect, z);
    }

    void SetVertPosAndUV(int quad, const Corners& screenPos, int texWidth, int texHeight, const Rect& rect,
                         float z);
    void SetVertPosAndUV_Alter(int quad, const Rect& screenPos, const Corners& uv, float z);
    virtual void SetColorBy(int, const Color&) {}
    void ClearVerts(int index, int vertNum);   // hides them, until they are placed again

    void EndDraw();         // call it after all changes
    virtual void Reset();   // removes all rectangles; their numbers become invalid
    std::string GetStatusLog() const;

    static float ScreenPosToX(float x) { return x * HudSpace::UIMeshMultiplier.x - HudSpace::HalfWidth; }
    static float ScreenPosToY(float y) { return y * HudSpace::UIMeshMultiplier.y - HudSpace::HalfHeight; }

protected:
    static Corners CornersOf(const Rect& r) {
        return {{{r.x, r.y}, {r.x, r.Top()}, {r.Right(), r.Top()}, {r.Right(), r.y}}};
    }

    int Append();
    std::span<Vertex, 4> Quad(int first);   // for changing it

private:
    void Place(int quad, const Corners& corners, float z);
    void SetUV(int quad, const Corners& uv);

    Weak<SceneObject> gameobj_;
    Ref<MeshRenderer> renderer_;
    bool dirty_ = false;
};

using IUIBaseMesh = UIBaseMesh;

// A mesh whose rectangles have colors: for texts, glyph by glyph.
class UIColorMesh : public UIBaseMesh {
public:
    using UIBaseMesh::BuildQuad_Alter, UIBaseMesh::BuildQuad_Simple;
    using UIBaseMesh::UIBaseMesh;
    int BuildQuad_Simple(const Rect& screenPos, const Color& color) override;
    int BuildQuad_Alter(const Rect& screenPos, const Corners& uv, const Color& color) override;
    void SetColorBy(int quad, const Color& color) override;
};
