#pragma once
#include "core/events/event_with.h"
#include "core/panels/panel.h"
#include "core/ui/ui_list_item.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/play_voice.h"

namespace GameUI {
// A row for a player in the circle: portrait and name, and for voice actors their voice, their fans, and a
// button to follow them.
class PartnerRow : public UIListItemBusiness {
public:
    void OnDispose() override { shown_ = nullptr; }

protected:
    explicit PartnerRow(const char* focusButton = "FocusVaBtn")
        : focusVaButton(this, focusButton, click<&PartnerRow::OnFocusVa>) {}

    void Show(const Ref<PartnerData>& partner);
    void RaiseForPlayer(EventWith<std::string> event) const;   // with the player's uid
    virtual void OnHead();

    Ref<PartnerData> shown_;   // null at first: the buttons do nothing
    Ctl<UIButton> focusVaButton;

private:
    void OnFocusVa();
    Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"};
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIText> levelText{this, "LevelText"}, fansCountText{this, "FansCountText"};
    Ctl<UIPlayVoice> playVoice{this, "PlayVoice"};
    Ctl<UIImage> focusSelectedImage{this, "FocusSelectedImg"}, focusNormalImage{this, "FocusNormalImg"};
    Ctl<UIButton> headButton{this, "HeadBtn", click<&PartnerRow::OnHead>};
};

// A row for a player to chat with: also shows ranks, state and unread messages.
class CompanionRow : public PartnerRow {
public:
    void OnUpdate(float) override;

protected:
    void Show(const Ref<PartnerData>& partner);
    virtual void OnChat();

    Ctl<UIButton> followFriendButton{this, "FollowFriendBtn", click<&CompanionRow::OnFollow>},
        deleteButton{this, "DeleteBtn", click<&CompanionRow::OnDelete>};

private:
    void OnFollow();
    void OnShare();
    void OnDelete();
    Ctl<UIImage> redPoint{this, "RedPoint"};
    Ctl<UIText> stateText{this, "StateText"}, redNumText{this, "RedNumText"};
    Ctl<UIImage> currentGradeImage{this, "CurGradeImg"}, highGradeImage{this, "HighGradeImg"};
    Ctl<UIText> currentNoOpenRankText{this, "CurNoOpenRank"}, highNoOpenRankText{this, "HighNoOpenRank"};
    Ctl<UIImage> followSelectedImage{this, "FollowSelectedImg"}, followNormalImage{this, "FollowNormalImg"};
    Ctl<UIButton> shareButton{this, "ShareBtn", click<&CompanionRow::OnShare>},
        chatButton{this, "ChatBtn", click<&CompanionRow::OnChat>};
};
}   // namespace GameUI
