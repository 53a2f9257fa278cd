#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"

namespace GameUI {
// Battles without a server: the player chooses a hero, and practices or plays a match against computer
// players on this device. The player is a guest, and returns to the login afterwards.
class OfflinePlayPanel final : public UIPanelBusinessBase {
    struct HeroRow final : PanelRow<OfflinePlayPanel> {
        using PanelRow::PanelRow;
        Ctl<UIImage> head{this, "Head"};
        Ctl<UIText> nameText{this, "Name"};
        Ctl<UIComponent> chosen{this, "Chosen"};
        int Id() const { return *Entry(panel.ids_); }
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };

    Ctl<UIList> heroList{this, "Heroes", rows<HeroRow>};
    Ctl<UIButton> practiseButton{this, "PractiseButton", click<&OfflinePlayPanel::OnPractise>},
        matchButton{this, "MatchButton", click<&OfflinePlayPanel::OnMatch>},
        closeButton{this, "CloseButton", click<&OfflinePlayPanel::CloseUI>};

    void OnShow() override;
    void OnPractise();
    void OnMatch();
    void Leave();

    std::vector<int> ids_;
    int hero_ = 0;
};
}   // namespace GameUI

void ForgetGuest();   // called at the login; does nothing if the player wasn't a guest
