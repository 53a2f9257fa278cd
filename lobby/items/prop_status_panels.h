#pragma once
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_list_item.h"
#include "lobby/items/prop_status.h"

// Small strips on other screens that show active cards and bonuses: LobbyPanelManager::AddPropStatusPanel.
// They read the player's statuses on every frame, as those count down.

namespace GameUI {
// An active status. The first victory of the day has pictures for whether its bonus is still available.
struct StatusItem final : UIListItemBusiness {
    Ctl<UIText> text{this, "Text", optional};
    Ctl<UIImage> canUse{this, "Image3", optional};
    Ctl<UIImage> cantUse{this, "Image4", optional};

    static Ref<StatusItem> Of(UIListItem& control);
    void ShowFirstWin(UIText& stateText, const char* canUseKey);
};

// The player's statuses, on the screens of rooms.
class LobbyPropStatusPanel final : public UIPanelBusinessBase {
    struct Card {
        Card(LobbyPropStatusPanel* panel, const char* name, int type, bool isDouble = false)
            : control{panel, name}, type(type), isDouble(isDouble) {}

        Ctl<UIListItem> control;
        const int type;
        const bool isDouble;   // the experience card that doubles
        Ref<StatusItem> item;
    };

    std::array<Card, 5> cards_{{{this, "Gold_1", PropStatusType::GoldTimes},
                                {this, "Gold_2", PropStatusType::GoldTime},
                                {this, "Exp_1", PropStatusType::ExpTimes},
                                {this, "Exp_2", PropStatusType::ExpTime},
                                {this, "Exp_3", PropStatusType::ExpTime, true}}};
    Ctl<UIListItem> firstWin{this, "Item"};
    Ctl<UIImage> goldImage{this, "Image_Gold"}, expImage{this, "Image_Exp"};
    // The cards. Holding a finger on them explains them.
    Ctl<UIGesture> itemImages{this, "ItemImages"};
    Ctl<UIComponent> clickTip{this, "ClickTip"};
    Ref<StatusItem> firstWinItem_;

    void OnInit(UIPanel&) override;
    void OnShow() override { OnUpdate(); }
    void OnUpdate() override;
    bool ShowCard(const Card& card);   // false if the player has no such status
    void OnItemImagesDown() { clickTip->SetActive(true); }
    void OnItemImagesUp() { clickTip->SetActive(false); }
};

// The player's statuses, on the main screen.
class LobbyPropStatusInMainPanel final : public UIPanelBusinessBase {
    Ctl<UIListItem> firstWin{this, "Item_Win"};
    Ctl<UIComponent> box{this, "Item_Box"};
    Ctl<UIText> firstWinText{this, "Item_Win_Text"};
    Ref<StatusItem> firstWinItem_;

    void OnInit(UIPanel&) override { firstWinItem_ = StatusItem::Of(*firstWin); }
    void OnShow() override { OnUpdate(); }
    void OnUpdate() override;
};
}   // namespace GameUI
