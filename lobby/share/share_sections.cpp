#include "lobby/share/share_sections.h"
#include "engine/text/localization.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/price_views.h"

namespace GameUI {
template <class T> static Ref<T> Shared(ShareType type) {
    return ShareManage::Instance().GetShareHonorData<T>(type);
}

ShareHonorPanel::ShareHonorPanel(ControlOwner* panel)
    : RadioBattleTypeHonor(panel, "RadioBattleTypeHonor"),
      HeroImage(panel, "HeroImage"),
      HeadImage(panel, "HeadImage"),
      HeadBoxImage(panel, "HeadBoxImage"),
      MsHeroImage(panel, "MsHeroImage"),
      GloryImage(panel, "GloryImage"),
      userNameText(panel, "userNameText"),
      RankText(panel, "RankText"),
      MsScoreText(panel, "MsScoreText"),
      BattleHonorText(panel, "BattleHonorText"),
      ResultText(panel, "ResultText"),
      MoldText(panel, "MoldText"),
      HeroSloganTxt(panel, "HeroSloganTxt"),
      HeroSloganPanel(panel, "HeroSloganPanel") {
    for (const char* const name :
         {"MaxKiller", "MaxRicher", "MaxDef", "MaxDamage", "MaxTower", "KillMonsterMaxUser", "MaxAssists",
          "Legendary", "TripleKill", "QuadraKill", "PentaKill", "Mvp"})
        badges_.emplace_back(panel, std::string("Image") + name);
}
void ShareHonorPanel::ShowMold() { MoldText->SetActive(RadioBattleTypeHonor->isOn()); }
void ShareHonorPanel::SetShareData() {
    const auto data = Shared<ShareHonorData>(ShareType::HonorShare);
    if (!data) return;
    HeroImage->SetActive(true);
    HeroImage->SetTextureAsync(data->skinIDPath, false);
    GloryImage->SetSprite(data->GloryImage);
    MoldText->SetText(data->moldName);
    ShowMold();
    ResultText->SetText(data->results);
    MsScoreText->SetText(data->scoreDes);
    BattleHonorText->SetText(data->battleHonorDes);
    userNameText->SetText(data->userName);
    RankText->SetText(data->rankLevel);
    MsHeroImage->SetSpriteAsync(data->heroIconImagePath);
    HeadImage->SetSpriteAsync(data->headImagePath, LoadType::Http);
    HeadBoxImage->SetSpriteAsync(data->headBoxImagePath);
    HeroSloganPanel->SetActive(!data->HonorTime.empty());
    HeroSloganTxt->SetText(data->HonorTime);
    for (std::size_t i = 0; i < badges_.size(); ++i)
        badges_[i]->SetActive(i < data->lsImgInfosState.size() && data->lsImgInfosState[i]);
}

ShareActivityPanel::ShareActivityPanel(ControlOwner* panel)
    : LanternSharePanel(panel, "LanternSharePanel"),
      bg(panel, "bg"),
      Logo1(panel, "Logo1"),
      Logo2(panel, "Logo2") {}
void ShareActivityPanel::SetShareData() {
    const auto data = Shared<ShareActivityData>(ShareType::ActivityShare);
    if (!data) return;
    bg->SetSpriteAsync(data->shareImgPath);
    Logo1->SetActive(data->eLogoPos == EShareLogoPos::LeftTop);
    Logo2->SetActive(data->eLogoPos == EShareLogoPos::RightTop);
}

ShareRankUpgradePanel::ShareRankUpgradePanel(ControlOwner* panel)
    : rankUserName(panel, "rankUserName"),
      RankIcon(panel, "RankIcon"),
      rankImgFXIcon(panel, "rankImgFXIcon") {}
void ShareRankUpgradePanel::SetShareData() {
    const auto data = Shared<ShareRankUpgradeData>(ShareType::RankUpgradeShare);
    if (!data) return;
    rankUserName->SetText(data->userName);
    RankIcon->SetSprite(data->rankIcon);
    rankImgFXIcon->Play(data->effect_Id, false);
    rankImgFXIcon->SetNativeSize();
    if (data->rankLevel == UserRankNameIconDataMgr::MaxRankLevel)
        RankIcon->UiRect().SetPositionUi({-15, 180});
}

ShareGetHeroOrSkinPanel::ShareGetHeroOrSkinPanel(ControlOwner* panel)
    : SkinPicture(panel, "SkinPicture"),
      TxtName(panel, "TxtName"),
      DesTxt(panel, "DesTxt"),
      TxtSubNameSkin(panel, "TxtSubNameSkin"),
      TxtHeroCount(panel, "TxtHeroCount"),
      ImgTitleHero(panel, "ImgTitleHero"),
      ImgTitleSkin(panel, "ImgTitleSkin"),
      TagImg(panel, "TagImg") {}
void ShareGetHeroOrSkinPanel::SetShareData(ShareType type) {
    const auto data = Shared<ShareGetHeroOrSkinData>(type);
    if (!data) return;
    ImgTitleHero->SetActive(type == ShareType::GetHeroShare);
    ImgTitleSkin->SetActive(type == ShareType::GetSkinShare);
    SkinPicture->SetTextureAsync(data->Picture, false);
    TxtName->SetText(data->name);
    DesTxt->SetText(data->Des);
    TxtSubNameSkin->SetText(data->FixedPos);
    TxtHeroCount->SetText(data->haveCount);
    TagImg->SetActive(false);
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(data->skinID))
        SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
            *TagImg, skin, SkinPicture->UiRect().Size(), SkinItemTagPosRatiodataMgr::WindowGetHeroPanel);
    else
        GameLogging::Error("Skin {0} is missing from the skin table; its mark isn't shown", data->skinID);
}

ShareGetAlchemyPanel::ShareGetAlchemyPanel(ControlOwner* panel)
    : AichemyNumberTxt(panel, "AichemyNumberTxt"), AichemyUserName(panel, "AichemyUserName") {}
void ShareGetAlchemyPanel::SetShareData() {
    const auto data = Shared<ShareGetAlchemyData>(ShareType::GetAlchemy);
    if (!data) return;
    AichemyNumberTxt->SetText(std::to_string(data->GetAlchemyNumber));
    AichemyUserName->SetText(data->userName);
}

LobbyShareMedalPanel::LobbyShareMedalPanel(ControlOwner* panel)
    : MedalImg(panel, "MedalImg"),
      MedalName(panel, "MedalName"),
      MedalDecriptionText(panel, "MedalDecriptionText"),
      MedalGetDateText(panel, "MedalGetDateText") {}
void LobbyShareMedalPanel::SetShareDate() {
    const auto data = Shared<ShareGotMedalData>(ShareType::NamePlateMedal);
    if (!data || !data->medalData) return;
    MedalImg->SetSpriteAsync(data->medalData->medalPath);
    MedalDecriptionText->SetText(data->medalData->MedalDes());
    MedalName->SetText(data->medalData->MedalName());
    MedalGetDateText->SetText(NamePlateMedalDataMgr::Instance().GetMetalGetDate(data->medalData->id));
}

void LobbyShareCouponPanel::SetShareData() {
    if (Shared<ShareCouponData>(ShareType::CouponShare))
        discount->SetText(DiscountLabel("Shop.Coupon", DiscountActivityManager::Instance().Coupon));
}

LobbyShareFriendInvite::LobbyShareFriendInvite(ControlOwner* panel)
    : TxtInviteCode(panel, "TxtInviteCode"), ImgInviteCode(panel, "ImgInviteCode") {}
void LobbyShareFriendInvite::SetShareData() {
    const auto data = Shared<ShareFriendInviteData>(ShareType::FriendInvite);
    if (!data) return;
    TxtInviteCode->SetText(Format("{0} {1}", LocalText("LobbyFriendInviteCodeHint"), data->inviteCode));
    ImgInviteCode->SetTexture(data->shareInviteCode);
}
}   // namespace GameUI
