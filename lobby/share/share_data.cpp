/*
 * Passes records to LobbySharePanel by keeping them in the singleton and opening the panel with
 * just their kind, and finds the picture for an honor icon.
 */
#include "lobby/share/share_data.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"

void ShareManage::Open(ShareType type, const Ref<ShareBaseData>& data) {
    Instance().DicShareData = {{type, data}};
    Open(type);
}

void ShareManage::Open(ShareType type) {
    GameUI::UIHelper::ShowPanel("LobbySharePanel", {sharedKind = type});
}

Ref<Sprite> ShareManage::GetShareHonourIconSprite(ShareHonourIconType type) {
    constexpr const char* pictures[] = {"share10", "share13", "share12", "share11", "shareMvp"};
    // None, being -1, wraps to a huge index and gives null; UltraKill is 2 and gives "share12".
    const auto index = std::size_t(int(type));
    if (index >= std::size(pictures)) return nullptr;
    return ResourcesMgr::Instance().GetRes<Sprite>(
        Format("Assets/EditorResources/StaticImage/Share/{0}.png", pictures[index]));
}
