#include "lobby/activities/screens/reward_slot_item.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/ui/ui_tools.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/prop_manager.h"
#include "lobby/items/reward_items.h"
#include "lobby/runes/rune_tables.h"

namespace GameUI {

void LobbyActivityRewardSlotItem::OnInit() {
    UIContentItem::OnInit();
    if (auto* const border = UITools::FindChild<UIContainer>("border", *this)) BindControls(*border);
}

void LobbyActivityRewardSlotItem::Refresh(const ActRewardItem& item, bool isNormalCount) {
    std::string name, description, picture, step;
    float scale = 1;
    const auto show = [&](const BaseItemData& data, const std::string& text) {
        name = data.Name();
        description = text;
        picture = data.iconPath;
        scale = data.icoScale;
        return true;
    };
    const auto find = [&] {
        switch (item.type) {
        case ShopItemType::Diamond:
        case ShopItemType::Gold:
        case ShopItemType::Prop:
        case ShopItemType::Pebble:
            if (const PropItemData* const prop = PropItemDataMgr::Instance().GetPropItemById(item.id))
                return show(*prop, prop->Description());
            return false;
        case ShopItemType::Rune:
            if (const RuneItemData* const rune = RuneItemDataMgr::Instance().GetRuneItemData(item.id)) {
                step = std::to_string(rune->level);
                return show(*rune, rune->Description());
            }
            return false;
        case ShopItemType::Hero:
            if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(item.id)) {
                name = hero->Name();
                picture = hero->squareHeadPath;
                scale = 0.5f;
                return true;
            }
            return false;
        default: return false;
        }
    };
    if (!find())
        return GameLogging::Fatal(FatalDefine::LobbyActivityRewardSlotItemNullException,
                                  "Unknown reward {1} of type {0}", item.type, item.id);
    tip->SetText(name, description);
    icon->SetSprite(picture, true);
    icon->UiRect().SetScale({scale, scale, scale});
    levelText->SetText(step);
    ShowCard(item);

    const int owned = isNormalCount ? 0 : PropManager::Instance().GetPropCountByItemId(item.id);
    countText->SetText(std::to_string(item.count));
    countText->SetActive(isNormalCount && item.count > 1);
    needCountText->SetText(
        Format(owned < item.count ? "<color=#ff7361>{0}</color>/{1}" : "{0}/{1}", owned, item.count));
    needCountText->SetActive(!isNormalCount);
    needBack->SetActive(!isNormalCount);
}

// Marks cards that lend a hero or a skin.
void LobbyActivityRewardSlotItem::ShowCard(const ActRewardItem& item) {
    const PropItemData* const prop =
        item.type == ShopItemType::Prop ? PropItemDataMgr::Instance().Get(item.id) : nullptr;
    const bool marked = prop && !IsUnmarkedCard(item.id);
    skinTrialImage->SetActive(marked && prop->typeId == PropTypeID::SkinEpCard);
    heroTrialImage->SetActive(marked && prop->typeId == PropTypeID::HeroEpCard);
}

void ShowRewards(UIAttachContent& cells, const std::vector<ActRewardItem>& items) {
    cells.DynamicAddItems(int(items.size()));
    for (int i = 0; i < cells.DataCount(); ++i)
        if (auto* const cell = dynamic_cast<LobbyActivityRewardSlotItem*>(cells[i]))
            cell->Refresh(items[i], true);
}
}   // namespace GameUI
