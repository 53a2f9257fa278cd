#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/achievements/medals.h"

inline constexpr PanelValue<int> shownMedalId{"target"};   // of LobbyCustomMedalDetailPanel

namespace GameUI {
// A medal in a list; gray until the player has earned it.
class MedalCell : public UIListItemBusiness {
protected:
    void OnInit() override;
    const MedalData* Show(int medalID);   // null if there is none
    virtual void SetGray(bool gray);

    Ctl<UIImage> bg{this, "BG"}, medalImage{this, "MedalImg"}, selectedImage{this, "SelectedImg"},
        bgFlag{this, "BGFlg"}, line{this, "Line"};
    Ctl<UIText> nameText{this, "NameText"}, getDateText{this, "GetDateText"};

private:
    Color nameColor_, dateColor_;
};

// All medals by kind, opened from the nameplate.
class LobbyNamePlateMedalPanel final : public UIPanelBusinessBase {
    using This = LobbyNamePlateMedalPanel;

    class TypeRow final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIHyperText> titleText{this, "txtTitle"};
        Ctl<UIImage> selectedImage{this, "imgSelected"}, redImage{this, "imgRed"};
    };

    class Cell final : public PanelRow<This, MedalCell> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnSelected(bool selected) override;
    };

    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::CloseUI>};
    Ctl<UIList> listContent{this, "ListContent", rows<TypeRow>},
        medalListContent{this, "MedalListContent", rows<Cell>};
    Ctl<UIImage> medalImage{this, "MedalImg"};
    Ctl<UIText> medalNameText{this, "MedalName"}, descriptionText{this, "DecriptionText"},
        getDateText{this, "GetDateText"};

    void OnShow() override;
    void OnMedalTypeSwitch(int type);
    void OnRefreshMainMedalMsg(int medalID);
    std::vector<int> medals_;   // medals of the selected kind
};

// Selects the medals on the nameplate, three at most. A page of the screen on which players choose their
// look.
class LobbyCustomMedalPanel final : public UIPanelBusinessBase {
    using This = LobbyCustomMedalPanel;

    class Row final : public PanelRow<This, MedalCell> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        void OnClick() override;
        void SetGray(bool gray) override;
        void OnMedalDetail();
        Ctl<UIImage> checkMarkImage{this, "checkMarkImg"}, newTagImage{this, "NewTagImg"};
        Ctl<UIButton> whatButton{this, "whatBtn", click<&Row::OnMedalDetail>};
        int medalID_ = 0;
    };

    Ctl<UIList> listContent{this, "ListContent", rows<Row>};

    void OnShow() override;
    void OnHide() override;
    void OnChanged();
    void EndCoolDown() { inCD_ = false; }
    std::vector<int> medals_, shown_;   // all medals; those on the nameplate
    bool inCD_ = false;                 // the player has just changed them, and must wait
    Ref<ITimer> timer_;
};

// Shows what one medal is awarded for.
class LobbyCustomMedalDetailPanel final : public UIPanelBusinessBase {
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyCustomMedalDetailPanel::CloseUI>};
    Ctl<UIImage> medalImage{this, "MedalImg"};
    Ctl<UIText> descriptionText{this, "DecriptionText"}, getDateText{this, "GetDateText"},
        medalNameText{this, "MedalName"};
    void OnShow() override;
};
}   // namespace GameUI
