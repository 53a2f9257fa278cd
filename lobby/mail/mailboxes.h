#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/common/red_points.h"
#include "lobby/mail/email_data_mgr.h"

namespace GameUI {
// The player's letters: a tab for each box, and one for friend requests.
class LobbyEmailPanelTab final : public UIPanelBusinessBase {
    Ctl<UIComponent> tab{this, "UITab"};
    Ctl<UIImage> systemRedImage{this, "SystemRedImage"}, friendMsnRedImage{this, "friendMsnRedImg"},
        legionRedImage{this, "LegionRedImage"}, teamReadImage{this, "EmailTeamRedImage"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void Refresh();
};

// A mailbox.
class MailboxPanel : public UIPanelBusinessBase {
public:
    struct Kind {
        EmailData::Tag box;
        RedPointType read;   // the red point of a row
        bool anyBox;         // the button to take all attachments is visible while any box has some
        // The date of letters older than yesterday, with the month as {0} and the day as {1}. Null: the usual
        // format.
        const char* oldDate;
        int pause;   // milliseconds until the next letter can be deleted
    };

protected:
    explicit MailboxPanel(const Kind& kind) : kind_(kind) {}

private:
    class Row final : public UIListItemBusiness {
    public:
        explicit Row(MailboxPanel& panel) : kind_(panel.kind_) {}

    private:
        Ctl<UIText> emailTitleText{this, "TitleText"}, howLongText{this, "HowLong"};
        Ctl<UIImage> newIcon{this, "NewIcon"}, readIcon{this, "ReadIcon"};
        void OnRefresh() override;
        void OnClick() override;
        void OnClear() override { curEmailData_ = nullptr; }
        const Kind& kind_;
        Ref<EmailData> curEmailData_;
    };

    Ctl<UIList> letterList{this, "Grid", rows<Row>};
    Ctl<UIText> emailBoxStateText{this, "EmailSum"};   // how full it is
    Ctl<UIImage> notEmail{this, "NotEmail"};
    Ctl<UIButton> getItemButton{this, "ButtonGetItem", click<&MailboxPanel::OnGetItems>},
        deleteEmailButton{this, "ButtonDelEmail", click<&MailboxPanel::OnDelete>};

    void OnShow() override;
    void OnHide() override;
    void Refresh();
    void RefreshButtons();
    void OnGetItems();
    void OnDelete();
    const Kind& kind_;
};

class LobbyEmailPanel final : public MailboxPanel {
public:
    LobbyEmailPanel();
};

class LobbyLegionEmailPanel final : public MailboxPanel {
public:
    LobbyLegionEmailPanel();
};

class LobbyBattleTeamEmailPanel final : public MailboxPanel {
public:
    LobbyBattleTeamEmailPanel();
};
}   // namespace GameUI
