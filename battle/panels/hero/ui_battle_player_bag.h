#pragma once
#include "battle/actors/items/battle_bag.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_text.h"

// New items in a bag, for spectators: each is shown flying into its slot.
class BattleWatchBagSlotData : public TDataSingleton<BattleWatchBagSlotData> {
public:
    enum WatchShowItemState { SHOW = 1, PLAY, END };

    struct WatchShowItemData {
        WatchShowItemState state = SHOW;
        Ref<BattleItemSlot> prop;
    };

    std::map<int, WatchShowItemData> dict;   // by the server's item id

    WatchShowItemData* Get(int id) {   // null if the item isn't new
        const auto found = dict.find(id);
        return found == dict.end() ? nullptr : &found->second;
    }

    void RemoveBy(WatchShowItemState state) {
        std::erase_if(dict, [=](const auto& item) { return item.second.state == state; });
    }

protected:
    void OnUnload() override { dict.clear(); }
};

namespace GameUI {
// The six slots of a hero's bag. Updates itself when the bag changes.
//
//     UIBattlePlayerBag Items bagItemList=Places
//         UIList Places ...
class UIBattlePlayerBag final : public UIComponent {
public:
    HAS_FIELDS;
    int UIType() const override { return 12; }
    const Ref<BattleBag>& BattlePlayerBag() const { return bag_; }
    void SetBattlePlayerBag(const Ref<BattleBag>& bag);   // null: keeps showing the current items

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    class BattleRecordBagSlot final : public UIListItemBusiness {
    public:
        explicit BattleRecordBagSlot(const UIBattlePlayerBag& row) : row_(row) {}

    private:
        void OnRefresh() override;
        void OnClear() override;
        Ctl<UIComponent> mainPanel{this, "MainPanel"};
        Ctl<UIImage> imageIcon{this, "imgIco"};
        Ctl<UIText> countText{this, "txtCount"}, stateLevelText{this, "txtLevel"};
        Ctl<UIFxImage> getItemEffect{this, "GetItemEffect"};
        const UIBattlePlayerBag& row_;
    };

    void RefreshPlayerBagList();

    static constexpr std::size_t slotCount = 6;
    Weak<UIList> bagItemList_;
    std::vector<Ref<BattleItemSlot>> items_;
    Ref<BattleBag> bag_;
    Subscriptions bagListening_;
};
}   // namespace GameUI
