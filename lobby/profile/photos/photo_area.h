#pragma once
#include "core/assets/http_asset_loader.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/play_voice.h"
#include "lobby/profile/profile_records.h"
#include "lobby/profile/society.h"
#include "platform/sdk/any_sdk_mono.h"

// For what LobbyChosePhotoPanel lets the player choose a photo: its intent "ChosePhoto".
enum class ChooseType : int { PhotoWall, Approve };

namespace GameUI {
// The wall on which a voice actor shows photos of himself. On his own the local player adds and removes some;
// these are uploaded at once, or when it hides, if they couldn't be.
class UIPhotoAreaBase : public UIContainer, public ControlOwner {
public:
    class PhotoAreaUIListItemBusiness final : public UIListItemBusiness {
        using This = PhotoAreaUIListItemBusiness;
        Ctl<UIButton> addPicBtn{this, "AddPicBtn", click<&This::OnAdd>},
            showBigBtn{this, "ShowBigBtn", click<&This::OnShowBig>};
        Ctl<UIComponent> picComponent{this, "PicComponent"};   // as large as a photo is shown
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
        UIPhotoAreaBase& area_;   // whose list has it
        std::string path_;
    };
    virtual void GeneratePhotos(const std::string& uid);   // whose wall it is

protected:
    void OnInit() override;
    void OnDispose() override;
    bool IsPlayer() const;
    bool IsEmpty() const;
    void SetPhotoList(const std::vector<std::string>& serverList);
    void SetMainData();
    void AddListener();                        // the player may change it
    void RemoveListener();                     // no longer; what he has added goes to his wall
    void StopChanging();                       // no longer, and it doesn't
    std::vector<std::string> Photos() const;   // without the free places
    std::string uid_;
    Ref<SocietyInfo> society_;
    ChooseType purpose_ = ChooseType::PhotoWall;

private:
    void OnAlbum(const MultiPathArgs& chosen);
    void OnCamera(const SinglePathArgs& taken);
    void OnDelete(const std::string& path);
    void OnProgress(const LoadProgressArgs& loading);
    void Add();
    void Enlarge(int index);
    void NotifyUploadPath();
    void RecycleTexture(const std::string& path);

    Ctl<UIList> uiList{this, "PhotoList", rows<PhotoAreaUIListItemBusiness>};
    Ctl<UIImage> allEmptyImg{this, "AllEmptyImg"};
    std::vector<std::string> paths_;   // in the storage or on the device; empty ones are free places
    std::map<std::string, Ref<Texture>> thumbs_;   // of those on the device
    Subscriptions changing_;
};

// Photos that the player has chosen on the device, for a form.
class UIPhotoForm final : public UIPhotoAreaBase {
public:
    void Begin();   // without any
    void End() { StopChanging(); }
    using UIPhotoAreaBase::Photos;
};

// Photos, with what else a profile tells of a voice actor: his voice, how popular he is, and how to become
// one.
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
    Ctl<UIButton> approveBtn{this, "ApproveBtn", click<&UIPhotoArea_1x3::OnApproveBtnClick>},
        focusBtn{this, "FocusBtn", click<&UIPhotoArea_1x3::OnFocusBtnClick>};
    Ctl<UIImage> focusSelectedImg{this, "FocusSelectedImg"};
    Ctl<UIText> levelLimitText{this, "LevelLimitText"}, popularityText{this, "PopularityText"},
        dateTimeText{this, "DateTimeText"}, vaFansNumText{this, "VaFansNumText"};
    Ctl<UIPlayVoice> uiPlayVoice{this, "PlayVoice"};
    Subscriptions listening_;
};
}   // namespace GameUI
