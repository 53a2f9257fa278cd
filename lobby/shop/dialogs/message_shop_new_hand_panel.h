#pragma once
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

// The offer for a pack. Shows its contents, taken from PropManager's lsPropNewHand… lists.
class MessageShopNewHandPanel final : public MessageBuyItemPanel {
    struct NewHandUIListItemBusiness final : GameUI::UIListItemBusiness {   // a hero or a skin
        void OnRefresh() override;
        Ctl<GameUI::UIRawImage> imgCard{this, "imgCard"};
        Ctl<UIText> txtName{this, "txtName"};
        Ctl<UIImage> TagImg{this, "TagImg"};
        Ctl<UIComponent> TagParent{this, "TagParent"};   // has the size of the picture under the tag
    };
    class NewHandUIListPropItemBusiness final : public GameUI::UIListItemBusiness {   // an item or a rune
    public:
        explicit NewHandUIListPropItemBusiness(MessageShopNewHandPanel& panel) : panel_(panel) {}
        void OnRefresh() override;

    private:
        Ctl<UIImage> imgCard{this, "imgCard"};
        Ctl<GameUI::UIHyperText> txtName{this, "txtName"};
        Ctl<UIText> NumberTxt{this, "NumberTxt"}, LevelTxt{this, "LevelTxt"}, NameTxt{this, "NameTxt"};
        MessageShopNewHandPanel& panel_;
    };
    Ctl<GameUI::UIList> Grid{this, "Grid", GameUI::rows<NewHandUIListItemBusiness>},
        ItemGrid{this, "ItemGrid", GameUI::rows<NewHandUIListPropItemBusiness>};

    void OnShow() override;
};
