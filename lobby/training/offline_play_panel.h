#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"

namespace GameUI {
// Battles for who has no server: he chooses a hero, and practises with him or plays a match against
// computers, on this device. He plays as a guest, and is back at the login afterwards.
class OfflinePlayPanel final : public UIPanelBusinessBase {
    struct HeroRow final : UIListItemBusiness {
        explicit HeroRow(OfflinePlayPanel& panel) : panel(panel) {}
        OfflinePlayPanel& panel;
        Ctl<UIImage> head{this, "Head"};
        Ctl<UIText> name{this, "Name"};
        Ctl<UIComponent> chosen{this, "Chosen"};
        int Id() const { return panel.ids_.at(std::size_t(Index())); }
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };
    Ctl<UIList> heroes{this, "Heroes", rows<HeroRow>};
    Ctl<UIButton> practise{this, "PractiseButton", click<&OfflinePlayPanel::OnPractise>},
        match{this, "MatchButton", click<&OfflinePlayPanel::OnMatch>},
        close{this, "CloseButton", click<&OfflinePlayPanel::CloseUI>};

    void OnShow() override;
    void OnPractise();
    void OnMatch();
    void Leave();

    std::vector<int> ids_;
    int hero_ = 0;
};
}   // namespace GameUI

void RegisterOfflinePlay();
void ForgetGuest();   // at the login; nothing, when he was none
