/*
 * Bakes a model's clips into textures and plays them back by moving a horizontal texture
 * coordinate. Bake samples every clip it can fit, writing one column per frame and the position
 * and normal of each vertex into that column's rows. StartFrame and EndFrame link the two halves:
 * Bake fills them, and the motion states turn elapsed time into a column between them. SetupMpb
 * then passes that coordinate and the textures to the material. Mesh vertices and texture rows
 * must keep the same order, since a vertex's index is its row.
 */
#include "battle/actors/models/texture_motion.h"
#include "base/game_time.h"
#include "core/models/dummys.h"
#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "engine/render/shape.h"

// Floats, so that the states' divisions by columns keep their fraction. Inside
// TextureAnimConfig::Bake the names mean the class's own int constants instead.
static constexpr float columns = TextureAnimConfig::columns,
                       framesPerSecond = TextureAnimConfig::framesPerSecond;
using enum MotionState;

// ---- States

int TexBaseAnimMotionState::FrameCount() const {
    // A state without a clip has -1 in both arrays, which gives 0 frames.
    const TextureAnimConfig& config = *animConfig_;
    return config.EndFrame[std::size_t(stateIndex_)] - config.StartFrame[std::size_t(stateIndex_)];
}

// Takes an absolute column, not a frame of the clip. With a clip of 48 frames starting at column
// 100, column 150 wraps to 102 / 512 if looping; otherwise it stops at 148 / 512, the clip's last
// pose.
float TexBaseAnimMotionState::GetFrameInU(float frame) const {
    const float start = float(animConfig_->StartFrame[std::size_t(stateIndex_)]),
                frameCount = float(FrameCount());
    const float frameInClip =
        bLoop && frameCount > 0 ? std::fmod(frame - start, frameCount) : std::min(frame - start, frameCount);
    return (frameInClip + start) / columns;
}

bool TexBaseAnimMotionState::OnEnter() {
    // OnScreenVisibleChange needs this time to find the frame again.
    startTime_ = Clocks::Client().Now();
    if (animConfig_) curFrameInU_ = float(animConfig_->StartFrame[std::size_t(stateIndex_)]) / columns;
    if (const Ref<DynamicCharacter> actor = Context())
        actor->ScreenVisible.AddListener(listening_.listener(this));
    else
        GameLogging::Error("A texture animation started without an actor");
    return true;
}

bool TexBaseAnimMotionState::OnExit() {
    listening_.Clear();
    return true;
}

void TexBaseAnimMotionState::OnUpdate() {
    // Advances from the current column: at speed 1, an update of 1/60 second adds 24 / 60 = 0.4
    // columns. The fraction is kept between updates.
    if (animConfig_)
        curFrameInU_ =
            GetFrameInU(curFrameInU_ * columns + Engine::Get().DeltaTime() * animSpeed_ * framesPerSecond);
}

void TexBaseAnimMotionState::OnScreenVisibleChange(bool isVisible, bool) {
    if (!isVisible || !animConfig_) return;
    // Starts from the time since OnEnter, in milliseconds, instead of the last frame, so it
    // doesn't matter how many updates ran while the actor was out of view.
    const float passed = float(Clocks::Client().Pass(startTime_)) / 1000;
    curFrameInU_ =
        GetFrameInU(passed * framesPerSecond + float(animConfig_->StartFrame[std::size_t(stateIndex_)]));
}

float TexBaseAnimMotionState::getScale() const {
    const Ref<DynamicCharacter> actor = Context();
    return actor ? actor->Scale() : 1;
}

void TexBaseAnimMotionState::SetupMpb(MaterialValues& values) const {
    if (!animConfig_) return;
    values.Set("_AnimTex", animConfig_->texAnim);
    values.Set("_NormalTex", animConfig_->texNormal);
    // Despite its name this is a texture coordinate, the column divided by 512, not a frame
    // number.
    values.Set("_frame", curFrameInU_);
    values.Set("_scale", getScale());
}

Vector3 TexBaseAnimMotionState::CubicHermitInterp(const Vector3& p0, const Vector3& m0, const Vector3& p1,
                                                  const Vector3& m1, float t) {
    // The weights give p0 at t = 0 and p1 at t = 1. The tangents are measured per whole segment,
    // not per frame.
    const float t2 = t * t, t3 = t2 * t;
    return p0 * (2 * t3 - 3 * t2 + 1) + m0 * (t3 - 2 * t2 + t) + p1 * (-2 * t3 + 3 * t2) + m1 * (t3 - t2);
}

std::optional<Vector3> TexBaseAnimMotionState::GetWeaponPosition() const {
    if (stateIndex_ != MotionStateAttack || !animConfig_) return std::nullopt;
    const std::vector<TextureAnimConfig::WeaponPoint>& points = animConfig_->arrWeaponPoint;
    if (points.empty()) return std::nullopt;
    if (points.size() == 1) return points[0].position * getScale();
    // Weapon points count frames from the start of the attack clip, so the clip's first column is
    // subtracted.
    const float frame =
        curFrameInU_ * columns - float(animConfig_->StartFrame[std::size_t(MotionStateAttack)]);
    // Narrows down to the two neighbouring points around the frame. With points at frames 0, 4, 8
    // and 10, frame 5 ends between 4 and 8, and t below is 0.25. Frames rise strictly from point
    // to point, so that division never has a zero divisor.
    std::size_t low = 0, high = points.size() - 1;
    while (high - low >= 2) {
        const std::size_t middle = low + (high - low) / 2;
        if (frame >= float(points[middle].frame))
            low = middle;
        else
            high = middle;
    }
    const TextureAnimConfig::WeaponPoint &from = points[low], &to = points[high];
    const float t = (frame - float(from.frame)) / float(to.frame - from.frame);
    return CubicHermitInterp(from.position, from.tangent, to.position, to.tangent, t) * getScale();
}

bool TexBaseAnimMotionState_AutoSwitch::OnEnter() {
    TexBaseAnimMotionState::OnEnter();
    const Ref<DynamicCharacter> actor = Context();
    // The timer runs for the clip's length in milliseconds: 36 frames give 36 * 1000 / 24 = 1500.
    // Multiplying first keeps the integer division from losing whole seconds.
    if (actor && actor->Core)
        finishTimer_ =
            actor->Core->Timer().AddTimer(FrameCount() * 1000 / TextureAnimConfig::framesPerSecond,
                                          bind<&TexBaseAnimMotionState_AutoSwitch::OnMotionFinish>(this));
    return true;
}

bool TexBaseAnimMotionState_AutoSwitch::OnExit() {
    // If the state is left early, the timer must not request the next state later.
    if (const Ref<DynamicCharacter> actor = Context(); actor && actor->Core && finishTimer_)
        actor->Core->Timer().RemoveTimer(finishTimer_);
    finishTimer_ = nullptr;
    return TexBaseAnimMotionState::OnExit();
}

void TexBaseAnimMotionState_AutoSwitch::OnMotionFinish() {
    // Cleared before raising the event, because the event may lead to OnExit, which would
    // otherwise remove a timer that has already fired.
    finishTimer_ = nullptr;
    if (const Ref<DynamicCharacter> actor = Context())
        RaiseMotionState(*actor, {.action = ActorMotionStateArgs::StateExit, .nextState = nextStateIndex_});
}

// ---- From clips to textures

namespace {
struct Part {
    SceneObject* object;
    VertexBuilder shape;
};

// The model's colors in one row; the second half has the other team's colors.
struct Palette {
    static constexpr int maxColors = 32;
    std::vector<Color32> colors, otherTeamColors;

    // Returns the centre of the color's pixel in a row of 64: index 3 gives 3.5 / 64. Adding 0.5
    // to it reaches the same entry in the other team's half. Both lists grow together, which Draw
    // relies on. Once 32 colors are stored, further ones share the last entry.
    float Place(const SolidShape& shape) {
        const Color32 color(shape.side ? SolidShape::sides[0] : shape.color);
        std::size_t index = 0;
        while (index < colors.size() && !(colors[index] == color)) ++index;
        if (index == colors.size() && index < maxColors) {
            colors.push_back(color);
            otherTeamColors.push_back(shape.side ? Color32(SolidShape::sides[1]) : color);
        }
        return (float(std::min<std::size_t>(index, maxColors - 1)) + 0.5f) / (2 * maxColors);
    }

    Ref<Texture> Draw() const {
        auto texture = make<Texture>(2 * maxColors, 1);
        // Smoothing would mix neighbouring colors, which have nothing to do with each other.
        texture->smooth = false;
        const auto put = [&](std::size_t at, const Color32& c) {
            std::uint8_t* const pixel = &texture->Pixels()[at * 4];
            pixel[0] = c.r;
            pixel[1] = c.g;
            pixel[2] = c.b;
            pixel[3] = c.a;
        };
        for (std::size_t i = 0; i < colors.size(); ++i) {
            put(i, colors[i]);
            put(i + maxColors, otherTeamColors[i]);
        }
        return texture;
    }
};

void SetPixel(Texture& texture, int column, int row, float x, float y, float z, float scale) {
    std::uint8_t* const pixel = &texture.Pixels()[std::size_t(row * texture.Width() + column) * 4];
    // Clamped first, as converting a float outside the byte's range is undefined behaviour in C++.
    const auto byte = [=](float v) { return std::uint8_t(std::clamp(v * scale, 0.f, 255.f)); };
    pixel[0] = byte(x);
    pixel[1] = byte(y);
    pixel[2] = byte(z);
    pixel[3] = 255;
}

// The model's parts, which also become one mesh.
std::vector<Part> PartsOf(const SceneObject& model, Palette& palette, VertexBuilder& all) {
    std::vector<Part> parts;
    for (SolidShape* const shape : model.GetAllBelow<SolidShape>()) {
        Part part{&shape->Owner(), {}};
        // The part keeps its vertices in the object's own space, so DrawFrame can place them anew
        // for each frame. The combined mesh gets a copy in the model's space.
        shape->Append(part.shape);
        const float place = palette.Place(*shape);
        // Indices of a shape count from its own first vertex, so they are shifted by the vertices
        // already in the combined mesh.
        const auto first = std::uint32_t(all.Count());
        const Matrix4 rest = model.ToWorld().Inverse() * part.object->ToWorld();
        for (Vertex vertex : part.shape.vertices) {
            vertex.position = rest.Point(vertex.position);   // used to check whether the mesh is visible
            vertex.color = {};
            vertex.uv0 = {place, 0.5f};
            all.vertices.push_back(vertex);
        }
        for (const std::uint32_t index : part.shape.indices) all.indices.push_back(first + index);
        parts.push_back(std::move(part));
    }
    return parts;
}

// Writes where the vertices are now, and where they face, into a column of the textures.
void DrawFrame(const TextureAnimConfig& config, int column, const std::vector<Part>& parts,
               const Matrix4& toModel) {
    // Runs on across all parts in the order of PartsOf, so row n belongs to vertex n of the
    // combined mesh.
    int row = 0;
    for (const Part& part : parts) {
        const Matrix4 place = toModel * part.object->ToWorld();
        for (const Vertex& vertex : part.shape.vertices) {
            const Vector3 at = place.Point(vertex.position),
                          normal = place.Direction(vertex.normal).Normalized();
            // Maps -4 to 4 metres onto 0 to 65535, in steps of about 0.12 millimetres; positions
            // beyond are clamped. 1 metre becomes 40959, stored as high byte 159 and low byte 255
            // in two rows.
            const auto to16Bits = [](float metres) { return std::clamp((metres + 4) / 8, 0.f, 1.f) * 65535; };
            const float x = to16Bits(at.x), y = to16Bits(at.y), z = to16Bits(at.z);
            const auto high = [](float v) { return std::floor(v / 256); };
            SetPixel(*config.texAnim, column, row * 2, high(x), high(y), high(z), 1);
            SetPixel(*config.texAnim, column, row * 2 + 1, x - high(x) * 256, y - high(y) * 256,
                     z - high(z) * 256, 1);
            SetPixel(*config.texNormal, column, row, normal.x + 1, normal.y + 1, normal.z + 1, 127.5f);
            ++row;
        }
    }
}
}   // namespace

void TextureAnimConfig::Bake(SceneObject& model) {
    Animation* const animation = model.Get<Animation>();
    if (!animation || model.Get<TextureAnimConfig>()) return;
    Palette palette;
    VertexBuilder all;
    const std::vector<Part> parts = PartsOf(model, palette, all);
    TextureAnimConfig& config = model.Add<TextureAnimConfig>();
    const int rows = int(all.Count());
    // Each vertex takes two rows of texAnim, so the vertex limit is half the largest texture size.
    if (rows == 0 || rows * 2 > Texture::maxSize) return;
    config.texAnim = make<Texture>(columns, rows * 2);
    config.texNormal = make<Texture>(columns, rows);
    // Blending between rows would mix high bytes with low bytes and one vertex with another.
    config.texAnim->smooth = config.texNormal->smooth = false;

    const Matrix4 toModel = model.ToWorld().Inverse();
    int column = 0;
    for (const MotionState state : {MotionStateStand, MotionStateRun, MotionStateAttack, MotionStateDead}) {
        const Animation::State* const clip = animation->Find(MotionDefine::ClipOf(state));
        // At least 1 frame, as the sampling time below is divided by this number.
        const int frames = clip ? std::max(int(clip->length * framesPerSecond), 1) : 0;
        // A clip fills frames + 2 columns: its frames, its end pose and the extra one. A clip that
        // doesn't fit is skipped and keeps -1, while a shorter one after it may still fit.
        if (!clip || column + frames + 2 > columns) continue;
        config.StartFrame[std::size_t(state)] = column;
        config.EndFrame[std::size_t(state)] = column + frames;
        animation->Play(clip->name);
        for (int frame = 0; frame <= frames + 1; ++frame) {   // one extra frame for interpolation
            animation->SetTime(float(frame) * clip->length / float(frames));
            DrawFrame(config, column++, parts, toModel);
            SceneObject* const weapon = model.Find("Dummy_attack_right");
            // The weapon's path is sampled at every fourth frame and at the clip's end, so a clip
            // of 10 frames gives 0, 4, 8 and 10.
            if (state == MotionStateAttack && weapon && frame <= frames &&
                (frame % 4 == 0 || frame == frames))
                config.arrWeaponPoint.push_back({frame, toModel.Point(weapon->WorldPosition()), {}});
        }
    }
    std::vector<WeaponPoint>& points = config.arrWeaponPoint;
    // Each inner tangent is half the way between its neighbours; the first and last stay zero.
    // Writing i + 1 < size avoids an unsigned underflow when there are no points.
    for (std::size_t i = 1; i + 1 < points.size(); ++i)
        points[i].tangent = (points[i + 1].position - points[i - 1].position) / 2;

    RoleModel_InstancedBehaviors& behaviors = model.Add<RoleModel_InstancedBehaviors>();
    behaviors.mesh = make<Mesh>();
    behaviors.TexAlbedo = palette.Draw();
    all.CopyTo(*behaviors.mesh);
    animation->Play(MotionDefine::motionStand);
    animation->Stop();
}
