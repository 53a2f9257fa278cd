/*
 * Declares two panels for voice actors: a list of those the player follows, and a search for
 * others, which the first opens by name. Controls are members that tie a named part of the panel
 * to a click handler or a row class. In the search panel, results come in through OnFound and
 * changes of who is followed through OnFocus, while OnUpdate keeps the cool-downs current.
 */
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
        Ctl<UIButton> chatButton{this, "ChatBtn", click<&FocusFriendListUIListItemBusiness::OnChat>};
        void OnRefresh() override;
        void OnHead() override;
        void OnChat();
    };

    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"};
    Ctl<UIList> focusFriendList{this, "FocusFriendList", rows<FocusFriendListUIListItemBusiness>};
    // The handlers are declared further down. That compiles because default member initializers
    // are treated as if they stood after the complete class.
    Ctl<UIButton> searchButton{this, "SearchBtn", click<&This::OnSearch>},
        ranktopButton{this, "RanktopBtn", click<&This::OnRanking>};
    Ctl<UIText> onlineText{this, "OnlineText"};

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
        // The row keeps a reference to the panel and not a copy, so the panel has to outlive its
        // rows.
        explicit VoiceActorListUIListItemBusiness(LobbySearchVaPanel& panel)
            : PartnerRow("FocusFriendBtn"), panel_(panel) {}

    private:
        Ctl<UIText> stateText{this, "StateText"};
        void OnRefresh() override;
        LobbySearchVaPanel& panel_;
    };

    Ctl<UIInputField> inputField{this, "InputField"};
    Ctl<UIButton> cleanButton{this, "CleanBtn", click<&This::OnClean>},
        searchButton{this, "SearchBtn", click<&This::OnFuzzySearch>},
        crossSearchButton{this, "CrossSearchBtn", click<&This::OnPreciseSearch>},
        changeButton{this, "ChangeBtn", click<&This::OnChange>},
        closeButton{this, "CloseBtn", click<&This::CloseUI>};
    Ctl<UIText> searchText{this, "SearchText"}, crossSearchText{this, "CrossSearchText"},
        changeText{this, "ChangeText"}, sentenceText{this, "Sentence"};   // sentence: why the list is empty
    Ctl<UIComponent> recommendArea{this, "RecommendArea"}, searchTip{this, "SeachTip"};
    Ctl<UIList> voiceActorList{this, "VoiceActorList", rows<VoiceActorListUIListItemBusiness>};
    Ctl<UICheckBox> manCheckBox{this, "ManCheckBox"}, womanCheckBox{this, "WomanCheckBox"};
    Ctl<UIScroll> scrollView{this, "ScrollView"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override { ShowCoolDowns(); }

    // Text deleted by hand takes the same path as a click on CleanBtn, so both ways of emptying
    // the field end in OnClean.
    void OnInput(const std::string& text) {
        if (text.empty())
            OnClean();
        else
            cleanButton->SetActive(true);
    }

    void OnClean();
    void ShowCoolDowns();   // of the buttons
    void OnFuzzySearch();
    void OnPreciseSearch();
    void OnChange();
    void Recommend();
    // One handler for the three kinds of search; the Type in the arguments tells fuzzy, precise
    // and recommended results apart.
    void OnFound(const SearchVaArgs& found);
    void OnFocus(const FocusVaArgs& changed);
    // Returns a reference, so it has to name a list that lives on after the call, not one built
    // inside it.
    const std::vector<std::string>& ShownActors() const;
    void ShowRows();
    bool fuzzySearch_ = false;   // there may be more results
};
}   // namespace GameUI
