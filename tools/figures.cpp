// Draws a body from assets/actors/ on a transparent ground.
#include "core/models/animation_scripts.h"
#include "core/ui/controls.h"
#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/picture_screen.h"
#include "engine/render/shape.h"
#include "engine/template.h"
#include <cstdio>

namespace {
constexpr const char* usage =
    R"(figures FILE.png PIXELS BODY                  draws a unit or a hero as it stands
figures FILE.png PIXELS BODY CLIP SECONDS     at this moment of a clip in assets/actors/moves/,
                                              such as kick.png 256 101600 attack 0.2
)";
constexpr int detail = 4;             // so many pixels become one, in each direction
constexpr Vector3 view{18, 205, 0};   // from above, and a little from the side

// The direction comes from the rotation alone, in degrees.
void AddLight(const Vector3& turn, const Color& color, float intensity) {
    SceneObject& object = SceneObject::Create("Light");
    object.SetRotation(Quaternion::Euler(turn));
    auto& light = object.Add<Light>();
    light.color = color;
    light.intensity = intensity;
}

// Null if there is no such body.
SceneObject* LoadBody(const std::string& name, const std::string& clip, float seconds) {
    const auto text = ReadFile(AssetFolder() + "/actors/" + name + ".prefab");
    if (!text) return nullptr;
    // Collects the errors about components that aren't registered here, so that they don't stop
    // the loading.
    std::vector<TemplateError> ignored;   // what only battles know
    SceneObject* const body = LoadTemplate(*text, name, nullptr, &ignored);
    // The meshes have to exist before Aim measures their vertices.
    for (SolidShape* const shape : body->GetAllBelow<SolidShape>()) shape->Make();
    // ClipPlayer sets the pose below. The body's own players are removed so that they can't change
    // it again in the frame that main runs.
    if (Animator* const player = body->Get<Animator>()) body->DestroyComponent(*player);
    if (Animation* const player = body->Get<Animation>()) body->DestroyComponent(*player);
    // The prefab names its moves without the ending: the rest of the line from actors/moves/ is
    // taken, so actors/moves/kick leads to kick.moves. The first mention counts.
    const std::size_t path = text->find("actors/moves/");
    const std::string file =
        AssetFolder() + "/" + text->substr(path, text->find('\n', path) - path) + ".moves";
    // A file that can't be read counts as an empty one.
    const Moves moves(ReadFile(file).value_or(""), file);
    ClipPlayer player;
    // The clip comes first, then the moment in it, and Sample applies both to the body.
    player.Choose(*body, &moves, clip);
    player.time = seconds;
    player.Sample();
    return body;
}

// Moves the camera so that the body fills the picture; of a lamp on its post, the upper part is enough.
void Aim(Camera& camera, const SceneObject& body, bool isLamp) {
    const Quaternion& turn = camera.Owner().Rotation();
    // The camera's own axes in the world. The dot products with them tell where a vertex appears
    // in the picture, whatever the camera's turn.
    const Vector3 right = turn * Vector3{1, 0, 0}, up = turn * Vector3{0, 1, 0};
    // Low starts high and high starts low, so that the first vertex replaces both. This holds for
    // bodies within 1000 units of the origin.
    Vector2 low{1000, 1000}, high{-1000, -1000};
    for (const MeshRenderer* const part : body.GetAllBelow<MeshRenderer>())
        for (const Vertex& vertex : part->mesh->vertices) {
            const Vector3 place = part->Owner().ToWorld().Point(vertex.position);
            const Vector2 seen{Dot(place, right), Dot(place, up)};
            low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
            high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
        }
    // Keeps at most twice the width in height, counted from the top: a lamp 1 wide and 5 high is
    // shown from 3 upwards.
    if (isLamp) low.y = std::max(low.y, high.y - 2 * (high.x - low.x));
    const Vector2 middle = (low + high) * 0.5f;
    // This is half the height of the view. The picture is square, so the larger extent decides,
    // and 0.51 instead of 0.5 leaves a narrow border: an extent of 2 gets a view of 2.04.
    camera.orthographicSize = std::max(high.x - low.x, high.y - low.y) * 0.51f;
    // Centres the body and steps back 20 along the line of sight. The distance doesn't change the
    // size, since the camera is orthographic.
    camera.Owner().SetPosition(right * middle.x + up * middle.y - turn * Vector3{0, 0, 20});
}

// With smooth edges.
Image Smaller(const Image& large) {
    const int size = large.width / detail;
    Image small{size, size, {}};
    for (int at = 0; at < size * size; ++at) {
        int sum[4] = {};
        for (int i = 0; i < detail * detail; ++i) {
            const std::uint8_t* const pixel =
                large.At(at % size * detail + i % detail, at / size * detail + i / detail);
            // Colors count by their alpha, or the transparent ground would darken the edges. Four
            // opaque pixels of 200 among twelve transparent ones still give 200, with an alpha of
            // 63.
            for (int part = 0; part < 3; ++part) sum[part] += pixel[part] * pixel[3];
            sum[3] += pixel[3];
        }
        // Where all pixels are transparent the sum of alphas is 0, and dividing by 1 instead gives
        // black.
        for (int part = 0; part < 3; ++part)
            small.rgba.push_back(std::uint8_t(sum[part] / std::max(sum[3], 1)));
        small.rgba.push_back(std::uint8_t(sum[3] / (detail * detail)));
    }
    return small;
}
}   // namespace

int main(int count, char** arguments) {
    // A size that isn't a number becomes 0 and is refused below, as is a clip without its seconds.
    const int size = count > 2 ? std::atoi(arguments[2]) : 0;
    if ((count != 4 && count != 6) || size < 1 || size > 2000) {
        std::fputs(usage, stderr);
        return 2;
    }
    Engine engine;
    // The components must be registered before LoadBody, since the template names them.
    GameUI::RegisterControls();
    RegisterModels();
    RegisterComponent<SolidShape>("Shape");
    PictureScreen screen(Vector2{1, 1} * float(size * detail));
    // A warm light from above, and a weaker, bluish one that comes in flatter.
    AddLight({38, 170, 0}, {1, 0.95f, 0.86f, 1}, 1);
    AddLight({10, 250, 0}, {0.8f, 0.9f, 1, 1}, 0.4f);
    SceneObject& eye = SceneObject::Create("Eye");
    eye.SetRotation(Quaternion::Euler(view));
    auto& camera = eye.Add<Camera>();
    camera.orthographic = true;
    // An alpha of 0 makes the ground transparent, and Smaller relies on it for the edges.
    camera.background = {0, 0, 0, 0};
    const bool moves = count > 4;
    const SceneObject* const body = LoadBody(arguments[3], moves ? arguments[4] : "stand",
                                             moves ? std::strtof(arguments[5], nullptr) : 0);
    if (!body) {
        std::fprintf(stderr, "assets/actors/ has no body %s\n", arguments[3]);
        return 1;
    }
    const bool isLamp = std::string_view(arguments[3]).starts_with("46");
    Aim(camera, *body, isLamp);
    // Draws once without letting time pass, so the body keeps the pose it was measured in.
    engine.Frame(0);
    const std::vector<std::uint8_t> png = EncodePng(Smaller(screen.Read()));
    return WriteFile(arguments[1], {reinterpret_cast<const char*>(png.data()), png.size()}) ? 0 : 1;
}
