#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/forms/ui_switch.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/profile_records.h"

struct FocusVaReqArgs;

namespace GameUI {
// Voice actors ranked by their fans: those of the whole server with the player's own place, or those that the
// player follows.
class LobbyRankListVaFansPanel final : public UIPanelBusinessBase {
    using This = LobbyRankListVaFansPanel;
    enum ShownList { World, Focus, Player };
    class FansRow;
    Ctl<UIComponent> worldArea{this, "WorldArea"}, focusArea{this, "FocusArea"};
    Ctl<UIList> worldList{this, "WorldList"}, focusList{this, "FocusList"}, playerList{this, "PlayerList"};
    Ctl<UISwitch> switchButton{this, "SwitchBtn"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnSwitch(int position, bool on);
    void Query();
    void OnRanking(const FocusVaReqArgs& ranking);
    int position_ = World;
};
}   // namespace GameUI
