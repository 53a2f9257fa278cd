#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_list_item.h"
#include <functional>

namespace GameUI {
// Battles for who has no server: he chooses a hero, and practises with him or plays a match against
// computers, on this device. Who isn't in the lobby plays as a guest: nobody hears of it, and he is back at
// the login afterwards.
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
        close{this, "CloseButton", click<&OfflinePlayPanel::OnCloseButton>};

    void OnShow() override;
    void OnPractise();
    void OnMatch();
    void OnCloseButton();
    void Leave();

    std::vector<int> ids_;
    int hero_ = 0;

public:
    // In the lobby it is offered when the server can't be reached; then whoever closes it tries that again.
    static inline std::function<void()> whenClosed;
};
}   // namespace GameUI

void RegisterOfflinePlay();
void ForgetGuest();   // at the login; nothing, when he was none
