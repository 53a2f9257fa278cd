/*
 * Builds solid shapes from a few numbers: an outline seen from above is repeated as rings from
 * foot to top, and faces join them. Append then deforms, turns, moves and shades the vertices. The
 * first shape of an object draws all of its shapes into one mesh, and objects whose shapes have
 * equal numbers share that mesh as long as one of them uses it.
 */
#include "engine/render/shape.h"
#include <map>
#include <numbers>

std::span<const EnumText> EnumTexts(SolidShape::Kind) {
    static constexpr EnumText texts[] = {
        {"Box", 0}, {"Sphere", 1}, {"Cylinder", 2}, {"Cone", 3}, {"Dome", 4}};
    return texts;
}
FIELDS(SolidShape, FIELD(kind), FIELD(size), FIELD(color), FIELD(at), FIELD(turn), FIELD(top), FIELD(belly),
       FIELD(round), FIELD(bend), FIELD(arc), FIELD(hole), FIELD(side))

namespace {
constexpr float pi = std::numbers::pi_v<float>;

// A point of the outline as seen from above, and where the side faces there.
struct Corner {
    Vector2 place, out;
};

// The outline at some height: its scale, how far it is moved outwards, and the direction of its normals.
struct Ring {
    float height, scale, beyond, out, up;
};

bool IsBall(const SolidShape& shape) {
    return shape.kind == SolidShape::Kind::Sphere || shape.kind == SolidShape::Kind::Dome;
}

// The radius of its round edges.
float EdgeOf(const SolidShape& shape) {
    // The factor is just below a half, so something remains between two round edges: with a
    // smallest size of 1 and round = 1, the edge is 0.499 and OutlineOf keeps a half size of 0.001
    // to divide by.
    return IsBall(shape) ? 0 : std::min({shape.size.x, shape.size.y, shape.size.z}) * 0.499f * shape.round;
}

int EdgeSteps(float edge) { return edge < 0.06f ? 1 : edge < 0.15f ? 2 : 3; }

// Each corner is repeated at the same place while its normal turns by 90 degrees. AddRing moves
// these points outwards along their normals, which rounds the corner. Without a round edge there
// is one step, so two points with the normals of both sides keep it sharp.
std::vector<Corner> Rectangle(const Vector2& half, int cornerSteps) {
    std::vector<Corner> outline;
    for (int corner = 0; corner < 4; ++corner)
        for (int step = 0; step <= cornerSteps; ++step) {
            const float angle = (float(corner) + float(step) / float(cornerSteps)) * pi / 2;
            outline.push_back({{corner % 3 ? -half.x : half.x, corner < 2 ? half.y : -half.y},
                               {std::cos(angle), std::sin(angle)}});
        }
    return outline;
}

std::vector<Corner> Ellipse(const Vector2& half, float arc) {
    const float radius = std::sqrt(half.x * half.y), widest = std::max(half.x, half.y);
    // A half width of 0.17 gives 3, so 12 sides for a full circle and 3 for an arc of 90 degrees.
    const int sides = 4 * std::clamp(int(widest / 0.05f), 2, 4),
              count = std::max(int(std::lround(float(sides) * arc / 360)), 2);
    std::vector<Corner> outline;
    // An open arc needs one more point than it has sides. A full circle doesn't, as its last point
    // would be the first again.
    for (int i = 0; i < count + (arc < 360); ++i) {
        // The arc is centered on the positive z axis: one of 180 degrees goes from 0 to 180.
        const float angle = ToRadians((float(i) / float(count) - 0.5f) * arc + 90);
        const float x = std::cos(angle), z = std::sin(angle);
        // The normals of an ellipse aren't of length 1 here. Their proportion to the ring's "up"
        // matters, so only Append normalizes them.
        outline.push_back({{x * half.x, z * half.y}, {x * radius / half.x, z * radius / half.y}});
    }
    return outline;
}

std::vector<Corner> OutlineOf(const SolidShape& shape) {
    const float edge = EdgeOf(shape), hole = shape.hole;
    const Vector2 half{shape.size.x / 2 - edge, shape.size.z / 2 - edge};
    const bool isBox = shape.kind == SolidShape::Kind::Box, isWhole = isBox || shape.arc >= 360;
    std::vector<Corner> outline = isBox ? Rectangle(half, EdgeSteps(edge)) : Ellipse(half, shape.arc);
    if (isWhole && hole == 0) return outline;
    // It returns along the hole, or through the middle.
    if (isWhole) outline.push_back(outline.front());
    // A cut faces sideways, away from the piece: -1 at its start and 1 at its end.
    const auto cut = [](const Corner& end, float side) {
        return Corner{end.place, Vector2{-end.place.y, end.place.x}.Normalized() * side};
    };
    outline.insert(outline.begin(), cut(outline.front(), -1));
    outline.push_back(cut(outline.back(), 1));
    const std::size_t last = outline.size() - 1;
    // Adds the same points backwards, scaled by the hole, so that each corner i is paired with the
    // one at count - 1 - i. Build relies on this to close the foot and the top without covering
    // the hole. The inner side faces the other way, but the cuts keep their direction.
    for (std::size_t i = last + 1; i-- > 0;) {
        const auto [place, out] = outline[i];
        outline.push_back({place * hole, i == 0 || i == last ? out : -out});
    }
    return outline;
}

// Its side, from foot to top.
std::vector<Ring> RingsOf(const SolidShape& shape) {
    std::vector<Ring> rings;
    // Quarter -1 goes from straight down to sideways, quarter 0 from sideways to straight up.
    const auto addQuarter = [&](int first, int steps, const auto& ring) {
        for (int step = 0; step <= steps; ++step) {
            const float angle = (float(first) + float(step) / float(steps)) * pi / 2;
            rings.push_back(ring(std::cos(angle), std::sin(angle)));
        }
    };
    const float height = shape.size.y, width = std::sqrt(shape.size.x * shape.size.z);
    if (IsBall(shape)) {
        const bool isWhole = shape.kind == SolidShape::Kind::Sphere;
        const float high = isWhole ? height / 2 : height;
        const auto ring = [&](float out, float up) {
            // A sphere of height 2 has high = 1 and goes from 0 to 2 as "up" goes from -1 to 1. A
            // dome has high = 2 and begins at "up" = 0. The last value scales the normal to fit a
            // stretched ball.
            return Ring{height - high + high * up, out, 0, out, up * width / 2 / high};
        };
        const int steps = width < 0.12f ? 2 : width < 0.6f ? 3 : 4;
        if (isWhole) {
            addQuarter(-1, steps, ring);
            // The widest ring is also the first one of the upper quarter.
            rings.pop_back();
        }
        addQuarter(0, steps, ring);
        return rings;
    }
    const float edge = EdgeOf(shape);
    // The outline was made smaller by the edge, and "beyond" adds it back: with size 1 and edge
    // 0.1, the side is at 0.4 + 0.1 = 0.5.
    const auto addEdge = [&](int first, float middle) {
        if (edge > 0)
            addQuarter(first, EdgeSteps(edge),
                       [&](float out, float up) { return Ring{middle + edge * up, 1, edge * out, out, up}; });
        else
            rings.push_back({middle, 1, 0, 1, 0});
    };
    addEdge(-1, edge);
    // Deform only moves vertices, so a side needs rings in between to become curved. A straight
    // one does without them.
    for (int step = 1, steps = 5; step < steps && (shape.belly != 0 || shape.bend != 0); ++step)
        rings.push_back({Lerp(edge, height - edge, float(step) / float(steps)), 1, edge, 1, 0});
    addEdge(0, height - edge);
    return rings;
}

// Adds the outline's vertices, and returns the first one.
std::uint32_t AddRing(VertexBuilder& out, std::span<const Corner> outline, const Ring& ring) {
    const auto first = std::uint32_t(out.Count());
    for (const Corner& corner : outline) {
        const Vector2 place = corner.place * ring.scale + corner.out.Normalized() * ring.beyond;
        out.AddVertex({place.x, ring.height, place.y}, {}, {});
        out.vertices.back().normal = {corner.out.x * ring.out, ring.up, corner.out.y * ring.out};
    }
    return first;
}

// Adds a quad as two triangles, without those that have no area. At a sharp corner of a box, two
// neighbors of the outline share their place, so a is at d and b at c, and nothing is added.
void AddFace(VertexBuilder& out, std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
    const auto at = [&](std::uint32_t i) { return out.vertices[i].position; };
    if (at(a) == at(c)) return;
    if (at(a) != at(b) && at(b) != at(c)) out.AddTriangle(a, b, c);
    if (at(a) != at(d) && at(d) != at(c)) out.AddTriangle(a, c, d);
}
}   // namespace

// Adds it upright, with its foot at the origin, before it is deformed. Its faces begin at the top: seen from
// above, they cover the others, which needn't be painted then.
void SolidShape::Build(VertexBuilder& out) const {
    const std::vector<Corner> outline = OutlineOf(*this);
    const std::vector<Ring> rings = RingsOf(*this);
    const auto count = std::uint32_t(outline.size());
    std::vector<std::uint32_t> firsts;
    for (const Ring& ring : rings) firsts.push_back(AddRing(out, outline, ring));
    // The foot and the top have faces from each corner to the one across.
    const auto close = [&](const Ring& end, std::uint32_t a, float up) {
        // The ring of a sharp edge has normals to the side, so the flat end gets vertices of its
        // own. After a round edge the normals already point straight up or down, and its vertices
        // are used again.
        if (end.up != up) a = AddRing(out, outline, {end.height, end.scale, 0, 0, up});   // not a round edge
        // Goes inwards from both ends of the outline. With 8 corners, the faces are 0-1-6-7,
        // 1-2-5-6 and 2-3-4-5.
        for (std::uint32_t b = a + count - 1; a + 1 < b; ++a, --b)
            if (up > 0)
                AddFace(out, a + 1, a, b, b - 1);
            else
                AddFace(out, a, a + 1, b - 1, b);
    };
    if (!IsBall(*this)) close(rings.back(), firsts.back(), 1);
    for (std::size_t i = firsts.size() - 1; i > 0; --i)
        for (std::uint32_t a = 0, high = firsts[i], low = firsts[i - 1]; a < count; ++a) {
            const std::uint32_t b = (a + 1) % count;
            AddFace(out, low + a, high + a, high + b, low + b);
        }
    if (kind != Kind::Sphere) close(rings.front(), firsts.front(), -1);
}

// Narrows its top, widens its middle, and bends it.
void SolidShape::Deform(Vector3& place, Vector3& normal) const {
    const float height = place.y / size.y, tip = kind == Kind::Cone ? 0.02f : 1;
    const auto widen = [&](float& at, float& facing, float end) {
        // At half the height, a top of 0.5 and a belly of 0.2 give 0.75 + 0.2 = 0.95. The lower
        // limit keeps the division below from failing. growth is the slope of this width along y.
        const float width = std::max(Lerp(1.f, end * tip, height) + 4 * belly * height * (1 - height), 0.01f),
                    growth = (end * tip - 1 + 4 * belly * (1 - 2 * height)) / size.y;
        facing /= width;
        // Tilts the normal against the slope: where the side gets narrower, it turns upwards. This
        // needs the place from before it is widened, so "at" changes last.
        normal.y -= at * growth * facing;
        at *= width;
    };
    widen(place.x, normal.x, top.x);
    widen(place.z, normal.z, top.y);
    if (bend == 0) return;
    // The middle line keeps its length: a height of 1 bent by 90 degrees gives a radius of about
    // 0.64. Without a bend this would divide by zero, hence the return above.
    const float radius = size.y / ToRadians(bend);
    const Quaternion bent = Quaternion::Euler({height * bend, 0, 0});
    // The height is now in the angle, so y starts at 0. The foot has angle 0 and stays in place.
    place = Vector3{0, 0, radius} + bent * Vector3{place.x, 0, place.z - radius};
    normal = bent * normal;
}

void SolidShape::Append(VertexBuilder& out) const {
    const std::size_t first = out.Count();
    Build(out);
    // Taken after Build, which may move the vertices in memory as it adds to them. Earlier shapes
    // in the same builder are left alone.
    const std::span added = std::span(out.vertices).subspan(first);
    const Quaternion turned = Quaternion::Euler(turn);
    for (Vertex& vertex : added) {
        Deform(vertex.position, vertex.normal);
        vertex.position = at + turned * vertex.position;
        vertex.normal = (turned * vertex.normal).Normalized();
    }
    // Less light reaches its lower end.
    const auto heightOf = [](const Vertex& vertex) { return vertex.position.y; };
    const auto ends = std::ranges::minmax_element(added, {}, heightOf);
    const float lowest = heightOf(*ends.min), height = std::max(heightOf(*ends.max) - lowest, 0.01f);
    for (Vertex& vertex : added) {
        // Goes from 0.66 at the lowest vertex to 1.08 at the highest, measured after turning and
        // for each shape by itself.
        const float light = 0.66f + 0.42f * (heightOf(vertex) - lowest) / height;
        vertex.color = Color{color.r * light, color.g * light, color.b * light, color.a};
    }
}

void SolidShape::Paint(const Color& other) {
    // The new color is stored in any case. Before Make has run, that is enough, as the mesh is
    // built from it later.
    if (other == std::exchange(color, other)) return;
    const std::vector<SolidShape*> all = Owner().GetAll<SolidShape>();
    if (MeshRenderer* const renderer = Owner().Get<MeshRenderer>(); renderer && all.front()->made_)
        Draw(*renderer, all);
}

void SolidShape::Make() {
    const std::vector<SolidShape*> all = Owner().GetAll<SolidShape>();
    // The other shapes return before their made_ is set, so Paint asks the first one.
    if (all.front() != this || std::exchange(made_, true)) return;   // the first shape draws them all
    MeshRenderer& renderer = Owner().Add<MeshRenderer>();
    Draw(renderer, all);
    // Weak, so the material is shared between objects but ends with its last user.
    static Weak<Material> sharedMaterial;
    Ref<Material> material = sharedMaterial ? sharedMaterial.get() : nullptr;
    if (!material) {
        material = make<Material>("Mesh/Lit");
        material->blend = Blend::None;
        material->depthTest = material->depthWrite = true;
        material->queue = 2000;
        sharedMaterial = material.get();
    }
    renderer.materials = {material};
}

void SolidShape::Draw(MeshRenderer& renderer, const std::vector<SolidShape*>& all) const {
    static std::map<std::vector<float>, Weak<Mesh>> meshes;
    // Holds 21 numbers for each shape, in the order of the shapes. A field that changes the mesh
    // has to be among them, or different shapes would get the same mesh.
    std::vector<float> key;
    for (const SolidShape* const shape : all)
        for (const float number :
             {float(shape->kind), shape->size.x,  shape->size.y,  shape->size.z,  shape->at.x,
              shape->at.y,        shape->at.z,    shape->turn.x,  shape->turn.y,  shape->turn.z,
              shape->color.r,     shape->color.g, shape->color.b, shape->color.a, shape->top.x,
              shape->top.y,       shape->belly,   shape->round,   shape->bend,    shape->arc,
              shape->hole})
            key.push_back(number);
    Weak<Mesh>& sharedMesh = meshes[key];
    if (sharedMesh) {
        renderer.mesh = sharedMesh.get();
        return;
    }
    VertexBuilder built;
    for (const SolidShape* const shape : all) shape->Append(built);
    // A new mesh instead of a change to the old one, which other objects may share.
    renderer.mesh = make<Mesh>();
    built.CopyTo(*renderer.mesh);
    sharedMesh = renderer.mesh.get();
}
