#pragma once
#include "core/panels/windows/ui_tips.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_list_item.h"

namespace GameUI {
// A cell in a row of battle items. Holding a finger on it shows what the item does.
//
//     equips->CreateBusinessHandler = [this] { return make<LobbySimpleEquipItemBusiness>(items_); };
class LobbySimpleEquipItemBusiness final : public UIListItemBusiness {
public:
    explicit LobbySimpleEquipItemBusiness(const std::vector<int>& equips) : equips_(equips) {}   // item ids
    void OnRefresh() override;

private:
    Ctl<UIImage> iconImage{this, "imgIco"};
    Ctl<UITipItem> tips{this, "uiTips"};
    const std::vector<int>& equips_;   // owned by the panel, which may change them
};
}   // namespace GameUI
