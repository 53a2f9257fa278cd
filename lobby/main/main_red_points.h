#pragma once
#include "lobby/main/lobby_main_part.h"

struct RunePage;

namespace GameUI {
// The red points on the main screen's menus. The one at the lower left stands for the whole left menu, which
// may be hidden.
class MainRedPoints final : public LobbyMainPart {
    Image activityRedImage{this, "ActivityRedImage"}, runeRedPoint{this, "RuneRedPoint"},
        legionRed{this, "LegionRed"}, battleTeamRedImage{this, "BattleTeamRedImage"},
        leftBottomRedPoint{this, "LeftBottomRedPoint"}, rankRedImage{this, "RankRedImg"},
        shopRedImage{this, "ShopRedImg"};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override;

private:
    void ShowActivity() { activityRedImage->SetActive(IsLit(RedPointType::ActivityRed)); }
    void SetRuneRedPoint();
    void OnRune();
    void OnRunePage(Ref<RunePage> page);
    void OnLegionRed(int tag);
    static bool TeamIsLit();
    void OnRefreshBattleTeamRedPoint();
    void CheckLeftBottomBtnRedPoint();
    void OnShowArenaRankRedPoint();
};
}   // namespace GameUI
