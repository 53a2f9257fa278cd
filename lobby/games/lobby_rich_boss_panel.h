/*
 * Declares the panels of a dice board game: the board itself, a dialog for buying dice, a list of
 * tasks and a page of rules. The board panel drives a round with a small state machine: round_
 * tells the phase, way_ queues the steps still to walk, and pause_ and isWaiting_ hold the next
 * step back. The other panels keep little state, chiefly the chosen count and the task behind a
 * row. Buttons are bound to their handlers where they are declared.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_value_widgets.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/games/dice_board.h"
#include <deque>

namespace GameUI {
// The dice board: the player throws the die, the piece moves, and the player gets what it finds.
class LobbyRichBossPanel final : public UIPanelBusinessBase {
    using This = LobbyRichBossPanel;

    // A cell of the board's list. It refers to the panel that owns it, so it must not outlive that
    // panel; the const reference lets it read the round's state but not change it. The friend
    // declaration opens the cell's private controls and PlayEffect to the panel.
    class UIChessCell final : public UIListItemBusiness {
    public:
        explicit UIChessCell(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> boxBarImage{this, "boxBarImg"}, iconImage{this, "iconImg"}, mulImage{this, "mulImg"},
            bigPriceEffect{this, "bigPriceEffect"};
        Ctl<UIText> nameText{this, "nameText"}, specialText{this, "specialText"};
        Ctl<UITipItem> tipComponent{this, "tipComponent"};
        Ctl<UIFxImage> effectImage{this, "effectImg"}, dynamicEffect{this, "dynamicEffect"};
        void PlayEffect(int effect) { dynamicEffect->Play(effect); }
        friend LobbyRichBossPanel;
        void OnRefresh() override;
        const This& panel_;
    };

    // The quoted name, not the member's, identifies the control, so the two may differ, as
    // talkDescText and "TalkDesText" do. Renaming a member is harmless; changing the string is
    // not.
    Ctl<UIText> haveDiceNumText{this, "haveDiceNumText"}, topDiceNumText{this, "TopDiceNumText"},
        talkDescText{this, "TalkDesText"}, dateText{this, "DateText"},
        nowCollectNumText{this, "NowCollectNumText"}, pointText{this, "PointText"};
    Ctl<UICustomSlider> fillSlider{this, "FillSlider"};
    Ctl<UIList> boxList{this, "BoxList", rows<UIChessCell>};
    Ctl<UIImage> piece{this, "Piece"}, collectNumRoot{this, "CollectNumRoot"}, talkBubble{this, "TalkBubble"},
        taskRedPoint{this, "TaskRedPoint"}, diceImage{this, "TouZiImg"}, dogEffect{this, "DogFx"};
    Ctl<UIFxImage> degreeEffectImage{this, "DegreeEffectImg"}, fullEffect{this, "FullEffect"};
    Ctl<UIComponent> received{this, "Received"};
    Ctl<UIButton> ruleButton{this, "RuleBtn", click<&This::OnRules>},
        closeButton{this, "CloseBtn", click<&This::OnClose>},
        playButton{this, "PlayBtn", click<&This::OnPlay>}, getButton{this, "GetBtn", click<&This::OnTasks>},
        buyButton{this, "BuyBtn", click<&This::OnBuy>},
        collectRewardGotButton{this, "CollectRewardGotBtn", click<&This::OnCollect>},
        dogButton{this, "DogButton", click<&This::OnMascot>};

    struct Step {
        int place;
        // A plain pointer that owns nothing: the text must live as long as the step stays in way_,
        // which a string literal does and a temporary string's c_str() does not.
        const char* hint;   // why the piece moves there; null: because of the die
    };

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void ShowBoard();
    void OnBoard();
    void ShowDice();
    void ShowTasks();
    void ShowBuying();
    void SetCollectRewardState(bool isTaken = false);
    void PutPiece(int place);

    bool IsFree() const;   // otherwise shows a hint that the piece is moving
    void OnPlay();
    void OnBuy();
    void OnTasks();
    void OnRules();
    void OnClose();
    void OnCollect();
    void OnCollected(const GameMsg::ExchangeRichManItemResponse& answer);
    void OnMascot();
    void Talk(const std::string& text);

    // A round: the die rolls, the piece moves, and each reward waits until the player has seen it.
    void OnRoll(const RichBossDataMgr::Roll& roll);
    void Walk();
    void OnStep(const Step& step);
    void OnArrived();
    void PlayEffect(const RichBossEvent& event);
    void ShowFoundReward();
    // The last argument is a method of this panel to run afterwards. It must take no arguments and
    // return nothing, as Continue and OnRoundOver do. Continue only clears isWaiting_; it doesn't
    // move the round on by itself.
    void ShowReward(const RichBossDataMgr::Rewards& rewards, void (This::*then)());
    void Continue() { isWaiting_ = false; }
    void OnRoundOver();
    void CountDice();   // the number left after a throw, which the screen shows last
    void DirectReward();

    enum class Round { None, Rolling, Walking, Shining, Ending } round_ = Round::None;
    // Steps wait here in order, which lets one throw lead to several moves, each with its own
    // hint.
    std::deque<Step> way_;
    int end_ = 0, points_ = 0;
    // The mark is -1 because places are plain ints and 0 could be a place too.
    int doubledFrom_ = -1;     // rewards are doubled from this place to the start; -1: none
    float pause_ = 0;          // seconds until the next step
    bool isWaiting_ = false;   // until the player has seen a reward
    float talkSeconds_ = 0;    // since the mascot last began or stopped speaking
    Color diceColor_;
};

// Buys dice.
class LobbyRichBossBuyDicePanel final : public UIPanelBusinessBase {
    using This = LobbyRichBossBuyDicePanel;
    Ctl<UIImage> itemImage{this, "ItemImage"};
    Ctl<UIText> nameText{this, "NameText"}, attriText{this, "AttriText"}, levelText{this, "LevelText"},
        priceText{this, "Text"}, limitText{this, "LimitText"}, buyNumLimitText{this, "buyNumLimitText"};
    Ctl<UIInputField> input{this, "UIInputField"};
    Ctl<UIButton> addButton{this, "Add", click<&This::OnAdd>},
        minusButton{this, "Minus", click<&This::OnMinus>},
        addMaxButton{this, "AddMax", click<&This::OnAddMax>},
        buyButton{this, "BuyButton", click<&This::OnBuy>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    int MaxCount() const;   // how many the player can buy now
    void OnTyped(const std::string& text);
    // Passes the stored count through SetCount again, so whatever was left in the field gives way
    // to count_.
    void OnTypedAll() { SetCount(count_); }
    // The plus, minus and maximum buttons all come through here and check no range themselves:
    // with count_ at 1, minus asks for 0, and plus can ask for more than MaxCount(). Limits
    // therefore belong here and not in the handlers.
    void SetCount(int count);
    void ShowCount(int count);
    void OnAdd() { SetCount(count_ + 1); }
    void OnMinus() { SetCount(count_ - 1); }
    void OnAddMax() { SetCount(MaxCount()); }
    void OnBuy();
    void OnBought();
    void ShowLimit();
    // Starts at 1, so a fresh panel offers a single purchase.
    int count_ = 1;
};

// Tasks that earn dice.
class LobbyRichBossTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyRichBossTaskPanel;

    class TaskITemBusiness final : public UIListItemBusiness {
        Ctl<UIImage> iconImage{this, "IconImage"}, overImage{this, "OverImage"},
            rewardIcon{this, "RewardIcon"};
        Ctl<UIText> text1{this, "Text1"}, text2{this, "Text2"}, rewardNumText{this, "RewardNumText"};
        Ctl<UIButton> startButton{this, "StartButton", click<&TaskITemBusiness::OnStart>},
            getButton{this, "GetButton", click<&TaskITemBusiness::OnGet>};
        void OnRefresh() override;
        void OnStart();
        void OnGet();
        // Null until a task is assigned, and not owned. The task must stay in place while the row
        // can still be clicked; if its storage is rebuilt, the row needs a new pointer first.
        const RichBossTaskItem* task_ = nullptr;
    };

    Ctl<UIList> taskContentList{this, "Content", rows<TaskITemBusiness>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>};

    void OnShow() override;
    void Refresh();
    void OnReward(int diceCount);
};

class LobbyRichBossRulePanel final : public UIPanelBusinessBase {
    Ctl<UIText> ruleTitleText{this, "RuleTitle"}, ruleContentText{this, "ruleContentText"};
    Ctl<UIButton> backButton{this, "BtnBack", click<&LobbyRichBossRulePanel::CloseUI>};
    void OnShow() override;
};
}   // namespace GameUI
