#pragma once
#include "base/text.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/ui_panel.h"
#include "engine/render/texture.h"
#include <vector>

// How the strip of a player's timed items lies in a screen; of PROP_STATUS_REFRESH_POS.
struct PropStatusPosArgs {
    std::string proxyPanelName;
    bool isHorizontal = false;
    float padding = 0;
};

struct ShopItem;

// What MessageExchangeItemPanel asks with.
struct MessageExchangeItemCallBackParam {
    int price = 0, exTimes = 0;   // exTimes: how often he did it
    GameUI::Answer<int> exchangeCallBack;
    std::string titleName, name, attri, limit;
    Ref<Sprite> sprite, exSprite;   // of the item, and of what it costs
    float spriteScale = 1;
    int maxCount = 0, ownMoney = 0;
};

// What many screens of the lobby open or ask in the same way.
struct LobbyPanelManager {
    static inline std::vector<int> UnlockHeadId;   // heads that the player owns
    static inline std::string shareRecordId;       // the battle whose record is shared

    // The strip of his timed items as a part of that screen; none while nobody has built it.
    static UIUniverse* AddPropStatusPanel(GameUI::UIPanelBusinessBase& host, const std::string& hostName,
                                          const std::string& strip, std::string_view anchor,
                                          bool isHorizontal, float padding);

    // Asks how many of an item the player takes in exchange.
    static void OpenExchangeItem(const MessageExchangeItemCallBackParam& item, int itemId);
    // Asks how many he buys of something from the VIP shop.
    static void BuyShopVIPItem(const ShopItem& item, int propId, int limitCount);
    static void BuyVIPItemStoreVIP(int vipItemId, int num, int buyType);
    // Uses an item of the bag; for some with a new name, or which reward was chosen.
    static void UseItem(int itemId, int count, const MaybeText& newName = {});

    // What the player has got; from the gold store, with a sound.
    static void ShowGetItemHint(const std::vector<GameUI::GetItemData>& items);
    static void ShowGetGoldStoreItem(const std::vector<GameUI::GetItemData>& items);

    // Asks for another name: of the player, by an item that allows it, and of a pet.
    static void ChangeUserNameByPropId(int propId);
    static void ChangePetName(int petId, const std::string& present);
    static void ChangePetNameMsg(int petId, const std::string& name);
    static void ShowAlertMsg(const std::vector<std::string>& wrong);

    static void SendBroadcast();   // writes to everybody
};
