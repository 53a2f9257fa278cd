#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/ui_tips.h"
#include "core/ui/base_view.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/lottery/lucky_dial.h"
#include "lobby/lottery/spinwheel.h"

namespace GameUI {
// A prize on the wheel, or in the list of the player's wins: a row of a view that has Items().
class WheelViewItem final : public UIListItemBusiness {
public:
    explicit WheelViewItem(const auto& view)
        : items_([&view]() -> const WheelItems& { return view.Items(); }) {}

    void OnRefresh() override;

private:
    const std::function<const WheelItems&()> items_;
    Ctl<UITransformers> transformers{this, "uiTransformers"};
    Ctl<UIImage> icon{this, "icon"};
    Ctl<UIText> timeText{this, "time"}, itemNumText{this, "itemNum"}, itemNameText{this, "itemName"};
    Ctl<UITipItem> tip{this, "TipsComponet"};
};

// The wheel.
class LuckyDialMainView final : public GameData::BaseView<LuckyDialModel> {
    using This = LuckyDialMainView;

public:
    void Init(UIContainer& proxy, std::string_view baseName) override;
    void OnUpdate(float elapse) override;
    const WheelItems& Items() const;

private:
    void OnSetContext(LuckyDialModel* model) override;
    void OnRemoveContext(LuckyDialModel* model) override;
    void OnList(const WheelItems& prizes);
    void OnRemainNum(int turnCount);
    void OnStartTurn(int index);
    void OnFinish();
    void OnReady();
    void OnBtn() { LobbyLuckyDialHelper::Notification(LuckyDialAction::START_TURN); }
    void OnQuestionBtn() { LobbyLuckyDialHelper::Notification(LuckyDialAction::WHEEL_DES); }

    Ctl<UIImage> pointerImage{this, "pointerImg"}, lightImage{this, "imglight"},
        grayPointerImage{this, "pointerImggray"};
    Ctl<UIList> itemList{this, "itemList", rows<WheelViewItem>};
    Ctl<UIButton> button1{this, "Btn1_btn", click<&This::OnBtn>},
        questionButton{this, "questionBtn", click<&This::OnQuestionBtn>};
    Ctl<UIText> remainNumText{this, "remainNum"};
    Spinwheel spinwheel;
    float secondsUntilReturn_ = 0;   // until the pointer returns to the top; 0: it stays
    int showTime_ = 0;               // milliseconds from the end of a turn to its reward
    Ref<WheelItem> reward_;
    Subscriptions listening_;
};

// Beside the wheel: the player's wins, the amounts to win, and the time left.
class LuckyDialDetailsView final : public GameData::BaseView<LuckyDialModel> {
    using This = LuckyDialDetailsView;

public:
    const WheelItems& Items() const;

private:
    void OnSetContext(LuckyDialModel* model) override;
    void OnRemoveContext(LuckyDialModel*) override { listening_.Clear(); }
    void OnList(const WheelItems& prizes);
    void OnEmoney(int amount) { wonText->SetText(std::to_string(amount)); }
    void OnMaxReward(int amount) { maxRewardText->SetText(std::to_string(amount)); }
    void OnRemainTime(std::int64_t seconds);

    Ctl<UIList> list{this, "uiList", rows<WheelViewItem>};
    Ctl<UIText> remainTimeText{this, "remainTimeText"}, wonText{this, "thistime"},
        maxRewardText{this, "hightext"};
    Subscriptions listening_;
};

class LobbyLuckyDialPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> backButton{this, "BackButton", click<&LobbyLuckyDialPanel::OnClose>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnClose() {
        OnHide();   // ends the turn first, as that raises the same event, which can't be nested
        LobbyLuckyDialHelper::Notification(LuckyDialAction::CLOSE_PANEL);
    }

    const Ref<LuckyDialMainView> luckyDialMainView = make<LuckyDialMainView>();
    const Ref<LuckyDialDetailsView> luckyDialDetailsView = make<LuckyDialDetailsView>();
};
}   // namespace GameUI
