#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "core/panels/windows/window_structs.h"
#include "protocol/messages/goods.h"
#include "protocol/messages/named_goods.h"
#include <map>
#include <optional>

// Item ids of currencies and counters.
struct GetItemDataSpecialPropID {
    enum {
        Gold = GoodsId::GoldItem,
        Money = GoodsId::DiamondItem,
        Achievement = 100003,   // achievement and activity points: our tables have no such items
        Active = 100004,
        Exp = GoodsId::ExpItem,
        Pebble = GoodsId::PebbleItem,
        SkinFrag = GoodsId::SkinFragment,
        HeroFrag = GoodsId::HeroFragment
    };
};

// A reward from the server, and the scale of its picture.
struct RewardItem {
    ShopItemType Type{};
    int Data = 0, Num = 0;   // the id, and how many
    float scale = 1;
};

// Turns rewards from the server into rows of the reward windows.
struct ItemHelper {
    // Returns nothing, which is logged, if the tables don't have the item. `had` comes from the server: a
    // hero, skin or pet may be on trial, for `num` days. A skin on trial shows the icon of the card that it
    // came from.
    static std::optional<GameUI::GetItemData> CreateItemData(ShopItemType type, int data, int num,
                                                             int had = 0, const MaybeText& skinCardIcon = {});

    // Converts the rewards in a message; those that the tables don't have are left out.
    template <class List> static std::vector<GameUI::GetItemData> CreateItems(const List& rewards) {
        std::vector<GameUI::GetItemData> items;
        for (const auto& reward : rewards)
            if (auto item = CreateItemData(ShopItemType(reward.Type), reward.Data, reward.Num))
                items.push_back(std::move(*item));
        return items;
    }
};

// The scale of the icons of one kind.
struct GetSizeData {
    int id = 0;        // a PropTypeID; runes 91, heroes 92, skins 93, announcers 94, pets 95
    std::string des;   // a note for editors of the table
    float scale = 1;
    HAS_FIELDS;
};

class GetSizeDataMgr : public TSingleton<GetSizeDataMgr> {
public:
    const GetSizeData* GetScaleByTypeId(int tId);   // null if the kind needs no scaling

private:
    std::optional<std::map<int, GetSizeData>> sizes_;   // empty until first used
};
