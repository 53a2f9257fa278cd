/*
 * Lays out the screens where players choose their portrait, frames, decorations, interests and
 * emblem. LobbyCustomPanel opens the pages through its tab, by the names of their classes.
 * CustomPage and the emblem page hand their list to CustomManager::CreateView when shown, and the
 * manager fills it with rows of the type that the list was declared with. A new portrait takes a
 * longer way, through Load, OnOk and OnUploaded of LobbyCustomHeadClipPanel.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/photos/ui_photo_tailor.h"
#include "lobby/profile/profile_records.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/uploads/upload_mgr.h"

namespace GameUI {
// Lets the player choose what others see of them: a tab for each kind of thing, with its red point.
class LobbyCustomPanel final : public UIPanelBusinessBase {
    // Pairs the key of a tab with the class name of its page. These are plain strings that the
    // compiler can't check, so a renamed panel class must be renamed here too.
    Ctl<UITab> tab{this, "Tab",
                   keys("Head=LobbyCustomHeadPanel", "HeadBox=LobbyCustomHeadBoxPanel",
                        "NameplateBox=LobbyCustomNamePlateBoxPanel", "Medal=LobbyCustomMedalPanel",
                        "InterestLable=LobbyCustomInterestLabelPanel",
                        "DecorationBox=LobbyCustomDecorationBoxPanel", "GeneralCamp=LobbyCustomCampPanel")};
    // Four of the seven tabs have a red image here. The one for decorations is declared optional,
    // unlike the other three.
    Ctl<UIImage> headRedImage{this, "HeadRedImage"}, headBoxRedImage{this, "HeadBoxRedImage"},
        nameplateBoxRedImage{this, "NameplateBoxRedImage"},
        decorationBoxRedImage{this, "DecorationBoxRedImage", optional};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void ShowRedPoints();
};

// A page with one list of one kind. The kind picks both the row type and the argument of
// CreateView, so the two can't disagree.
template <CustomType kind> class CustomPage : public UIPanelBusinessBase {
    Ctl<UIList> listContent{this, "ListContent", rows<CustomRowOf<kind>>};
    void OnShow() override { CustomManager::Instance().CreateView(kind, *listContent); }
};

// These classes add nothing, but they give each page a name of its own, which the tab's strings
// and the registration of panels need.
class LobbyCustomHeadBoxPanel final : public CustomPage<CustomType::HeadBox> {};
class LobbyCustomNamePlateBoxPanel final : public CustomPage<CustomType::NameplateBox> {};
class LobbyCustomDecorationBoxPanel final : public CustomPage<CustomType::DecorationBox> {};

// Isn't a CustomPage, because it holds two lists of different kinds, each with its own row type.
class LobbyCustomHeadPanel final : public UIPanelBusinessBase {
    using This = LobbyCustomHeadPanel;
    Ctl<UIList> windowHeadList{this, "WindowHeadList", rows<CustomRowOf<CustomType::Head>>},
        customHeadList{this, "CustomHeadList", rows<CustomRowOf<CustomType::HeadCustom>>};
    Ctl<UIComponent> customHead{this, "CustomHead"};   // the part for photos
    Ctl<UIButton> customPhotoButton{this, "BtCustomPhoto", click<&This::OnPhoto>},
        ruleButton{this, "BtRule", click<&This::OnRule>};

    void OnShow() override;
    void OnPhoto();
    void OnRule();
};

class LobbyCustomInterestLabelPanel final : public UIPanelBusinessBase {
    struct Row final : PanelRow<LobbyCustomInterestLabelPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
        Ctl<UIText> text{this, "Text"};
        Ctl<UIImage> checkmark{this, "Checkmark"}, background{this, "Background"};
    };

    Ctl<UIText> labelCountText{this, "labelNum"};
    Ctl<UIList> listContent{this, "ListContent", rows<Row>};

    void OnShow() override;
    // Separate from OnShow, so the count can change without the list being built again.
    void RefreshNum();
};

class LobbyCustomCampPanel final : public UIPanelBusinessBase {
    struct LobbyChangeGeneralCampListItemBusiness final : UIListItemBusiness {
        void OnRefresh() override;
        // The background doubles as the mark of the selected row.
        void OnSelected(bool selected) override { background->SetActive(selected); }
        void OnClick() override;
        Ctl<UIText> campNameText{this, "TxtCampName"}, getText{this, "TxtGet"};
        Ctl<UIImage> campImage{this, "ImgCamp"}, background{this, "Background"};
        int camp = 0;
    };

    // The row type is written out here instead of coming from CustomRowOf, so it must be kept in
    // step with the kind passed to CreateView below.
    Ctl<UIList> listContent{this, "ListContent", rows<LobbyChangeGeneralCampListItemBusiness>};
    void OnShow() override { CustomManager::Instance().CreateView(CustomType::GeneralCamp, *listContent); }
};

// Describes a thing that the player doesn't have, and unlocks it if the player's bag has the item for it.
class LobbyHeadBoxDesPanel final : public UIPanelBusinessBase {
    using This = LobbyHeadBoxDesPanel;
    Ctl<UIText> nameText{this, "txtName"}, titleText{this, "TitleText"};
    Ctl<UIHyperText> descText{this, "txtDesc"};
    Ctl<UIImage> iconImage{this, "imgIco"};
    Ctl<UIButton> typeCoinButton{this, "btnTypeCoin", click<&This::OnUnlock>},
        closeButton{this, "btnClose", click<&This::CloseUI>};

    void OnShow() override;
    void OnUnlock();
    // Takes finished texts and a picture instead of an id, so the panel needn't know which table
    // the thing comes from.
    void ShowDescription(const char* title, const std::string& name, const std::string& description,
                         const std::string& picture, LoadType from = LoadType::Normal);
};

// Crops a photo from the album or the camera, uploads it, and requests it as the player's portrait.
class LobbyCustomHeadClipPanel final : public UIPanelBusinessBase {
    using This = LobbyCustomHeadClipPanel;
    Ctl<UIButton> okButton{this, "BtnOk", click<&This::OnOk>},
        cancelButton{this, "BtnCanCel", click<&This::Leave>};
    Ref<UIPhotoTailor> photoTailor_;
    // Holds a reference to the picture, so it outlives the call that loaded it.
    Ref<Texture> selectTexture_;

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override;
    void OnAlbum(const MultiPathArgs& selection);

    void OnCamera(const SinglePathArgs& photo) {
        // An empty path means that there is no photo to crop, so the panel takes the same way out
        // as the cancel button.
        if (photo.path.empty())
            Leave();
        else
            Load(photo.path);
    }

    void Load(const std::string& path);
    void OnOk();
    void OnUploaded(const std::string& key, CollectTaskState state);
    void Leave();
};
}   // namespace GameUI
