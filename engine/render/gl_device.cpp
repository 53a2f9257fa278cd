/*
 * Draws with OpenGL ES 3 and skips the drawing when a frame would look like the one before.
 * Frame() runs the caller's function, whose Begin(), Draw() and End() feed a hash of what is
 * visible; while only comparing, they return before they touch the screen. Programs, vertex
 * buffers, textures and framebuffers are created on first use and kept in the cache, where change
 * counts tell what must be uploaded again. A GL context must be current for as long as the device
 * exists. OffscreenContext provides one without a window.
 */
#include "engine/render/gl_device.h"
#include "base/log.h"
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <cstring>

namespace {
// Must be the very first line of a shader, so Compile() puts it before the keywords' definitions.
constexpr char version[] = "#version 300 es\n";
// The locations must match the attributes that BindMesh() sets up. The clip point is computed from
// the world position, so u_toClip has to lead from the world into the space of the clip rectangle.
constexpr char vertexShader[] = R"(precision highp sampler2D;
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec4 a_color;
layout(location = 2) in vec2 a_uv;
layout(location = 3) in vec2 a_uv1;
layout(location = 4) in vec3 a_normal;
uniform mat4 u_toScreen, u_toWorld, u_toClip;
uniform highp vec4 u_eye;
out vec4 color;
out vec2 uv, uv1, clipPoint;
out vec3 normal, worldPosition;
// A shader file may say where points go: below #ifdef VERTEX, by vec4 Place(vec3 place, inout vec3 normal), which
// gives them in the world, and turns the normal there, too.
#ifdef PLACES
vec4 Place(vec3 place, inout vec3 normal);
#else
vec4 Place(vec3 place, inout vec3 normal) {
    normal = mat3(u_toWorld) * normal;
    return u_toWorld * vec4(place, 1.0);
}
#endif
void main() {
    normal = a_normal;
    vec4 world = Place(a_position, normal);
    gl_Position = u_toScreen * world;
    worldPosition = world.xyz;
    color = a_color;
    uv = a_uv;
    uv1 = a_uv1;
    clipPoint = (u_toClip * world).xy;
}
)";
// Precedes every shader file, which defines Paint().
constexpr char fragmentShader[] = R"(precision highp float;
precision highp sampler2D;
uniform sampler2D u_texture, u_alpha;
uniform vec4 u_tint, u_clip, u_ambient, u_haze, u_eye;
uniform vec4 u_lightColors[4], u_lightDirections[4], u_lightPositions[4];
uniform int u_lightCount;
uniform bool u_clipped, u_cutOut;
in vec4 color;
in vec2 uv, uv1, clipPoint;
in vec3 normal, worldPosition;
out vec4 pixel;
vec4 Texel(vec2 at) { return texture(u_texture, at); }
vec4 SplitTexel(vec2 at) {   // the second texture holds the transparency, as a brightness or its own
    vec4 alpha = texture(u_alpha, at);
    return vec4(Texel(at).rgb, min(alpha.r, alpha.a));
}
vec4 Gray(vec4 c) { return vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a); }
vec3 Light(vec3 normal) {
    vec3 sum = u_ambient.rgb;
    for (int i = 0; i < u_lightCount; ++i) {   // without a graphics card, each turn costs a lot
        vec3 source = -u_lightDirections[i].xyz;
        float strength = 1.0, range = u_lightPositions[i].w;
        if (range > 0.0) {
            source = u_lightPositions[i].xyz - worldPosition;
            strength = max(1.0 - length(source) / range, 0.0);
            strength *= strength;
        }
        sum += u_lightColors[i].rgb * strength * max(dot(normal, normalize(source)), 0.0);
    }
    return sum;
}
vec4 Paint();
void main() {
    if (u_clipped && (any(lessThan(clipPoint, u_clip.xy)) || any(greaterThan(clipPoint, u_clip.zw)))) discard;
    pixel = Paint();
    if (u_cutOut && pixel.a < 0.001) discard;
}
#line 1
)";

// Returns 0 after logging the reason if the code is wrong. Otherwise the caller owns the shader
// and has to delete it.
GLuint Compile(GLenum kind, const std::string& source, const std::string& name) {
    const GLuint shader = glCreateShader(kind);
    const std::string fullSource = version + source;
    const char* text = fullSource.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char log[1024] = "";
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    EngineError("Can't compile shader '{0}': {1}", name, log);
    glDeleteShader(shader);
    return 0;
}

// Indexed by the number of a Compare value, so the entries must keep the order of that enum. The
// same goes for stencilOps and StencilOp.
constexpr GLenum compares[] = {GL_ALWAYS,  GL_NEVER,    GL_LESS,   GL_EQUAL, GL_LEQUAL,
                               GL_GREATER, GL_NOTEQUAL, GL_GEQUAL, GL_ALWAYS};
constexpr GLenum stencilOps[] = {GL_KEEP, GL_ZERO, GL_REPLACE};
}   // namespace

struct GlDevice::Program {
    GLuint id = 0;
    // A location is -1 if the linked program doesn't use the value. GL ignores settings for -1, so
    // callers needn't check.
    GLint toScreen, toWorld, toClip, texture, alpha, tint, clip, clipped, cutOut, ambient, haze, eye,
        lightCount, lightColors, lightDirections, lightPositions;
    bool isCompiled = false;   // false: a default replaces its own code

    struct Value {
        std::string name;
        GLint location;
        GLenum type;
    };

    std::vector<Value> uniforms;   // values that the shader's file takes from materials
};

// Entries are found by the address of their object, which a later object may get again. The weak
// owner tells whether an entry still belongs to the object at its address. A changeCount of 0
// means that nothing has been uploaded yet.
struct GlDevice::Cache {
    struct Buffers {
        Weak<Mesh> owner;
        std::uint32_t changeCount = 0;
        GLuint array = 0, vertices = 0, indices = 0;
    };

    // What the GPU has of a texture, with the filter settings that were last applied to it.
    struct Picture {
        Weak<Texture> owner;
        std::uint32_t changeCount = 0;
        bool smooth = true, repeats = false;
        GLuint id = 0;
        // For a target; `multisample…` if it has several samples.
        GLuint frame = 0, depth = 0, multisampleFrame = 0, multisampleColor = 0;
    };

    // Several variants may point to one program, for example if they differ in a keyword that the
    // shader's file doesn't contain.
    struct Variant {
        std::vector<std::string> keywords;
        const Program* program;
    };

    std::unordered_map<std::string, std::vector<Variant>> variants;       // by the shader's name
    std::unordered_map<std::string, std::unique_ptr<Program>> programs;   // by their code
    std::unordered_map<const Mesh*, Buffers> meshes;
    std::unordered_map<const Texture*, Picture> textures;
    int frames = 0;

    // GL ignores the name 0 when deleting, so this also works for entries that were never filled.
    static void Free(const Buffers& b) {
        glDeleteVertexArrays(1, &b.array);
        glDeleteBuffers(1, &b.vertices);
        glDeleteBuffers(1, &b.indices);
    }

    static void Free(const Picture& p) {
        glDeleteTextures(1, &p.id);
        glDeleteFramebuffers(1, &p.frame);
        glDeleteFramebuffers(1, &p.multisampleFrame);
        glDeleteRenderbuffers(1, &p.depth);
        glDeleteRenderbuffers(1, &p.multisampleColor);
    }

    // Deletes the GL objects before their entry goes, since nothing else knows their names. With
    // `all`, living owners lose theirs, too.
    template <class Map> static void Sweep(Map& map, bool all) {
        std::erase_if(map, [&](const auto& entry) {
            const bool gone = all || !entry.second.owner.get();
            if (gone) Free(entry.second);
            return gone;
        });
    }

    // The entry of an object. Replaces that of a dead object at the same address.
    template <class Map, class T> static auto& Entry(Map& map, const Ref<T>& object) {
        // A new entry has no owner, so it takes the same path as a stale one. The reference stays
        // valid while the map grows, until the entry is erased.
        auto& entry = map[object.get()];
        if (entry.owner.get() != object.get()) {
            Free(entry);
            entry = {};
            entry.owner = object.get();
        }
        return entry;
    }
};

GlDevice::GlDevice(Vector2 size, Screen screen) : size_(size), cache_(std::make_unique<Cache>()) {
    // In memory, this target takes the place of the window wherever a null target is given.
    if (screen == Screen::Memory) memory_ = make<RenderTarget>(int(size.x), int(size.y));
    // Rows of pixels follow each other without gaps. By default, GL would expect a row of 5
    // one-byte pixels to take 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glFrontFace(GL_CW);
    // NVIDIA's driver may otherwise brighten everything in a window.
    constexpr GLenum framebufferSrgb = 0x8DB9;
    // Without the extension, GL doesn't know this switch and would report an error.
    const auto* const extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    if (extensions && std::strstr(extensions, "GL_EXT_sRGB_write_control")) glDisable(framebufferSrgb);
}

// The context must still be current here, or the deletions reach nothing.
GlDevice::~GlDevice() {
    Cache::Sweep(cache_->meshes, true);
    Cache::Sweep(cache_->textures, true);
    for (const auto& [code, program] : cache_->programs) glDeleteProgram(program->id);
}

// Looks for the name with these keywords first, then for the same code under another name or with
// other keywords, and compiles only if both fail. A missing file has the empty code as its key, so
// missing shaders share the default program.
const GlDevice::Program& GlDevice::ProgramOf(const std::string& name,
                                             const std::vector<std::string>& keywords) {
    std::vector<Cache::Variant>& variants = cache_->variants[name];
    for (const Cache::Variant& variant : variants)
        if (variant.keywords == keywords) return *variant.program;

    const Shader* const file = Shader::Find(name);
    if (!file) EngineError("Missing shader '{0}'", name);
    std::string defines;
    // Defines only the keywords that occur in the file. If it contains A but not B, the sets {A}
    // and {A, B} give the same code and thus one program.
    for (const std::string& keyword : keywords)
        if (file && file->text.find(keyword) != std::string::npos) defines += "#define " + keyword + "\n";
    // Compiling may take longer than a frame, so shaders with the same code share a program.
    const auto [entry, isNew] = cache_->programs.try_emplace(file ? defines + file->text : "");
    if (isNew) entry->second = std::make_unique<Program>();
    Program& program = *entry->second;
    // Recorded before compiling, so a shader with an error is neither compiled nor reported again
    // for each draw.
    variants.push_back({keywords, &program});
    if (!isNew) return program;

    GLuint fragment = file ? Compile(GL_FRAGMENT_SHADER, defines + fragmentShader + file->text, name) : 0;
    program.isCompiled = fragment;
    // The replacement shows the texture with the vertex color and tint, so elements with a broken
    // or missing shader remain visible.
    if (!fragment)
        fragment = Compile(
            GL_FRAGMENT_SHADER,
            std::string(fragmentShader) + "vec4 Paint() { return Texel(uv) * color * u_tint; }", "default");
    // Such a file is compiled into both shaders. VERTEX is defined only in this one, and PLACES
    // makes the common code leave Place() to the file. The #line makes errors count from the
    // file's own first line.
    const bool hasVertexPart = file && file->text.find("#ifdef VERTEX") != std::string::npos;
    const GLuint vertex = Compile(GL_VERTEX_SHADER,
                                  hasVertexPart ? defines + "#define PLACES\n#define VERTEX\n" +
                                                      vertexShader + "#line 1\n" + file->text
                                                : std::string(vertexShader),
                                  name);
    program.id = glCreateProgram();
    glAttachShader(program.id, vertex);
    glAttachShader(program.id, fragment);
    glLinkProgram(program.id);
    GLint linked = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &linked);
    program.isCompiled &= linked != 0;
    if (!linked) {
        char log[1024] = "";
        glGetProgramInfoLog(program.id, sizeof log, nullptr, log);
        EngineError("Can't link shader '{0}': {1}", name, log);
    }
    // The program keeps the attached shaders alive; they go when it is deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    const auto location = [&](const char* name) { return glGetUniformLocation(program.id, name); };
    program.toScreen = location("u_toScreen");
    program.toWorld = location("u_toWorld");
    program.toClip = location("u_toClip");
    program.texture = location("u_texture");
    program.alpha = location("u_alpha");
    program.tint = location("u_tint");
    program.clip = location("u_clip");
    program.clipped = location("u_clipped");
    program.cutOut = location("u_cutOut");
    program.ambient = location("u_ambient");
    program.haze = location("u_haze");
    program.eye = location("u_eye");
    program.lightCount = location("u_lightCount");
    program.lightColors = location("u_lightColors");
    program.lightDirections = location("u_lightDirections");
    program.lightPositions = location("u_lightPositions");
    GLint count = 0;
    glGetProgramiv(program.id, GL_ACTIVE_UNIFORMS, &count);
    // Lists what the linked program really uses. Names with u_ are set by the device itself, the
    // others are looked up in materials by name.
    for (GLint i = 0; i < count; ++i) {
        char name[256] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.id, GLuint(i), sizeof name, nullptr, &size, &type, name);
        if (std::string_view(name).substr(0, 2) != "u_")
            program.uniforms.push_back({name, location(name), type});
    }
    return program;
}

bool GlDevice::Compiles(const std::string& shader, std::vector<std::string> keywords) {
    // ProgramOf() compares the lists as they are, so {B, A, B} has to become {A, B} to find the
    // same entry.
    std::ranges::sort(keywords);
    keywords.erase(std::ranges::unique(keywords).begin(), keywords.end());
    return ProgramOf(shader, keywords).isCompiled;
}

// Takes 8 bytes at a time and fills the last word with zeros: 12 bytes become one full word and
// one with 4 bytes of data. Multiplying carries differences only to higher bits, so the shift
// brings them back to the lower half.
void GlDevice::AddBytesToHash(const void* bytes, std::size_t size) {
    const char* rest = static_cast<const char*>(bytes);
    while (size > 0) {
        std::uint64_t word = 0;
        const std::size_t count = std::min(size, sizeof word);
        std::memcpy(&word, rest, count);
        hash_ = (hash_ ^ word) * 0x9E3779B97F4A7C15;
        hash_ ^= hash_ >> 32;
        rest += count;
        size -= count;
    }
}

void GlDevice::AddTextureToHash(const Ref<Texture>& texture) {
    if (!texture) return AddToHash(0);
    const Cache::Picture& cached = Cache::Entry(cache_->textures, texture);
    // The hash covers the address but not the pixels. A count that differs from the uploaded one
    // shows that they have changed. Bind() sets it equal, so this must be checked before binding.
    contentChanged_ |= cached.changeCount != texture->ChangeCount();
    // Both settings can differ without new pixels, so they are part of the hash.
    AddToHash(texture.get(), texture->smooth, texture->repeats);
}

// Has to cover whatever influences the picture of a call. A value that is missing here could
// change without the frame being drawn again.
void GlDevice::AddCallToHash(const DrawCall& call, const Material& m, const Program& program) {
    contentChanged_ |= Cache::Entry(cache_->meshes, call.mesh).changeCount != call.mesh->ChangeCount();
    AddTextureToHash(call.texture);
    AddTextureToHash(call.alpha);
    AddToHash(call.mesh.get(), &program, call.first, call.count, call.toWorld, call.tint, call.layer,
              call.clipped);
    // Without clipping, the rectangle has no effect, and a change of it shouldn't cause a new
    // frame.
    if (call.clipped) AddToHash(call.clip, call.toClip);
    AddToHash(m.blend, m.cull, m.depthTest, m.depthWrite, m.stencil);
    // Takes the values by the same lookup as SetOwnValues(), limited to those the program uses.
    // Textures among them are also checked for new pixels.
    for (const Program::Value& uniform : program.uniforms)
        if (const Material::Value* const value = ValueOf(uniform.name, call))
            std::visit(
                [&](const auto& v) {
                    if constexpr (std::is_same_v<std::decay_t<decltype(v)>, Ref<Texture>>)
                        AddTextureToHash(v);
                    else
                        AddToHash(v);
                },
                *value);
}

// Runs `draw` and tells whether its hash equals that of the previous run and no mesh or texture
// had new content. It stores the new hash in any case, so each run is compared with the one
// directly before it.
bool GlDevice::DrawsSameFrame(const std::function<void()>& draw) {
    hash_ = 0;
    AddToHash(size_);
    contentChanged_ = false;
    inFrame_ = true;
    draw();
    inFrame_ = false;
    return std::exchange(last_, hash_) == hash_ && !contentChanged_;
}

// After a frame that equaled its predecessor, the next one is only compared. If it is the same
// again, the picture stays; if not, `draw` runs a second time and really draws. So `draw` may be
// called twice and must issue the same calls both times. With frames A, A, A, B, the first two are
// drawn, the third is only compared, and B is compared and then drawn.
void GlDevice::Frame(const std::function<void()>& draw) {
    draw_ = draw;
    onlyCompares_ = isUnchanged_;
    const bool same = DrawsSameFrame(draw);
    keepsPicture_ = std::exchange(onlyCompares_, false) && same;
    // The result is ignored: this run is compared with the one just before, not with the last
    // frame.
    if (isUnchanged_ && !keepsPicture_) DrawsSameFrame(draw);
    isUnchanged_ = same;
}

// The call's own values come before the material's, and these before the global ones. Returns null
// if none of them has the name.
const Material::Value* GlDevice::ValueOf(const std::string& name, const DrawCall& call) const {
    const Material::Value* value = call.values ? call.values->Find(name) : nullptr;
    if (!value) value = call.material->Find(name);
    return value ? value : Material::Globals().Find(name);
}

// Sets all values, since the program still has those of the previous material.
void GlDevice::SetOwnValues(const Program& program, const DrawCall& call) {
    // Units 0 and 1 hold the call's texture and its alpha texture.
    int unit = 2;
    for (const Program::Value& uniform : program.uniforms) {
        const Material::Value* const value = ValueOf(uniform.name, call);
        if (uniform.type == GL_SAMPLER_2D) {
            const auto* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
            // A sampler without a texture gets a white one, as the unit may still hold a texture
            // from an earlier call.
            Bind(texture && *texture ? *texture : Texture::White(), unit);
            glUniform1i(uniform.location, unit++);
            continue;
        }
        Vector4 v;
        if (const auto* f = value ? std::get_if<float>(value) : nullptr) v.x = *f;
        if (const auto* c = value ? std::get_if<Color>(value) : nullptr) v = {c->r, c->g, c->b, c->a};
        // A Vector4 given for a float uniform passes on its x only. A matrix is recognized by the
        // type of the value, the rest by the type of the uniform.
        if (const auto* four = value ? std::get_if<Vector4>(value) : nullptr) v = *four;
        if (const auto* m = value ? std::get_if<Matrix4>(value) : nullptr)
            glUniformMatrix4fv(uniform.location, 1, false, m->m.data());
        else if (uniform.type == GL_FLOAT)
            glUniform1f(uniform.location, v.x);
        else if (uniform.type == GL_FLOAT_VEC4)
            glUniform4f(uniform.location, v.x, v.y, v.z, v.w);
    }
}

// Leaves the texture bound to the unit and uploads what has changed. Filter and wrapping are
// compared separately from the pixels, so switching them doesn't cause an upload.
unsigned GlDevice::Bind(const Ref<Texture>& texture, int unit) {
    Cache::Picture& picture = Cache::Entry(cache_->textures, texture);
    glActiveTexture(GLenum(GL_TEXTURE0 + unit));
    if (!picture.id) glGenTextures(1, &picture.id);
    glBindTexture(GL_TEXTURE_2D, picture.id);
    const bool isRgba = texture->PixelFormat() == Texture::Format::Rgba;
    const GLenum format = isRgba ? GL_RGBA : GL_RED;
    const GLsizei w = texture->Width(), h = texture->Height();
    if (picture.changeCount == 0 || picture.smooth != texture->smooth ||
        picture.repeats != texture->repeats) {
        picture.smooth = texture->smooth;
        picture.repeats = texture->repeats;
        const GLint filter = texture->smooth ? GL_LINEAR : GL_NEAREST,
                    wrap = texture->repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    }
    if (picture.changeCount == texture->ChangeCount()) return picture.id;
    // Without pixels, as for a target that is only drawn to, GL just reserves the memory.
    const std::uint8_t* pixels = texture->Pixels().empty() ? nullptr : texture->Pixels().data();
    auto [from, to] = texture->TakeChangedRows();
    if (picture.changeCount == 0) {
        // The first upload takes the whole picture, whichever rows have changed; later ones send
        // only the changed rows.
        glTexImage2D(GL_TEXTURE_2D, 0, isRgba ? GL_RGBA8 : GL_R8, w, h, 0, format, GL_UNSIGNED_BYTE, pixels);
        if (!isRgba) {   // white, with this one byte as its transparency
            // A sample reads as (1, 1, 1, byte). SplitTexel() takes the smaller of red and alpha,
            // so it gets the byte here and the brightness from an opaque gray picture.
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_ONE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_G, GL_ONE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_ONE);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
        }
    } else if (pixels && from < to) {
        // Skips the unchanged rows: from row 10 of an RGBA texture 256 wide, that is 10 * 256 * 4
        // = 10240 bytes. `to` is the row after the last changed one.
        pixels += std::size_t(from) * std::size_t(w) * (isRgba ? 4 : 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, from, w, to - from, format, GL_UNSIGNED_BYTE, pixels);
    }
    picture.changeCount = texture->ChangeCount();
    return picture.id;
}

// Returns the framebuffer to draw into, creating it on first use. With several samples there are
// two: drawing goes to the multisampled one, and End() copies the result into the one around the
// texture. Creating them changes the bound framebuffer, so callers bind what they need afterwards.
unsigned GlDevice::FramebufferOf(const Ref<RenderTarget>& target) {
    // Must come first: it creates the texture and its memory, which the framebuffer needs as its
    // attachment.
    const GLuint texture = Bind(target, 0);
    Cache::Picture& p = Cache::Entry(cache_->textures, target);
    if (p.frame) return p.multisampleFrame ? p.multisampleFrame : p.frame;
    GLint most = 1;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // The device may support fewer samples than the target asks for.
    const GLsizei w = target->Width(), h = target->Height(), samples = std::min(target->Samples(), most);
    glGenFramebuffers(1, &p.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, p.frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (samples > 1) {
        glGenFramebuffers(1, &p.multisampleFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, p.multisampleFrame);
        glGenRenderbuffers(1, &p.multisampleColor);
        glBindRenderbuffer(GL_RENDERBUFFER, p.multisampleColor);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, w, h);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, p.multisampleColor);
    }
    glGenRenderbuffers(1, &p.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, p.depth);
    // Depth needs as many samples as color, or the framebuffer would be incomplete; 0 stands for
    // ordinary storage. It is attached to the framebuffer bound last, which is the multisampled
    // one if there is one.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH24_STENCIL8, w, h);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, p.depth);
    return p.multisampleFrame ? p.multisampleFrame : p.frame;
}

void GlDevice::Begin(const Ref<RenderTarget>& target, const std::optional<Color>& clearColor,
                     bool clearDepth) {
    if (!inFrame_) isUnchanged_ = false;   // the frame may show this texture
    // The flag is hashed besides the color, since no clearing and clearing to transparent black
    // would otherwise look the same. This comes before the return because a comparing run needs
    // it, too.
    AddToHash(target.get(), clearColor.value_or(Color{0, 0, 0, 0}), clearColor.has_value(), clearDepth);
    if (onlyCompares_) return;
    target_ = target ? target : memory_;
    glBindFramebuffer(GL_FRAMEBUFFER, target_ ? FramebufferOf(target_) : 0);
    if (!target_)
        glViewport(0, 0, GLsizei(size_.x), GLsizei(size_.y));
    else
        glViewport(0, 0, target_->Width(), target_->Height());
    // Clearing respects these masks, and the last material may have switched some of them off.
    glColorMask(true, true, true, true);
    glDepthMask(true);
    glStencilMask(255);
    if (clearColor) glClearColor(clearColor->r, clearColor->g, clearColor->b, clearColor->a);
    glClear((clearColor ? GL_COLOR_BUFFER_BIT : 0) |
            (clearDepth ? GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT : 0));
}

void GlDevice::Draw(const DrawCall& call) {
    if (!call.count) return;
    // A pass replaces the material's shader and its blending, depth and stencil states. Keywords
    // and values still come from the call's own material.
    const Material& material = call.pass ? *call.pass : *call.material;
    const Program& program = ProgramOf(material.ShaderName(), call.material->Keywords());
    AddCallToHash(call, material, program);
    if (onlyCompares_) return;
    glUseProgram(program.id);
    SetViewValues(program, call);
    // A material that writes to the stencil must drop transparent pixels, or they would mark the
    // stencil like visible ones.
    glUniform1i(program.cutOut, material.stencil.pass != StencilOp::Keep);
    SetOwnValues(program, call);
    SetBlending(material);
    BindMesh(call.mesh);
    // GL wants the start in bytes, and an index has 4: part of a mesh beginning at index 6 starts
    // at byte 24.
    glDrawElements(GL_TRIANGLES, GLsizei(call.count), GL_UNSIGNED_INT,
                   reinterpret_cast<void*>(std::size_t(call.first) * 4));
}

// Sets what all shaders know: pictures, places, colors, haze and lights.
void GlDevice::SetViewValues(const Program& program, const DrawCall& call) {
    Bind(call.texture ? call.texture : Texture::White(), 0);
    // White has an alpha of 1, so a call without an alpha texture stays opaque in SplitTexel().
    Bind(call.alpha ? call.alpha : Texture::White(), 1);
    glUniform1i(program.texture, 0);
    glUniform1i(program.alpha, 1);
    glUniformMatrix4fv(program.toScreen, 1, false, view_.toScreen.m.data());
    glUniformMatrix4fv(program.toWorld, 1, false, call.toWorld.m.data());
    glUniformMatrix4fv(program.toClip, 1, false, call.toClip.m.data());
    glUniform1i(program.clipped, call.clipped);
    // The shader compares with two corners instead of a size: a rectangle at (10, 20) of 100 x 50
    // becomes (10, 20, 110, 70).
    glUniform4f(program.clip, call.clip.x, call.clip.y, call.clip.Right(), call.clip.Top());
    const auto color = [](GLint location, const Color& c) { glUniform4f(location, c.r, c.g, c.b, c.a); };
    color(program.tint, call.tint);
    color(program.ambient, view_.ambient);
    // An end that isn't beyond the begin switches haze off, which also avoids dividing by 0.
    // Otherwise w is the inverse of the distance: 1 / (300 - 100) = 0.005 for haze from 100 to
    // 300. The begin itself travels in u_eye.w.
    const bool hazy = view_.haze.a > 0 && view_.hazeEnd > view_.hazeBegin;
    glUniform4f(program.haze, view_.haze.r, view_.haze.g, view_.haze.b,
                hazy ? 1 / (view_.hazeEnd - view_.hazeBegin) : 0);
    glUniform4f(program.eye, view_.eye.x, view_.eye.y, view_.eye.z, view_.hazeBegin);
    // This program doesn't use lights, so collecting them would be wasted.
    if (program.lightColors < 0) return;
    // As large as the arrays in the shader: no more than 4 lights may reach one layer.
    std::array<Vector4, 4> colors, directions, positions;
    int count = 0;
    for (const Beam& beam : view_.lights) {
        // Each bit stands for a layer: a mask of 32 lights layer 5 only, since 32 >> 5 is 1.
        if (!(beam.layers >> call.layer & 1)) continue;
        colors[count] = {beam.color.r, beam.color.g, beam.color.b, 1};
        directions[count] = {beam.direction.x, beam.direction.y, beam.direction.z, 0};
        // The shader tells the kinds apart by the range in w: above 0 the light shines from its
        // position and fades, otherwise it follows its direction everywhere.
        positions[count] = {beam.position.x, beam.position.y, beam.position.z, beam.range};
        ++count;
    }
    glUniform1i(program.lightCount, count);
    glUniform4fv(program.lightColors, count, &colors[0].x);
    glUniform4fv(program.lightDirections, count, &directions[0].x);
    glUniform4fv(program.lightPositions, count, &positions[0].x);
}

// Sets how the pixels meet those that are there already.
void GlDevice::SetBlending(const Material& m) {
    const auto enable = [](GLenum capability, bool on) {
        if (on)
            glEnable(capability);
        else
            glDisable(capability);
    };
    enable(GL_BLEND, m.blend != Blend::None);
    // Color is weighted by its alpha, but alpha itself is added in full. Half transparent on half
    // transparent thus gives 0.5 + 0.5 * 0.5 = 0.75; weighting it as well would give 0.5 and make
    // a target too transparent.
    glBlendFuncSeparate(GL_SRC_ALPHA, m.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE,
                        m.blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    enable(GL_CULL_FACE, m.cull != Cull::None);
    if (m.cull != Cull::None) glCullFace(m.cull == Cull::Back ? GL_BACK : GL_FRONT);
    enable(GL_DEPTH_TEST, m.depthTest);
    glDepthMask(m.depthWrite);
    const StencilState& s = m.stencil;
    // GL changes the stencil only while the test is on, so a material that always passes but
    // writes still needs it.
    enable(GL_STENCIL_TEST, s.compare != Compare::Always || s.pass != StencilOp::Keep);
    glStencilFunc(compares[int(s.compare)], s.reference, s.readMask);
    // The stencil changes only where a pixel passes both the stencil and the depth test.
    glStencilOp(GL_KEEP, GL_KEEP, stencilOps[int(s.pass)]);
    glStencilMask(s.writeMask);
    // Red is the highest of four bits and alpha the lowest: 15 writes everything, 14 leaves alpha
    // as it is, and 0 writes only depth and stencil.
    glColorMask(s.colorMask >> 3 & 1, s.colorMask >> 2 & 1, s.colorMask >> 1 & 1, s.colorMask & 1);
}

void GlDevice::BindMesh(const Ref<Mesh>& mesh) {
    Cache::Buffers& buffers = Cache::Entry(cache_->meshes, mesh);
    // The vertex array remembers the attributes and the index buffer, so this setup is needed just
    // once for each mesh.
    if (!buffers.array) {
        glGenVertexArrays(1, &buffers.array);
        glGenBuffers(1, &buffers.vertices);
        glGenBuffers(1, &buffers.indices);
        glBindVertexArray(buffers.array);
        glBindBuffer(GL_ARRAY_BUFFER, buffers.vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.indices);
        const auto attribute = [](GLuint index, GLint parts, GLenum type, std::size_t offset) {
            glEnableVertexAttribArray(index);
            // Color bytes are scaled, so 255 arrives in the shader as 1. The other attributes are
            // passed on unchanged.
            glVertexAttribPointer(index, parts, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                                  reinterpret_cast<void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        attribute(2, 2, GL_FLOAT, offsetof(Vertex, uv0));
        attribute(3, 2, GL_FLOAT, offsetof(Vertex, uv1));
        attribute(4, 3, GL_FLOAT, offsetof(Vertex, normal));
    }
    // Must precede the upload: binding an index buffer changes the vertex array that is bound at
    // that moment.
    glBindVertexArray(buffers.array);
    if (buffers.changeCount == mesh->ChangeCount()) return;
    buffers.changeCount = mesh->ChangeCount();
    const auto fill = [](GLenum target, GLuint buffer, const auto& v) {
        glBindBuffer(target, buffer);
        glBufferData(target, GLsizeiptr(v.size() * sizeof v[0]), v.data(), GL_DYNAMIC_DRAW);
    };
    fill(GL_ARRAY_BUFFER, buffers.vertices, mesh->vertices);
    fill(GL_ELEMENT_ARRAY_BUFFER, buffers.indices, mesh->indices);
}

void GlDevice::End() {
    if (onlyCompares_) return;
    if (target_) {
        const Cache::Picture& p = Cache::Entry(cache_->textures, target_);
        // Shaders can't sample the multisampled buffer, so its color is merged into the texture
        // here. Until then, the texture has the old picture.
        if (p.multisampleFrame) {
            const GLint w = target_->Width(), h = target_->Height();
            glBindFramebuffer(GL_READ_FRAMEBUFFER, p.multisampleFrame);
            glBindFramebuffer(GL_DRAW_FRAMEBUFFER, p.frame);
            glBlitFramebuffer(0, 0, w, h, 0, 0, w, h, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        }
    }
    // Counts only drawings to the window or to what replaces it. At every 64th, the GL objects of
    // meshes and textures that no longer exist are freed.
    if (target_ == memory_ && ++cache_->frames % 64 == 0) {
        Cache::Sweep(cache_->meshes, false);
        Cache::Sweep(cache_->textures, false);
    }
    target_ = nullptr;
}

Image GlDevice::Read(const Ref<RenderTarget>& target) {
    // The last frame was only compared, so it has to be drawn now to have something to read.
    if (!target && !memory_ && keepsPicture_) draw_();   // a window's content can't be read back
    const Ref<RenderTarget> source = target ? target : memory_;
    Image image{int(size_.x), int(size_.y), {}};
    GLuint frame = 0;
    if (source) {
        image.width = source->Width();
        image.height = source->Height();
        // Makes sure that the framebuffers exist. Reading uses the one around the texture, since
        // glReadPixels can't read several samples.
        FramebufferOf(source);
        frame = Cache::Entry(cache_->textures, source).frame;
    }
    image.rgba.resize(std::size_t(image.width) * image.height * 4);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    // GL delivers the rows from bottom to top.
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.rgba.data());
    return image;
}

// Creates a GL ES 3 context without window or surface and makes it current on this thread. Each
// failing step throws with its reason. As there is no surface to draw on, a device needs
// Screen::Memory or targets of its own.
OffscreenContext::OffscreenContext() {
    const auto check = [](bool done, const char* what) {
        if (!done) throw std::runtime_error(std::string("can't render without a display: ") + what);
    };
    // An extension function has to be looked up by name while the program runs.
    const auto platformDisplay =
        reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
    check(platformDisplay, "no platform displays");
    // The driver stays loaded until the process ends, as it doesn't clean up when it is unloaded.
    static void* const display = platformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    display_ = display;
    check(eglInitialize(display_, nullptr, nullptr), "no driver");
    eglBindAPI(EGL_OPENGL_ES_API);
    // Unless told otherwise, EGL looks for configurations that support windows, which a platform
    // without surfaces needn't have.
    const EGLint attributes[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT,
                                 EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint found = 0;
    // The call also succeeds if nothing matches, so the number found has to be checked, too.
    check(eglChooseConfig(display_, attributes, &config, 1, &found) && found, "no configuration");
    context_ = eglCreateContext(display_, config, EGL_NO_CONTEXT, version);
    check(context_ && eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, context_), "no context");
}

OffscreenContext::~OffscreenContext() {
    // A context that is still current would be destroyed only after it is released.
    eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display_, context_);
}
