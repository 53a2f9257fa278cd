/*
 * Draws the skins that the delegate lists and passes a clicked one back to it by index. Each row
 * looks up its skin in the delegate's list and its pictures in the skin table, then decides on the
 * sign, the frame and the greying.
 */
#include "lobby/select/lobby_arena_select_skin_panel.h"
#include "core/ui/ui_tools.h"
#include "lobby/activities/all_hero_activity.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/prop_manager.h"
#include "lobby/select/events.h"

namespace GameUI {

void LobbyArenaSelectSkinPanel::OnShow() {
    Listen<&LobbyArenaSelectSkinPanel::OnSkins>(LobbyEvent::SELECT_SKIN_CHANGE);
    delegate_.Show(*this);   // raises the first OnSkins
}

void LobbyArenaSelectSkinPanel::SkinListItemBusiness::OnRefresh() {
    // The values are indexes into the sign's sprite set, so their order must match the sprites.
    enum Sign { OnTrial, Lent };
    const auto skin = Entry(panel.delegate_->lstSkin());
    if (!skin) return;
    const SkinItemData* const row = SkinItemDataMgr::Instance().Need(skin->skinId);
    if (!row) return;
    skinImage->SetTextureAsync(row->skinCardPath);
    SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
        *tagImage, row, Item()->UiRect().Size(), SkinItemTagPosRatiodataMgr::LobbyArenaSelectSkinPanel);
    // Lent means that the player couldn't select the skin otherwise. It wins over a trial when the
    // sprite is chosen, even if ExpireTime is set.
    const bool lent = !skin->selectable && AllHeroAndSkinActivity::LendsSkin(skin->skinId);
    signImage->SetActive(lent || skin->ExpireTime > 0);
    if (const auto* const sprites = signImage->Owner().Get<UISpriteSet>())
        signImage->SetUISpriteSetIndex(*sprites, lent ? Lent : OnTrial);
    selectedImage->SetActive(skin->skinId == panel.delegate_->playerSkin());
    // Grey is left for skins that neither the player, the activity nor the HasAllHeroCard flag
    // opens.
    const bool closed = !skin->selectable && !lent && !PropManager::Instance().HasAllHeroCard;
    UITools::SetGray(*skinImage, closed);
    UITools::SetGray(*tagImage, closed);
}

void LobbyArenaSelectSkinPanel::SkinListItemBusiness::OnClick() {
    if (panel.delegate_)
        panel.delegate_->SelectSkinByIndex(Index());
    else
        GameLogging::Error("Can't choose a skin: there is no delegate");
}
}   // namespace GameUI
