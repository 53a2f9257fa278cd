/*
 * Lays out five panels that show the legion's data in lists: applicants, log, rewards, shop goods
 * and members. Panels and rows bind their controls by node name and connect buttons and tabs to
 * their methods through click<>, while rows<> tells a list which class runs its entries. The
 * shared data manager is reached through Legion() in the base class LegionPanel. Since node names
 * are plain strings, the compiler won't notice when a node in the layout is renamed.
 */
#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/legion/screens/legion_parts.h"

struct BaseItemData;

// Further pages of the legion's screen.
namespace GameUI {
// Players who have applied to join.
class LobbyLegionRequireListPanel final : public LegionPanel {
    using This = LobbyLegionRequireListPanel;

public:
    class LobbyLegionRequireUIListItemBusiness final : public UIListItemBusiness {
        void OnRefresh() override;
        // The result points to const data, so a row can read the applicant but not change it. As a
        // pointer it also leaves room for a row without an applicant.
        const LegionRequireListItemData* ShownApplicant() const;
        void OnAgree();
        void OnDisagree();
        void OnHead();
        Ctl<UIComponent> bgmark{this, "Bgmark"};
        Ctl<UINameBar> nameBar{this, "TxtName"}, recommenderBar{this, "RecommendText"};
        Ctl<UIText> levelText{this, "LevelText"}, rankText{this, "RankText"};
        Ctl<UIImage> headImage{this, "ImageUserHead"}, headBoxImage{this, "HeadBoxImage1"};
        Ctl<UIButton> agreeButton{this, "BtnAgree", click<&LobbyLegionRequireUIListItemBusiness::OnAgree>},
            disagreeButton{this, "BtnDisagree", click<&LobbyLegionRequireUIListItemBusiness::OnDisagree>},
            headButton{this, "ButtonHead", click<&LobbyLegionRequireUIListItemBusiness::OnHead>};
    };

private:
    Ctl<UIList> list{this, "ListContent", rows<LobbyLegionRequireUIListItemBusiness>};
    // The handlers are declared further down. That works because default member initializers are
    // compiled as if the class were already complete.
    Ctl<UIButton> oneKeyAgreeButton{this, "BtnOneKeyAgree", click<&This::OnAgreeAll>},
        oneKeyEmptyButton{this, "BtnOnKeyEmpty", click<&This::OnRefuseAll>},
        refreshButton{this, "BtnRefresh", click<&This::OnRefresh>};
    Ctl<UIText> refreshButtonText{this, "TextBtnRefresh"};
    Ctl<UIImage> noMore{this, "NoMore"};
    void OnInit(UIPanel&) override;
    void OnShow() override;
    // There is no null check here, so coolDown_ must have been created before the page is first
    // hidden.
    void OnHide() override { coolDown_->End(); }
    void ShowList();
    // Takes no argument, which makes it fit QueryPerConnection: that calls the method at once and
    // again after each reconnect.
    void Query();
    void OnAgreeAll();
    void OnRefuseAll();
    void OnRefresh();
    Ref<CoolDownButton> coolDown_;
};

// The legion's log, day by day.
class LobbyLegionLogPanel final : public LegionPanel {
    using This = LobbyLegionLogPanel;

    class LegionLogUIListItemBusiness final : public UIListItemBusiness {
        Ctl<UIText> logStrText{this, "LogStr"}, dateText{this, "TxtDate"};
        Ctl<UIComponent> data{this, "Data"};
        void OnRefresh() override;
    };

    Ctl<UIList> list{this, "ListContent", rows<LegionLogUIListItemBusiness>};
    // Both tabs share the single list above, so a change of tab has to replace its rows.
    Ctl<UIRadioGroup> tabs{this, "UITab", keys("AllLog", "DonateLog"), click<&This::OnTab>};
    void OnShow() override;
    void OnTab(UIRadio& tab);
    void OnNews();
    void ShowLog();
    // Because of its parameter this can't be handed to QueryPerConnection, which calls its method
    // without arguments.
    void Query(ELegionLogType type);
};

// Rewards for members: for signing in each day, and for last week's activity.
class LobbyLegionWelfarePanel final : public LegionPanel {
    using This = LobbyLegionWelfarePanel;

    class LobbyLegionWelfareRankIndex final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        // The rank comes in as an argument and isn't taken from the row's place in its list. That
        // matters for the player's own row, which sits in a separate list where its place says
        // nothing about its rank.
        void RefreshData(int rank, const LegionMemberListItemData& member);

    private:
        void OnHead();
        Ctl<UIComponent> bgmark{this, "Bgmark"};
        Ctl<UIText> rankText{this, "TxtRank"}, lastWeekActiveText{this, "TxtLastWeekActive"};
        // The {0} in the name is a placeholder for a number, so one declaration covers the whole
        // set of medal images.
        CtlRow<UIImage> medals{this, "ImgRank{0}", 3, 1};
        Ctl<UINameBar> nameBar{this, "TxtName"};
        Ctl<UIImage> headImage{this, "ImgHead"}, headBoxImage{this, "HeadBoxImage"};
        Ctl<UIButton> headButton{this, "BtnHead", click<&LobbyLegionWelfareRankIndex::OnHead>};
        // A copy of its own, since the member that RefreshData receives by reference needn't
        // outlive the call.
        std::string uid_;
    };

    struct Reward {   // one for the player's rank, one for their activity
        Ctl<UIComponent> content, none;
        Ctl<UIText> moneyText, takenText;
        Ctl<UIButton> button;
        // Can be const although it changes what is on screen, because a const Ctl still gives
        // access to a control that can be modified.
        void Show(int gold, bool isTaken) const;
    };

    Ctl<UIList> list{this, "scrollViewContent", rows<LobbyLegionWelfareRankIndex>};
    // Uses the same row class as the ranking, so a change to LobbyLegionWelfareRankIndex affects
    // both lists.
    Ctl<UIList> ownRankList{this, "myRankInfo", rows<LobbyLegionWelfareRankIndex>};
    Ctl<UIComponent> noMemberList{this, "NoMemberList"};
    Ctl<UIText> signText{this, "signText"}, hasSignText{this, "hasSignText"},
        activenessText{this, "activenessText"}, contributionText{this, "activenessContribtion"};
    Ctl<UIButton> signButton{this, "signBtn", click<&This::OnSign>},
        luckyMoneyButton{this, "BtnLuckyMoeny", click<&This::OnLuckyMoney>};
    Ctl<UIFxImage> luckyMoneyRedEffectBg{this, "LuckyMoneyRedFxBg"};
    // The braces fill Reward by position: content, none, moneyText, takenText, button. Here
    // "rankMoney" becomes moneyText and "hasRankReward" becomes takenText. If those two fields
    // swapped places in the struct, this would still compile but bind each to the other's node.
    Reward byRank{{this, "goRankRewardContent"},
                  {this, "rankNoRewardTip"},
                  {this, "rankMoney"},
                  {this, "hasRankReward"},
                  {this, "rankRewardBtn", click<&This::OnRankReward>}},
        byActivity{{this, "goActivenessRewardContent"},
                   {this, "activenessNoRewardTip"},
                   {this, "activenessMoney"},
                   {this, "hasActivenessReward"},
                   {this, "weekRewardBtn", click<&This::OnActivityReward>}};
    void OnShow() override;
    void Query();
    void OnMembers();
    void OnLastWeek();
    void ShowSign();
    void ShowRewards();
    void OnRedImage();
    void OnSign();
    void OnRankReward();
    void OnActivityReward();
    void OnLuckyMoney();
    LegionUIDataMgr::Members members_;   // those with enough activity
    // Belongs to the panel object, so hiding and showing the page doesn't reset it by itself.
    bool lastWeekRequested_ = false;     // the player's own
};

// Sells goods for legion gold.
class LobbyLegionShopPanel final : public LegionPanel {
    using This = LobbyLegionShopPanel;

public:
    class LobbyLegionShopItemIndex final : public UIListItemBusiness {
        void OnRefresh() override;
        void OnClick() override;
        // Being static, it can't use the row's data_ and works only from its arguments. The item
        // is a reference, so the caller has to keep it alive for as long as the call needs it.
        static void Buy(const LegionStoreData& item, int count);
        Ctl<UIText> nameText{this, "TxtName"}, priceText{this, "PricText"}, buyNumberText{this, "TxtLimit"},
            levelText{this, "TxtLv"};
        Ctl<UIImage> iconImage{this, "ImgIcon"};
        Ctl<UIComponent> soldOut{this, "SoldOut"};
        // Held by value, unlike the Ref in the chat's member row, so new goods reach the row only
        // when this is assigned again.
        LegionStoreData data_;
    };

private:
    Ctl<UIText> timeText{this, "TxtTime"}, countText{this, "TxtCount"};
    Ctl<UIList> list{this, "Content", rows<LobbyLegionShopItemIndex>};
    // Goes to OnRefresh, whatever the node's name suggests.
    Ctl<UIButton> nameButton{this, "BtnName", click<&This::OnRefresh>};
    void OnShow() override;
    void OnUpdate() override;
    void Query();
    void ShowGoods();
    void ShowTime();
    void OnRefresh();
    // Request can't be deduced, so a call has to name it, as in Ask<SomeRequest>(). The body isn't
    // in the header, so it must be visible in the source file that makes the call.
    template <class Request> static void Ask();
};

// The other members of the legion, beside its chat.
class LobbyLegionChatMemberPanel final : public LegionPanel {
    using This = LobbyLegionChatMemberPanel;

public:
    class LobbyChatLegionMemberIndex final : public UIListItemBusiness {
        void OnRefresh() override;
        void OnUpdate(float elapse) override;
        void ShowState();
        void OnHead();
        void OnMakeFriend();
        Ctl<UINameBar> nameBar{this, "NameText"};
        Ctl<UIText> stateText{this, "StateText"}, haveHintText{this, "HaveHintText"};
        Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, headFrame{this, "HeadFrame"},
            rankSign{this, "RankSign"};
        Ctl<UIButton> makeFriendButton{this, "MakeFriendBtn",
                                       click<&LobbyChatLegionMemberIndex::OnMakeFriend>},
            headButton{this, "ButtonHead", click<&LobbyChatLegionMemberIndex::OnHead>};
        // Holds a reference between refreshes, so the row's other methods can use the member
        // without looking it up again.
        Ref<LegionMemberListItemData> data_;
        // Each row object counts its own time from 0, so rows created at different moments don't
        // share a rhythm.
        float elapsed_ = 0;
    };

private:
    Ctl<UIText> memberText{this, "MemberText"};
    Ctl<UIComponent> noLegion{this, "NoLegion"}, memberView{this, "MemberView"};
    Ctl<UIList> list{this, "Content", rows<LobbyChatLegionMemberIndex>};
    void OnShow() override;
    void OnHide() override;
    void ShowMembers();
};
}   // namespace GameUI
