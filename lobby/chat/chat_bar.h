#pragma once
#include "lobby/profile/name_bar.h"
#include "lobby/profile/play_voice.h"

namespace GameUI {
// The parts of a message's row in a chat, which the chat fills and positions. Each row has only those it
// needs.
class UIChatBar : public UIContainer, public ControlOwner {
public:
    HAS_FIELDS;
    // clickButton covers the message.
    Ctl<UIButton> headButton{this, "ButtonHead", optional}, clickButton{this, "BtnClick", optional};
    Ctl<UIText> chatText{this, "Text_Chat", optional}, timeText{this, "Text_Time", optional},
        levelText{this, "Text_Lv", optional};
    Ctl<UIComponent> userIcon{this, "UserIcon", optional}, levelComponent{this, "LvComponent", optional},
        chatBg{this, "ChatBg", optional};   // the bubble behind the text
    Ctl<UIImage> userHead{this, "userHead", optional}, headBoxImage{this, "HeadBoxImage", optional};
    Ctl<UINameBar> nameBar{this, "uiNameBar", optional};

    // Controls of a voice message.
    Ctl<UIPlayVoice> playVoice{this, "uiPlayVoice", optional};
    Ctl<UIText> voiceTimeText{this, "voiceTimeText", optional};
    Ctl<UIImage> voiceEffectImage{this, "voiceEffectImage", optional},
        playingEffect{this, "playingEffect", optional};

    // How far the bubble extends beyond the text: left, right, top, bottom.
    const Vector4& BackOffset() const { return backOffset_; }
    float TextMaxW() const { return textMaxW_; }   // how much of the row stays free beside the text

protected:
    void OnInit() override {
        UIContainer::OnInit();
        BindControls(*this);
    }

private:
    Vector4 backOffset_;
    float textMaxW_ = 0;
};

// A row for messages from the system.
class UISystemMessageBar : public UIChatBar {
public:
    Ctl<UIText> nameText{this, "uiName", optional};   // the sender's name
};
}   // namespace GameUI
