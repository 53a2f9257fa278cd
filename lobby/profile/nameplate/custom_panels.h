#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_tab.h"
#include "core/ui/photos/ui_photo_tailor.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/profile_records.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/uploads/upload_mgr.h"

// Lets the player choose what others see of them: a tab for each kind of thing, with its red point.
class LobbyCustomPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UITab> tab{
        this, "Tab",
        GameUI::keys("Head=LobbyCustomHeadPanel", "HeadBox=LobbyCustomHeadBoxPanel",
                     "NameplateBox=LobbyCustomNamePlateBoxPanel", "Medal=LobbyCustomMedalPanel",
                     "InterestLable=LobbyCustomInterestLabelPanel",
                     "DecorationBox=LobbyCustomDecorationBoxPanel", "GeneralCamp=LobbyCustomCampPanel")};
    Ctl<GameUI::UIImage> HeadRedImage{this, "HeadRedImage"}, HeadBoxRedImage{this, "HeadBoxRedImage"},
        NameplateBoxRedImage{this, "NameplateBoxRedImage"},
        DecorationBoxRedImage{this, "DecorationBoxRedImage", GameUI::optional};

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void ShowRedPoints();
};

template <CustomType kind> class CustomPage : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIList> ListContent{this, "ListContent", GameUI::rows<CustomRowOf<kind>>};
    void OnShow() override { CustomManager::Instance().CreateView(kind, *ListContent); }
};
class LobbyCustomHeadBoxPanel final : public CustomPage<CustomType::HeadBox> {};
class LobbyCustomNamePlateBoxPanel final : public CustomPage<CustomType::NameplateBox> {};
class LobbyCustomDecorationBoxPanel final : public CustomPage<CustomType::DecorationBox> {};

class LobbyCustomHeadPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyCustomHeadPanel;
    Ctl<GameUI::UIList> WindowHeadList{this, "WindowHeadList", GameUI::rows<CustomRowOf<CustomType::Head>>},
        CustomHeadList{this, "CustomHeadList", GameUI::rows<CustomRowOf<CustomType::HeadCustom>>};
    Ctl<GameUI::UIComponent> CustomHead{this, "CustomHead"};   // the part for photos
    Ctl<GameUI::UIButton> BtCustomPhoto{this, "BtCustomPhoto", GameUI::click<&This::OnPhoto>},
        BtRule{this, "BtRule", GameUI::click<&This::OnRule>};

    void OnShow() override;
    void OnPhoto();
    void OnRule();
};

class LobbyCustomInterestLabelPanel final : public GameUI::UIPanelBusinessBase {
    struct Row final : GameUI::UIListItemBusiness {
        explicit Row(LobbyCustomInterestLabelPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        GameUI::Ctl<GameUI::UIText> Text{this, "Text"};
        GameUI::Ctl<GameUI::UIImage> Checkmark{this, "Checkmark"}, Background{this, "Background"};
        LobbyCustomInterestLabelPanel& panel;
    };
    GameUI::Ctl<GameUI::UIText> labelNum{this, "labelNum"};
    GameUI::Ctl<GameUI::UIList> ListContent{this, "ListContent", GameUI::rows<Row>};

    void OnShow() override;
    void RefreshNum();
};

class LobbyCustomCampPanel final : public GameUI::UIPanelBusinessBase {
    struct LobbyChangeGeneralCampListItemBusiness final : GameUI::UIListItemBusiness {
        void OnRefresh() override;
        void OnSelected(bool selected) override { Background->SetActive(selected); }
        void OnClick() override;
        GameUI::Ctl<GameUI::UIText> TxtCampName{this, "TxtCampName"}, TxtGet{this, "TxtGet"};
        GameUI::Ctl<GameUI::UIImage> ImgCamp{this, "ImgCamp"}, Background{this, "Background"};
        int camp = 0;
    };
    GameUI::Ctl<GameUI::UIList> ListContent{this, "ListContent",
                                            GameUI::rows<LobbyChangeGeneralCampListItemBusiness>};
    void OnShow() override { CustomManager::Instance().CreateView(CustomType::GeneralCamp, *ListContent); }
};

// Describes a thing that the player doesn't have, and unlocks it if the player's bag has the item for it.
class LobbyHeadBoxDesPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyHeadBoxDesPanel;
    Ctl<GameUI::UIText> txtName{this, "txtName"}, TitleText{this, "TitleText"};
    Ctl<GameUI::UIHyperText> txtDesc{this, "txtDesc"};
    Ctl<GameUI::UIImage> imgIco{this, "imgIco"};
    Ctl<GameUI::UIButton> btnTypeCoin{this, "btnTypeCoin", GameUI::click<&This::OnUnlock>},
        btnClose{this, "btnClose", GameUI::click<&This::CloseUI>};

    void OnShow() override;
    void OnUnlock();
    void Tell(const char* title, const std::string& name, const std::string& words,
              const std::string& picture, LoadType from = LoadType::Normal);
};

// Crops a photo from the album or the camera, uploads it, and requests it as the player's portrait.
class LobbyCustomHeadClipPanel final : public GameUI::UIPanelBusinessBase {
    using This = LobbyCustomHeadClipPanel;
    GameUI::Ctl<GameUI::UIButton> BtnOk{this, "BtnOk", GameUI::click<&This::OnOk>},
        BtnCanCel{this, "BtnCanCel", GameUI::click<&This::Leave>};
    Ref<GameUI::UIPhotoTailor> photoTailor_;
    Ref<Texture> selectTexture_;

    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override;
    void OnAlbum(const MultiPathArgs& chosen);
    void OnCamera(const SinglePathArgs& taken) { taken.path.empty() ? Leave() : Load(taken.path); }
    void Load(const std::string& path);
    void OnOk();
    void OnUploaded(const std::string& key, CollectTaskState state);
    void Leave();
};
