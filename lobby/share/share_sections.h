/*
 * Declares one class for each section, all used in the same way: the panel builds it with itself
 * as the owner, which binds the controls, and then has it filled whenever something is shared. The
 * sections keep no copy of the data, only controls, so they can be filled again for the next
 * share.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/share/share_data.h"

// The sections of LobbySharePanel that show the player's data. Their controls belong to the panel.
namespace GameUI {
class ShareHonorPanel {
public:
    explicit ShareHonorPanel(ControlOwner* panel);
    void SetShareData();
    void ShowBattleType();   // if the player wants it

    // Public so that code outside can react to the player's tick and call ShowBattleType.
    Ctl<UICheckBox> radioBattleTypeHonor;

private:
    Ctl<UIRawImage> heroImage;
    Ctl<UIImage> headImage, headBoxImage, msHeroImage, gloryImage;
    Ctl<UIText> userNameText, rankText, msScoreText, battleHonorText, resultText, moldText;
    Ctl<UIHyperText> heroSloganText;
    Ctl<UIComponent> heroSloganPanel;
    // A deque adds elements at its end without moving the earlier ones, so the controls stay at
    // their addresses while the constructor adds them.
    std::deque<Ctl<UIImage>> badges_;
};

class ShareActivityPanel {
public:
    explicit ShareActivityPanel(ControlOwner* panel);
    void SetShareData();
    // SetShareData doesn't touch this one; showing or hiding it is left to the code that owns the
    // section.
    Ctl<UIComponent> lanternSharePanel;

private:
    Ctl<UIImage> bg, logo1, logo2;
};

class ShareRankUpgradePanel {
public:
    explicit ShareRankUpgradePanel(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> rankUserNameText;
    Ctl<UIImage> rankIcon;
    Ctl<UIFxImage> rankEffectIcon;
};

class ShareGetHeroOrSkinPanel {
public:
    explicit ShareGetHeroOrSkinPanel(ControlOwner* panel);
    // Expects GetHeroShare or GetSkinShare; with another type neither title would be shown.
    void SetShareData(ShareType type);

private:
    Ctl<UIRawImage> skinPicture;
    Ctl<UIText> nameText, descText, subNameSkinText, heroCountText;
    Ctl<UIImage> titleHeroImage, titleSkinImage, tagImage;
};

class ShareGetAlchemyPanel {
public:
    explicit ShareGetAlchemyPanel(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> alchemyNumberText, alchemyUserNameText;
};

class LobbyShareMedalPanel {
public:
    explicit LobbyShareMedalPanel(ControlOwner* panel);
    void SetShareDate();

private:
    Ctl<UIImage> medalImage;
    Ctl<UIText> medalNameText, medalDescText, medalGetDateText;
};

class LobbyShareCouponPanel {
public:
    explicit LobbyShareCouponPanel(ControlOwner* panel) : discountText(panel, "discount") {}
    void SetShareData();

private:
    Ctl<UIText> discountText;
};

class LobbyShareFriendInvite {
public:
    explicit LobbyShareFriendInvite(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> inviteCodeText;
    Ctl<UIRawImage> inviteCodeImage;
};
}   // namespace GameUI
