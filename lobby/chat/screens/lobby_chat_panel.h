/*
 * Declares the chat's frame with its five tabs, and the values a caller can hand over when opening
 * it. One table, tabs_, ties each tab type to its controls and title, and TabOf finds the entry
 * from the type alone.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_layout_mono.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/chat/chat_data.h"
#include "lobby/common/top_bar.h"

// These four are read in OnShow only if the intent isn't empty, so they count when the chat is
// opened and not when a page above it closes.
inline constexpr PanelValue<EChatTabType> chatTab{"ShowChatTab"};
inline constexpr PanelValue<eChatOpenFromType> chatOpenedFrom{"OpenFromType"};
inline constexpr PanelValue<std::string> pageBelowChat{"FromPage"};
inline constexpr PanelValue<bool> sharesRunePage{"RuneShareBool"};

namespace GameUI {
// The lobby's chat, with a tab for each group of players.
class LobbyChatPanel final : public UIPanelBusinessBase {
    using This = LobbyChatPanel;

    // The name is a prefix for three controls: "Army" gives "Army", "ArmyRedImage" and
    // "ArmyUnreadNumber".
    struct TabInfo {
        TabInfo(ControlOwner* panel, const std::string& name, EChatTabType tab, const char* title)
            : type(tab),
              titleKey(title),
              radio(panel, name),
              redPointImage(panel, name + "RedImage"),
              unreadNumText(panel, name + "UnreadNumber") {}

        const EChatTabType type;
        const char* const titleKey;   // null: the public channel's name
        Ctl<UIRadio> radio;
        Ctl<UIImage> redPointImage;
        Ctl<UIText> unreadNumText;
    };

    // The order must follow EChatTabType from Public on, without gaps, because TabOf uses the
    // distance from Public as the index.
    TabInfo tabs_[5] = {{this, "Public", EChatTabType::Public, nullptr},
                        {this, "WorldChannel", EChatTabType::WorldChannel, "WorldChannelName"},
                        {this, "Friend", EChatTabType::Friend, "User.Friends"},
                        {this, "Army", EChatTabType::Legion, "Title.Legion"},
                        {this, "Room", EChatTabType::Room, "Chat.RoomChannel"}};
    // The keys on the left are the radio names from tabs_, so a renamed tab has to change in both
    // places.
    Ctl<UITab> tab{this, "Tab",
                   keys("Public=LobbyPublicChatPanel", "WorldChannel=LobbyWorldChannelPanel",
                        "Friend=LobbyFriendPanel", "Army=LobbyLegionChatPanel", "Room=LobbyRoomChatPanel"),
                   click<&This::OnTab>};
    Ctl<UILayoutMonoHelper> autoLayoutChild{this, "AutoLayoutChild", optional};
    Ctl<UIText> broadNumberText{this, "TxtNuber"};
    Ctl<UIButton> broadButton{this, "BtnBroad", click<&This::OnBroadBtnClick>};

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    // Public gives 0 and a type two above it gives tabs_[2], the friends; a type outside the five
    // has no entry.
    TabInfo& TabOf(EChatTabType type) { return tabs_[int(type) - int(EChatTabType::Public)]; }
    void OnTab(UIRadio& radio);
    void OnCurrent(EChatTabType type);
    template <EChatTabType type> void OnUnread(int count);
    template <EChatTabType type> void OnTabAvailable(bool isAvailable);
    void OnChannel();
    void OnBroadNumber(int number);
    void OnBroadActive(bool voice);
    void OnShareBattleResult();
    void OnBroadBtnClick();
    void OnBack();
    void ShowTitle(const TabInfo& info);

    Ref<UINavigation> navigation_;
    eChatOpenFromType openFromType_{};
    std::string fromPage_;
};
}   // namespace GameUI
