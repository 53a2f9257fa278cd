#include "platform/update/advert_sprite_mgr.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"

namespace {
constexpr const char* config = "Assets/EditorResources/configs/Common/AdvertImage.asset";

struct AdvertImages {
    struct Paths {
        std::vector<std::string> values;
        HAS_FIELDS;
    } staticData;
    HAS_FIELDS;
};
FIELDS(AdvertImages::Paths, FIELD(values))
FIELDS(AdvertImages, FIELD(staticData))
}   // namespace

void AdvertSpriteMgr::OnLoad() {
    ResourcesMgr& resources = ResourcesMgr::Instance();
    const auto images = resources.GetRes<AdvertImages>(config);
    if (!images) return GameLogging::Error("The title screen's picture list is missing");
    resources.IsImmediateUnloadAB = true;
    for (const std::string& path : images->staticData.values) {
        if (const auto sprite = resources.GetRes<Sprite>(path)) {
            sprites_.push_back(sprite);
            resources.Unload(sprite);
        } else
            GameLogging::Error("Title screen picture {0} is missing", path);
    }
    resources.IsImmediateUnloadAB = false;
}

void AdvertSpriteMgr::OnUnload() {
    for (const Ref<Sprite>& sprite : std::exchange(sprites_, {})) ResourcesMgr::Instance().RecycleRes(sprite);
}

void AdvertSpriteMgr::Reload() {
    OnUnload();
    OnLoad();
}
