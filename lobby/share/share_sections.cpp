/*
 * Fills the sections of the share panel from the records in ShareManage. The constructors bind
 * controls by their names in the panel; later SetShareData, or its counterpart for medals, fetches
 * the record for its kind and copies it into them. Without a suitable record a section returns
 * early and its controls keep what they showed before, so the record has to be stored before the
 * section is filled.
 */
#include "lobby/share/share_sections.h"
#include "engine/text/localization.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/profile/rank_names.h"
#include "lobby/shop/discounts.h"
#include "lobby/shop/price_views.h"

namespace GameUI {
// Null if nothing is stored for the kind, and also if the stored record is of another class, so T
// has to fit the kind.
template <class T> static Ref<T> Shared(ShareType type) {
    return ShareManage::Instance().GetShareHonorData<T>(type);
}

ShareHonorPanel::ShareHonorPanel(ControlOwner* panel)
    : radioBattleTypeHonor(panel, "RadioBattleTypeHonor"),
      heroImage(panel, "HeroImage"),
      headImage(panel, "HeadImage"),
      headBoxImage(panel, "HeadBoxImage"),
      msHeroImage(panel, "MsHeroImage"),
      gloryImage(panel, "GloryImage"),
      userNameText(panel, "userNameText"),
      rankText(panel, "RankText"),
      msScoreText(panel, "MsScoreText"),
      battleHonorText(panel, "BattleHonorText"),
      resultText(panel, "ResultText"),
      moldText(panel, "MoldText"),
      heroSloganText(panel, "HeroSloganTxt"),
      heroSloganPanel(panel, "HeroSloganPanel") {
    // SetShareData pairs these with lsImgInfosState by index, so the order decides which flag
    // lights which image. Entry 7, for example, is "ImageLegendary" and follows the serialKill
    // test in Badges.
    for (const char* const name :
         {"MaxKiller", "MaxRicher", "MaxDef", "MaxDamage", "MaxTower", "KillMonsterMaxUser", "MaxAssists",
          "Legendary", "TripleKill", "QuadraKill", "PentaKill", "Mvp"})
        badges_.emplace_back(panel, std::string("Image") + name);
}

// Changes only the visibility. The text is set whether or not the box is ticked, so ticking it
// later needs no new data.
void ShareHonorPanel::ShowBattleType() { moldText->SetActive(radioBattleTypeHonor->isOn()); }

void ShareHonorPanel::SetShareData() {
    const auto data = Shared<ShareHonorData>(ShareType::HonorShare);
    if (!data) return;
    heroImage->SetActive(true);
    heroImage->SetTextureAsync(data->skinIDPath);
    gloryImage->SetSprite(data->GloryImage);
    moldText->SetText(data->moldName);
    ShowBattleType();
    resultText->SetText(data->results);
    msScoreText->SetText(data->scoreDes);
    battleHonorText->SetText(data->battleHonorDes);
    userNameText->SetText(data->userName);
    rankText->SetText(data->rankLevel);
    msHeroImage->SetSpriteAsync(data->heroIconImagePath);
    // The only picture here that is requested over HTTP.
    headImage->SetSpriteAsync(data->headImagePath, LoadType::Http);
    headBoxImage->SetSpriteAsync(data->headBoxImagePath);
    // With no sentence the whole box disappears, not just its text.
    heroSloganPanel->SetActive(!data->HonorTime.empty());
    heroSloganText->SetText(data->HonorTime);
    // The list is empty for somebody who wasn't in the battle. The length check then hides all the
    // badges, including those left from an earlier share.
    for (std::size_t i = 0; i < badges_.size(); ++i)
        badges_[i]->SetActive(i < data->lsImgInfosState.size() && data->lsImgInfosState[i]);
}

ShareActivityPanel::ShareActivityPanel(ControlOwner* panel)
    : lanternSharePanel(panel, "LanternSharePanel"),
      bg(panel, "bg"),
      logo1(panel, "Logo1"),
      logo2(panel, "Logo2") {}

void ShareActivityPanel::SetShareData() {
    const auto data = Shared<ShareActivityData>(ShareType::ActivityShare);
    if (!data) return;
    bg->SetSpriteAsync(data->shareImgPath);
    // Each logo is set both ways, so a change of corner hides the other one, and Unknown hides
    // both.
    logo1->SetActive(data->eLogoPos == EShareLogoPos::LeftTop);
    logo2->SetActive(data->eLogoPos == EShareLogoPos::RightTop);
}

ShareRankUpgradePanel::ShareRankUpgradePanel(ControlOwner* panel)
    : rankUserNameText(panel, "rankUserName"),
      rankIcon(panel, "RankIcon"),
      rankEffectIcon(panel, "rankImgFXIcon") {}

void ShareRankUpgradePanel::SetShareData() {
    const auto data = Shared<ShareRankUpgradeData>(ShareType::RankUpgradeShare);
    if (!data) return;
    rankUserNameText->SetText(data->userName);
    rankIcon->SetSprite(data->rankIcon);
    rankEffectIcon->Play(data->effect_Id);
    rankEffectIcon->SetNativeSize();
    // Only the highest rank moves its icon; for the others it stays where it is.
    if (data->rankLevel == UserRankNameIconDataMgr::MaxRankLevel)
        rankIcon->UiRect().SetPositionUi({-15, 180});
}

ShareGetHeroOrSkinPanel::ShareGetHeroOrSkinPanel(ControlOwner* panel)
    : skinPicture(panel, "SkinPicture"),
      nameText(panel, "TxtName"),
      descText(panel, "DesTxt"),
      subNameSkinText(panel, "TxtSubNameSkin"),
      heroCountText(panel, "TxtHeroCount"),
      titleHeroImage(panel, "ImgTitleHero"),
      titleSkinImage(panel, "ImgTitleSkin"),
      tagImage(panel, "TagImg") {}

// The type has two jobs: it is the key of the record and it chooses the title image. Heroes and
// skins use the same record class, so the data alone couldn't tell them apart.
void ShareGetHeroOrSkinPanel::SetShareData(ShareType type) {
    const auto data = Shared<ShareGetHeroOrSkinData>(type);
    if (!data) return;
    titleHeroImage->SetActive(type == ShareType::GetHeroShare);
    titleSkinImage->SetActive(type == ShareType::GetSkinShare);
    skinPicture->SetTextureAsync(data->Picture);
    nameText->SetText(data->name);
    descText->SetText(data->Des);
    subNameSkinText->SetText(data->FixedPos);
    heroCountText->SetText(data->haveCount);
    // Hidden first, so that the tag of an earlier share can't remain if this skin isn't found.
    tagImage->SetActive(false);
    // The skin is looked up again by id because the record holds only its picture path. The tag is
    // placed relative to the picture's size.
    if (const SkinItemData* const skin = SkinItemDataMgr::Instance().Need(data->skinID))
        SkinItemTagPosRatiodataMgr::Instance().SetTargetImgPos(
            *tagImage, skin, skinPicture->UiRect().Size(), SkinItemTagPosRatiodataMgr::WindowGetHeroPanel);
}

ShareGetAlchemyPanel::ShareGetAlchemyPanel(ControlOwner* panel)
    : alchemyNumberText(panel, "AichemyNumberTxt"), alchemyUserNameText(panel, "AichemyUserName") {}

void ShareGetAlchemyPanel::SetShareData() {
    const auto data = Shared<ShareGetAlchemyData>(ShareType::GetAlchemy);
    if (!data) return;
    alchemyNumberText->SetText(std::to_string(data->GetAlchemyNumber));
    alchemyUserNameText->SetText(data->userName);
}

LobbyShareMedalPanel::LobbyShareMedalPanel(ControlOwner* panel)
    : medalImage(panel, "MedalImg"),
      medalNameText(panel, "MedalName"),
      medalDescText(panel, "MedalDecriptionText"),
      medalGetDateText(panel, "MedalGetDateText") {}

void LobbyShareMedalPanel::SetShareDate() {
    const auto data = Shared<ShareGotMedalData>(ShareType::NamePlateMedal);
    // Two things can be absent: the record, and the medal inside it.
    if (!data || !data->medalData) return;
    medalImage->SetSpriteAsync(data->medalData->medalPath);
    medalDescText->SetText(data->medalData->MedalDes());
    medalNameText->SetText(data->medalData->MedalName());
    // The date isn't part of the medal record; it is looked up by the medal's id.
    medalGetDateText->SetText(NamePlateMedalDataMgr::Instance().GetMetalGetDate(data->medalData->id));
}

void LobbyShareCouponPanel::SetShareData() {
    // The record only has to exist. The label is made from the coupon that DiscountActivityManager
    // holds at this moment.
    if (Shared<ShareCouponData>(ShareType::CouponShare))
        discountText->SetText(DiscountLabel("Shop.Coupon", DiscountActivityManager::Instance().Coupon));
}

LobbyShareFriendInvite::LobbyShareFriendInvite(ControlOwner* panel)
    : inviteCodeText(panel, "TxtInviteCode"), inviteCodeImage(panel, "ImgInviteCode") {}

void LobbyShareFriendInvite::SetShareData() {
    const auto data = Shared<ShareFriendInviteData>(ShareType::FriendInvite);
    if (!data) return;
    inviteCodeText->SetText(Format("{0} {1}", LocalText("LobbyFriendInviteCodeHint"), data->inviteCode));
    // The code must have been drawn before the record was stored, as nothing here creates it.
    inviteCodeImage->SetTexture(data->shareInviteCode);
}
}   // namespace GameUI
