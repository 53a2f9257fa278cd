/*
 * Builds a flat, colored mesh that lies on the terrain. A GroundMark only stores its color and
 * place until it is first shown; then SetShow creates the scene object, and from there on a
 * changed color or place rebuilds the whole mesh. Build combines the Drawer's discs, lines and
 * strips into the shape. These pass through Grid, which lays out rows and columns of points, and
 * Add, which turns a local point into a world position at the ground's height.
 */
#include "battle/input/ground_mark.h"
#include "battle/world/terrain.h"

namespace {
constexpr float heightAboveGround = 0.12f;   // grass and bumps mustn't hide it
constexpr float outlineWidth = 0.1f;
constexpr float fillOpacity = 0.4f;   // opacity of the interior, relative to the outline

// Draws shapes on the ground: x is to the right of the direction, y along it.
struct Drawer {
    VertexBuilder& out;
    Vector3 origin;
    Vector2 direction;
    Color color;

    // `direction` must have length 1, or the shape would be scaled. With the direction (1, 0), the
    // local point (1, 0), one meter to the right, lands at z - 1.
    void Add(const Vector2& point, float strength) const {
        const float x = origin.x + direction.y * point.x + direction.x * point.y,
                    z = origin.z - direction.x * point.x + direction.y * point.y;
        const TerrainDataMgr& ground = TerrainDataMgr::Instance();
        // Without a map the shape stays flat at the height of its origin.
        const float y = ground.HasMap() ? ground.GetHeight(x, z) : origin.y;
        Color c = color;
        c.a *= strength;
        out.AddVertex({x, y + heightAboveGround, z}, c, {});
    }

    // A grid of `rows` and `columns`, positioned by `placeOf`; each row has its own opacity.
    template <class PlaceOf> void Grid(int columns, std::span<const Vector2> rows, PlaceOf placeOf) const {
        // Several grids can share one mesh, so indices start after the vertices that are already
        // there.
        const auto first = std::uint32_t(out.Count()), verticesPerRow = std::uint32_t(columns + 1);
        for (const Vector2& row : rows)
            for (int column = 0; column <= columns; ++column)
                Add(placeOf(float(column) / float(columns), row.x), row.y);
        for (std::uint32_t row = 0; row + 1 < rows.size(); ++row)
            for (std::uint32_t column = 0; column + 1 < verticesPerRow; ++column) {
                // With 8 columns a row has 9 vertices, so the first quad consists of 0, 9, 10 and
                // 1.
                const std::uint32_t a = first + row * verticesPerRow + column, b = a + verticesPerRow;
                out.AddTriangle(a, b, b + 1);
                out.AddTriangle(a, b + 1, a + 1);
            }
    }

    // A sector of a disc around the direction, starting at the radius `from`.
    void Disc(float radius, float degrees, float from = 0) const {
        const float line = std::max(from, radius - outlineWidth);
        std::vector<Vector2> rows;                                       // dense enough to follow the slopes
        const float middle = from > 0 ? fillOpacity / 2 : fillOpacity;   // rings fade towards the inside
        // A radius of 4 puts the outline at 3.9, which gives 7 rows about 0.56 meters apart.
        const int count = std::max(1, int((line - from) / 0.5f));
        for (int i = 0; i < count; ++i)
            rows.emplace_back(std::lerp(from, line, float(i) / float(count)), middle);
        // Two rows at the same radius but with different opacity make a sharp edge; a single one
        // would blend the interior into the outline.
        for (const Vector2& row : {Vector2(line, fillOpacity), Vector2(line, 1), Vector2(radius, 1)})
            rows.push_back(row);
        // A full circle gets 60 columns, a narrow sector at least 8.
        Grid(std::max(8, int(degrees / 6)), rows, [&](float part, float far) {
            const float angle = ToRadians((part - 0.5f) * degrees);
            return Vector2(std::sin(angle) * far, std::cos(angle) * far);
        });
    }

    void Line(float length, float degrees) const {   // from the center, at an angle to the direction
        const float angle = ToRadians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
        Drawer side = *this;
        // Positive angles turn to the right: (0, 1) turned by 90 degrees becomes (1, 0).
        side.direction = {direction.x * cosine + direction.y * sine,
                          direction.y * cosine - direction.x * sine};
        side.Strip(0, length, outlineWidth, outlineWidth);
    }

    // A strip along the direction, with a width for each end.
    void Strip(float from, float to, float wideFrom, float wideTo) const {
        const int pieces = std::max(1, int(std::ceil((to - from) / 0.5f)));
        // The first number is a fraction of half the width, so the outline takes 7% of the width
        // on either side and narrows with it.
        const Vector2 rows[] = {
            {-1, 1},    {-0.86f, 1}, {-0.86f, fillOpacity}, {0, fillOpacity / 2}, {0.86f, fillOpacity},
            {0.86f, 1}, {1, 1}};
        Grid(pieces, rows, [&](float part, float side) {
            return Vector2(side * std::lerp(wideFrom, wideTo, part) / 2, std::lerp(from, to, part));
        });
    }
};

Ref<Material> Look() {
    const auto material = make<Material>("Mesh/Unlit");
    material->depthTest = true;
    material->queue = 2600;   // drawn above water
    return material;
}
}   // namespace

GroundMark::~GroundMark() {
    // The weak reference doesn't own the scene object, so it has to be destroyed here.
    if (renderer_) renderer_->Owner().Destroy();
}

void GroundMark::SetShow(bool show) {
    if (show && !renderer_ && shape_ != Shape::None) {
        auto& renderer = SceneObject::Create("GroundMark").Add<MeshRenderer>();
        renderer.mesh = make<Mesh>();
        renderer.materials = {Look()};
        renderer_ = &renderer;
        Build();
    }
    if (renderer_) renderer_->Owner().SetActive(show);
}

void GroundMark::SetColor(const Color& color) {
    if (color == color_) return;
    color_ = color;
    Build();
}

void GroundMark::SetPlace(const Vector3& at, const Vector3& direction, float length, float width) {
    const Place place{at, direction, length, width};
    if (place == place_) return;
    place_ = place;
    Build();
}

void GroundMark::Build() {
    // Before the first show there is no mesh to fill; SetShow calls this again with the stored
    // values.
    if (!renderer_) return;
    vertices_.Clear();
    const Vector2 way = Vector2(place_.direction.x, place_.direction.z).Normalized();
    // Without a horizontal direction the shape points along z.
    const Drawer drawer{vertices_, place_.at, way == Vector2() ? Vector2(0, 1) : way, color_};
    const float length = place_.length, width = place_.width;
    switch (shape_) {
    case Shape::None: break;
    case Shape::Ring: drawer.Disc(length, 360, std::max(0.f, length - 0.8f)); break;
    case Shape::Circle: drawer.Disc(length, 360); break;
    case Shape::Sector:
        drawer.Disc(length, width);
        for (const float side : {-width / 2, width / 2}) drawer.Line(length, side);
        break;
    case Shape::Bar: drawer.Strip(0, length, width, width); break;
    case Shape::Arrow: {
        // A length of 6 and a width of 1 give a head 1.4 long, which narrows from 1.4 to a point,
        // on a shaft 4.6 long and 0.6 wide.
        const float head = std::min(length / 3, width * 1.4f);
        drawer.Strip(0, length - head, width * 0.6f, width * 0.6f);
        drawer.Strip(length - head, length, width * 1.4f, 0);
        break;
    }
    // Draws the bar along the direction, then falls through for the one across. With a length of
    // 4, both are 8 long and 2 wide.
    case Shape::Cross: drawer.Strip(-length, length, length / 2, length / 2); [[fallthrough]];
    case Shape::Wall: {
        Drawer across = drawer;
        across.direction = {drawer.direction.y, -drawer.direction.x};
        const float thickness = shape_ == Shape::Cross ? length / 2 : std::min(1.f, length);
        across.Strip(-length, length, thickness, thickness);
        break;
    }
    }
    vertices_.CopyTo(*renderer_->mesh);
}
