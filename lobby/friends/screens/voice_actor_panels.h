#pragma once
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/friends/partner_args.h"
#include "lobby/friends/screens/partner_rows.h"

namespace GameUI {
// The voice actors that the player follows.
class LobbyFocusFriendPanel final : public UIPanelBusinessBase {
    using This = LobbyFocusFriendPanel;
    class FocusFriendListUIListItemBusiness final : public PartnerRow {
        Ctl<UIButton> ChatBtn{this, "ChatBtn", click<&FocusFriendListUIListItemBusiness::OnChat>};
        void OnRefresh() override;
        void OnHead() override;
        void OnChat();
    };
    Ctl<UIComponent> HasBar{this, "HasBar"}, EmptyBar{this, "EmptyBar"};
    Ctl<UIList> FocusFriendList{this, "FocusFriendList", rows<FocusFriendListUIListItemBusiness>};
    Ctl<UIButton> SearchBtn{this, "SearchBtn", click<&This::OnSearch>},
        RanktopBtn{this, "RanktopBtn", click<&This::OnRanking>};
    Ctl<UIText> OnlineText{this, "OnlineText"};

    void OnShow() override;
    void Refresh();
    void OnSearch() { Core()->UI().Show("LobbySearchVaPanel"); }
    void OnRanking();
};

// Finds voice actors to follow: by part of the name, by the full name, or by recommendation.
class LobbySearchVaPanel final : public UIPanelBusinessBase {
    using This = LobbySearchVaPanel;
    class VoiceActorListUIListItemBusiness final : public PartnerRow {
    public:
        explicit VoiceActorListUIListItemBusiness(LobbySearchVaPanel& panel)
            : PartnerRow("FocusFriendBtn"), panel_(panel) {}

    private:
        Ctl<UIText> StateText{this, "StateText"};
        void OnRefresh() override;
        LobbySearchVaPanel& panel_;
    };
    Ctl<UIInputField> InputField{this, "InputField"};
    Ctl<UIButton> CleanBtn{this, "CleanBtn", click<&This::OnClean>},
        SearchBtn{this, "SearchBtn", click<&This::OnFuzzySearch>},
        CrossSearchBtn{this, "CrossSearchBtn", click<&This::OnPreciseSearch>},
        ChangeBtn{this, "ChangeBtn", click<&This::OnChange>},
        CloseBtn{this, "CloseBtn", click<&This::CloseUI>};
    Ctl<UIText> SearchText{this, "SearchText"}, CrossSearchText{this, "CrossSearchText"},
        ChangeText{this, "ChangeText"}, Sentence{this, "Sentence"};   // why the list is empty
    Ctl<UIComponent> RecommendArea{this, "RecommendArea"}, SeachTip{this, "SeachTip"};
    Ctl<UIList> VoiceActorList{this, "VoiceActorList", rows<VoiceActorListUIListItemBusiness>};
    Ctl<UICheckBox> ManCheckBox{this, "ManCheckBox"}, WomanCheckBox{this, "WomanCheckBox"};
    Ctl<UIScroll> ScrollView{this, "ScrollView"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override { ShowCoolDowns(); }
    void OnInput(const std::string& text) { text.empty() ? OnClean() : CleanBtn->SetActive(true); }
    void OnClean();
    void ShowCoolDowns();   // cooldowns of the buttons
    void OnFuzzySearch();
    void OnPreciseSearch();
    void OnChange();
    void Recommend();
    void OnFound(const SearchVaArgs& found);
    void OnFocus(const FocusVaArgs& changed);
    const std::vector<std::string>& Shown() const;
    void ShowRows();
    bool fuzzySearch_ = false;   // there may be more results
};
}   // namespace GameUI
