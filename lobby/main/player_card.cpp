/*
 * Shows the player's name, level, experience, picture and nameplate score, and animates a risen
 * score. Most values are followed from OnStart on; the score is followed while the screen is
 * shown, since its source exists only once the player's data has arrived. NpScoreChange prepares a
 * count from the old score to the new one, OnUpdate carries it out step by step, and OnHide cuts
 * it short. A rise into a higher tier is remembered in hasRisen_ until the main screen is free to
 * announce it.
 */
#include "lobby/main/player_card.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/effects/ui_effect_define.h"
#include "core/ui/ui_tools.h"
#include "engine/engine.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/player_tables.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/windows/pop_wind_business.h"
#include "protocol/limits.h"

using namespace GameUI;

namespace {
constexpr int expEffectId = 1169, scoreHasRisenSkipId = 2604;
UserInfoManager& User() { return UserInfoManager::Instance(); }

// The nameplate's score; null until the lobby has sent the player.
TSimpleNotifier<int>* Score() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    return player ? &player->Nameplate.Score : nullptr;
}

// Beginners don't know scores yet.
bool GuideHidesScore() { return NoviceGuideManager::IsOpenGuide() && User().GuideStep < 3; }
}   // namespace

void PlayerCard::OnStart() {
    UserInfoManager& player = User();
    Follow<&PlayerCard::OnUpdateExpView>(whileStarted, &player.Exp);
    Follow<&PlayerCard::ShowName>(whileStarted, &player.Name);
    Follow<&PlayerCard::OnUpdateLevelView>(whileStarted, &player.Level);
    Follow<&PlayerCard::OnRefreshLookFace>(whileStarted, &player.LookFace);
    Follow<&PlayerCard::ShowName>(whileStarted, &player.vipLevel);
    Follow<&PlayerCard::OnRefreshHeadBox>(whileStarted, &player.HeadBox);
    Listen<&PlayerCard::OnLevelUpShowExpFx>(whileStarted, LobbyEvent::USER_UPGRADE_EFFECTS);
    Listen<&PlayerCard::RefreshRedImage>(whileStarted, LobbyEvent::REFRESH_CUSTOM_REDPOS);
    Listen<&PlayerCard::OnRefreshNamePlate>(whileStarted, SocialityEventDefine::RefreshNameplate);
}

void PlayerCard::OnShow() {
    // Puts up the current score before following it, so there is a number even if nothing has
    // risen.
    DisplayNamePlateMsg();
    OnRefreshLookFace(User().LookFace.Value());
    RefreshRedImage();
    scoreBgImage->SetActive(!GuideHidesScore());
    Follow<&PlayerCard::NpScoreChange>(whileShown, Score());   // to show how it rose in a battle
}

void PlayerCard::OnHide() {
    // Makes the next step in OnUpdate the last one, which leaves the final score in the text.
    lastScore_ = score_;   // ends a count that is still running
    hasRisen_ = false;     // the player is busy with something else
}

void PlayerCard::OnUpdateExpView(int exp) {
    const int level = User().Level.Value();
    // At the top level there is no next goal, so the bar is full whatever the experience is.
    if (level >= maxPlayerLevel) {
        expText->SetText(LocalText("Word.TopLevel"));
        expSlider->SetFillAmount(1);
    } else if (const PlayerExpData* const row = PlayerExpMgr::Instance().Get(level)) {
        expText->SetText(Format("{0}/{1}", exp, row->exp));
        // With 150 of 600 points the bar is filled to 0.25. A row that needs 0 points would divide
        // by zero and gives an empty bar instead. If the level has no row, text and bar stay as
        // they were.
        expSlider->SetFillAmount(row->exp > 0 ? float(exp) / float(row->exp) : 0);
    }
}

void PlayerCard::ShowName() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // The name and the VIP level come from the user's own data, so the bar can be filled before
    // the society data is there; that data supplies the rest of the look.
    PlayerLook look = player ? player->Look() : PlayerLook();
    look.name = User().Name.Value();
    look.vipLevel = User().vipLevel.Value();
    nameBar->SetPlayer(look);
}

void PlayerCard::OnUpdateLevelView(int level) {
    levelText->SetText(LocalText("Chat.Level", level));
    // The next level needs more, even if the experience is the same again.
    OnUpdateExpView(User().Exp.Value());
    // Reaching legionLevel exactly is enough to lose the gray.
    UITools::SetButtonGray(legionButton.get(), level < legionLevel);
    legionButton->SetInteractable(true);   // even when gray, it says what is missing
}

void PlayerCard::OnRefreshLookFace(int face) {
    if (face == 0) return;   // not known yet
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(face))
        headImage->SetSpriteAsync(head->headPath, LoadType::Http);
}

void PlayerCard::OnRefreshHeadBox(int box) {
    if (const UserHeadBoxData* const found = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(box))
        frameImage->SetSprite(found->headBoxPath);
}

void PlayerCard::OnRefreshNamePlate() {
    ShowName();
    RefreshRedImage();
}

void PlayerCard::RefreshRedImage() {
    const bool lit = IsLit(RedPointType::NamePlateRed) || IsLit(RedPointType::Credit);
    namePlateNewRedImage->SetActive(lit);
    redEffect->SetActive(lit);
    redEffect->Play(UIEffectDefine::EFFECT_NP_MAIN, true);
}

void PlayerCard::OnLevelUpShowExpFx() {
    expLevelUpEffect->Play(expEffectId, true);
    // The panel follows the effect after 1000 ms. During the beginners' guide it is left out, and
    // just the effect plays.
    if (NoviceGuideManager::IsGuideFinished())
        Core().Timer().AddTimer(1000, bind<&PlayerCard::ShowUpgradePanel>(this));
}

void PlayerCard::ShowUpgradePanel() {
    // Behind the question about a match, nobody would see it.
    if (UserMessageBusiness::IsBusy())
        User().isUpgradeLevel = true;   // it opens when this screen is shown again
    else
        Open("LobbyUserUpgradePanel");
}

void PlayerCard::DisplayNamePlateMsg() {
    const auto* const score = Score();
    const int shown = score ? score->Value() : 0;
    namePlateScoreText->SetText(std::to_string(shown));
    // While the guide hides the score, the icon is the one for 0, although the text already holds
    // the real number. An empty path keeps the previous icon.
    const std::string icon = NpScoreIconDataMgr::Instance().GetIconPathByScore(GuideHidesScore() ? 0 : shown);
    if (!icon.empty()) namePlateLevel->SetSprite(icon);
}

void PlayerCard::NpScoreChange(int score) {
    // Player() needs no check here: this runs as a follower of the score inside that very object.
    // The counted score is stored there too and not in this card, so a new card after a battle
    // still knows where to count from.
    int& countedScore = SocietyMgr::Instance().Player()->Nameplate.CountedScore;
    // A repeated or lower score starts no count and leaves the counted score as it is.
    if (score <= countedScore) return;
    const int last = std::exchange(countedScore, score);
    if (last == 0) return;   // the first value from the lobby
    // Lights the effect even without a red point; the next RefreshRedImage sets it by the red
    // points again.
    redEffect->SetActive(true);
    redEffect->Play(UIEffectDefine::EFFECT_NP_MAIN, true);
    // The icon changes to the new score at once, while OnUpdate soon overwrites the number with
    // the running count.
    DisplayNamePlateMsg();
    isPlay_ = true;
    lastScore_ = last;
    score_ = score;
    secondsSinceStep_ = 0;
    // Spreads the rise over two seconds: from 100 to 140 there are 40 steps of 0.05 seconds. The
    // check above guarantees a difference of at least 1.
    secondsPerStep_ = 2.f / float(score - last);
    NpScoreIconDataMgr& tiers = NpScoreIconDataMgr::Instance();
    // Keeps an earlier rise that hasn't been announced yet. A higher score within the same tier
    // doesn't count.
    hasRisen_ |=
        tiers.GetIdByScore(score) > tiers.GetIdByScore(last) && NoviceGuideManager::IsGuideFinished();
}

void PlayerCard::OnUpdate() {
    // The room of the finished match is removed a moment later. Also, this screen may be behind another one,
    // or behind the question about the next match.
    if (hasRisen_ && !MobaRoom::RoomMgr::Instance().CurRoom() && PopWindShowBusiness::IsMainScreenFree()) {
        // Cleared first, so that one rise leads to one announcement.
        hasRisen_ = false;
        UIHelper::UISkip(scoreHasRisenSkipId);
    }
    if (!isPlay_ || lastScore_ <= 0) return;
    secondsSinceStep_ += Engine::Get().DeltaTime();
    if (secondsSinceStep_ <= secondsPerStep_) return;
    // Time beyond the step is dropped, and an update counts one point at most, so a large rise can
    // take longer than two seconds.
    secondsSinceStep_ = 0;
    // After OnHide both values are equal, and the increment goes one too far, such as to 141 of
    // 140; the assignment below puts it back before the text is set.
    if (++lastScore_ >= score_) {
        isPlay_ = false;
        lastScore_ = score_;
    }
    namePlateScoreText->SetText(std::to_string(lastScore_));
}
