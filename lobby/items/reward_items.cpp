#include "lobby/items/reward_items.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/runes/rune_tables.h"

using namespace GameUI;
using Goods = GetItemDataGoodsType;
using PropID = GetItemDataSpecialPropID;

struct GetSizeDataObject {
    std::vector<GetSizeData> lstGetSizeData;
    HAS_FIELDS;
};
FIELDS(GetSizeData, FIELD(id), FIELD(des), FIELD(scale))
FIELDS(GetSizeDataObject, FIELD(lstGetSizeData))

std::optional<GetItemData> ItemHelper::CreateItemData(ShopItemType type, int data, int num, int had,
                                                      const MaybeText& skinCardIcon) {
    const auto missing = [&](const char* kind) {
        GameLogging::Error("Can't show a reward: unknown {0} {1}", kind, data);
        return std::nullopt;
    };
    const auto trial = [&](const char* key, const std::string& name) { return LocalText(key, name, num); };
    const auto prop = [&](int id) { return GetItemData{Goods::Prop, id, num}; };
    switch (type) {
    case ShopItemType::Diamond: return prop(PropID::Money);
    case ShopItemType::Gold: return prop(PropID::Gold);
    case ShopItemType::Exp: return prop(PropID::Exp);
    case ShopItemType::Pebble: return prop(PropID::Pebble);
    case ShopItemType::Rune:
        if (!RuneItemDataMgr::Instance().GetRuneItemData(data)) return missing("rune");
        return GetItemData{Goods::Rune, data, num};
    case ShopItemType::Hero: {
        const auto* const hero = HeroItemDataMgr::Instance().GetHeroItemData(data);
        if (!hero) return missing("hero");
        if (had != 1) return GetItemData{Goods::Hero, data, num};
        return GetItemData{Goods::Hero, data, 1, trial("Lobby.TasteCard", hero->Name())};
    }
    case ShopItemType::Skin: {
        const auto* const skin = SkinItemDataMgr::Instance().GetSkinItemData(data);
        if (!skin) return missing("skin");
        if (had != 1) return GetItemData{Goods::Skin, data, num};
        return GetItemData{Goods::Skin, data, 1, trial("Lobby.TasteCard", skin->Name()), skinCardIcon};
    }
    case ShopItemType::Pet: {
        const PetItemData* const pet = PetItemDataMgr::Instance().Get(data);
        if (!pet) return missing("pet");
        if (had != 2 && had != 3) return GetItemData{Goods::Pet, data, num};
        return GetItemData{Goods::Pet, data, num, trial("Bag.HeroTaste", pet->Name())};
    }
    default:
        if (PropItemDataMgr::Instance().GetPropItemById(data)) return prop(data);
        if (type == ShopItemType::Prop || type == ShopItemType::EyeSkin) return missing("item");
        return std::nullopt;
    }
}

const GetSizeData* GetSizeDataMgr::GetScaleByTypeId(int tId) {
    if (!sizes_) {
        sizes_.emplace();
        if (const auto table = ResourcesMgr::Instance().GetRes<GetSizeDataObject>(
                "Assets/EditorResources/configs/GetSize/GetSizeData.asset"))
            for (const GetSizeData& row : table->lstGetSizeData) sizes_->emplace(row.id, row);
    }
    const auto found = sizes_->find(tId);
    return found == sizes_->end() ? nullptr : &found->second;
}
