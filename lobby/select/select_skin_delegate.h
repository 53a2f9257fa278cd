#pragma once
#include "core/ui/view_delegate.h"
#include "lobby/heroes/hero_views.h"

// The skins of the player's hero to choose from before a battle. Rooms use this class itself; derived classes
// choose for another player, or report the choice elsewhere.
class BattleRoomSelectSkinDelegate_Common : public ViewDelegate {
    using This = BattleRoomSelectSkinDelegate_Common;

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
    virtual int FaultCode() const { return 3037; }   // for a skin that can't be worn

private:
    void UpdateUserAllHero();
    void Refresh();   // the list, too
    void OnRoom();    // only what has changed

    std::vector<SkinSlotViewInfo> skins_;
    int lastHero_ = 0, lastSkin_ = 0;   // as last shown
};

using ISelectSkinDelegate = BattleRoomSelectSkinDelegate_Common;
inline constexpr PanelValue<Ref<ISelectSkinDelegate>> skinDelegate{"delegate"};
