#pragma once
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/rooms/screens/invitee_row.h"

namespace GameUI {
// Members of the player's legion who can be invited into the room.
class LobbyInviteLegionMemberPanel final : public UIPanelBusinessBase {
    using This = LobbyInviteLegionMemberPanel;

    class LobbyLegionMemberSlotIndex final : public PanelRow<This, InviteeRow> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnUpdate(float elapse) override;
        Ref<LegionMemberListItemData> member_;
        float elapsed_ = 0;
    };

    Ctl<UIList> list{this, "Content", rows<LobbyLegionMemberSlotIndex>};
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIScrollRect> scroll{this, "Scroll"};
    Ctl<UIComponent> noLegion{this, "NoLegion"};

    void OnShow() override;
    void OnHide() override;
    void ShowMembers();
    void OnPermission();
    void OnMatching(bool matching);
    bool isMatching_ = false;   // looking for opponents: nobody can be invited
};
}   // namespace GameUI
