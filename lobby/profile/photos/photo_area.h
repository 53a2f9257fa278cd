#pragma once
#include "core/assets/http_asset_loader.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/play_voice.h"
#include "lobby/profile/profile_records.h"
#include "lobby/profile/society.h"
#include "platform/sdk/any_sdk_mono.h"

// The purpose of the photos chosen in LobbyChosePhotoPanel.
enum class ChooseType : int { PhotoWall, Approve };
inline constexpr PanelValue<ChooseType> photoPurpose{"ChosePhoto"};

namespace GameUI {
// The wall with a voice actor's photos. On their own wall, players can add and remove photos. New ones are
// uploaded at once or, if that wasn't possible, when the wall closes.
class UIPhotoAreaBase : public UIContainer, public ControlOwner {
public:
    class PhotoAreaUIListItemBusiness final : public UIListItemBusiness {
        using This = PhotoAreaUIListItemBusiness;
        Ctl<UIButton> addPictureButton{this, "AddPicBtn", click<&This::OnAdd>},
            showBigButton{this, "ShowBigBtn", click<&This::OnShowBig>};
        Ctl<UIComponent> pictureComponent{this, "PicComponent"};   // sets the size of the photo
        Ctl<UIRawImage> bigImage{this, "BigImage"};
        Ctl<UIImage> loadProgress{this, "LoadProgress"};

    public:
        explicit PhotoAreaUIListItemBusiness(UIPhotoAreaBase& area) : area_(area) {}
        void OnRefresh() override;
        void OnProgress(const LoadProgressArgs& loading);

    private:
        void OnLoaded();
        void OnAdd();
        void OnShowBig();
        UIPhotoAreaBase& area_;   // owner of the list
        std::string path_;
    };

    virtual void GeneratePhotos(const std::string& uid);   // `uid`: the wall's owner

protected:
    void OnInit() override;
    void OnDispose() override;
    bool IsPlayer() const;
    bool IsEmpty() const;
    void SetPhotoList(const std::vector<std::string>& serverList);
    void SetMainData();
    void AddListener();                        // lets the player change it
    void RemoveListener();                     // ends the changes, and uploads new photos
    void StopChanging();                       // ends the changes, without uploading
    std::vector<std::string> Photos() const;   // without the free places
    std::string uid_;
    Ref<SocietyInfo> society_;
    ChooseType purpose_ = ChooseType::PhotoWall;

private:
    void OnAlbum(const MultiPathArgs& selection);
    void OnCamera(const SinglePathArgs& photo);
    void OnDelete(const std::string& path);
    void OnProgress(const LoadProgressArgs& loading);
    void Add();
    void Enlarge(int index);
    void NotifyUploadPath();
    void RecycleTexture(const std::string& path);

    Ctl<UIList> list{this, "PhotoList", rows<PhotoAreaUIListItemBusiness>};
    Ctl<UIImage> allEmptyImage{this, "AllEmptyImg"};
    std::vector<std::string> paths_;   // in the storage or on the device; empty ones are free places
    std::map<std::string, Ref<Texture>> thumbs_;   // photos on the device, made smaller
    Subscriptions whileChanging_;
};

// Photos that the player has chosen on the device, for a form.
class UIPhotoForm final : public UIPhotoAreaBase {
public:
    void Begin();   // starts without photos
    void End() { StopChanging(); }
    using UIPhotoAreaBase::Photos;
};

// Photos, with the rest of a voice actor's profile: voice, popularity, and how to become a voice actor.
class UIPhotoArea_1x3 final : public UIPhotoAreaBase {
public:
    static constexpr const char* UIPath = "UIPhotoArea_1x3";
    static Ref<UIPhotoArea_1x3> Create();   // from its template
    void GeneratePhotos(const std::string& uid) override;

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void SetAuthAction();
    void RefreshVaFans();
    void OnApproveBtnClick();
    void OnFocusBtnClick();

    Ctl<UIComponent> authZero{this, "AuthZero"}, authOne{this, "AuthOne"}, authTen{this, "AuthTen"},
        normalPlayer{this, "NormalPlayer"}, normalOther{this, "NormalOther"};
    Ctl<UIButton> approveButton{this, "ApproveBtn", click<&UIPhotoArea_1x3::OnApproveBtnClick>},
        focusButton{this, "FocusBtn", click<&UIPhotoArea_1x3::OnFocusBtnClick>};
    Ctl<UIImage> focusSelectedImage{this, "FocusSelectedImg"};
    Ctl<UIText> levelLimitText{this, "LevelLimitText"}, popularityText{this, "PopularityText"},
        dateTimeText{this, "DateTimeText"}, vaFansNumText{this, "VaFansNumText"};
    Ctl<UIPlayVoice> playVoice{this, "PlayVoice"};
    Subscriptions listening_;
};
}   // namespace GameUI
