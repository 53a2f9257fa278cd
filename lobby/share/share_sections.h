#pragma once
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
    void ShowMold();   // shows the kind of battle, if the player wants it

    Ctl<UICheckBox> RadioBattleTypeHonor;

private:
    Ctl<UIRawImage> HeroImage;
    Ctl<UIImage> HeadImage, HeadBoxImage, MsHeroImage, GloryImage;
    Ctl<UIText> userNameText, RankText, MsScoreText, BattleHonorText, ResultText, MoldText;
    Ctl<UIHyperText> HeroSloganTxt;
    Ctl<UIComponent> HeroSloganPanel;
    std::deque<Ctl<UIImage>> badges_;
};

class ShareActivityPanel {
public:
    explicit ShareActivityPanel(ControlOwner* panel);
    void SetShareData();
    Ctl<UIComponent> LanternSharePanel;

private:
    Ctl<UIImage> bg, Logo1, Logo2;
};

class ShareRankUpgradePanel {
public:
    explicit ShareRankUpgradePanel(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> rankUserName;
    Ctl<UIImage> RankIcon;
    Ctl<UIFxImage> rankImgFXIcon;
};

class ShareGetHeroOrSkinPanel {
public:
    explicit ShareGetHeroOrSkinPanel(ControlOwner* panel);
    void SetShareData(ShareType type);

private:
    Ctl<UIRawImage> SkinPicture;
    Ctl<UIText> TxtName, DesTxt, TxtSubNameSkin, TxtHeroCount;
    Ctl<UIImage> ImgTitleHero, ImgTitleSkin, TagImg;
};

class ShareGetAlchemyPanel {
public:
    explicit ShareGetAlchemyPanel(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> AichemyNumberTxt, AichemyUserName;
};

class LobbyShareMedalPanel {
public:
    explicit LobbyShareMedalPanel(ControlOwner* panel);
    void SetShareDate();

private:
    Ctl<UIImage> MedalImg;
    Ctl<UIText> MedalName, MedalDecriptionText, MedalGetDateText;
};

class LobbyShareCouponPanel {
public:
    explicit LobbyShareCouponPanel(ControlOwner* panel) : discount(panel, "discount") {}
    void SetShareData();

private:
    Ctl<UIText> discount;
};

class LobbyShareFriendInvite {
public:
    explicit LobbyShareFriendInvite(ControlOwner* panel);
    void SetShareData();

private:
    Ctl<UIText> TxtInviteCode;
    Ctl<UIRawImage> ImgInviteCode;
};
}   // namespace GameUI
