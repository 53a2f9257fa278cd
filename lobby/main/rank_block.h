#pragma once
#include "core/ui/effects/ui_sprite_text.h"
#include "lobby/main/lobby_main_part.h"

namespace GameUI {
// The player's place in the ladder, on the main screen. It is requested again after three minutes, and
// whenever it may have changed.
class RankBlock final : public LobbyMainPart {
    Image rankIconImage{this, "RnakIconImage"}, newseasonFlag{this, "NewseasonFlag"};
    Ctl<UISpriteText> rankLevelText{this, "RankLevelText"};
    Text noRankText{this, "TxtNoRank"}, rankTypeText{this, "TxtRankType"},
        rankOpenTimeText{this, "rankOpenTimeTxt"};
    Image noActiveImage{this, "NoActiveImage"};

public:
    using LobbyMainPart::LobbyMainPart;
    void OnStart() override;
    void OnShow() override;

private:
    void DisplayRankListMsg();
    void CheckGetSelfLadderRank();
    void OnReconnect();
    void DirtyMySelfRankInMain();
    void OnRankOpenTime(const std::string& time);
    void OnRefreshShowNewseason();
    Ref<ITimer> dirtyRankInMainTimer_;
};
}   // namespace GameUI
