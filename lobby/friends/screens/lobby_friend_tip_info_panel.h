/*
 * Declares the request window and the rows of its phrase list. A row remembers the id of its
 * phrase and hands it to the panel's Choose when clicked, so the panel alone writes to the input.
 * Callers don't touch the class: they use AskToBeFriend, which carries the recipient in the two
 * panel values below.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"

// Written by AskToBeFriend and read in OnShow. The strings are the keys under which the values
// travel, so both sides must use these constants.
inline constexpr PanelValue<std::string> recipientUid{"LobbyFriendTipInfoPanel_uuid"},
    recipientName{"LobbyFriendTipInfoPanel_roleName"};

namespace GameUI {
// Sends a friend request, with the player's own words or ready-made ones. Opened wherever players meet
// others.
class LobbyFriendTipInfoPanel final : public UIPanelBusinessBase {
    class LobbyFriendTipInfoIndex final : public PanelRow<LobbyFriendTipInfoPanel> {
        Ctl<UIText> infoText{this, "Info"};
        Ctl<UIButton> selectButton{this, "SelectBtn", click<&LobbyFriendTipInfoIndex::OnSelect>};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;

    private:
        void OnSelect() { panel.Choose(id_); }
        // Set by OnRefresh. It stays 0 until the row has found an entry.
        int id_ = 0;
    };

    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyFriendTipInfoPanel::Close>};
    Ctl<UIButton> okButton{this, "OkButton", click<&LobbyFriendTipInfoPanel::OnOk>};
    Ctl<UIButton> dropButton{this, "DropButton", click<&LobbyFriendTipInfoPanel::OnDrop>};
    // The area beside the list.
    Ctl<UIButton> closeMessageButton{this, "CloseMsgBtn", click<&LobbyFriendTipInfoPanel::OnDrop>};
    Ctl<UIInputField> messageInput{this, "InputMsg"};
    Ctl<UIComponent> messagePanel{this, "MsgPanel"};
    Ctl<UIList> listItem{this, "ListItem", rows<LobbyFriendTipInfoIndex>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnInput(const std::string& text);
    void OnDrop();
    void OnOk();
    void Choose(int tip);
    void Close() { Core()->UI().Hide("LobbyFriendTipInfoPanel"); }

    // Copied from the panel value in OnShow, and used by OnOk both for the request and for
    // SummonerArenaManager.
    std::string uuid_;   // the recipient
    // True from OnOk until the panel hides. OnHide reads and clears it.
    bool requestSent_ = false;
};

// Opens LobbyFriendTipInfoPanel on the current page.
void AskToBeFriend(const std::string& uid, const std::string& name);
}   // namespace GameUI
