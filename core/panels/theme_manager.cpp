/*
 * Builds the themes named in a list, picks the first that is valid now, and passes it to the
 * screens, the battle maps and the sound. OnLoad creates the themes through CreateTheme, and
 * SetTheme makes one current. themes_ owns them while curTheme_ just points to one, so the pointer
 * must be cleared whenever the list is.
 */
#include "core/panels/theme_manager.h"
#include "base/fields_json.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/ui_info.h"

using Pair = ThemeDataObj::KVStringSerializable;
FIELDS(Pair, FIELD(key), FIELD(value))
FIELDS(ThemeDataObj, FIELD(name), FIELD(desc), FIELD(timeLimitBegin), FIELD(timeLimitEnd), FIELD(audioState),
       FIELD(audioBanks), FIELD(uiBasePath), FIELD(uiThemPath), FIELD(uiManifest), FIELD(mapManifest))

namespace {
struct ThemeConfig {
    std::vector<std::string> themes;
    HAS_FIELDS;
};
FIELDS(ThemeConfig, FIELD(themes))

// Dates can be written with - or /, times with : or a point. A missing time is midnight.
DateTime ParseTime(const std::string& text) {
    std::vector<int> parts;
    for (const std::string& part : SplitNonEmpty(text, " -/:."))
        parts.push_back(ParseNumber<int>(part).value_or(0));
    // Fills up a short date and cuts off what is too long: "2027/2/5" gives 2027, 2, 5 and three
    // zeros. Parts that aren't numbers have become 0 above.
    parts.resize(6);
    return {parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]};
}

std::string Replaced(std::string text, const std::string& what, const std::string& replacement) {
    // An empty search text would match everywhere, so it changes nothing. The search goes on
    // behind the replacement, so a replacement that contains the search text isn't replaced again.
    for (std::size_t at = 0; !what.empty() && (at = text.find(what, at)) != text.npos;
         at += replacement.size())
        text.replace(at, what.size(), replacement);
    return text;
}
}   // namespace

void ThemeManager::OnLoad() {
    constexpr const char* path = "XML/ThemeConfig.txt";
    const MaybeText list = ResourcesMgr::Instance().GetStreamReaderFromExternal(path);
    if (!list) return GameLogging::Error("The theme list is missing: {0}", path);
    ThemeConfig config;
    ReadJson(config, *list, path);
    // A theme that can't be loaded is logged and left out; the others are still created.
    for (const std::string& name : config.themes) CreateTheme(name);
    // The order in the list decides when several themes are valid. If none is, the empty name
    // below means no theme.
    const auto chosen =
        std::ranges::find_if(themes_, [](const auto& theme) { return theme->ValidAt(DateTime::Now()); });
    SetTheme(chosen == themes_.end() ? "" : (*chosen)->Name);
}

void ThemeManager::OnUnload() {
    curTheme_ = nullptr;
    themes_.clear();
}

const GameTheme* ThemeManager::CreateTheme(const std::string& name) {
    const std::string path = Format("Assets/EditorResources/configs/Themes/{0}.asset", name);
    const auto data = ResourcesMgr::Instance().GetRes<ThemeDataObj>(path);
    if (!data) {
        GameLogging::Error("The theme is missing: {0}", path);
        return nullptr;
    }
    auto theme = std::make_unique<GameTheme>();
    theme->Name = data->name;
    // With just one of the two dates, the theme counts as having no limit.
    theme->IsHasTimeLimit = !data->timeLimitBegin.empty() && !data->timeLimitEnd.empty();
    if (theme->IsHasTimeLimit) {
        theme->LimitBegin = ParseTime(data->timeLimitBegin);
        theme->LimitEnd = ParseTime(data->timeLimitEnd);
    }
    theme->Audio = {.State = data->audioState, .BankList = data->audioBanks};
    // The key is the normal path and the value the theme's: with the folders "ui/" and "spring/",
    // "spring/shop" is stored under "ui/shop", which is what GetPanelPath looks up.
    for (const std::string& screen : data->uiManifest)
        theme->UI.Manifest[Replaced(screen, data->uiThemPath, data->uiBasePath)] = screen;
    for (const Pair& map : data->mapManifest) theme->Map.Manifest[map.key] = map.value;
    // The themes are held by pointer, so the returned address stays valid when the vector grows.
    return themes_.emplace_back(std::move(theme)).get();
}

void ThemeManager::SetTheme(const std::string& name) {
    const auto found = std::ranges::find(themes_, name, &GameTheme::Name);
    // A theme that wasn't in the list is loaded on demand. If that fails, the result is null, the
    // same as no theme.
    curTheme_ = name.empty() ? nullptr : found != themes_.end() ? found->get() : CreateTheme(name);
    UIManifestMgr::Instance().ApplyTheme(curTheme_);
    Ports::MapDataMgr::ApplyTheme(curTheme_);
    WwiseController::Instance().ApplyTheme(curTheme_ ? &curTheme_->Audio : nullptr);
}
