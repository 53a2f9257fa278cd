#pragma once
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"
#include "core/ui/ui_list_item.h"
#include "lobby/items/prop_status.h"

// Small strips in other screens that tell which cards and bonuses run: LobbyPanelManager::AddPropStatusPanel.
// They read the player's statuses all the time, as those count down.

// Where such strips stand on a screen, and how many.
struct StatusItemData {
    std::string panelName;
    Vector3 startPos;
    int maxNum = 0;
};

// A status that runs. The first victory of a day has pictures for whether it still brings its bonus.
struct StatusItem final : GameUI::UIListItemBusiness {
    GameUI::Ctl<GameUI::UIText> text{this, "Text", GameUI::optional};
    GameUI::Ctl<GameUI::UIImage> canUse{this, "Image3", GameUI::optional};
    GameUI::Ctl<GameUI::UIImage> cantUse{this, "Image4", GameUI::optional};

    static Ref<StatusItem> Of(GameUI::UIListItem& control);
    void ShowFirstWin(GameUI::UIText& text, const char* canUseKey);
};

// The player's statuses, in rooms.
class LobbyPropStatusPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    struct Card {
        Card(LobbyPropStatusPanel* panel, const char* name, int type, bool isDouble = false)
            : control{panel, name}, type(type), isDouble(isDouble) {}
        Ctl<GameUI::UIListItem> control;
        const int type;
        const bool isDouble;   // of experience cards: that brings twice as much
        Ref<StatusItem> item;
    };
    std::array<Card, 5> cards_{{{this, "Gold_1", PropStatus::GoldTimes},
                                {this, "Gold_2", PropStatus::GoldTime},
                                {this, "Exp_1", PropStatus::ExpTimes},
                                {this, "Exp_2", PropStatus::ExpTime},
                                {this, "Exp_3", PropStatus::ExpTime, true}}};
    Ctl<GameUI::UIListItem> firstWin{this, "Item"};
    Ctl<GameUI::UIImage> imageGold{this, "Image_Gold"}, imageExp{this, "Image_Exp"};
    Ctl<GameUI::UIGesture> itemImages{this,
                                      "ItemImages"};   // the cards; a finger on them shows what they are
    Ctl<GameUI::UIComponent> clickTip{this, "ClickTip"};
    Ref<StatusItem> firstWinItem_;

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override { OnUpdate(); }
    void OnUpdate() override;
    bool ShowCard(const Card& card);   // false: he has none
    void OnItemImagesDown() { clickTip->SetActive(true); }
    void OnItemImagesUp() { clickTip->SetActive(false); }
};

// The player's statuses, on the lobby's main screen.
class LobbyPropStatusInMainPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIListItem> firstWin{this, "Item_Win"};
    GameUI::Ctl<GameUI::UIComponent> box{this, "Item_Box"};
    GameUI::Ctl<GameUI::UIText> firstWinText{this, "Item_Win_Text"};
    Ref<StatusItem> firstWinItem_;

    void OnInit(GameUI::UIPanel&) override { firstWinItem_ = StatusItem::Of(*firstWin); }
    void OnShow() override { OnUpdate(); }
    void OnUpdate() override;
};
