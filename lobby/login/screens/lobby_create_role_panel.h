#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"

namespace GameMsg {
struct GateQueryEnterResponse;
}   // namespace GameMsg

namespace GameUI {
// Creates a role for players without one on the selected server: a name, a portrait and a sex.
class LobbyCreateRolePanel final : public UIPanelBusinessBase {
    class CreateRoleUIListItemBusiness final : public PanelRow<LobbyCreateRolePanel> {   // a portrait
        Ctl<UIImage> headImage{this, "HeadImage"};
        Ctl<UIComponent> checkmark{this, "Checkmark"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;

    private:
        int Id() const { return *Entry(panel.createUserHeadList_); }
    };

    Ctl<UIInputField> roleNameInput{this, "InputFieldAccount"};
    Ctl<UIButton> randomNameButton{this, "ButtonRadomName", click<&LobbyCreateRolePanel::OnClickRandomName>};
    Ctl<UIButton> startButton{this, "Enter", click<&LobbyCreateRolePanel::OnClickCreateRole>};
    // Back to the login.
    Ctl<UIButton> backButton{this, "BackButton", click<&LobbyCreateRolePanel::OnClickBack>};
    Ctl<UIList> scrollList{this, "Content", rows<CreateRoleUIListItemBusiness>};
    Ctl<UIImage> headBg{this, "HeadBg"};   // the selected portrait
    Ctl<UIButton> headButton{this, "HeadBtn", click<&LobbyCreateRolePanel::OnClickHead>};
    Ctl<UIButton> headBgButton{this, "BGBtn", click<&LobbyCreateRolePanel::OnClickHeadBg>};
    Ctl<UIComponent> headRoot{this, "HeadRoot"};   // slides in with the portraits
    Ctl<UIRadioGroup> sexRadioGroup{this, "SexRadio",
                                    click<&LobbyCreateRolePanel::OnSexSelected>};   // of "Male" and "Female"
    Ctl<UIImage> npTitleImage{this, "TitleImg"};

public:
    // Returns the parts of a name that aren't allowed: forbidden words, and characters that don't belong in
    // names. Empty if there are none.
    static std::vector<std::string> WrongParts(const std::string& name);
    static std::string WordsOf(const std::vector<std::string>& wrongParts);   // as shown to the player

private:
    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnHide() override;

    void CreateHeads();
    void SelectHead(int id);
    void OnClickRandomName();
    void OfferName();
    void OnClickHead();
    void OnClickHeadBg();
    void PlayHeads(float timeScale);
    void OnNameChanged(const std::string& name);
    void OnSexSelected(UIRadio& radio);
    void OnClickBack();
    void OnClickCreateRole();
    void OnLobbyConnected();
    void OnLoginResult(const GameMsg::GateQueryEnterResponse& answer);
    void EnableStart() { startButton->SetInteractable(true); }

    std::vector<int> createUserHeadList_;
    int lookFace_ = 0, sexType_ = 1;
    bool hasLookedAtHeads_ = false;   // until then, the portrait follows the sex
    std::string offeredName_;         // the name also follows the sex while it is this one
    Subscriptions whileStarted_;
};
}   // namespace GameUI
