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

    class UIChessCell final : public UIListItemBusiness {
    public:
        explicit UIChessCell(const This& panel) : panel_(panel) {}

    private:
        Ctl<UIImage> boxBarImg{this, "boxBarImg"}, iconImg{this, "iconImg"}, mulImg{this, "mulImg"},
            bigPriceEffect{this, "bigPriceEffect"};
        Ctl<UIText> nameText{this, "nameText"}, specialText{this, "specialText"};
        Ctl<UITipItem> tipComponent{this, "tipComponent"};
        Ctl<UIFxImage> effectImg{this, "effectImg"}, dynamicEffect{this, "dynamicEffect"};
        void PlayEffect(int effect) { dynamicEffect->Play(effect, false); }
        friend LobbyRichBossPanel;
        void OnRefresh() override;
        const This& panel_;
    };

    Ctl<UIText> haveDiceNumText{this, "haveDiceNumText"}, TopDiceNumText{this, "TopDiceNumText"},
        TalkDesText{this, "TalkDesText"}, DateText{this, "DateText"},
        NowCollectNumText{this, "NowCollectNumText"}, PointText{this, "PointText"};
    Ctl<UICustomSlider> FillSlider{this, "FillSlider"};
    Ctl<UIList> BoxList{this, "BoxList", rows<UIChessCell>};
    Ctl<UIImage> piece{this, "Piece"}, CollectNumRoot{this, "CollectNumRoot"}, TalkBubble{this, "TalkBubble"},
        TaskRedPoint{this, "TaskRedPoint"}, TouZiImg{this, "TouZiImg"}, DogFx{this, "DogFx"};
    Ctl<UIFxImage> DegreeEffectImg{this, "DegreeEffectImg"}, FullEffect{this, "FullEffect"};
    Ctl<UIComponent> Received{this, "Received"};
    Ctl<UIButton> RuleBtn{this, "RuleBtn", click<&This::OnRules>},
        CloseBtn{this, "CloseBtn", click<&This::OnClose>}, PlayBtn{this, "PlayBtn", click<&This::OnPlay>},
        GetBtn{this, "GetBtn", click<&This::OnTasks>}, BuyBtn{this, "BuyBtn", click<&This::OnBuy>},
        CollectRewardGotBtn{this, "CollectRewardGotBtn", click<&This::OnCollect>},
        DogButton{this, "DogButton", click<&This::OnMascot>};

    struct Step {
        int place;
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
    void SetCollectRewardState(bool taken = false);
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
    void Talk(const std::string& words);

    // A round: the die rolls, the piece moves, and each reward waits until the player has seen it.
    void OnRoll(const RichBossDataMgr::Roll& roll);
    void Walk();
    void OnStep(const Step& step);
    void OnArrived();
    void PlayEffect(const RichBossEvent& event);
    void ShowFoundReward();
    void ShowReward(const RichBossDataMgr::Rewards& rewards, void (This::*then)());
    void GoOn() { waits_ = false; }
    void OnRoundOver();
    void DirectReward();

    enum class Round { None, Rolling, Walking, Shining, Ending } round_ = Round::None;
    std::deque<Step> way_;
    int end_ = 0, points_ = 0;
    int doubledFrom_ = -1;   // rewards are doubled from this place to the start; -1: none
    float pause_ = 0;        // seconds until the next step
    bool waits_ = false;     // until the player has seen a reward
    float talk_ = 0;         // seconds since the mascot last began or stopped speaking
    Color diceColor_;
};

// Buys dice.
class LobbyRichBossBuyDicePanel final : public UIPanelBusinessBase {
    using This = LobbyRichBossBuyDicePanel;
    Ctl<UIImage> ItemImage{this, "ItemImage"};
    Ctl<UIText> NameText{this, "NameText"}, AttriText{this, "AttriText"}, LevelText{this, "LevelText"},
        PriceText{this, "Text"}, LimitText{this, "LimitText"}, buyNumLimitText{this, "buyNumLimitText"};
    Ctl<UIInputField> input{this, "UIInputField"};
    Ctl<UIButton> Add{this, "Add", click<&This::OnAdd>}, Minus{this, "Minus", click<&This::OnMinus>},
        AddMax{this, "AddMax", click<&This::OnAddMax>}, BuyButton{this, "BuyButton", click<&This::OnBuy>},
        CloseButton{this, "CloseButton", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    int Most() const;   // how many the player can buy now
    void OnTyped(const std::string& count);
    void OnTypedAll() { SetCount(count_); }
    void SetCount(int count);
    void ShowCount(int count);
    void OnAdd() { SetCount(count_ + 1); }
    void OnMinus() { SetCount(count_ - 1); }
    void OnAddMax() { SetCount(Most()); }
    void OnBuy();
    void OnBought();
    void ShowLimit();
    int count_ = 1;
};

// Tasks that earn dice.
class LobbyRichBossTaskPanel final : public UIPanelBusinessBase {
    using This = LobbyRichBossTaskPanel;
    class TaskITemBusiness final : public UIListItemBusiness {
        Ctl<UIImage> IconImage{this, "IconImage"}, OverImage{this, "OverImage"},
            RewardIcon{this, "RewardIcon"};
        Ctl<UIText> Text1{this, "Text1"}, Text2{this, "Text2"}, RewardNumText{this, "RewardNumText"};
        Ctl<UIButton> StartButton{this, "StartButton", click<&TaskITemBusiness::OnStart>},
            GetButton{this, "GetButton", click<&TaskITemBusiness::OnGet>};
        void OnRefresh() override;
        void OnStart();
        void OnGet();
        const RichBossTaskItem* task_ = nullptr;
    };
    Ctl<UIList> taskContentList{this, "Content", rows<TaskITemBusiness>};
    Ctl<UIButton> CloseButton{this, "CloseButton", click<&This::CloseUI>};

    void OnShow() override;
    void Refresh();
    void OnReward(int dice);
};

class LobbyRichBossRulePanel final : public UIPanelBusinessBase {
    Ctl<UIText> RuleTitle{this, "RuleTitle"}, ruleContentText{this, "ruleContentText"};
    Ctl<UIButton> BtnBack{this, "BtnBack", click<&LobbyRichBossRulePanel::CloseUI>};
    void OnShow() override;
};
}   // namespace GameUI
