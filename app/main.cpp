/*
 * Starts the client, runs its frames until the player quits or the wanted number is reached, and
 * shuts it down in order. The options are parsed first, some of them straight into settings of
 * other modules, and then Run sets up folders, graphics, texts and modules, in that order, before
 * it asks for the game. A frame reads the window's events, passes on the size and the time gone
 * by, and its picture is shown at the start of the next round. The exit code is 1 if the game
 * can't start or the wanted picture can't be saved.
 */
#include "app/modules.h"
#include "base/descriptor.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/program.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "core/start/game_loader.h"
#include "engine/render/gl_device.h"
#include "engine/render/renderer.h"
#include "engine/render/window.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"
#include "native/voice/room_voices.h"
#include "net/recovery/server_info_manager.h"
#include "net/transport/transporter_tcp.h"
#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <thread>

namespace {
constexpr const char* usage = R"(client [OPTION ...]
  --window WIDTHxHEIGHT   size of the window (by default 1280x720, or what fits the screen)
  --headless              runs without a window or a display
  --frames N              quits after N frames
  --picture FILE          saves the last frame as a PNG; with --headless it needs a graphics driver
  --server ADDRESS        the game's server (default: those in assets/XML/ServerConfig.xml)
  --fingerprint DIGITS    of that server's certificate: accepts no other, and encrypts the login and the lobby
  --developer             enables the console, and records each run: see docs/working.md
)";

struct Options {
    std::string window, picture;
    bool headless = false;
    int frames = 0;   // 0: until the player quits
};

// "800x600" has its x at 3 and gives 800 and 600. For "800" the position is clamped to the length,
// so the height is an empty text and the message below is thrown, where substr would otherwise
// throw its own error for a start past the end.
Vector2 ParseSize(const std::string& text) {
    const auto x = std::min(text.find('x'), text.size());
    const auto width = ParseNumber<int>(text.substr(0, x)),
               height = ParseNumber<int>(text.substr(std::min(x + 1, text.size())));
    if (!width || !height || *width < 1 || *height < 1)
        throw std::invalid_argument("'" + text + "' isn't a size like 1280x720");
    return Vector2(float(*width), float(*height));
}

// Where the frames are drawn: to a window, to memory, or not at all.
struct Display {
    // Without --headless there is a window. With it, a context in memory is made only if a picture
    // is wanted; otherwise a device that needs no graphics driver takes the calls.
    explicit Display(const Options& options) {
        const bool isUsualSize = options.window.empty();
        const Vector2 size = isUsualSize ? Vector2(1280, 720) : ParseSize(options.window);
        if (!options.headless)
            window = std::make_unique<Window>("Arena of Five", size, isUsualSize);
        else if (!options.picture.empty())
            context = std::make_unique<OffscreenContext>();
        // The window may have got another size than asked for, so its own size counts.
        if (window || context)
            device = std::make_unique<GlDevice>(window ? window->Size() : size,
                                                window ? GlDevice::Screen::Window : GlDevice::Screen::Memory);
        else
            device = std::make_unique<RecordingDevice>(size);
    }

    std::unique_ptr<Window> window;
    std::unique_ptr<OffscreenContext> context;
    // Declared last and therefore destroyed first, while the window or context it draws with still
    // exists.
    std::unique_ptr<RenderDevice> device;
};

bool Save(const Image& picture, const std::string& file) {
    const std::vector<std::uint8_t> png = EncodePng(picture);
    return WriteFile(file, {reinterpret_cast<const char*>(png.data()), png.size()});
}

// The program's own files are beside it, or in the folder from which a developer starts it.
void FindAssets() {
    // For /opt/game/client this gives /opt/game/assets. Errors don't throw, and if there is no
    // such folder, the asset folder stays as it was.
    std::error_code error;
    const auto beside = std::filesystem::read_symlink("/proc/self/exe", error).replace_filename("assets");
    if (std::filesystem::is_directory(beside, error)) SetAssetFolder(beside.string());
}

// The desktop's language, if there are texts in it.
std::string Language() {
    // The usual order of precedence. The first that is set and not empty decides: "de_DE.UTF-8"
    // gives "de", and if there are no such texts, English is taken without trying the next.
    for (const char* const name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* const locale = std::getenv(name); locale && *locale) {
            const std::string language = std::string(locale).substr(0, 2);
            return std::filesystem::is_directory(AssetFolder() + "/texts/" + language) ? language : "en";
        }
    return "en";
}

// Mesa, the graphics driver, keeps compiled shaders in a file that it maps to memory. On a full disk, writing
// there would crash the client. Only trying shows whether there is room, as users may have quotas.
void KeepShadersOffFullDisk(const std::string& cacheFolder) {
    constexpr std::uintmax_t neededBytes = 20'000'000;
    std::error_code error;
    std::filesystem::create_directories(cacheFolder, error);
    const std::string trial = cacheFolder + "/trial";
    // Reserving really takes the blocks, unlike just setting a length, so a quota shows up too. If
    // the file can't be opened, reserving fails as well and the cache is switched off.
    const Descriptor file(open(trial.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600));
    // Disks that can't reserve room, such as some in the network, only say how much is left.
    const bool hasRoom =
        fallocate(file.Get(), 0, 0, neededBytes) == 0 ||
        (errno == EOPNOTSUPP && std::filesystem::space(cacheFolder, error).available >= neededBytes);
    if (!hasRoom) setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
    // The name goes at once, and the room is free again when the descriptor is closed at the end
    // of the function.
    std::filesystem::remove(trial, error);
}

// The system keeps in memory what has been read once, so that later no frame waits for a slow disk.
void ReadAhead(const std::stop_token& stop) {
    std::error_code error;
    std::filesystem::recursive_directory_iterator file(AssetFolder(), error);
    for (; !error && file != std::filesystem::end(file) && !stop.stop_requested(); file.increment(error))
        ReadFile(file->path().string());
}

int Run(const Options& options) {
    // Has to come first, as the folders, the texts and the reading ahead all use the asset folder.
    FindAssets();
    ClientFolders folders = ClientFolders::ForDesktop();
    folders.package = AssetFolder();
    FileManager::SetFolders(folders);
    // Has to happen before the display is made, because the driver reads the environment variable
    // when it starts.
    KeepShadersOffFullDisk(folders.temporaryCache);
    Engine engine;
    Display display(options);
    const Ref<Renderer> renderer = make<Renderer>(*display.device);
    PrefsDataManager::Open(folders.persistentData + "/settings");
    LoadTexts(Language());
    RegisterModules();
    if (options.headless)
        WwiseController::Instance().InitWwise(false);
    else
        VoiceEngine::Create = [] { return std::make_unique<RoomVoices>(); };
    const GameApp* const app = GameLoader::GameAPP();
    if (!app || !app->Ready()) {
        EngineLog("Can't start the client");
        return 1;
    }
    // Leaving Run asks the thread to stop and waits for it, so quitting takes at most as long as
    // the file being read.
    const std::jthread reading(ReadAhead);

    // A missing or unreadable emblem only means that the window gets no icon.
    if (const auto emblem = IFS_LoadFileContent("ui/emblem.png"); emblem && display.window)
        if (const auto picture =
                DecodeImage({reinterpret_cast<const std::uint8_t*>(emblem->data()), emblem->size()}))
            display.window->SetIcon(*picture);

    using Clock = std::chrono::steady_clock;
    Clock::time_point last = Clock::now();
    // With --frames 3 the frames 0, 1 and 2 run; with 0 there is no limit.
    for (int frame = 0; (frame < options.frames || !options.frames) && !engine.Quitting(); ++frame) {
        if (display.window) {
            // Whenever there is a window, Display has made a GlDevice, so the cast is valid.
            auto& device = static_cast<GlDevice&>(*display.device);
            // Shows what the previous round drew, so there is nothing to show in the first. Frames
            // that drew nothing new are left out.
            if (frame > 0 && device.HasNewPicture()) display.window->Show();
            display.window->ReadEvents();
            if (display.window->Closed()) {
                GameLogging::Info("Closing the client: its window was closed or the system asked it to quit");
                break;
            }
            if (display.window->TakeUncovered()) device.ForceRedraw();
            device.SetScreenSize(display.window->Size());
            display.window->HoldPointer(UserInfoManager::Instance().IsInBattleWithoutLoading());
        }
        // Each frame gets the seconds since the last one began, such as 0.016. This clock never
        // runs backwards, even if the system's time is changed.
        const Clock::time_point now = Clock::now();
        engine.Frame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    }
    // The picture has to be read before the engine quits. Without --picture this counts as saved.
    const bool saved = options.picture.empty() || Save(display.device->Read(nullptr), options.picture);
    engine.Quit();
    // The engine and the display are locals of this function, so they still exist while the
    // singletons are destroyed.
    ResetSingletons();
    return saved ? 0 : 1;
}
}   // namespace

// The table refers to the variables themselves, so they are filled in before Run is called and
// reads them.
int main(int count, char** arguments) {
    Options options;
    return RunProgram(count, arguments, usage,
                      {{"--window", options.window},
                       {"--headless", options.headless},
                       {"--frames", options.frames, 1},
                       {"--picture", options.picture},
                       {"--server", ServerInfoManager::Address},
                       {"--fingerprint", TransporterTCP::tls.fingerprint},
                       {"--developer", DefineConfigMgr::Developer}},
                      [&] { return Run(options); });
}
