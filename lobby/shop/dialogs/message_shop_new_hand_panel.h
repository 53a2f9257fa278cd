#pragma once
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/shop/dialogs/message_buy_item_panel.h"

namespace GameUI {
// The offer for a pack. Shows its contents, taken from PropManager's lsPropNewHand… lists.
class MessageShopNewHandPanel final : public MessageBuyItemPanel {
    struct NewHandUIListItemBusiness final : UIListItemBusiness {   // a hero or a skin
        void OnRefresh() override;
        Ctl<UIRawImage> cardImage{this, "imgCard"};
        Ctl<UIText> nameText{this, "txtName"};
        Ctl<UIImage> tagImage{this, "TagImg"};
        Ctl<UIComponent> tagParent{this, "TagParent"};   // has the size of the picture under the tag
    };

    class NewHandUIListPropItemBusiness final
        : public PanelRow<MessageShopNewHandPanel> {   // an item or a rune
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        Ctl<UIImage> cardImage{this, "imgCard"};
        Ctl<UIHyperText> captionText{this, "txtName"};
        Ctl<UIText> numberText{this, "NumberTxt"}, levelText{this, "LevelTxt"}, nameText{this, "NameTxt"};
    };

    Ctl<UIList> gridList{this, "Grid", rows<NewHandUIListItemBusiness>},
        itemList{this, "ItemGrid", rows<NewHandUIListPropItemBusiness>};

    void OnShow() override;
};
}   // namespace GameUI
