#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/profile/name_bar.h"
#include "lobby/profile/play_voice.h"

namespace GameUI {
// The first page of the player's circle: his friends, to be followed, written to, shown to others, removed.
class LobbyGameFriendPanel final : public UIPanelBusinessBase {
    class GameFriendListUIListItemBusiness final : public UIListItemBusiness {
        using This = GameFriendListUIListItemBusiness;
        Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"}, redPoint{this, "RedPoint"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIText> levelText{this, "LevelText"}, stateText{this, "StateText"},
            redNumText{this, "RedNumText"};
        Ctl<UIImage> curGradeImg{this, "CurGradeImg"}, highGradeImg{this, "HighGradeImg"};
        Ctl<UIText> curNoOpenRank{this, "CurNoOpenRank"}, highNoOpenRank{this, "HighNoOpenRank"};

        // Of voice actors.
        Ctl<UIText> fansCountText{this, "FansCountText"};
        Ctl<UIPlayVoice> playVoice{this, "PlayVoice"};
        Ctl<UIButton> focusVaBtn{this, "FocusVaBtn", click<&This::OnFocusVa>};
        Ctl<UIImage> focusSelectedImg{this, "FocusSelectedImg"}, focusNormalImg{this, "FocusNormalImg"};

        Ctl<UIButton> followFriendBtn{this, "FollowFriendBtn", click<&This::OnFollow>};
        Ctl<UIImage> followSelectedImg{this, "FollowSelectedImg"}, followNormalImg{this, "FollowNormalImg"};
        Ctl<UIButton> headBtn{this, "HeadBtn", click<&This::OnHead>},
            shareBtn{this, "ShareBtn", click<&This::OnShare>}, chatBtn{this, "ChatBtn", click<&This::OnChat>},
            deleteBtn{this, "DeleteBtn", click<&This::OnDelete>};

    public:
        explicit GameFriendListUIListItemBusiness(LobbyGameFriendPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnUpdate(float) override;
        void OnDispose() override { friend_ = nullptr; }

    private:
        void Tell(int event) const;   // with his uid
        void OnFollow();
        void OnFocusVa();
        void OnHead();
        void OnShare();
        void OnChat();
        void OnDelete();
        LobbyGameFriendPanel& panel_;
        Ref<GameFriendData> friend_;
    };

    using This = LobbyGameFriendPanel;
    Ctl<UIList> gameFriendList{this, "GameFriendList", rows<GameFriendListUIListItemBusiness>};
    Ctl<UIInputField> inputField{this, "InputField"};   // a part of their names
    Ctl<UIButton> addFriendBtn{this, "AddFriendBtn", click<&This::OnAdd>},
        emptyAddBtn{this, "EmptyAddBtn", click<&This::OnAdd>},
        searchBtn{this, "SearchBtn", click<&This::OnSearch>},
        cleanBtn{this, "CleanBtn", click<&This::OnClean>};
    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, searchTip{this, "SearchTip"};
    Ctl<UIText> onlineText{this, "OnlineText"};
    Ctl<UICheckBox> followCheckBox{this, "FollowCheckBox", click<&This::OnFollowCheck>};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override { isSearch_ = false; }
    void Refresh();
    void OnInput(const std::string& text) { cleanBtn->SetActive(!text.empty()); }
    void OnAdd() { Core()->UI().Show("LobbyFriendRequestsListPanel"); }
    void OnSearch();
    void OnClean();
    void OnFollowCheck(UICheckBox& box, bool on);
    const PartnerList& Shown() const;
    bool isSearch_ = false;
};
}   // namespace GameUI
