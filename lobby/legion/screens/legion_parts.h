#pragma once
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/friends/screens/cool_down_button.h"
#include "lobby/legion/legion_data.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/name_bar.h"
#include "net/recovery/events.h"

class LegionUIDataMgr;

// What several of the legion's screens share.
namespace GameUI {
class LegionPanel : public UIPanelBusinessBase {
protected:
    static LegionUIDataMgr& Legion();

    // Requests the page's data, now and on each new connection: the old one may have lost responses.
    template <auto Query> void QueryPerConnection() {
        Listen<Query>(LobbyEvent::LOBBY_LOGIN_Reconnect);
        (static_cast<typename MethodOf<Query>::Class*>(this)->*Query)();
    }

    // Limits typed text to a width, with a hint when it is cut. An ideograph counts as two.
    void Limit(const Ctl<UIInputField>& field, int widest, const UIInputField::Listener& listener = {});
    // False, with a hint, if the text isn't allowed.
    static bool CheckText(const std::string& text);
    static bool CheckName(const std::string& name);

private:
    std::vector<Ref<Object>> limits_;
};

// Shows a player's portrait and frame, by their sprite paths.
void ShowFace(UIImage& head, UIImage& frame, const std::string& headPath, const std::string& headBoxPath);

// Beside a list of legions: the selected one's introduction and leader.
struct LegionDetailView {
    explicit LegionDetailView(ControlOwner* panel);
    void Show(const LegionRowData& legion);
    Ctl<UIComponent> info;
    Ctl<UIText> declarationText, levelText;
    Ctl<UINameBar> name;
    Ctl<UIImage> head, headBox;
};

// Above a list of legions: the field to search for a name.
class LegionSearchPart final : public Object, public ControlOwner {
public:
    using Search = Callback<void(const std::string& name)>;
    LegionSearchPart(UIPanelBusinessBase& panel, const std::string& caption, Search search);
    void Init(UIPanel& panel);
    void Clear() { input->SetText(""); }
    void End() { coolDown_->End(); }

private:
    void OnTyped(const std::string& text) { cancelButton->SetActive(!text.empty()); }
    void OnSearch();
    void OnCancel();
    void OnLocation();
    Ctl<UIInputField> input{this, "InputName"};
    Ctl<UIButton> button{this, "BtnName", click<&LegionSearchPart::OnSearch>},
        cancelButton{this, "BtnCancelSearch", click<&LegionSearchPart::OnCancel>},
        locationButton{this, "BtnLocation", click<&LegionSearchPart::OnLocation>};
    Ctl<UIText> caption_;
    Ref<CoolDownButton> coolDown_;
    UIPanelBusinessBase& panel_;
    const Search search_;
};

enum class LegionPanelState : int { LobbyLegionMemberPanel, LobbyLegionPrepareListPanel };

// Beside the members: a list of the player's friends that slides in, for invitations into the legion.
class LegionFriendsPart final : public Object, public ControlOwner {
    class FriendListBusiness final : public UIListItemBusiness {
    public:
        explicit FriendListBusiness(LegionFriendsPart& part) : part_(part) {}
        void OnRefresh() override;
        void OnUpdate(float elapse) override;

    private:
        void OnInvite();
        void ShowState();
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIText> stateText{this, "StateText"}, rankSignText{this, "TxtRankSign"};
        Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, headBoxImage{this, "HeadFrame"},
            rankSignImage{this, "RankSign"}, onlineBg{this, "Image2"};
        Ctl<UIButton> inviteButton{this, "InviteButton", click<&FriendListBusiness::OnInvite>};
        LegionFriendsPart& part_;
        Ref<Summoner> friend_;
        float elapsed_ = 0;
    };

public:
    explicit LegionFriendsPart(LegionPanelState state) : state_(state) {}
    void Init(UIPanel& panel) { BindControls(panel); }
    void Refresh();
    void SlideOut();   // if they are visible

private:
    void OnSlide();
    Ctl<UIComponent> panel_{this, "FriendPanel"};
    Ctl<UIButton> inviteButton{this, "BtnInvate", click<&LegionFriendsPart::OnSlide>},
        closeButton{this, "BtnCloseFriendPanel", click<&LegionFriendsPart::OnSlide>};
    Ctl<UIList> list{this, "FriendListContentGrid", rows<FriendListBusiness>};
    Ctl<UIText> countText{this, "FriendStateText"};
    const LegionPanelState state_;
};
}   // namespace GameUI
