#pragma once
#include "core/app/universe_parts.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"

struct ShopItem;

// Handles broadcasts to all players: in the lobby they run over the screen; while the player is busy, they
// only go into the history. Also sends the player's own broadcasts, which cost an item each.
class BroadcastBusiness : public BaseSceneBusiness {
public:
    static void OfferItem();   // offers the item that a broadcast costs
    static void SendText(const std::string& text);

protected:
    void OnStart() override;

private:
    void OnBroadcast(const EventArg& message);
    void AddData(const Ref<Content>& last, const std::vector<Ref<Content>>& playerBroadcasts);
    static void ShowPanel();
    void OnOpenPanel() { ShowPanel(); }
    static void RefreshBroad();
    void OnRefreshBroad() { RefreshBroad(); }
    void OnRefreshBroadData();

    void OnBroadBtnClick();
    void OnShowBroadcastEditPanel();
    static void BuyOtherProp(int buyType, int count, const ShopItem& item);
};
