/*
 * Draws one reward or price as a cell, and fills a container with such cells. ShowRewards creates
 * the cells and calls Refresh on each, which looks up the item's appearance by type and id.
 */
#include "lobby/activities/screens/reward_slot_item.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/ui/ui_tools.h"
#include "lobby/items/goods_look.h"
#include "lobby/items/prop_manager.h"

namespace GameUI {

void LobbyActivityRewardSlotItem::OnInit() {
    UIContentItem::OnInit();
    // Controls are searched for below the child named border, not below the cell itself.
    if (auto* const border = UITools::FindChild<UIContainer>("border", *this)) BindControls(*border);
}

void LobbyActivityRewardSlotItem::Refresh(const ActRewardItem& item, bool isNormalCount) {
    const auto look = LookOf(item.type, item.id);
    // An unknown item is logged and the cell is left as it was.
    if (!look)
        return GameLogging::Fatal(FatalDefine::LobbyActivityRewardSlotItemNullException,
                                  "Unknown reward {1} of type {0}", item.type, item.id);
    tip->SetText(look->name, look->description);
    icon->SetSprite(look->icon, true);
    icon->UiRect().SetScale({look->scale, look->scale, look->scale});
    levelText->SetText(look->Level());

    // Marks cards that lend a hero or a skin.
    const PropTypeID card = look->item ? look->item->typeId : PropTypeID::None;
    skinTrialImage->SetActive(card == PropTypeID::SkinEpCard);
    heroTrialImage->SetActive(card == PropTypeID::HeroEpCard);

    const int owned = isNormalCount ? 0 : PropManager::Instance().GetPropCountByItemId(item.id);
    countText->SetText(std::to_string(item.count));
    countText->SetActive(isNormalCount && item.count > 1);
    // A price shows owned/needed, with the owned number in red if it is too small: 3 of 5 gives a
    // red 3 before /5, while 5 of 5 has no color.
    needCountText->SetText(
        Format(owned < item.count ? "<color=#ff7361>{0}</color>/{1}" : "{0}/{1}", owned, item.count));
    needCountText->SetActive(!isNormalCount);
    needBack->SetActive(!isNormalCount);
}

void ShowRewards(UIAttachContent& cells, const std::vector<ActRewardItem>& items) {
    cells.DynamicAddItems(int(items.size()));
    for (int i = 0; i < cells.DataCount(); ++i)
        if (auto* const cell = dynamic_cast<LobbyActivityRewardSlotItem*>(cells[i]))
            cell->Refresh(items[i], true);
}
}   // namespace GameUI
