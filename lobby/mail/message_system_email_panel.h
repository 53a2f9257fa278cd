/*
 * Declares the panel for a single letter and the intent value that brings the letter to it. The
 * controls of the attachments lie in parallel rows, so one slot index finds the icon, number,
 * level and name of the same item. OnShow sets data_, and both the click handlers and the lobby's
 * responses work on it.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/mail/email_data.h"
#include "lobby/profile/name_bar.h"

// Whoever opens the panel must provide this. Without it OnShow logs an error and fills in nothing.
inline constexpr PanelValue<Ref<EmailData>> openedLetter{"Parameter"};

namespace GameUI {
// A letter, with its attachments and the buttons to handle it.
class MessageSystemEmailPanel final : public UIPanelBusinessBase {
    using This = MessageSystemEmailPanel;
    Ctl<UIText> backTitleText{this, "backTitleText"}, titleText{this, "Text_TitleText"};
    Ctl<UIHyperText> contentText{this, "Text_ContentText"};

    // ShowItems has a row of positions for each count up to this one, so the two must change
    // together.
    static constexpr int slots = 3;
    CtlRow<UIComponent> go{this, "ItemIcon_{0}", slots}, numBg{this, "ItemIcon_{0}Numbg", slots};
    CtlRow<UIImage> itemIcon{this, "ItemIcon_{0}ItemIcon", slots};
    CtlRow<UIText> numText{this, "ItemIcon_{0}NumText", slots}, runeLevel{this, "ItemIcon_{0}RuneLv", slots};
    CtlRow<UIHyperText> nameText{this, "ItemIcon_{0}NameText", slots};

    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>},
        deleteButton{this, "DelButton", click<&This::OnDelete>},
        getItemButton{this, "GetItemButton", click<&This::OnGetItem>},
        agreeButton{this, "AgreeButton", click<&This::OnAgree>},
        refuseButton{this, "RefuseButton", click<&This::OnRefuse>},
        recordButton{this, "RecordButton", click<&This::OnRecord>},
        appealButton{this, "AppealButton", click<&This::OnAppeal>};

    // The player whom the letter is about.
    Ctl<UIImage> heroIcon{this, "HeroIcon"}, heroIconBox{this, "HeroIconBox"};
    Ctl<UIButton> heroHeadButton{this, "HeroHeadBtn", click<&This::OnHead>};
    Ctl<UINameBar> heroNameBar{this, "HeroNameBar"};
    // Takes the place of heroNameBar while a punishment lasts.
    Ctl<UIComponent> punishData{this, "punishData"};
    Ctl<UIText> punishMessageText{this, "punishMsg"};

    void OnShow() override;
    void ShowItems();
    void ShowItem(std::size_t slot, const EmailAttachments& item);
    void ShowButtons();
    void OnPlayer(const EventArg& argument);
    void ShowPlayer();
    void OnRecordReady();

    void OnDelete();
    void OnGetItem();
    void OnAgree();
    void OnRefuse();
    void OnRecord();
    void OnAppeal();
    void OnHead();
    // Refers to the letter itself, so what OnPlayer stores in it is there for the next opening.
    Ref<EmailData> data_;
};
}   // namespace GameUI
