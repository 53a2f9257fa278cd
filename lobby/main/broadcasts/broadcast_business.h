#pragma once
#include "core/app/universe_parts.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"

struct ShopItem;

// Takes what the server sends to everybody: onto the screen in the lobby, and only into the history while the
// player has something better to do. Also the way to speak to everybody oneself, which costs an item.
class BroadcastBusiness : public BaseSceneBusiness {
public:
    static void OfferItem();   // to buy one with which the player can speak to everybody
    static void Say(const std::string& text);

protected:
    void OnStart() override;

private:
    void SaveBroadcastData(const EventArg& message);
    void AddData(const Ref<Content>& last, const std::vector<Ref<Content>>& ofPlayers);
    static void ShowPanel();
    void OnOpenPanel() { ShowPanel(); }
    static void RefreshBroad();
    void OnRefreshBroad() { RefreshBroad(); }
    void OnRefreshBroadData();

    void OnBroadBtnClick();
    void OnShowBroadcastEditPanel();
    static void BuyOtherProp(int buyType, int count, const ShopItem& item);
};
