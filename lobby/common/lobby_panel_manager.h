#pragma once
#include "base/text.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/ui_panel.h"
#include "engine/render/texture.h"
#include <vector>

// How the strip with the player's timed items is placed in a screen; carried by PROP_STATUS_REFRESH_POS.
struct PropStatusPosArgs {
    std::string proxyPanelName;
    bool isHorizontal = false;
    float padding = 0;
};

struct ShopItem;

// What MessageExchangeItemPanel offers.
struct MessageExchangeItemCallBackParam {
    int price = 0, exTimes = 0;   // exTimes: number of exchanges so far
    GameUI::Answer<int> exchangeCallBack;
    std::string titleName, name, attri, limit;
    Ref<Sprite> sprite, exSprite;   // of the item, and of what it costs
    float spriteScale = 1;
    int maxCount = 0, ownMoney = 0;
};

inline constexpr PanelValue<MessageExchangeItemCallBackParam> offeredExchange{"Parameter"};

// Windows and questions used by many of the lobby's screens.
struct LobbyPanelManager {
    static inline std::vector<int> UnlockHeadId;   // portraits that the player owns
    static inline std::string shareRecordId;       // the battle whose record is shared

    // Adds the strip with the player's timed items to a screen. Null if it can't be shown.
    static UIUniverse* AddPropStatusPanel(GameUI::UIPanelBusinessBase& host, const std::string& hostName,
                                          const std::string& strip, std::string_view anchor,
                                          bool isHorizontal, float padding);

    // Asks how many of an item the player wants in exchange.
    static void OpenExchangeItem(const MessageExchangeItemCallBackParam& item, int itemId);
    // Asks how many of an item the player buys from the VIP shop.
    static void BuyShopVIPItem(const ShopItem& item, int propId, int limitCount);
    static void BuyVIPItemStoreVIP(int vipItemId, int count, int buyType);
    // Uses an item of the bag. Some need a new name, or the selected reward.
    static void UseItem(int itemId, int count, const MaybeText& newName = {});

    // Shows what the player has received; the second one also plays a sound.
    static void ShowGetItemHint(const std::vector<GameUI::GetItemData>& items);
    static void ShowGetGoldStoreItem(const std::vector<GameUI::GetItemData>& items);

    // Asks for a new name: for the player, by means of an item that allows it, or for a pet.
    static void ChangeUserNameByPropId(int propId);
    static void ChangePetName(int petId, const std::string& currentName);
    static void ChangePetNameMsg(int petId, const std::string& name);
    static void ShowAlertMsg(const std::vector<std::string>& wrongParts);

    static void SendBroadcast();   // opens the panel for messages to everybody
};
