#pragma once
#include "base/fields.h"
#include "base/singleton.h"
#include "core/panels/windows/window_structs.h"
#include "net/messages/goods.h"
#include <map>
#include <optional>

// Currencies and counters as items of the lobby.
struct GetItemDataSpecialPropID {
    enum {
        Gold = 100001,
        Money = 100002,   // diamonds
        Achievement = 100003,
        Active = 100004,
        Exp = 100005,
        Pebble = 100006,
        SkinFrag = 103020,
        HeroFrag = 103030
    };
};

// Something that the server gives, and how large its picture is.
struct RewardItem {
    int Type = 0, Data = 0, Num = 0;   // a ShopItemType, which one, and how many
    float scale = 1;
};

// What the windows for rewards show of what the server gives.
struct ItemHelper {
    // An item as windows show it. None, with a line in the log: the tables don't have it. `had` is the
    // server's: a hero, skin or pet may be on trial, for `num`. A skin on trial is shown by the icon of the
    // card that it came from.
    static std::optional<GameUI::GetItemData> CreateItemData(int type, int data, int num, int had = 0,
                                                             const MaybeText& skinCardIcon = {});
    // The items of a message's list; those that the tables don't have are left out.
    template <class List> static std::vector<GameUI::GetItemData> CreateItems(const List& given) {
        std::vector<GameUI::GetItemData> items;
        for (const auto& reward : given)
            if (auto item = CreateItemData(reward.Type, reward.Data, reward.Num))
                items.push_back(std::move(*item));
        return items;
    }
};

// How large icons of a kind are shown.
struct GetSizeData {
    int id = 0;        // a PropTypeID; runes 91, heroes 92, skins 93, voice packages 94, pets 95
    std::string des;   // for those who edit the table
    float scale = 1;
    HAS_FIELDS;
};
class GetSizeDataMgr : public TSingleton<GetSizeDataMgr> {
public:
    const GetSizeData* GetScaleByTypeId(int tId);   // null: icons of that kind stay as they are

private:
    std::optional<std::map<int, GetSizeData>> dicItem_;   // none: it hasn't been read yet
};
