#pragma once
#include "lobby/legion/screens/legion_parts.h"

namespace GameUI {
// The card of another legion. "LegionInfoTipParam" is the lobby's response about it.
class LobbyLegionInfoTipPanel final : public LegionPanel {
    using This = LobbyLegionInfoTipPanel;
    Ctl<UIButton> close{this, "CloseButton", click<&This::CloseUI>},
        BtnApply{this, "BtnApply", click<&This::OnApply>};
    Ctl<UIImage> ImgBadge{this, "ImgBadge"}, ImageUserHead{this, "ImageUserHead"},
        HeadBoxImage1{this, "HeadBoxImage1"};
    Ctl<UIText> TxtLegionName{this, "TxtLegionName"}, TxtLegionLev{this, "TxtLegionLev"},
        TxtCount{this, "TxtCount"}, TxtActive{this, "TxtActive"}, Text_Lv{this, "Text_Lv"},
        TxtDec{this, "TxtDec"};
    Ctl<UINameBar> NameText{this, "NameText"};
    void OnShow() override;
    void OnHide() override;
    void OnApply();
    void OnApplied();
    void OnJoined();
};

// Has the leader type a code before the legion is handed over. "LegionLeaderCheckParam" is the next leader.
class LobbyLegionLeaderCheckPanel final : public LegionPanel {
    using This = LobbyLegionLeaderCheckPanel;
    Ctl<UIText> TitleText{this, "TitleText"}, ContentText{this, "ContentText"}, TxtCode{this, "TxtCode"};
    Ctl<UIInputField> InputCode{this, "InputCode"};
    Ctl<UIButton> OkButton{this, "OkButton", click<&This::OnOk>},
        close{this, "CloseButton", click<&This::CloseUI>},
        cancel{this, "CancelButton", click<&This::CloseUI>};
    void OnInit(UIPanel&) override { Limit(InputCode, 4); }
    void OnShow() override;
    void OnOk();
    std::string checkCode_;
    Ref<LegionMemberListItemData> member_;
};
}   // namespace GameUI
