/*
 * Declares the dialog for choosing a gift's recipients and the one that confirms it, with the
 * values handed to them on opening. Both build their rows on GiveFriendRow, which draws a
 * recipient the same way whether the data comes from a friend or a recent gift. The rows of the
 * first dialog reach back into it to change the selection, while those of the confirmation only
 * display it.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/shop/gifts/give_mgr.h"

inline constexpr PanelValue<int> giftId{"Parameter"};   // of the goods; for a hero, of its default skin
inline constexpr PanelValue<GoodsType> giftStore{"GoodsType"};
// Goes from the first dialog to the confirmation, which takes name and price for its text from it;
// the request itself uses GiveMgr's gift.
inline constexpr PanelValue<GiveData> chosenGift{"GiveData"};

namespace GameUI {
// A possible recipient, as a row of the lists below.
class GiveFriendRow : public UIListItemBusiness {
protected:
    // The values index the colours in Show, so a new one needs a colour at the same place.
    enum class Look { Free, Chosen, Barred };
    void Show(const GiveFriendsData& friendData, Look look);

    Ctl<UIImage> headImage{this, "HeadImage"};
    Ctl<UIText> nameText{this, "NameText"};
    // Not every row has this image, so it must be tested before use.
    Ctl<UIImage> selectImage{this, "ImgSelcet", optional};
};

// The player chooses who receives a gift.
class LobbyGiveFriendsPanel final : public UIPanelBusinessBase {
    using This = LobbyGiveFriendsPanel;

    // Shows an entry of friends_, thus a friend or a search match. Clicking one checks server
    // version and platform before adding.
    struct FriendRow final : PanelRow<This, GiveFriendRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
        const GiveFriendsData& Friend() const { return *Entry(panel.friends_); }
    };

    // Reads GiveMgr's LatelyFriends directly, so the list must be shown again after that vector is
    // replaced.
    struct LobbyGiveLatelyFriendsListIndex final : PanelRow<This, GiveFriendRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
    };

    Ctl<UIText> nameText{this, "NameText"}, priceText{this, "PriceText"},
        goodOrgPriceText{this, "goodOrgPriceText"}, descText{this, "DesTxt"};
    Ctl<UIRawImage> itemImage{this, "ItemImage"};   // for heroes and skins
    Ctl<UIImage> bgImage{this, "ImgBg"}, propIconImage{this, "ImgPropIcon"}, propBgImage{this, "ImgPropBg"};
    Ctl<UIText> buyButtonText{this, "BuyBtnText"}, totalSendOrgPriceText{this, "TotalSendOrgPriceText"};
    Ctl<UIText> hintText{this, "HintText"}, noFriendHintText{this, "TxtNoFriendHint"},
        latelyGiveListHintText{this, "LatelyGiveListHintText"};   // shown if the lists are empty
    Ctl<UIText> selectFriendButtonText{this, "TxtBtnSelcetFriend"};
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    Ctl<UIList> gridList{this, "Grid", rows<FriendRow>},
        latelyGiveList{this, "LatelyGiveList", rows<LobbyGiveLatelyFriendsListIndex>};
    Ctl<UIButton> buyButton{this, "BuyButton", click<&This::OnGive>},
        seekButton{this, "SeekBtn", click<&This::OnSeek>},
        selectFriendButton{this, "BtnSelcetFriend", click<&This::ShowAll>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void ShowGoods();
    void ShowTotal();
    void ShowFriends(std::vector<GiveFriendsData> friends);
    // Ends a search and is also the starting state set by OnShow.
    void ShowAll();
    void OnStates();
    void OnFriendGone(const std::string& uid);
    void OnRecentGifts();
    void AskForRecentGifts();
    void OnInput(const std::string& text);
    void OnSeek();
    void OnGive();
    void SetSelected(const GiveFriendsData& friendData, bool isSelected);

    // A copy of GiveMgr's gift, taken in OnShow; empty if the goods weren't found, in which case
    // ShowGoods and OnGive do nothing.
    std::optional<GiveData> gift_;
    std::vector<GiveFriendsData> friends_;   // all friends, or the search results
    bool isSeek_ = false;
    // Reset by OnSeek and ShowAll, and changed only by clicks during a search; it decides the
    // label of selectFriendButton.
    int found_ = 0;   // number of chosen players in the search results
    // The total for all chosen recipients, not for one; ShowTotal must have run since the last
    // change for OnGive to compare the right sum.
    int price_ = 0;
};

// Asks for confirmation before the gifts are paid.
class LobbyGiveFriendsHintPanel final : public UIPanelBusinessBase {
    using This = LobbyGiveFriendsHintPanel;

    // Needs no link to its panel, as it reads the recipients from GiveMgr and has no click of its
    // own.
    struct LobbySelectGiveFriends final : GiveFriendRow {
        void OnRefresh() override;
    };

    Ctl<UIList> gridList{this, "Grid", rows<LobbySelectGiveFriends>};
    Ctl<UIHyperText> hintText{this, "HintText"};
    Ctl<UIButton> buyButton{this, "BuyButton", click<&This::OnBtnOkClick>},
        closeButton{this, "CloseButton", click<&This::CloseUI>},
        seekButton{this, "SeekBtn", click<&This::CloseUI>};

    void OnShow() override;
    // Closes the dialog first, then sends one request that names all recipients.
    void OnBtnOkClick();
};
}   // namespace GameUI
