#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/games/bet/bet_game.h"
#include "protocol/messages/bet_game.h"

namespace GameUI {
// The bets: a tab for the matches and one for the champion, and beside them the player's wins and losses.
class LobbyBetGamePanel final : public UIPanelBusinessBase {
    using This = LobbyBetGamePanel;
    class RecordListBusiness final : public UIListItemBusiness {
    public:
        explicit RecordListBusiness(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIText> DateTitle{this, "DateTitle"};
        Ctl<UIHyperText> MsgContent{this, "MsgContent"};
        void OnRefresh() override;
        const This& panel_;
    };
    Ctl<UIText> NumberText{this, "NumberText"}, BetDateText{this, "BetDateText"},
        GameSessionTitle{this, "GameSessionTitle"};
    Ctl<UITab> TabRoot{
        this, "TabRoot",
        keys("DailyTab=LobbyBetGameTeamGroupPanel", "ChampionTab=LobbyBetGameChampionBetPanel"),
        click<&This::ShowTitle>};
    Ctl<UIRadioGroup> RecordTabGroup{this, "RecordTabGroup", keys("DailyRecordTab", "ChaimpionRecordTab"),
                                     click<&This::ShowRecords>};
    Ctl<UIList> BetRecordList{this, "BetRecordList", rows<RecordListBusiness>};
    Ctl<UIHyperText> measure{this, "Measure"};   // invisible; measures texts
    Ctl<UICheckBox> Switch{this, "Switch", click<&This::OnSwitch>};
    Ctl<UIComponent> RecordRoot{this, "RecordRoot"};   // a drawer with the records, opened by the switch
    Ctl<UITipItem> costTip{this, "costTip"};
    Ctl<UIImage> openTaskRedPoint{this, "openTaskRedPoint"}, openShopRedPoint{this, "openShopRedPoint"},
        recordRedPoint{this, "recordRedPoint"}, DailyRecordRedPoint{this, "DailyRecordRedPoint"},
        ChampiomRecordRedPoint{this, "ChampiomRecordRedPoint"};
    Ctl<UIButton> CloseBtn{this, "CloseBtn", click<&This::BackUI>},
        RuleBtn{this, "RuleBtn", click<&This::OnRules>},
        OpenTaskBtn{this, "OpenTaskBtn", click<&This::OnTasks>},
        OpenShopBtn{this, "OpenShopBtn", click<&This::OnShop>}, BuyBtn{this, "BuyBtn", click<&This::OnBuy>},
        Mask{this, "Mask", click<&This::OnMask>}, CloseRecords{this, "CloseRecords", click<&This::OnMask>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void AskForMatches();
    void ShowMoney();
    void ShowTitle();
    void OnStage(const std::string& stage);
    void ShowRedPoints();
    void ShowRecords();
    void OnSwitch();
    void OnDrawerMoved();
    void OnMask() { Switch->SetIsOn(false); }
    void OnState();
    void OnRules();
    void OnTasks();
    void OnShop();
    void OnBuy();
    bool IsChampion(const UIRadioGroup& tabs, std::string_view key) const;
    const BetGameRecordCache::Days& Days() const;
    std::string RecordsText(int index) const;   // bets and results of one day
    std::string stage_;
    struct Closed {
        int day = 0;   // 0: not checked yet
        bool matches = false, champion = false;
    } closed_;
    std::int64_t looksAt_ = 0;   // time of the next check, by the lobby's clock
};

// An outcome to bet on, with its odds and the player's stake.
struct BetOutcomeView {
    BetOutcomeView(ControlOwner* owner, const std::string& team, const std::string& button);
    // False if there is no such outcome.
    bool Show(const BetGameTeamGroup& group, const BetGameTeamMsg* outcome, bool open) const;
    Ctl<UIText> name, who, lines, staked;
    Ctl<UIImage> flag;
    Ctl<UIButton> button;
};

// The matches, one per page.
class LobbyBetGameTeamGroupPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameTeamGroupPanel;
    class MatchRow final : public UIListItemBusiness {
    public:
        explicit MatchRow(const This& panel) : panel_(panel) {}

    private:
        BetOutcomeView blue{this, "BlueTeam", "BetBlueTeamBtn"}, red{this, "RedTeam", "BetRedTeamBtn"},
            equal{this, "Equal", "BetEqualBtn"};
        void OnInit() override;
        void OnRefresh() override;
        void OnBet(UIButton& button);
        const This& panel_;
    };
    Ctl<UIPage> GroupPageScroll{this, "GroupPageScroll"};
    Ctl<UIList> TeamGroupList{this, "TeamGroupList", rows<MatchRow>};
    Ctl<UIText> SessionMsgText{this, "SessionMsgText"}, BetEndTimeText{this, "BetEndTimeText"};
    Ctl<UIButton> LeftGroupButton{this, "LeftGroupButton", click<&This::OnLeft>},
        RightGroupButton{this, "RightGroupButton", click<&This::OnRight>};

    void OnShow() override;
    void OnUpdate() override;
    void ShowMatches();
    void Refresh();
    void ShowPage();
    void Turn(int by);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    std::vector<int> matches_;   // their ids
    int page_ = 0;
};

// Bets on the champion.
class LobbyBetGameChampionBetPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameChampionBetPanel;
    class TeamRow final : public UIListItemBusiness {
    public:
        explicit TeamRow(const This& panel) : panel_(panel) {}

    private:
        BetOutcomeView team{this, "Team", "BetBlueTeamBtn"};
        Ctl<UIImage> HotTag{this, "HotTag"};
        void OnInit() override;
        void OnRefresh() override;
        void OnBet();
        const This& panel_;
    };
    Ctl<UIList> Content{this, "Content", rows<TeamRow>};
    Ctl<UIText> EndDateDesText{this, "EndDateDesText"};

    void OnShow() override;
    void OnHide() override { Content->SetCount(0); }
    void OnUpdate() override;
    void ShowChampion();
    void Refresh();
    std::vector<BetGameTeamMsg> teams_;
    BetGameTeamGroup::State state_{};
};

// Places a bet on the outcome given by "PlayingId" and "TeamId". Requests the latest odds first, and asks the
// player to confirm if they have changed.
class LobbyBetOpearationPanel final : public UIPanelBusinessBase {
    using This = LobbyBetOpearationPanel;
    static constexpr int levels = 3;
    Ctl<UIText> TeamName{this, "TeamName"}, TeamLines{this, "TeamLines"}, BallNumber{this, "BallNumber"};
    Ctl<UIImage> TeamFlag{this, "TeamFlag"}, TeamEqualFlag{this, "TeamEqualFlag"}, RedBg{this, "RedBg"},
        BlueBg{this, "BlueBg"};
    CtlRow<UIText> prices{this, "PriceLevel{0}Text", levels, 1};
    CtlRow<UIButton> stakes{this, "Level{0}Btn", levels, 1};
    Ctl<UIButton> closeBtn{this, "closeBtn", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { stake_ = changed_ = 0; }
    void ShowLines(float odds);
    void OnStake(UIButton& button);
    void OnLines(const GameMsg::QueryOneTeamLinesResponse& answer);
    void OnNoLines(int request);
    void OnAgreed(bool agreed);
    void Send();
    void OnSuccess();
    int playingId_ = 0, teamId_ = 0;
    float lines_ = 0;         // the odds shown to the player
    int stake_ = 0;           // stake of the bet being placed; 0: none
    int changed_ = 0;         // stake of a bet whose odds have changed, until the player confirms
    const char* over_ = "";   // the hint if it is too late
};

// Tasks that earn tokens.
class LobbyBetGameTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameTaskPanel;
    class TaskRow final : public UIListItemBusiness {
    public:
        explicit TaskRow(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> IconImage{this, "IconImage"}, OverImage{this, "OverImage"},
            RewardIcon{this, "RewardIcon"};
        Ctl<UIText> Text1{this, "Text1"}, Text2{this, "Text2"}, RewardNumText{this, "RewardNumText"};
        Ctl<UIButton> StartButton{this, "StartButton", click<&TaskRow::OnStart>},
            GetButton{this, "GetButton", click<&TaskRow::OnGet>};
        void OnRefresh() override;
        void OnStart();
        void OnGet();
        const This& panel_;
        const BetGameBindTaskData* task_ = nullptr;
    };
    Ctl<UIList> Content{this, "Content", rows<TaskRow>};
    Ctl<UIButton> closeBtn{this, "closeBtn", click<&This::CloseUI>};
    void OnShow() override;
    void Refresh();
    void OnReward(const GameMsg::RewardBetGameTaskResponse& answer);
    std::vector<int> tasks_;
};

// The shop that takes tokens.
class LobbyBetExchangeShopPanel final : public UIPanelBusinessBase {
    using This = LobbyBetExchangeShopPanel;
    class GoodsRow final : public UIListItemBusiness {
    public:
        explicit GoodsRow(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> FromWhatImg{this, "FromWhatImg"}, ToWhatImg{this, "ToWhatImg"};
        Ctl<UIText> CostNum{this, "CostNum"}, RewardNum{this, "RewardNum"}, TimesText{this, "TimesText"};
        Ctl<UICheckBox> SelectCheckBox{this, "SelectCheckBox", click<&GoodsRow::OnAlert>};
        Ctl<UIButton> RewardBtn{this, "RewardBtn", click<&GoodsRow::OnExchange>};
        Ctl<UITipItem> FromTip{this, "FromTip"}, ToTip{this, "ToTip"};
        void OnRefresh() override;
        void OnAlert();
        void OnExchange();
        const This& panel_;
        const BetGameExchangeShopData* goods_ = nullptr;
    };
    Ctl<UIList> ListContent{this, "ListContent", rows<GoodsRow>};
    Ctl<UIButton> SpeExBtn{this, "SpeExBtn", click<&This::OnSpecial>},
        GotoBtn{this, "GotoBtn", click<&This::OnLook>}, closeBtn{this, "closeBtn", click<&This::BackUI>};
    Ctl<UIRawImage> SpecialRewardImg{this, "SpecialRewardImg"};
    Ctl<UIImage> SpecialTag{this, "SpecialTag"};
    Ctl<UIText> SpecialRewardText1{this, "SpecialRewardText1"}, SpecialPriceText{this, "SpecialPriceText"},
        DateTimeText{this, "DateTimeText"}, HaveText{this, "HaveText"};

    void OnShow() override;
    void OnHide() override { Seen(); }
    void Seen();
    void ShowSpecialGoods();
    void ShowNormalGoods();
    void OnSpecial();
    void OnAgreed(bool agreed);
    void OnLook();
    void OnReward(const GameMsg::RewardExchangeShopGoodsResponse& answer);
    std::vector<const BetGameExchangeShopData*> goods_;
};
}   // namespace GameUI
