#pragma once
#include "base/context.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

// How battles announce the player's kills: a style chosen in the lobby. The first one is free, the others are
// unlocked by honors.
struct ItemKillBroadcastStaticData {
    int id = 0;
    std::vector<int> lstHonorID;   // any of them unlocks it
    std::string summary, describe, iconPath;
    HAS_FIELDS;
    std::string Summary() const;   // in the player's language
    std::string Describe() const;
    bool HasHonorID(int honor) const;
};

struct ItemKillBroadcastAssetData {
    std::vector<ItemKillBroadcastStaticData> lstItemKillBroadcastData;
    HAS_FIELDS;
};

struct ItemKillBroadcast : Object {
    explicit ItemKillBroadcast(const ItemKillBroadcastStaticData& data) : StaticData(data) {}
    const ItemKillBroadcastStaticData StaticData;
    bool IsActive = false;   // unlocked
    bool IsUse = false;      // chosen
};

class ItemKillBroadcastDataMgr : public TDataSingleton<ItemKillBroadcastDataMgr> {
public:
    const std::vector<Ref<ItemKillBroadcast>>& LstItemKillBroadcast() const { return items_; }
    Ref<ItemKillBroadcast> GetItemKillBroadcast(int id) const;   // null if there is no such style
    Ref<ItemKillBroadcast> GetItemKillBroadcastByHonorID(int honor) const;
    void SetItemKillBroadcastActive(const std::vector<int>& honors);

protected:
    void OnLoad() override;
    void OnUnload() override { items_.clear(); }

private:
    std::vector<Ref<ItemKillBroadcast>> items_;
};

// Updates the styles from the player's setting and honors, in the lobby.
class ItemKillBroadcastBusiness : public BaseSceneBusiness {
protected:
    void OnStart() override;
    void OnDispose() override { curItem_.SetContext(nullptr); }

private:
    void OnSettingKillBroadcast(int id);
    void OnPushLsHeadgearData();
    void OnSetItemKillBroadcast(ItemKillBroadcast* item);
    void OnRemoveItemKillBroadcast(ItemKillBroadcast* item) { item->IsUse = false; }
    TContext<ItemKillBroadcast> curItem_{bind<&ItemKillBroadcastBusiness::OnSetItemKillBroadcast>(this),
                                         bind<&ItemKillBroadcastBusiness::OnRemoveItemKillBroadcast>(this)};
};

namespace GameUI {
// Lets the player choose how their kills are announced.
class LobbyBroadcastPanel final : public UIPanelBusinessBase {
    class BroadcastListItemBusiness final : public PanelRow<LobbyBroadcastPanel> {
        Ctl<UIImage> cardImage{this, "imgCard"};
        Ctl<UIComponent> selectImage{this, "imgSelect"}, bgImage{this, "Image_Bg"},
            activeImage{this, "Image_Active"};
        Ctl<UIText> expireText{this, "txtExpire"}, stateText{this, "txtState"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        void RefreshItemState();
        Ref<ItemKillBroadcast> item_;
    };

    Ctl<UIList> listContent{this, "ListContent", rows<BroadcastListItemBusiness>};
    Ctl<UIText> nameText{this, "NameText"}, descText{this, "DesText"};
    Ctl<UIButton> useButton{this, "UseButton", click<&LobbyBroadcastPanel::OnUseButton>};

    void OnShow() override;
    void OnDeinit() override { item_ = nullptr; }
    void OnRefreshKillBroadcastList() { listContent->RefreshAll(); }
    void SetItem(const Ref<ItemKillBroadcast>& item);
    void OnUseButton();
    Ref<ItemKillBroadcast> item_;   // selected
};
}   // namespace GameUI
