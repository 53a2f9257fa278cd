#pragma once
#include "core/panels/panel.h"
#include "engine/routine.h"
#include "lobby/share/share_sections.h"
#include "net/waiting.h"
#include "platform/sdk/any_sdk_define.h"

namespace GameUI {
// Shows what the player shares, as others will see it. The button takes a picture of it, which the platform
// shares: see AnySDK::ShareContent.
class LobbySharePanel final : public UIPanelBusinessBase {
public:
    LobbySharePanel();

    // For a button with the name of the platform to share to.
    void OnToggleClick(UIButton& button);

private:
    using This = LobbySharePanel;
    Ctl<UIComponent> leftDownPos{this, "LeftDownPos"}, rightTopPos{this, "RightTopPos"};   // of the picture
    Ctl<UIButton> okButton{this, "OKButton", click<&This::CloseUI>},
        shareButton{this, "ShareBtn", click<&This::OnShare>};
    Ctl<UIText> battleTypeText{this, "BdModlText"};   // the kind of battle
    Ctl<UICheckBox> radioBattleTypeDetail{this, "RadioBattleTypeDetail", click<&This::OnMold>};
    std::deque<Ctl<UIComponent>> roots_;   // one for each section
    std::deque<Ctl<UIImage>> qrCodes_;     // with a link to the game's page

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
    bool SaveImage();   // false if there is none
    void OnShareResult(const std::string& code);
    Routine ShowResult(std::string code);
    void ReportShare();
    void HideLoading();

    ShareType type_{};
    AnySDKDefine::SharePlatformType sharePlatformType_{};   // chosen with its button
    std::string shareImagePath_;
    Weak<UIUniverse> sub_;   // a screen to share
    Waiting waiting_;
    Ref<ITimer> hideLoadingTimer_;
    bool isCapture_ = false;
};
}   // namespace GameUI
