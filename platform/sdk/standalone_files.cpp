#include "platform/sdk/standalone_files.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/timer.h"
#include "core/panels/windows/window.h"
#include "engine/render/jpeg.h"
#include "platform/sdk/any_sdk_mono.h"
#include <algorithm>
#include <gio/gio.h>

// ---- The dialog, which the desktop's portal shows

namespace {
constexpr const char* portal = "org.freedesktop.portal.Desktop";

// An open dialog. Messages from the desktop are checked several times a second.
struct OpenDialog : Object {
    int number = 0;
    FileDialog::Chosen chosen;
    GDBusConnection* bus = nullptr;
    guint answer = 0;
    Ref<ITimer> timer;

    void Look() {
        while (g_main_context_iteration(nullptr, FALSE)) {
        }
    }

    void Forget();   // what the player chooses there has no effect any more
    void End(const std::vector<std::string>& paths);
};

Ref<OpenDialog> dialog;

void OpenDialog::Forget() {
    const Ref<OpenDialog> alive = std::exchange(dialog, {});
    if (timer) TimerManager::Instance().RemoveTimer(timer);
    if (answer) g_dbus_connection_signal_unsubscribe(bus, answer);
    if (bus) g_object_unref(bus);
}

void OpenDialog::End(const std::vector<std::string>& paths) {
    const Ref<OpenDialog> alive = dialog;
    Forget();
    chosen(paths);
}

void OnAnswer(GDBusConnection*, const char*, const char*, const char*, const char*, GVariant* parameters,
              void*) {
    std::vector<std::string> paths;
    guint32 code = 0;
    GVariant* results = nullptr;
    g_variant_get(parameters, "(u@a{sv})", &code, &results);
    if (const char** uris = nullptr; code == 0 && g_variant_lookup(results, "uris", "^a&s", &uris)) {
        for (const char** uri = uris; *uri; ++uri)
            if (char* const path = g_filename_from_uri(*uri, nullptr, nullptr)) {
                paths.emplace_back(path);
                g_free(path);
            }
        g_free(uris);
    }
    g_variant_unref(results);
    if (dialog) dialog->End(paths);
}

GVariant* Options(const std::string& token, const std::string& mime, bool several) {
    GVariantBuilder options;
    g_variant_builder_init(&options, G_VARIANT_TYPE_VARDICT);
    g_variant_builder_add(&options, "{sv}", "handle_token", g_variant_new_string(token.c_str()));
    g_variant_builder_add(&options, "{sv}", "multiple", g_variant_new_boolean(several));
    GVariantBuilder filters, kinds;
    g_variant_builder_init(&kinds, G_VARIANT_TYPE("a(us)"));
    g_variant_builder_add(&kinds, "(us)", 1u, mime.c_str());
    g_variant_builder_init(&filters, G_VARIANT_TYPE("a(sa(us))"));
    g_variant_builder_add(&filters, "(sa(us))", mime.c_str(), &kinds);
    g_variant_builder_add(&options, "{sv}", "filters", g_variant_builder_end(&filters));
    return g_variant_builder_end(&options);
}

void ReportNoDialog(GError* error) {
    GameLogging::Error("Can't open a file dialog: {0}", error->message);
    g_error_free(error);
    dialog->End({});
    GameUI::Window::Hint("File.NoDialog");   // replaces what the screen says about a missing file
}

void OnOpened(GObject* bus, GAsyncResult* result, void* number) {
    GError* error = nullptr;
    GVariant* const opened = g_dbus_connection_call_finish(G_DBUS_CONNECTION(bus), result, &error);
    if (opened) g_variant_unref(opened);
    if (error && dialog && dialog->number == GPOINTER_TO_INT(number))
        ReportNoDialog(error);
    else
        g_clear_error(&error);
}

void OpenPortal(const std::string& mime, bool several, const FileDialog::Chosen& chosen) {
    if (dialog) dialog->Forget();   // an answer would reach the screen that waits for the new dialog
    dialog = make<OpenDialog>();
    dialog->chosen = chosen;
    static int count = 0;
    dialog->number = ++count;
    GError* error = nullptr;
    dialog->bus = g_bus_get_sync(G_BUS_TYPE_SESSION, nullptr, &error);
    if (!dialog->bus) return ReportNoDialog(error);
    const std::string token = "client" + std::to_string(count);
    std::string sender = g_dbus_connection_get_unique_name(dialog->bus) + 1;
    std::ranges::replace(sender, '.', '_');
    const std::string request = "/org/freedesktop/portal/desktop/request/" + sender + "/" + token;
    dialog->answer = g_dbus_connection_signal_subscribe(
        dialog->bus, portal, "org.freedesktop.portal.Request", "Response", request.c_str(), nullptr,
        G_DBUS_SIGNAL_FLAGS_NO_MATCH_RULE, OnAnswer, nullptr, nullptr);
    constexpr int timeoutMs = 20'000;   // the portal may have to start first
    g_dbus_connection_call(dialog->bus, portal, "/org/freedesktop/portal/desktop",
                           "org.freedesktop.portal.FileChooser", "OpenFile",
                           g_variant_new("(ss@a{sv})", "", "", Options(token, mime, several)), nullptr,
                           G_DBUS_CALL_FLAGS_NONE, timeoutMs, nullptr, OnOpened, GINT_TO_POINTER(count));
    dialog->timer = TimerManager::Instance().AddTimer(100, bind<&OpenDialog::Look>(dialog.get()), true);
}

void Answer(const char* name, const std::string& json) { AnySDKMono::Instance().Call(name, json); }
}   // namespace
decltype(FileDialog::Open) FileDialog::Open = OpenPortal;

// ---- Photos

void StandalonePhotographSDK::OpenPhotoAlbum(int maxCount, const std::vector<Text>& selectedPath) {
    // The desktop's dialog can't preselect files, so the earlier selection is kept.
    FileDialog::Open("image/*", maxCount != 1, [=, this](const std::vector<std::string>& paths) {
        std::vector<std::string> all = selectedPath;
        for (const std::string& path : paths)
            if (GetImageSize(path).empty())
                GameUI::Window::Hint("File.NoPhoto");
            else if (!std::ranges::count(all, path) && int(all.size()) < maxCount)
                all.push_back(path);
        Answer("onOpenPhotoAlbum", R"({"code":0,"paths":)" + LooseJson::Write(all) + "}");
    });
}

void StandalonePhotographSDK::ForgetPhotoAlbum() {
    if (dialog) dialog->Forget();
}

void StandalonePhotographSDK::OpenTakePhoto() {
    Answer("onOpenTakePhoto", R"({"code":-1,"path":""})");
    GameUI::Window::Hint("File.NoCamera");
}

std::optional<Image> StandalonePhotographSDK::Load(const std::string& path) {
    if (measured_.first == path) {
        measured_.first.clear();
        return std::move(measured_.second);
    }
    const auto file = ReadFile(path);
    if (!file) return std::nullopt;
    return DecodeImage({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()});
}

std::string StandalonePhotographSDK::GetImageSize(const Text& path) {
    auto image = Load(path);
    if (!image) return "";
    measured_ = {path, std::move(*image)};
    return Format(R"({{"width":{0},"height":{1}}})", measured_.second.width, measured_.second.height);
}

Bytes StandalonePhotographSDK::GetThumbImageDatas(const Text& path, int width, int height) {
    const auto image = width > 0 && height > 0 ? Load(path) : std::nullopt;
    if (!image) return {};
    const float scale = std::min(float(image->width) / float(width), float(image->height) / float(height)),
                left = (float(image->width) - scale * float(width)) / 2,
                low = (float(image->height) - scale * float(height)) / 2;
    const auto from = [scale](float begin, int at, int size) {
        return std::clamp(int(begin + scale * float(at)), 0, size);
    };
    Bytes pixels;
    pixels.reserve(std::size_t(width) * std::size_t(height) * 4);
    for (int row = height - 1; row >= 0; --row)   // from the top down
        for (int column = 0; column < width; ++column) {
            const int x = std::min(from(left, column, image->width), image->width - 1),
                      y = std::min(from(low, row, image->height), image->height - 1),
                      right = std::max(x + 1, from(left, column + 1, image->width)),
                      high = std::max(y + 1, from(low, row + 1, image->height));
            int sums[4] = {};
            for (int v = y; v < high; ++v)
                for (int u = x; u < right; ++u)
                    for (int i = 0; i < 4; ++i) sums[i] += image->At(u, v)[i];
            for (const int sum : sums) pixels.push_back(std::uint8_t(sum / ((right - x) * (high - y))));
        }
    return pixels;
}

void StandaloneFileExploreSDK::OpenFileExplore(const Text&, FileType type) {
    // The client can only play WAV files.
    const char* const mime = type == FileType::Audio ? "audio/x-wav" : GetMimeType(type);
    FileDialog::Open(mime, false, [](const std::vector<std::string>& paths) {
        Answer("onOpenFileExplore", Format(R"({{"code":{0},"path":{1}}})", paths.empty() ? 1 : 0,
                                           LooseJson::Write(paths.empty() ? std::string() : paths[0])));
    });
}
