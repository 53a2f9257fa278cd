/*
 * Collects rectangles of the HUD in one mesh, so that they are drawn with one material. Append
 * makes four corners and returns the number of the first; the setters take that number and reach
 * the corners through Quad, which notes the change until EndDraw passes it on to the mesh. Pixels
 * are converted with the values that HudSpace::Follow stored last, so Follow must run before
 * rectangles are placed, and a later call doesn't move those already placed.
 */
#include "core/ui/graphics/ui_base_mesh.h"
#include "base/format.h"
#include "engine/layers.h"

void HudSpace::Follow(const Camera& hudCamera) {
    const Vector2 screen = hudCamera.TargetSize();
    HalfHeight = hudCamera.orthographicSize;
    // Needs the new HalfHeight. With an orthographic size of 5 and a target of 1920 by 1080,
    // HalfWidth is 8.89 and one pixel is 10 / 1080 = 0.00926 units in both directions.
    HalfWidth = HalfHeight * screen.x / screen.y;
    UIMeshMultiplier = {2 * HalfWidth / screen.x, 2 * HalfHeight / screen.y};
}

UIBaseMesh::UIBaseMesh(SceneObject& parent, const std::string& name, const Ref<Material>& mat,
                       int sortingOrder, int initVertNum) {
    SceneObject& object = SceneObject::Create(name, &parent);
    object.SetLayer(std::max(LayerByName("HUD"), 0));
    gameobj_ = &object;
    renderer_ = &object.Add<MeshRenderer>();
    renderer_->mesh = make<Mesh>();
    renderer_->mesh->name = name;
    // Counts corners, not rectangles: 40 makes room for ten.
    renderer_->mesh->vertices.reserve(initVertNum);
    renderer_->materials = {mat->Copy()};   // a copy, because each mesh has its own textures
    renderer_->sortingOrder = sortingOrder;
}

void UIBaseMesh::Dispose() {
    if (gameobj_) gameobj_->Destroy();
}

void UIBaseMesh::SetMainTex(const Sprite& sprite) {
    SetMainTex(sprite.texture);
    mat()->Set("_AlphaTex", sprite.alpha);
}

int UIBaseMesh::Append() {
    // The second rectangle starts at 4 and gets the triangles 4, 5, 6 and 4, 6, 7. The change
    // isn't noted here, because the BuildQuad methods place the corners right after this, through
    // Quad.
    const auto first = std::uint32_t(mesh()->vertices.size());
    mesh()->vertices.resize(first + 4);
    mesh()->indices.insert(mesh()->indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    return int(first);
}

std::span<Vertex, 4> UIBaseMesh::Quad(int first) {
    // The span points into the vector, so it must not be kept over an Append or a Reset.
    dirty_ = true;
    // Throws if there is no such rectangle.
    Vertex* const last = &mesh()->vertices.at(std::size_t(first) + 3);
    return std::span<Vertex, 4>(last - 3, 4);
}

void UIBaseMesh::Place(int quad, const Corners& corners, float z) {
    const auto vertices = Quad(quad);
    for (std::size_t i = 0; i < 4; ++i) vertices[i].position = {corners[i], z};
}

void UIBaseMesh::SetUV(int quad, const Corners& uv) {
    const auto vertices = Quad(quad);
    for (std::size_t i = 0; i < 4; ++i) vertices[i].uv0 = uv[i];
}

void UIBaseMesh::SetVertPos(int quad, const Corners& screenPos, float z) {
    Corners corners;
    // With half sizes of 8.89 and 5 at 1920 by 1080, pixel (0, 0) becomes (-8.89, -5) and pixel
    // (960, 540) becomes (0, 0).
    for (std::size_t i = 0; i < 4; ++i)
        corners[i] = {ScreenPosToX(screenPos[i].x), ScreenPosToY(screenPos[i].y)};
    Place(quad, corners, z);
}

void UIBaseMesh::SetVertPos_Direct(int quad, const Rect& place) { Place(quad, CornersOf(place), 1); }

void UIBaseMesh::SetVertPosDelta(int quad, const Vector2& deltaPos, float z) {
    const Vector2& unit = HudSpace::UIMeshMultiplier;
    // A distance is scaled but not shifted by half the area, as a position is. z replaces the old
    // depth and isn't added to it.
    for (Vertex& vertex : Quad(quad))
        vertex.position = {vertex.position.x + deltaPos.x * unit.x, vertex.position.y + deltaPos.y * unit.y,
                           z};
}

void UIBaseMesh::SetVertPosAndUV(int quad, const Corners& screenPos, int texWidth, int texHeight,
                                 const Rect& rect, float z) {
    const auto w = float(texWidth), h = float(texHeight);
    SetVertPos(quad, screenPos, z);
    // The part {0, 0, 32, 8} of a 256 by 256 texture becomes {0, 0, 0.125, 0.03125}. The texture
    // size must not be zero.
    SetUV(quad, CornersOf({rect.x / w, rect.y / h, rect.w / w, rect.h / h}));
}

void UIBaseMesh::SetVertPosAndUV_Alter(int quad, const Rect& screenPos, const Corners& uv, float z) {
    SetVertPos(quad, screenPos, z);
    SetUV(quad, uv);
}

int UIBaseMesh::BuildQuad_Corner(const Corners& screenPos, int texWidth, int texHeight, const Rect& rect,
                                 float z) {
    const int quad = Append();
    SetVertPosAndUV(quad, screenPos, texWidth, texHeight, rect, z);
    return quad;
}

int UIBaseMesh::BuildQuad_LT(const Rect& screenPos, int texWidth, int texHeight, const Rect& rect) {
    return BuildQuad_Corner(CornersOf(screenPos), texWidth, texHeight, rect, 1);
}

int UIBaseMesh::BuildQuad_Simple(const Rect& screenPos) {
    const int quad = Append();
    SetVertPos(quad, screenPos, 1);
    return quad;
}

int UIBaseMesh::BuildQuad_Alter(const Rect& screenPos, const Corners& uv) {
    const int quad = Append();
    SetVertPosAndUV_Alter(quad, screenPos, uv, 1);
    return quad;
}

int UIBaseMesh::BuildQuad_Direct(const Rect& place, const Corners& uv) {
    const int quad = Append();
    SetVertPos_Direct(quad, place);
    SetUV(quad, uv);
    return quad;
}

void UIBaseMesh::ClearVerts(int index, int vertNum) {
    std::vector<Vertex>& vertices = mesh()->vertices;
    // Both numbers count corners: index 4 with vertNum 8 hides the second and the third rectangle.
    // A range that reaches past the end changes nothing.
    if (index < 0 || vertNum < 0 || index + vertNum > int(vertices.size())) return;
    // With its corners in one point a rectangle has no area. Its indices stay, so other rectangles
    // keep their numbers.
    for (int i = index; i < index + vertNum; ++i) vertices[i].position = {};
    dirty_ = true;
}

void UIBaseMesh::EndDraw() {
    if (std::exchange(dirty_, false)) mesh()->Changed();
}

void UIBaseMesh::Reset() {
    // Numbers start at 0 again, so an old one could reach a new rectangle without an error.
    mesh()->vertices.clear();
    mesh()->indices.clear();
    dirty_ = true;
}

std::string UIBaseMesh::GetStatusLog() const {
    const SceneObject* const object = gameobj_.get();
    if (!object) return "null";
    const SceneObject* const parent = object->Parent();
    // Some labels differ from their values: gameObj tells whether the object is active, meshfilter
    // gives the bounds of the mesh.
    return Format("{0}  gameObj:{1}  parent:{2}  position:{3}  rotation:{4}  localpos:{5}  localrot:{6}  "
                  "localscale:{7}   meshfilter:{8}  meshrenderer:{9}   mesh:{10}",
                  object->Name(), object->Active(), parent ? parent->Name() : "null",
                  PrintValue(object->WorldPosition()), PrintValue(object->ToWorld().Rotation()),
                  PrintValue(object->Position()), PrintValue(object->Rotation()), PrintValue(object->Scale()),
                  PrintValue(mesh()->Min()) + " to " + PrintValue(mesh()->Max()), Enable(),
                  mesh()->vertices.empty() ? "noVerts" : "hasVerts");
}

int UIColorMesh::BuildQuad_Simple(const Rect& screenPos, const Color& color) {
    const int quad = UIBaseMesh::BuildQuad_Simple(screenPos);
    SetColorBy(quad, color);
    return quad;
}

int UIColorMesh::BuildQuad_Alter(const Rect& screenPos, const Corners& uv, const Color& color) {
    const int quad = UIBaseMesh::BuildQuad_Alter(screenPos, uv);
    SetColorBy(quad, color);
    return quad;
}

// The base version does nothing, so callers can use this without knowing which kind of mesh they
// hold.
void UIColorMesh::SetColorBy(int quad, const Color& color) {
    for (Vertex& vertex : Quad(quad)) vertex.color = color;
}
