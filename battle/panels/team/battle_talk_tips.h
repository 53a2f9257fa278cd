#pragma once
#include "battle/events/battle_args.h"
#include "core/panels/panel.h"
#include "lobby/chat/chat_channel.h"

namespace GameUI {
// Shows a teammate's phrase or signal for some seconds.
class BattleTalkTipPanel final : public UIPanelBusinessBase {
    Ctl<UIComponent> tips{this, "BattleNoticeTip"}, group{this, "CanvasGroup"};
    Ctl<UIImage> head{this, "Head"}, head2{this, "Head2"}, tagIcon{this, "TagIcon"},
        leftBox{this, "KillerFrame"}, rightBox{this, "BeKillerFrame"};   // rightBox: for the target
    Ctl<UIText> text{this, "ContentTxt"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnUpdate() override;
    void OnEvent_TalkInfo(const TalkInfoArgs& talk);
    void ShowIcon(TalkInfoArgs::IcoType icon);
    float left_ = 0;   // seconds; fades out during the last one
    Color enemy_;      // color of an enemy's frame
};

// Shows the latest line of the battle's chat for 8 seconds.
class BattleTalkMsgPanel final : public UIPanelBusinessBase {
    Ctl<UIText> contentText{this, "ChatContent"};
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnBattleChatRefresh(const BattleChatData& line);
    void OnTimeUp();
    Ref<ITimer> hideTimer_;
    Subscriptions whileStarted_;
};

// Reports teammates who have lost the connection or are back. A line is removed every 5 seconds.
class BattleMsgInfoPanel final : public UIPanelBusinessBase {
    Ctl<UIText> messageText{this, "Text"};
    void OnInit(UIPanel&) override;
    void OnUpdate() override;
    void OnDeinit() override { whileThere_.Clear(); }
    void OnOffLine(int hero) { AddLine(hero, "User.Offline"); }
    void OnOnLine(int hero) { AddLine(hero, "User.Online"); }
    void AddLine(int hero, const char* text);
    void ShowLines();
    std::vector<std::string> lines_;   // the oldest first
    float timer_ = 0;                  // seconds since the last line was removed
    Subscriptions whileThere_;
};
}   // namespace GameUI
