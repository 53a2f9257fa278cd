#pragma once
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/profile/nameplate/nameplate_page.h"
#include "lobby/profile/photos/photo_area.h"

// The nameplate of another player, with buttons to interact. It is opened with the player's uid, "PunishData"
// and "BattleTeam".
class NpCheckPage : public GameUI::UIPanelBusinessBase {
protected:
    NpCheckPage(const char* uidKey, const char* detailButton)
        : CheckDetailBtn(this, detailButton, GameUI::click<&NpCheckPage::OnDetail>), uidKey_(uidKey) {}
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    std::string m_Uid;

private:
    template <class T> using Ctl = GameUI::Ctl<T>;
    void ShowButtons();
    void OnAddFriend();
    void OnDetail();
    void OnProfile(const EventArg& profile);

    Ctl<GameUI::UIButton> AddFriendBtn{this, "AddFriendBtn", GameUI::click<&NpCheckPage::OnAddFriend>},
        BackBtn{this, "BackBtn", GameUI::click<&NpCheckPage::CloseUI>}, CheckDetailBtn;
    const char* const uidKey_;
    Ref<GameUI::UINamePlate> m_UINamePlate;
};
class LobbyNpCheckPanel final : public NpCheckPage {
public:
    LobbyNpCheckPanel() : NpCheckPage("OpenNormalNpPanel", "CheckDetailBtn") {}
};

// Voice actors have a wall of photos beside their card.
class LobbyNpPictureWallPanel_Other final : public NpCheckPage {
public:
    LobbyNpPictureWallPanel_Other() : NpCheckPage("OpenVaNpPanel", "CheckBtn") {}

private:
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    Ref<GameUI::UIPhotoArea_1x3> wall_;
};
class LobbyNpPictureWallPanel final : public GameUI::UIPanelBusinessBase {   // the player's own
    GameUI::Ctl<GameUI::UIButton> BackBtn{this, "BackBtn", GameUI::click<&LobbyNpPictureWallPanel::CloseUI>};
    void OnInit(GameUI::UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    Ref<GameUI::UIPhotoArea_1x3> wall_;
};

// Shows the photos in "CheckPicture" one by one, as large as possible. The player's own can be removed, those
// of others reported.
class LobbyNpCheckPicturePanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyNpCheckPicturePanel;
    struct PicPageListUIListItemBusiness final : GameUI::UIListItemBusiness {
        explicit PicPageListUIListItemBusiness(LobbyNpCheckPicturePanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void Fit();
        Ctl<GameUI::UIRawImage> PhotoImage{this, "PhotoImage"};
        LobbyNpCheckPicturePanel& panel;
    };
    Ctl<GameUI::UIButton> LeftBtn{this, "LeftBtn", GameUI::click<&This::OnLeft>},
        RightBtn{this, "RightBtn", GameUI::click<&This::OnRight>},
        DeleteBtn{this, "DeleteBtn", GameUI::click<&This::OnDelete>},
        ReportBtn{this, "ReportBtn", GameUI::click<&This::OnReport>},
        CloseBtn{this, "CloseBtn", GameUI::click<&This::CloseUI>};
    Ctl<GameUI::UIPage> UIPage{this, "UIPage"};
    Ctl<GameUI::UIList> PicPageList{this, "PicPageList", GameUI::rows<PicPageListUIListItemBusiness>};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnFirst() { Turn(pictures_.SelectIndex); }
    void Turn(int page);
    void ShowArrows();
    void OnLeft() { Turn(UIPage->CurrentPage() - 1); }
    void OnRight() { Turn(UIPage->CurrentPage() + 1); }
    std::string Current() const;   // empty if there is none
    void OnDelete();
    void OnDeleted(const std::string& path);
    void OnReport();

    CheckPictureData pictures_;
    std::map<std::string, Ref<Texture>> textures_;   // photos on the device
};

// Asks whether to take a photo or to choose one. OpenTakePhoto and OpenPhotoAlbum carry the result.
class LobbySendPhotoPanel final : public GameUI::UIPanelBusinessBase {   // for the player's portrait
    using This = LobbySendPhotoPanel;
    GameUI::Ctl<GameUI::UIButton> BtnPhotoGraph{this, "BtnPhotoGraph", GameUI::click<&This::OnCamera>},
        BtnPhotoSelect{this, "BtnPhotoSelect", GameUI::click<&This::OnAlbum>},
        CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>};
    void OnCamera();
    void OnAlbum();
};
// For the wall, and for applications.
class LobbyChosePhotoPanel final : public GameUI::UIPanelBusinessBase {
    using This = LobbyChosePhotoPanel;
    GameUI::Ctl<GameUI::UIButton> BtnPhotoGraph{this, "BtnPhotoGraph", GameUI::click<&This::OnCamera>},
        BtnPhotoSelect{this, "BtnPhotoSelect", GameUI::click<&This::OnAlbum>},
        CloseButton{this, "CloseButton", GameUI::click<&This::CloseUI>};
    void OnCamera();
    void OnAlbum();
};
