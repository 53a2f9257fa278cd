/*
 * Declares the skin list, whose rows read from and report to the panel's delegate_. The delegate
 * is attached in OnShow and detached in OnHide, and each skin change shows the whole list again
 * through OnSkins.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/select/select_skin_delegate.h"

namespace GameUI {
// The skins of the hero that the player has confirmed.
class LobbyArenaSelectSkinPanel final : public UIPanelBusinessBase {
    struct SkinListItemBusiness final : PanelRow<LobbyArenaSelectSkinPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
        Ctl<UIRawImage> skinImage{this, "imgSkin"};
        Ctl<UIImage> signImage{this, "imgSign"};   // with its sprites: on trial, lent
        Ctl<UIImage> selectedImage{this, "imgSelected"}, tagImage{this, "TagImg"};
    };

    Ctl<UIList> skinListView{this, "lstSkin", rows<SkinListItemBusiness>};

    void OnShow() override;
    void OnHide() override { delegate_.Hide(); }
    // Also moves the selected frame, as each row compares its skin with the delegate's playerSkin
    // when it refreshes.
    void OnSkins() { skinListView->Show(delegate_->lstSkin()); }

    ShownDelegate<ISelectSkinDelegate> delegate_{skinDelegate};
};
}   // namespace GameUI
