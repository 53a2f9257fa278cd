#pragma once
#include "core/panels/windows/ui_tips.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_list_item.h"

// A cell in a row of battle items. It tells what its item does while a finger rests on it.
//
//     equips->CreateBusinessHandler = [this] { return make<LobbySimpleEquipItemBusiness>(items_); };
class LobbySimpleEquipItemBusiness final : public GameUI::UIListItemBusiness {
public:
    explicit LobbySimpleEquipItemBusiness(const std::vector<int>& equips) : equips_(equips) {}   // their ids
    void OnRefresh() override;

private:
    GameUI::Ctl<GameUI::UIImage> imgIco{this, "imgIco"};
    GameUI::Ctl<GameUI::UITipItem> uiTips{this, "uiTips"};
    const std::vector<int>& equips_;   // of the panel, which may change them
};
