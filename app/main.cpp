#include "app/modules.h"
#include "base/log.h"
#include "base/numbers.h"
#include "core/app/game_app.h"
#include "core/assets/prefs_data_manager.h"
#include "core/sound/wwise_controller.h"
#include "engine/files.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include "engine/render/window.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"
#include <chrono>
#include <cstdio>

namespace {
constexpr const char* usage = R"(client [OPTION ...]
  --window WIDTHxHEIGHT   the size of the picture (1280x720)
  --headless              runs without a window or a display
  --frames N              quits after N frames
  --picture FILE          saves the last frame as a PNG; with --headless it needs a graphics driver
)";

struct Options {
    Vector2 size{1280, 720};
    bool headless = false, help = false;
    std::optional<int> frames;
    std::string picture;
};

// Throws what is wrong with them.
Options Read(std::span<char* const> arguments) {
    Options options;
    const auto positive = [](std::string_view text) {
        const auto number = parseNumber<int>(text);
        if (!number || *number < 1)
            throw std::invalid_argument("'" + std::string(text) + "' is no number above 0");
        return *number;
    };
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view option = arguments[i];
        const auto value = [&]() -> std::string_view {
            if (++i == arguments.size()) throw std::invalid_argument(std::string(option) + " needs a value");
            return arguments[i];
        };
        if (option == "--headless")
            options.headless = true;
        else if (option == "--frames")
            options.frames = positive(value());
        else if (option == "--picture")
            options.picture = value();
        else if (option == "--window") {
            const std::string_view size = value();
            const std::size_t x = std::min(size.find('x'), size.size());
            options.size = Vector2(float(positive(size.substr(0, x))),
                                   float(positive(size.substr(std::min(x + 1, size.size())))));
        } else if (option == "--help")
            options.help = true;
        else
            throw std::invalid_argument("unknown option " + std::string(option));
    }
    return options;
}

// What the frames are drawn on: a window, memory, or nothing at all.
struct Display {
    explicit Display(const Options& options) {
        if (!options.headless)
            window = std::make_unique<Window>("Client", options.size);
        else if (!options.picture.empty())
            context = std::make_unique<OffscreenContext>();
        if (window || context)
            device = std::make_unique<GlDevice>(window ? window->Size() : options.size,
                                                window ? GlDevice::Screen::Window : GlDevice::Screen::Memory);
        else
            device = std::make_unique<RecordingDevice>(options.size);
    }
    std::unique_ptr<Window> window;
    std::unique_ptr<OffscreenContext> context;
    std::unique_ptr<RenderDevice> device;
};

bool Save(const Image& picture, const std::string& file) {
    const std::vector<std::uint8_t> png = EncodePng(picture);
    return WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
}

int Run(const Options& options) {
    Engine engine;
    Display display(options);
    const Ref<Renderer> renderer = make<Renderer>(*display.device);
    const ClientFolders folders = ClientFolders::OfDesktop();
    FileManager::SetFolders(folders);
    PrefsDataManager::Open(folders.persistentData + "/settings");
    LoadTexts("en");
    RegisterModules();
    if (options.headless) WwiseController::Instance().InitWwise(false);
    SceneObject::Create("GameApp").Add<GameApp>();
    if (!GameApp::Instance().Ready()) {
        EngineLog("The client couldn't start");
        return 1;
    }

    using Clock = std::chrono::steady_clock;
    Clock::time_point last = Clock::now();
    for (int frame = 0; frame != options.frames && !engine.Quitting(); ++frame) {
        if (display.window) {
            if (frame > 0) display.window->Show();
            display.window->ReadEvents();
            if (display.window->Closed()) break;
        }
        const Clock::time_point now = Clock::now();
        engine.Frame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    }
    const bool saved = options.picture.empty() || Save(display.device->Read(nullptr), options.picture);
    engine.Quit();
    ResetSingletons();
    return saved ? 0 : 1;
}
}   // namespace

int main(int count, char** arguments) {
    try {
        const Options options = Read({arguments + 1, std::size_t(count - 1)});
        if (options.help) return std::fputs(usage, stdout) < 0;
        return Run(options);
    } catch (const std::invalid_argument& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), usage);
        return 2;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
