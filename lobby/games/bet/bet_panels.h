/*
 * Lays out the betting screens: a main panel with a tab for matches and one for the champion, a
 * window that places a single bet, a list of tasks and a shop. Controls are members bound by name
 * to their owner, and a click<> in the declaration names the member function that handles the
 * click. Each list makes its rows from a class nested in the panel, and a row reads the panel's
 * data through a const reference. The bet window works on one match and one team, for which
 * betMatchId and betTeamId are the keys. Tables and player data live in caches outside these
 * classes.
 */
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

inline constexpr PanelValue<int> betMatchId{"PlayingId"}, betTeamId{"TeamId"};   // of LobbyBetOpearationPanel

namespace GameUI {
// The bets: a tab for the matches and one for the champion, and beside them the player's wins and losses.
class LobbyBetGamePanel final : public UIPanelBusinessBase {
    using This = LobbyBetGamePanel;

    // One row of the record drawer. Being nested, it may use the panel's private members, but the
    // reference is const, so it can call only const ones such as Days() and RecordsText(). The
    // panel must outlive its rows.
    class RecordListBusiness final : public UIListItemBusiness {
    public:
        explicit RecordListBusiness(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIText> dateTitleText{this, "DateTitle"};
        Ctl<UIHyperText> messageContentText{this, "MsgContent"};
        void OnRefresh() override;
        const This& panel_;
    };

    Ctl<UIText> numberText{this, "NumberText"}, betDateText{this, "BetDateText"},
        gameSessionTitleText{this, "GameSessionTitle"};
    // The part after each equals sign spells the name of a panel class declared further down, so a
    // renamed class needs the same change here.
    Ctl<UITab> tabRoot{
        this, "TabRoot",
        keys("DailyTab=LobbyBetGameTeamGroupPanel", "ChampionTab=LobbyBetGameChampionBetPanel"),
        click<&This::ShowTitle>};
    Ctl<UIRadioGroup> recordTabGroup{this, "RecordTabGroup", keys("DailyRecordTab", "ChaimpionRecordTab"),
                                     click<&This::ShowRecords>};
    Ctl<UIList> betRecordList{this, "BetRecordList", rows<RecordListBusiness>};
    Ctl<UIHyperText> measureText{this, "Measure"};   // invisible; measures texts
    Ctl<UICheckBox> recordsCheckBox{this, "Switch", click<&This::OnSwitch>};
    Ctl<UIComponent> recordRoot{this, "RecordRoot"};   // a drawer with the records, opened by the switch
    Ctl<UITipItem> costTip{this, "costTip"};
    // BetGameRecordCache keeps DailyNew and ChampionNew apart, so each record tab has a point of
    // its own beside the one for the records as a whole.
    Ctl<UIImage> openTaskRedPoint{this, "openTaskRedPoint"}, openShopRedPoint{this, "openShopRedPoint"},
        recordRedPoint{this, "recordRedPoint"}, dailyRecordRedPoint{this, "DailyRecordRedPoint"},
        championRecordRedPoint{this, "ChampiomRecordRedPoint"};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&This::BackUI>},
        ruleButton{this, "RuleBtn", click<&This::OnRules>},
        openTaskButton{this, "OpenTaskBtn", click<&This::OnTasks>},
        openShopButton{this, "OpenShopBtn", click<&This::OnShop>},
        buyButton{this, "BuyBtn", click<&This::OnBuy>}, maskButton{this, "Mask", click<&This::OnMask>},
        closeRecordsButton{this, "CloseRecords", click<&This::OnMask>};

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
    // Shared by the mask and the close button of the drawer. It changes just the check box and
    // does not touch recordRoot, so the box stays the one place that says whether the drawer
    // should be open.
    void OnMask() { recordsCheckBox->SetIsOn(false); }
    void OnState();
    void OnRules();
    void OnTasks();
    void OnShop();
    void OnBuy();
    // The champion's key differs between the groups: ChampionTab in tabRoot, ChaimpionRecordTab in
    // recordTabGroup. A caller must pass the key that belongs to the group it asks about.
    bool IsChampion(const UIRadioGroup& tabs, std::string_view key) const;
    // Gives a reference, not a copy. The map is ordered by std::greater, so begin() is the latest
    // day, and adding a day later leaves references to the other days valid.
    const BetGameRecordCache::Days& Days() const;
    std::string RecordsText(int index) const;   // bets and results of one day
    std::string stage_;

    struct Closed {
        // The flags below belong to this day, so they mean nothing while it is 0.
        int day = 0;   // 0: not checked yet
        bool matches = false, champion = false;
    } closed_;
    // Starting at 0 makes the first check due at once.
    std::int64_t nextCheckAt_ = 0;   // by the lobby's clock
};

// An outcome to bet on, with its odds and the player's stake.
struct BetOutcomeView {
    // False if there is no such outcome.
    bool Show(const BetGameTeamGroup& group, const BetGameTeamMsg* outcome, bool open) const;
    // The struct is an aggregate that the rows fill by position: flag, name, who, lines, stake,
    // button. Four of the fields are texts of the same type, so swapping two of them still
    // compiles and shows the values in the wrong controls of MatchRow and TeamRow.
    Ctl<UIImage> flag;
    Ctl<UIText> nameText, whoText, linesText, stakedText;
    Ctl<UIButton> button;
};

// The matches, one per page.
class LobbyBetGameTeamGroupPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameTeamGroupPanel;

    class MatchRow final : public UIListItemBusiness {
    public:
        explicit MatchRow(const This& panel) : panel_(panel) {}

    private:
        // The view's button carries no click<>, because the handler belongs to the row class that
        // uses the view: OnBet(UIButton&) here, OnBet() in TeamRow.
        BetOutcomeView blue{{this, "BlueTeamFlag"},     {this, "BlueTeamNameText"}, {this, "BlueTeamWhoText"},
                            {this, "BlueTeamLineText"}, {this, "BlueBetNumText"},   {this, "BetBlueTeamBtn"}},
            red{{this, "RedTeamFlag"},     {this, "RedTeamNameText"}, {this, "RedTeamWhoText"},
                {this, "RedTeamLineText"}, {this, "RedBetNumText"},   {this, "BetRedTeamBtn"}},
            equal{{this, "EqualFlag"},     {this, "EqualNameText"},   {this, "EqualWhoText"},
                  {this, "EqualLineText"}, {this, "EqualBetNumText"}, {this, "BetEqualBtn"}};
        void OnInit() override;
        void OnRefresh() override;
        // One handler serves three outcomes, so the button passed in is what tells blue, red and
        // the draw apart.
        void OnBet(UIButton& button);
        const This& panel_;
    };

    Ctl<UIPage> groupPageScroll{this, "GroupPageScroll"};
    Ctl<UIList> teamGroupList{this, "TeamGroupList", rows<MatchRow>};
    Ctl<UIText> sessionMessageText{this, "SessionMsgText"}, betEndTimeText{this, "BetEndTimeText"};
    Ctl<UIButton> leftGroupButton{this, "LeftGroupButton", click<&This::OnLeft>},
        rightGroupButton{this, "RightGroupButton", click<&This::OnRight>};

    void OnShow() override;
    void OnUpdate() override;
    void ShowMatches();
    void Refresh();
    void ShowPage();
    // The step is signed: -1 goes to the previous match and 1 to the next.
    void Turn(int step);
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    std::vector<int> matches_;   // their ids
    // An index into matches_, valid only while it is below matches_.size(). With no matches, even
    // 0 points at nothing.
    int page_ = 0;
};

// Bets on the champion.
class LobbyBetGameChampionBetPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameChampionBetPanel;

    class TeamRow final : public UIListItemBusiness {
    public:
        explicit TeamRow(const This& panel) : panel_(panel) {}

    private:
        // The last two control names are those of the blue team in MatchRow, but here they belong
        // to the row's only outcome.
        BetOutcomeView team{{this, "Flag"},         {this, "TeamNameText"},   {this, "TeamNameWinText"},
                            {this, "TeamLineText"}, {this, "BlueBetNumText"}, {this, "BetBlueTeamBtn"}};
        Ctl<UIImage> hotTag{this, "HotTag"};
        void OnInit() override;
        void OnRefresh() override;
        void OnBet();
        const This& panel_;
    };

    Ctl<UIList> contentList{this, "Content", rows<TeamRow>};
    Ctl<UIText> endDateDescText{this, "EndDateDesText"};

    void OnShow() override;
    // Drops the rows while the panel is hidden, so the count has to be set again on the next
    // showing before there are rows to see.
    void OnHide() override { contentList->SetCount(0); }
    void OnUpdate() override;
    void ShowChampion();
    void Refresh();
    // Held by value, so the rows don't depend on the lifetime of a message. A pointer to an
    // element, such as Show() takes, lasts only until the vector changes.
    std::vector<BetGameTeamMsg> teams_;
    BetGameTeamGroup::State state_{};
};

// Places a bet. Requests the latest odds first, and asks the player to confirm if they have changed.
class LobbyBetOpearationPanel final : public UIPanelBusinessBase {
    using This = LobbyBetOpearationPanel;
    // Sets the number of price texts and of stake buttons alike, so that a text and a button with
    // the same index form a pair. The table's CostLevel has a length of its own, which may differ.
    static constexpr int levelCount = 3;
    Ctl<UIText> teamNameText{this, "TeamName"}, teamLinesText{this, "TeamLines"},
        ballNumberText{this, "BallNumber"};
    Ctl<UIImage> teamFlag{this, "TeamFlag"}, teamEqualFlag{this, "TeamEqualFlag"}, redBg{this, "RedBg"},
        blueBg{this, "BlueBg"};
    CtlRow<UIText> prices{this, "PriceLevel{0}Text", levelCount, 1};
    CtlRow<UIButton> stakes{this, "Level{0}Btn", levelCount, 1};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // Clears both stakes, so a bet that was waiting for odds or for the player's consent isn't
    // carried over into the next showing.
    void OnHide() override { pendingStake_ = unconfirmedStake_ = 0; }
    void ShowLines(float odds);
    // Shared by the stake buttons; the argument tells which level was chosen.
    void OnStake(UIButton& button);
    void OnLines(const GameMsg::QueryOneTeamLinesResponse& answer);
    void OnNoLines(int request);
    void OnAgreed(bool agreed);
    void Send();
    void OnSuccess();
    // A teamId_ of 1 is a draw. No team in the table has that id, so a draw has no team name or
    // flag to look up.
    int playingId_ = 0, teamId_ = 0;
    // Fresh odds are compared with this value, so it must be exactly what the panel displays;
    // otherwise a change could pass without the player being asked.
    float lines_ = 0;                // the odds shown to the player
    int pendingStake_ = 0;           // of the bet being placed; 0: none
    int unconfirmedStake_ = 0;       // of a bet whose odds have changed, until the player confirms
    // A bare pointer that owns nothing, so it may only be set to text that outlives the panel,
    // such as a string literal.
    const char* tooLateHint_ = "";   // the hint if it is too late
};

// Tasks that earn tokens.
class LobbyBetGameTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyBetGameTaskPanel;

    class TaskRow final : public UIListItemBusiness {
    public:
        explicit TaskRow(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> iconImage{this, "IconImage"}, overImage{this, "OverImage"},
            rewardIcon{this, "RewardIcon"};
        Ctl<UIText> text1{this, "Text1"}, text2{this, "Text2"}, rewardNumText{this, "RewardNumText"};
        Ctl<UIButton> startButton{this, "StartButton", click<&TaskRow::OnStart>},
            getButton{this, "GetButton", click<&TaskRow::OnGet>};
        void OnRefresh() override;
        void OnStart();
        void OnGet();
        const This& panel_;
        // Not owned. It is null until the row has a task, and a pointer into the table dies when
        // BetGameTableDataCache reads the table again.
        const BetGameBindTaskData* task_ = nullptr;
    };

    Ctl<UIList> contentList{this, "Content", rows<TaskRow>};
    Ctl<UIButton> closeButton{this, "closeBtn", click<&This::CloseUI>};
    void OnShow() override;
    void Refresh();
    void OnReward(const GameMsg::RewardBetGameTaskResponse& answer);
    // Ids in display order, the form in which BetGameTaskCache::Sorted() returns them. It is a
    // snapshot: a change in a task's state moves no row until the list is assigned again.
    std::vector<int> tasks_;
};

// The shop that takes tokens.
class LobbyBetExchangeShopPanel final : public UIPanelBusinessBase {
    using This = LobbyBetExchangeShopPanel;

    class GoodsRow final : public UIListItemBusiness {
    public:
        explicit GoodsRow(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> fromWhatImage{this, "FromWhatImg"}, toWhatImage{this, "ToWhatImg"};
        Ctl<UIText> costNumText{this, "CostNum"}, rewardNumText{this, "RewardNum"},
            timesText{this, "TimesText"};
        Ctl<UICheckBox> selectCheckBox{this, "SelectCheckBox", click<&GoodsRow::OnAlert>};
        Ctl<UIButton> rewardButton{this, "RewardBtn", click<&GoodsRow::OnExchange>};
        Ctl<UITipItem> fromTip{this, "FromTip"}, toTip{this, "ToTip"};
        void OnRefresh() override;
        void OnAlert();
        void OnExchange();
        const This& panel_;
        const BetGameExchangeShopData* goods_ = nullptr;
    };

    Ctl<UIList> listContent{this, "ListContent", rows<GoodsRow>};
    Ctl<UIButton> specialExchangeButton{this, "SpeExBtn", click<&This::OnSpecial>},
        gotoButton{this, "GotoBtn", click<&This::OnLook>},
        closeButton{this, "closeBtn", click<&This::BackUI>};
    Ctl<UIRawImage> specialRewardImage{this, "SpecialRewardImg"};
    Ctl<UIImage> specialTag{this, "SpecialTag"};
    Ctl<UIText> specialRewardText1{this, "SpecialRewardText1"}, specialPriceText{this, "SpecialPriceText"},
        dateTimeText{this, "DateTimeText"}, haveText{this, "HaveText"};

    void OnShow() override;
    // Runs on the way out, so what changed while the shop was open counts as seen too.
    void OnHide() override { MarkSeen(); }
    void MarkSeen();
    void ShowSpecialGoods();
    void ShowNormalGoods();
    void OnSpecial();
    void OnAgreed(bool agreed);
    void OnLook();
    void OnReward(const GameMsg::RewardExchangeShopGoodsResponse& answer);
    // Pointers not owned here, of the type that NormalExchangeGoods() returns. They last until the
    // table is read again, and their order is that of the moment they were collected.
    std::vector<const BetGameExchangeShopData*> goods_;
};
}   // namespace GameUI
