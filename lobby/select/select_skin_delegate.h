#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/heroes/hero_views.h"

// The skins of the player's hero to choose from before a battle. It is also the delegate of rooms; others
// choose for somebody else, or tell somebody else of the choice.
class BattleRoomSelectSkinDelegate_Common : public ViewDelegate {
public:
    virtual int playerHero() const;
    virtual int playerSkin() const;
    const std::vector<SkinSlotViewInfo>& lstSkin() const { return skins_; }
    virtual void SelectSkin(int id);   // or offers it, if the player may not wear it
    void SelectSkinByIndex(int index);
    void TipBuySkin(int skinId);

    void OnShow() override;
    void Dispose() override { skins_.clear(); }

protected:
    virtual void SendSelectedSkin(int skinId);
    virtual int Fault() const { return 3037; }   // by which it is reported that a skin can't be worn

private:
    void UpdateUserAllHero();
    void Refresh();   // the list, too
    void OnRoom();    // only what has changed

    std::vector<SkinSlotViewInfo> skins_;
    int lastHero_ = 0, lastSkin_ = 0;   // as they were shown last
};
using ISelectSkinDelegate = BattleRoomSelectSkinDelegate_Common;
