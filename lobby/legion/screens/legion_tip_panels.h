/*
 * Declares two legion dialogs and the typed keys under which their data is handed over. Showing a
 * dialog reads its key's value, and the buttons are bound to methods by the control declarations.
 * Both dialogs are filled anew in OnShow, so nothing has to be prepared on the panel object
 * itself.
 */
#pragma once
#include "lobby/legion/screens/legion_parts.h"

namespace GameMsg {
struct LegionQueryLegionInfoResponse;
}

// The response that the card displays; OnShow leaves the controls untouched if it is absent.
inline constexpr PanelValue<Ref<GameMsg::LegionQueryLegionInfoResponse>> shownLegion{"LegionInfoTipParam"};
// The member who is to become leader, read by LobbyLegionLeaderCheckPanel::OnShow.
inline constexpr PanelValue<Ref<LegionMemberListItemData>> nextLeader{"LegionLeaderCheckParam"};

namespace GameUI {
// The card of another legion.
class LobbyLegionInfoTipPanel final : public LegionPanel {
    using This = LobbyLegionInfoTipPanel;
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        applyButton{this, "BtnApply", click<&This::OnApply>};
    Ctl<UIImage> badgeImage{this, "ImgBadge"}, userHeadImage{this, "ImageUserHead"},
        headBoxImage1{this, "HeadBoxImage1"};
    Ctl<UIText> legionNameText{this, "TxtLegionName"}, legionLevelText{this, "TxtLegionLev"},
        countText{this, "TxtCount"}, activeText{this, "TxtActive"}, levelText{this, "Text_Lv"},
        decText{this, "TxtDec"};
    Ctl<UINameBar> nameBar{this, "NameText"};
    void OnShow() override;
    void OnHide() override;
    void OnApply();
    void OnApplied();
    void OnJoined();
};

// Has the leader type a code before the legion is handed over.
class LobbyLegionLeaderCheckPanel final : public LegionPanel {
    using This = LobbyLegionLeaderCheckPanel;
    Ctl<UIText> titleText{this, "TitleText"}, contentText{this, "ContentText"}, codeText{this, "TxtCode"};
    Ctl<UIInputField> codeInput{this, "InputCode"};
    Ctl<UIButton> okButton{this, "OkButton", click<&This::OnOk>},
        closeButton{this, "CloseButton", click<&This::CloseUI>},
        cancelButton{this, "CancelButton", click<&This::CloseUI>};
    // Four characters match the length of the code that OnShow makes; change both together.
    void OnInit(UIPanel&) override { Limit(codeInput, 4); }
    void OnShow() override;
    void OnOk();
    // The code as shown, with leading zeros. It is replaced on every show, so a code from an
    // earlier show is no longer accepted.
    std::string checkCode_;
    // Kept from OnShow to OnOk, which takes the receiver's PlayerUID from it.
    Ref<LegionMemberListItemData> member_;
};
}   // namespace GameUI
