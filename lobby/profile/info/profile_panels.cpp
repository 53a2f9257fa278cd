/*
 * Fills the smaller panels around a player's profile: the card of an observed player, the player's
 * number, the choice of sex and the announcement of a new level. Their OnShow methods read the
 * shared managers afresh, so a panel shows the state at the time it opens. A change of sex goes to
 * the lobby as a request, and its panel closes when the nameplate comes back changed. The level
 * panel also updates shared state, the last announced level, which decides where its next list
 * starts.
 */
#include "lobby/profile/info/profile_panels.h"
#include "core/app/user_info_manager.h"
#include "core/panels/events.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/activities/gift_activities.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/profile/events.h"
#include "lobby/profile/player_tables.h"
#include "lobby/profile/society.h"
#include "native/base64.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "platform/sdk/client_op_record_util.h"
#include "protocol/messages/nameplates.h"

using namespace GameUI;

void LobbyObserveOtherNamePlatePanel::OnShow() {
    tab->SelectRadio("BaseInfo");
    tab->ShowMenu(false);
    const Ref<UserSundryData> player = ObserveUserInfoMgr::Instance().curData;
    // ShowOther needs both the player and the nameplate, so it is checked last. If it returns
    // false, the level, punishment and team are left untouched.
    if (!player || !nameplate_ || !CardLines::ShowOther(*nameplate_, player->baseData->uid)) return;
    nameplate_->SetLevelActive(true);
    CardLines::ShowPunishment(*nameplate_, player->baseData->punishData);
    CardLines::ShowTeam(*nameplate_, player->baseData->TeamData);
}

// ---- The player's number

static std::string DisplayedRoleId() { return EncodingString(UserInfoManager::Instance().RoleId); }

void LobbySettingUserInfoCopy::OnShow() {
    contentText->SetText(LocalText("Setting.ShowUserRoleID", DisplayedRoleId()));
}

void LobbySettingUserInfoCopy::OnCopy() {
    Device::Instance().CopyTextToClipboard(DisplayedRoleId());
    Window::Hint("Setting.CopyUserRoleID");
    CloseUI();
}

void LobbySettingUserInfoCopy::OnBindingCode() {
    const UserInfoManager& user = UserInfoManager::Instance();
    // Uses the plain RoleId, not the encoded one that is displayed. Realm 3 and role 42 give
    // "3-42-1", copied as "BKDL:My00Mi0x". Unlike OnCopy, this leaves the panel open.
    Device::Instance().CopyTextToClipboard("BKDL:" + ToBase64(Format("{0}-{1}-1", user.Realm, user.RoleId)));
}

// ---- The sex

void LobbyChangeSexPanel::OnShow() {
    Listen<&This::OnNameplate>(SocialityEventDefine::RefreshNameplate);
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (player) previousSex_ = player->Nameplate.Sex;
    // "Gril" is the key of the radio button, so it has to be spelled the same here, in OnOk and in
    // the header. Without a player, "Boy" is selected.
    options->SelectRadio(player && player->Nameplate.Sex == SexType::Woman ? "Gril" : "Boy");
}

// Something on it has changed, but not always the sex.
void LobbyChangeSexPanel::OnNameplate() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (player && player->Nameplate.Sex != previousSex_) CloseUI();
}

// Closes at once if there is no player or nothing would change. Otherwise it sends the request and
// stays open until OnNameplate sees the new sex.
void LobbyChangeSexPanel::OnOk() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    const UIRadio* const radio = options->SelectedRadio();
    const SexType sex = radio && radio->Key == "Gril" ? SexType::Woman : SexType::Man;
    if (!player || player->Nameplate.Sex == sex) return CloseUI();
    AskLobbyInTurn<&GameMsg::NameplateChangeSexRequest::Sex>(int(sex));
}

// ---- A new level

void LobbyUserUpgradePanel::OnShow() {
    WwiseHelper::PostUISoundEvent("ui_spe_upgrade");
    UserInfoManager& user = UserInfoManager::Instance();
    user.isUpgradeLevel = false;   // the guide may show this before the main screen does
    const int level = user.Level.Value();
    ClientOpRecordUtil::Instance().RecordRoleUp(level);
    // Stores the new level and gets the one announced before. With 7 announced and level 10
    // reached, the panel starts from 7 and covers 8, 9 and 10. If nothing was announced (0), or
    // the stored level isn't below the new one, it starts from 9.
    const int announcedLevel = std::exchange(UserMessageDataMgr::Instance().announcedLevel, level),
              previousLevel = announcedLevel > 0 && announcedLevel < level ? announcedLevel : level - 1;
    levelText->SetText(LocalText("Chat.Level", previousLevel));
    levelUpgradeText->SetText(LocalText("Chat.Level", level));
    SummonUpgradeDataMgr& levels = SummonUpgradeDataMgr::Instance();
    const SummonUpgradeData *const previous = levels.Get(previousLevel), *const current = levels.Get(level);
    talents_.clear();
    // Starts above the previous level and includes the new one. Levels that the table lacks are
    // skipped.
    for (int each = previousLevel + 1; each <= level; ++each)
        if (const SummonUpgradeData* const data = levels.Get(each); data && data->talent == 1)
            talents_.push_back(data);
    rewardList->Show(talents_);
    // Without a table entry for the new level the rune counts are hidden; if just the previous one
    // is missing, its count is 0.
    runes->SetActive(current);
    if (current) {
        runeOpenNumberText->SetText(std::to_string(previous ? previous->runeSlotId : 0));
        runeUpgradeOpenNumberText->SetText(std::to_string(current->runeSlotId));
    }
    // With a gift, the back and gift buttons take the place of the close button, so there is a way
    // out in both cases.
    const bool hasGift = NoviceGiftActivity::IsOffered(level);
    backButton->SetActive(hasGift);
    noviceGiftButton->SetActive(hasGift);
    closeUiButton->SetActive(!hasGift);
}

void LobbyUserUpgradePanel::TalentRow::OnRefresh() {
    const auto talent = Entry(panel.talents_);
    // The row may have no entry in the list, and then keeps what it shows.
    if (!talent) return;
    summonersSkillImage->SetSpriteAsync(talent->talentImage);
    summonersSkillNameText->SetText(talent->TalentName());
    descText->SetText(talent->TalentDes());
}

// Both the close and the back button end here, so the event follows whichever of them is used.
void LobbyUserUpgradePanel::Leave() {
    CloseUI();
    Raise(LobbyEvent::LOBBY_USER_CHECKSHOWMESSAGEPANEL);
}

void LobbyUserUpgradePanel::OnGift() {
    constexpr int noviceGift = 5;
    Raise(LobbyEvent::SHOW_SPECIAL_ACTIVITY_PANEL, noviceGift);
}
