#pragma once
#include "core/panels/panel.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/mail/email_data.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// A letter, with its attachments and the buttons to handle it. "Parameter" is its EmailData.
class MessageSystemEmailPanel final : public UIPanelBusinessBase {
    using This = MessageSystemEmailPanel;
    Ctl<UIText> backTitleText{this, "backTitleText"}, Text_TitleText{this, "Text_TitleText"};
    Ctl<UIHyperText> Text_ContentText{this, "Text_ContentText"};

    static constexpr int slots = 3;
    CtlRow<UIComponent> go{this, "ItemIcon_{0}", slots}, NumBg{this, "ItemIcon_{0}Numbg", slots};
    CtlRow<UIImage> ItemIcon{this, "ItemIcon_{0}ItemIcon", slots};
    CtlRow<UIText> NumText{this, "ItemIcon_{0}NumText", slots}, RuneLv{this, "ItemIcon_{0}RuneLv", slots};
    CtlRow<UIHyperText> NameText{this, "ItemIcon_{0}NameText", slots};

    Ctl<UIButton> CloseButton{this, "CloseButton", click<&This::CloseUI>},
        DelButton{this, "DelButton", click<&This::OnDelete>},
        GetItemButton{this, "GetItemButton", click<&This::OnGetItem>},
        AgreeButton{this, "AgreeButton", click<&This::OnAgree>},
        RefuseButton{this, "RefuseButton", click<&This::OnRefuse>},
        RecordButton{this, "RecordButton", click<&This::OnRecord>},
        AppealButton{this, "AppealButton", click<&This::OnAppeal>};

    // The player whom the letter is about.
    Ctl<UIImage> HeroIcon{this, "HeroIcon"}, HeroIconBox{this, "HeroIconBox"};
    Ctl<UIButton> HeroHeadBtn{this, "HeroHeadBtn", click<&This::OnHead>};
    Ctl<UINameBar> HeroNameBar{this, "HeroNameBar"};
    Ctl<UIComponent> punishData{this, "punishData"};
    Ctl<UIText> punishMsg{this, "punishMsg"};

    void OnShow() override;
    void ShowItems();
    void ShowItem(std::size_t slot, const EmailAttachments& item);
    void ShowButtons();
    void OnPlayer(const EventArg& user);
    void ShowPlayer();
    void OnRecordReady();

    void OnDelete();
    void OnGetItem();
    void OnAgree();
    void OnRefuse();
    void OnRecord();
    void OnAppeal();
    void OnHead();
    Ref<EmailData> data_;
};
}   // namespace GameUI
