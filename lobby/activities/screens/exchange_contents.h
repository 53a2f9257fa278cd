/*
 * Declares the pages for trading: a shop with its tasks, a list of item trades, and a shared
 * picture with a trade of its own. Each page binds its controls by name, lists its rows through a
 * nested row class, and overrides Fill, which the base calls on showing and after a new list from
 * the lobby. Rows cache what their last refresh worked out, and their click handlers depend on it.
 */
#pragma once
#include "core/panels/windows/ui_tips.h"
#include "lobby/activities/exchange_activities.h"
#include "lobby/activities/screens/reward_row.h"
#include "lobby/activities/tier_activities.h"

struct PropItemData;

namespace GameUI {
// The shop where players spend what they earn in its tasks.
class LimitedExchangeContent final : public ActivityContent {
    // One offer in the shop. OnRefresh calls the three helpers below, and the fields they set
    // decide both the gray look and the answer to a click.
    class LobbyLimitedExchangeItem final : public UIListItemBusiness {
        using This = LobbyLimitedExchangeItem;
        void OnRefresh() override;
        void RefreshLimit(const LimitedExchangeActivity& activity, const LimitedExchangeItemData& offer);
        void CheckOwn(const PropItemData& item);
        void SetIconSize(const PropItemData& item);
        void OnClickExchangeBtn();
        Ctl<UIImage> bg{this, "Image"}, icon{this, "icon"}, exIcon{this, "price"};
        Ctl<UIText> nameText{this, "name"}, limitText{this, "limit"}, countText{this, "count"};
        Ctl<UITipItem> tip{this, "Tip"};
        Ctl<UIButton> exchangeButton{this, "ExchangeBtn", click<&This::OnClickExchangeBtn>};
        // Written by OnRefresh and read on a click. exTimes_ counts the trades made, while
        // maxExTimes_ counts those still left, so below 1 means that the limit is reached.
        int itemId_ = 0, reqNum_ = 0, exTimes_ = 0, maxExTimes_ = 0;
        const char* owned_ = nullptr;   // the hint that the player already owns it; otherwise null
        // Kept because the exchange window shows the same text as the row; empty if the row shows
        // no limit.
        std::string limitTip_;
    };

    void Fill() override;
    void OnExchangeRefresh();
    Ctl<UIImage> ownRewardIcon{this, "OwnCount"};
    Ctl<UIText> ownTipText{this, "TipText"}, ownCountText{this, "count"};
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIList> itemList{this, "Content", rows<LobbyLimitedExchangeItem>};
};

// Adds the shop's token count to a list of tasks with rewards; the rows come from the base class.
class LimitedExchangeTaskContent final : public RewardListContent {
    void Fill() override;
    void OnRefreshReqType();
    Ctl<UIImage> ownRewardIcon{this, "OwnCount"};
    Ctl<UIText> ownTipText{this, "TipText"}, ownCountText{this, "count"};
};

// Trades collected items for rewards.
class CollectExchangeContent final : public ActivityContent {
    class LobbyCollectExchangeItem final : public UIListItemBusiness {
        using This = LobbyCollectExchangeItem;

    public:
        // The row needs its page for SortList and for the activity's id. It holds a plain
        // reference, so the page must outlive its rows.
        explicit LobbyCollectExchangeItem(CollectExchangeContent& content) : content_(content) {}

    private:
        void OnRefresh() override;
        void OnClickExchangeBtn();
        Ctl<UIText> targetText{this, "TargetText"}, exchangedText{this, "Exchanged"};
        Ctl<UIAttachContent> itemContent{this, "ItemContent"}, rewardContent{this, "RewardContent"};
        Ctl<UIButton> exchangeButton{this, "ExchangeBtn", click<&This::OnClickExchangeBtn>};
        Ctl<UIImage> buttonBg{this, "imgBtnBg"};
        CollectExchangeContent& content_;
        // The trade's own id, which the lobby expects in the request, as opposed to its index in
        // the list.
        int exchangeId_ = 0;
        // True if the trade is unfinished and the player had enough items at the last refresh.
        bool isExchangeEnable_ = false;
    };

    void Fill() override;
    void OnLanternExchangeRefresh();
    // Must run before the list is shown or refreshed, because the rows find their trades through
    // SortList.
    void Sort();
    Ctl<UIHyperText> headText{this, "HeadText"};
    Ctl<UIList> collectList{this, "Content", rows<LobbyCollectExchangeItem>};
};

// The picture of the day, which the player can share.
class ShareExchangeContent final : public ActivityContent {
    using This = ShareExchangeContent;
    void Fill() override;
    void RefreshShareExchange();
    void OnClickShareBtn();
    void OnClickRecvBtn();
    void OnClickExchangeBtn();
    Ctl<UIImage> bgImage{this, "BgImage"};
    Ctl<UIAttachContent> rewardUiContent{this, "UIRewardContent"};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&This::OnClickShareBtn>},
        receiveButton{this, "RecvBtn", click<&This::OnClickRecvBtn>},
        exchangeButton{this, "ExchangeBtn", click<&This::OnClickExchangeBtn>};
    Ctl<UIText> shareRewardText{this, "shareBtnText"}, collectExchangeText{this, "ExchangeBtnText"};
    // A copy made by Fill. An empty path means that there is nothing to share.
    ShareExchangeData::ShareImage shareImage_;
};
}   // namespace GameUI
