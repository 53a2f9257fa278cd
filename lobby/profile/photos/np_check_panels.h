#pragma once
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/profile/nameplate/nameplate_page.h"
#include "lobby/profile/photos/photo_area.h"

inline constexpr PanelValue<std::string> playerUid{"OpenNormalNpPanel"}, voiceActorUid{"OpenVaNpPanel"};
inline constexpr PanelValue<PunishData> playerPunishment{"PunishData"};
inline constexpr PanelValue<SimpleTeamData> playerTeam{"BattleTeam"};

namespace GameUI {
// The nameplate of another player, with buttons to interact.
class NpCheckPage : public UIPanelBusinessBase {
protected:
    NpCheckPage(PanelValue<std::string> uid, const char* detailButton)
        : checkDetailButton(this, detailButton, click<&NpCheckPage::OnDetail>), passedUid_(uid) {}

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    std::string uid_;

private:
    void ShowButtons();
    void OnAddFriend();
    void OnDetail();
    void OnProfile(UserBaseInfoData& profile);

    Ctl<UIButton> addFriendButton{this, "AddFriendBtn", click<&NpCheckPage::OnAddFriend>},
        backButton{this, "BackBtn", click<&NpCheckPage::CloseUI>}, checkDetailButton;
    const PanelValue<std::string> passedUid_;
    Ref<UINamePlate> nameplate_;
};

class LobbyNpCheckPanel final : public NpCheckPage {
public:
    LobbyNpCheckPanel() : NpCheckPage(playerUid, "CheckDetailBtn") {}
};

// Voice actors have a wall of photos beside their card.
class LobbyNpPictureWallPanel_Other final : public NpCheckPage {
public:
    LobbyNpPictureWallPanel_Other() : NpCheckPage(voiceActorUid, "CheckBtn") {}

private:
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnDeinit() override;
    Ref<UIPhotoArea_1x3> wall_;
};

// Shows photos one by one, as large as possible. The player's own can be removed, those
// of others reported.
class LobbyNpCheckPicturePanel final : public UIPanelBusinessBase {
    using This = LobbyNpCheckPicturePanel;

    struct PicPageListUIListItemBusiness final : PanelRow<LobbyNpCheckPicturePanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void Fit();
        Ctl<UIRawImage> photoImage{this, "PhotoImage"};
    };

    Ctl<UIButton> leftButton{this, "LeftBtn", click<&This::OnLeft>},
        rightButton{this, "RightBtn", click<&This::OnRight>},
        deleteButton{this, "DeleteBtn", click<&This::OnDelete>},
        reportButton{this, "ReportBtn", click<&This::OnReport>},
        closeButton{this, "CloseBtn", click<&This::CloseUI>};
    Ctl<UIPage> UIPage{this, "UIPage"};
    Ctl<UIList> picturePageList{this, "PicPageList", rows<PicPageListUIListItemBusiness>};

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
class LobbySendPhotoPanel final : public UIPanelBusinessBase {   // for the player's portrait
    using This = LobbySendPhotoPanel;
    Ctl<UIButton> photographButton{this, "BtnPhotoGraph", click<&This::OnCamera>},
        photoSelectButton{this, "BtnPhotoSelect", click<&This::OnAlbum>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnCamera();
    void OnAlbum();
};

// For the wall, and for applications.
class LobbyChosePhotoPanel final : public UIPanelBusinessBase {
    using This = LobbyChosePhotoPanel;
    Ctl<UIButton> photographButton{this, "BtnPhotoGraph", click<&This::OnCamera>},
        photoSelectButton{this, "BtnPhotoSelect", click<&This::OnAlbum>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    void OnCamera();
    void OnAlbum();
};
}   // namespace GameUI
