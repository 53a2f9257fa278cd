/*
 * Lays out the watching panel as two mirrored sides, each with a status list, a bag list and a
 * list of new items that share one vector of hero ids. Rows store no id of their own; they look it
 * up by list and index when needed. What a row attaches to a hero or bag on refresh has to be
 * detached when the row is cleared.
 */
#pragma once
#include "battle/watching/watch_get_equip_view.h"
#include "battle/watching/watch_hero_item.h"
#include "battle/world/battle_data_manager.h"
#include "core/ui/forms/ui_check_box.h"

namespace GameUI {
// Lists the heroes of both teams; tapping one follows it.
class BattleWatchMainPanel final : public UIPanelBusinessBase {
    class Row : public PanelRow<BattleWatchMainPanel> {
    public:
        using PanelRow::PanelRow;

    protected:
        // Looked up on each call, so a row reused at another index gets the right hero; 0 if there
        // is none.
        int Hero() const { return panel.HeroOf(*Item()); }   // actor id
    };

    class PlayerItemBusiness final : public Row {   // status of the hero
        using Row::Row;
        const Ref<UIWatchPlayerParticularItem> hero_ = make<UIWatchPlayerParticularItem>(this);
        void OnRefresh() override { hero_->SetContext(Hero()); }
        void OnSelected(bool selected) override { hero_->OnSelected(selected); }
        void OnClick() override { panel.OnViewPlayer(Hero()); }
        void OnClear() override { hero_->SetContext(0); }
        // The item listens to its actor until the context is 0; otherwise events could still reach
        // the controls of a disposed row.
        void OnDispose() override { hero_->SetContext(0); }
    };

    class ItemsRow final : public Row {   // items of the hero
        using Row::Row;
        Ctl<UIBattlePlayerBag> playerBag{this, "playerBag"};
        void OnRefresh() override;
        void OnClear() override { playerBag->SetBattlePlayerBag(nullptr); }
    };

    class NewItemsRow final : public Row {
        using Row::Row;
        const Ref<WatchGetEquipUIView> view_ = make<WatchGetEquipUIView>();
        void OnInit() override { view_->Init(*Item(), ""); }
        void OnRefresh() override;
        // Without this call the view would not notice that an item has arrived.
        void OnUpdate(float elapse) override { view_->OnUpdate(elapse); }
        void OnClear() override;
        void OnDispose() override { OnClear(); }
    };

    struct Side {
        const TeamType team;
        // References to the panel's own controls let one loop serve both teams; a Side must not
        // outlive its panel.
        const Ctl<UIComponent>&info, &equip, &getEquip;
        const Ctl<UIList>&heroList, &bagList, &newItemList;
        const Ctl<UICheckBox>& box;   // shows the bags instead of new items
        float boxPosition;            // its position next to the bags; smaller without them
        // The position here is the row index in all three lists, so call SetCounts after changing
        // it.
        std::vector<int> ids;         // hero ids
    };

    Ctl<UIComponent> blueInfo{this, "BattleWatchBluePlayerInfoView"},
        redInfo{this, "BattleWatchRedPlayerInfoView"}, blueEquip{this, "BattleWatchBluePlayerEquipView"},
        redEquip{this, "BattleWatchRedPlayerEquipView"}, blueGet{this, "BuleGetEquipView"},
        redGet{this, "RedGetEquipView"};
    Ctl<UIList> blueHeroList{this, "BluePlayerParticularList", rows<PlayerItemBusiness>},
        redHeroList{this, "RedPlayerParticularList", rows<PlayerItemBusiness>},
        blueBagList{this, "BluePlayerBagList", rows<ItemsRow>},
        redBagList{this, "RedPlayerBagList", rows<ItemsRow>},
        blueGetList{this, "BuleGetEquipUIList", rows<NewItemsRow>},
        redGetList{this, "RedGetEquipUIList", rows<NewItemsRow>};
    Ctl<UICheckBox> blueBox{this, "BlueCheckBox", click<&BattleWatchMainPanel::OnCheckBox>},
        redBox{this, "RedCheckBox", click<&BattleWatchMainPanel::OnCheckBox>};
    // Blue must stay first: OnChangeViewPlayer and OnViewPlayer use a comparison as the subscript.
    // The sign of boxPosition decides to which side a box moves.
    Side sides_[2] = {
        {blueTeam, blueInfo, blueEquip, blueGet, blueHeroList, blueBagList, blueGetList, blueBox, 485, {}},
        {redTeam, redInfo, redEquip, redGet, redHeroList, redBagList, redGetList, redBox, -485, {}}};

    void OnStart() override;
    void OnShow() override;
    void OnEnd() override;
    void ListHeroes();
    void SetCounts();
    void OnCheckBox(UICheckBox& box, bool on);
    void OnChangeViewPlayer(int index);   // 0 to 4: blue team, 5 to 9: red team
    void OnViewPlayer(int actorID);
    int HeroOf(const UIListItem& row) const;

    // Doesn't keep the sub-panel alive, so OnEnd tests it before destroying it.
    Weak<UIUniverse> progress_;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
