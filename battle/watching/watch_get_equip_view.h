#pragma once
#include "battle/panels/hero/ui_battle_player_bag.h"
#include "core/ui/base_view.h"
#include "core/ui/lists/ui_layout_mono.h"

namespace GameUI {
// An item that flies into a hero's bag.
class UIMoveToItemView final : public Object, public ControlOwner {
public:
    explicit UIMoveToItemView(UIContainer& flying);   // `flying` shows the item
    const Ref<UIComponent> newCom;
    bool IsPlaying() const { return item_ != 0; }
    void Play(int item, const std::string& iconPath, int actionId, const Callback<void()>& arrived);
    void Stop() { item_ = 0; }
    void OnUpdate();

private:
    void OnStage(UAComponent&, UAComponent::EPlayStage stage);
    Ctl<UIImage> icon{this, "Icon"};
    Ctl<UIFxImage> getItemEffect{this, "GetItemEffect"};
    Ctl<UIComponent> mainPanel{this, "MainPanel"};   // its action moves it
    int item_ = 0;                                   // the server's item id
    std::int64_t arrivesAt_ = 0;                     // by the battle's clock
    Callback<void()> onArrived_;
};

// Shows the items that a hero has just got.
class WatchGetEquipUIView final : public GameData::BaseView<BattleBag> {
public:
    Ref<DynamicCharacter> actor;   // the hero
    void OnUpdate(float) override;

private:
    void OnSetContext(BattleBag* bag) override;
    void OnRemoveContext(BattleBag*) override;
    void RefreshPlayerBagList();
    UIMoveToItemView* CreateMoveToItem();
    void OnArrived();
    void Recycle();

    Ctl<MultipleUIFXImage> getItemEffect{this, "GetItemEffect"};
    Ctl<UILayoutMonoHelper> container{this, "MoveToItemContainer"};
    std::vector<Ref<UIMoveToItemView>> movingItems_;   // including those waiting to be reused
    Subscriptions bagListening_;
};
}   // namespace GameUI
