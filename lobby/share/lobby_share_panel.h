#pragma once
#include "core/panels/panel.h"
#include "engine/routine.h"
#include "lobby/share/share_sections.h"
#include "net/waiting.h"
#include "platform/sdk/any_sdk_define.h"

namespace GameUI {
// What the player shares, as others will see it. The button takes a picture of it, which the platform hands
// on: see AnySDK::ShareContent.
class LobbySharePanel final : public UIPanelBusinessBase {
public:
    LobbySharePanel();

    // For a button named as the platform to which the picture goes.
    void OnToggleClick(UIButton& button);

private:
    using This = LobbySharePanel;
    Ctl<UIComponent> LeftDownPos{this, "LeftDownPos"}, RightTopPos{this, "RightTopPos"};   // of the picture
    Ctl<UIButton> OKButton{this, "OKButton", click<&This::CloseUI>},
        ShareBtn{this, "ShareBtn", click<&This::OnShare>};
    Ctl<UIText> BdModlText{this, "BdModlText"};   // what kind of battle it was
    Ctl<UICheckBox> RadioBattleTypeDetail{this, "RadioBattleTypeDetail", click<&This::OnMold>};
    std::deque<Ctl<UIComponent>> roots_;   // of the sections
    std::deque<Ctl<UIImage>> qrCodes_;     // of the game's page

    ShareRankUpgradePanel shareRankUpgradePanel{this};
    ShareGetHeroOrSkinPanel shareGetHeroOrSkinPanel{this};
    ShareGetAlchemyPanel shareGetAlchemyPanel{this};
    ShareActivityPanel shareActivityPanel{this};
    ShareHonorPanel shareHonorPanel{this};
    LobbyShareMedalPanel shareMedalPanel{this};
    LobbyShareCouponPanel lobbyshareCouponPanel{this};
    LobbyShareFriendInvite lobbyShareFriendInvitePanel{this};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void ShowData();
    void OnMold();
    void OnBattle();
    void NewFile();

    void OnShare();
    Routine Capture();
    void OnCapture();
    void ShareTo(AnySDKDefine::SharePlatformType platform);
    bool SaveImage();   // false: there is none
    void OnShareResult(const std::string& code);
    Routine ShowResult(std::string code);
    void CountForTasks();
    void HideLoading();

    ShareType type_{};
    AnySDKDefine::SharePlatformType sharePlatformType_{};   // that was chosen by its button
    std::string shareImagePath_;                            // of the present picture
    Weak<UIUniverse> sub_;                                  // a screen that is shared
    Waiting waiting_;
    Ref<ITimer> hideLoadingTimer_;
    bool isCapture_ = false;
};
}   // namespace GameUI
