#pragma once
#include "lobby/main/lobby_main_part.h"

struct RunePage;

// The red points on the menus of the lobby's main screen. That at the lower left sums up the menu, which may
// be folded away.
class MainRedPoints final : public LobbyMainPart {
    Image activityRedImage{this, "ActivityRedImage"}, runeRedPoint{this, "RuneRedPoint"},
        legionRed{this, "LegionRed"}, battleTeamRedImage{this, "BattleTeamRedImage"},
        leftBottomRedPoint{this, "LeftBottomRedPoint"}, rankRedImg{this, "RankRedImg"},
        shopRedImg{this, "ShopRedImg"};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override;

private:
    void ShowActivity() { activityRedImage->SetActive(IsLit(RedPointType::ActivityRed)); }
    void SetRuneRedPoint();
    void OnRune();
    void OnRunePage(Ref<RunePage> page, Ref<RunePage>);
    void OnLegionRed(int tag, int);
    static bool TeamIsLit();
    void OnRefreshBattleTeamRedPoint();
    void CheckLeftBottomBtnRedPoint();
    void OnShowArenaRankRedPoint();
};
