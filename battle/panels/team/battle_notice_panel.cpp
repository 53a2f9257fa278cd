/*
 * Plays a notice as a three-second sequence of text, background, sounds and, for kills, portraits.
 * A new curNoticeInfo reaches OnNoticeInfo, which calls PlayNotice directly or through PlayKill;
 * PlayNotice starts playEffectTime_, and OnUpdate counts it down and takes the parts away in
 * stages. Finish then clears the rest and raises BATTLE_NOTICE_FINISH. OnInit must come first,
 * because it creates content_ and assists_, which the later steps dereference.
 */
#include "battle/panels/team/battle_notice_panel.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/panels/events.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/shop/recharge_ui_data.h"

using namespace GameUI;

// ---- Backgrounds

void BattleNoticePanel::EffectStruct::Load(const std::string& path, UIComponent& theme, CoreUtil& core) {
    const auto object = core.Resource().GetRes<SceneObject>(path);
    // A missing asset leaves the slot empty; Play and Stop then do nothing for it.
    if (!object) return;
    object_ = object.get();
    animation_ = object->Get<Animation>();
    theme.AddChild(UIComponent::GetUIComponentFromSceneObject(object.get()).get(), theme.Owner());
    Stop();
}

void BattleNoticePanel::EffectStruct::Play() {
    if (object_) object_->SetScale({1, 1, 1});
    if (!animation_) return;
    animation_->SetEnabled(true);
    animation_->Play();
}

void BattleNoticePanel::EffectStruct::Stop() {
    if (object_) object_->SetScale({});
    if (animation_) animation_->SetEnabled(false);
}

void BattleNoticePanel::OnInit(UIPanel& panel) {
    content_.emplace(panel);
    assists_.emplace(panel);
    const auto skins = ResourcesMgr::Instance().GetRes<BattleNoticeSkinData>(BattleNoticeSkinData::path);
    if (!skins) return;
    // The style is read here, so a later change of the setting doesn't reach this panel until its
    // next OnInit.
    const int chosen = SettingMgr::Instance().CurrentSetting().KillBroadcast.Value();
    const auto skin =
        std::ranges::find(skins->SkinDataList, chosen, &BattleNoticeSkinData::NoticeSkinInfo::index);
    if (skin == skins->SkinDataList.end()) return;
    // The order of the paths must match BKGIndex: an enemy notice of importance 1 has 2 * 1 + 1 =
    // 3, and slot 3 gets path_Level2_red.
    EffectStruct* background = levelTrans_;
    for (const std::string& path : {skin->path_Level1_blue, skin->path_Level1_red, skin->path_Level2_blue,
                                    skin->path_Level2_red, skin->path_Level3_blue, skin->path_Level3_red})
        background++->Load(path, *theme, *Core());
}

void BattleNoticePanel::OnStart() {
    director_ = DynamicCharacterDirector::Current();
    assistText->SetText(LocalText("BattleNotice.Assist"));
    ClearAllWidgets();
    constexpr int defaultFrame = 1000;
    heads_[0].Init(RechargeUIDataMgr::GetKillFrame(defaultFrame), 0, *Core());
    BattleNoticeDataMgr::Instance().curNoticeInfo.AddListener(whileStarted_.bind<&This::OnNoticeInfo>(this));
}

void BattleNoticePanel::OnDeinit() {
    heads_.clear();
    content_.reset();
    assists_.reset();
}

// ---- Showing a notice

void BattleNoticePanel::OnNoticeInfo(const Ref<NoticeInfo>& notice) {
    if (!notice) return;
    switch (notice->type) {
    case NoticeType::NONE: return;
    case NoticeType::NOTICE_KILLEVENT:
        // Finish reports the notice as done although nothing was played, so that listeners aren't
        // left waiting for the event.
        if (!PlayKill(*notice)) Finish();
        return;
    case NoticeType::NOTICE_SURRENDER:
    // Removes the portraits of an unfinished kill notice, which PlayNotice itself would leave on
    // the screen.
    case NoticeType::NOTICE_SURRENDER_ENEMY: ClearAllWidgets(); break;
    default: break;
    }
    PlayNotice(*notice);
}

bool BattleNoticePanel::PlayKill(const NoticeInfo& notice) {
    const DynamicCharacter* const killer =
        director_ ? director_->GetDynamicCharacter(notice.KillerID) : nullptr;
    const DynamicCharacter* const victim =
        director_ ? director_->GetDynamicCharacter(notice.VictimID) : nullptr;
    if (!killer || !victim) return false;
    SetHeads(HeadOf(*killer), HeadOf(*victim));
    PlayNotice(notice);
    content_->CustomSetActive(true);
    assists_->SetContent(notice.ListAssistUser);
    return true;
}

// Spectators have no team, so their texts name the teams.
static std::string WordsOf(const std::string& key) {
    const std::string watchedText = SummonerMgr::Instance().IsReferee() ? LocalText(key + ".Watched") : "";
    return watchedText.empty() ? LocalText(key) : watchedText;
}

// Can interrupt a running notice: the time restarts at 3 seconds, and a background with another
// index is stopped first. BKGIndex must be 0 to 5, because it indexes levelTrans_ directly.
void BattleNoticePanel::PlayNotice(const NoticeInfo& notice) {
    constexpr float largeMapOffset = 160;
    Proxy()->UiRect().SetPositionUi(
        {BattleMinimapDataMgr::Instance().IsEnlargeMinimap() ? largeMapOffset : 0, 0});
    contentText->SetText(notice.contentText.empty() ? "" : WordsOf(notice.contentText));
    if (levelIndex_ != notice.BKGIndex) StopBackground();
    levelIndex_ = notice.BKGIndex;
    levelTrans_[levelIndex_].Play();
    playEffectTime_ = 3;
    WwiseHelper::PostSystemSoundEvent(notice.SoundEvent);
    WwiseHelper::PostUISoundEvent(notice.UISoundEvent);
}

// Portraits of heroes are cached for the whole battle.
UIHeroTempInfo BattleNoticePanel::HeadOf(const DynamicCharacter& actor) {
    const bool isHero = actor.Is(EROLE_HEROS);
    if (const auto known = heads_.find(actor.InstanceID()); isHero && known != heads_.end())
        return known->second;
    // Built anew for actors that aren't heroes. Without a skin the icon stays empty, and SetHeads
    // then refuses the pair.
    UIHeroTempInfo head;
    const int vip = actor.Owner ? actor.Owner->SummonerInfo->VipLevel : 0;
    head.Init(RechargeUIDataMgr::GetKillFrame(vip), actor.InstanceID(), *Core());
    if (actor.CurSkin) head.headIcon = Core()->Resource().GetRes<Sprite>(actor.CurSkin->IconPath());
    head.IsAlly = actor.IsAlly();
    if (isHero) heads_[actor.InstanceID()] = head;
    return head;
}

void BattleNoticePanel::SetHeads(const UIHeroTempInfo& killer, const UIHeroTempInfo& victim) {
    if (!killer.headIcon || !victim.headIcon) return GameLogging::Error("A kill notice has no head pictures");
    content_->Reset();
    content_->Killer->SetSprite(killer.headIcon);
    content_->BeKiller->SetSprite(victim.headIcon);
    content_->SetAllyActive(killer.IsAlly);
    const auto frame = [&](const UIHeroTempInfo& head, UIImage& blue, UIImage& red) {
        const auto sprite = head.IsAlly ? &UIHeroTempInfo::blueFrame : &UIHeroTempInfo::redFrame;
        // A missing frame is replaced by the default of the same colour: an enemy without a
        // redFrame gets the one in heads_[0].
        const Ref<Sprite>& chosen = head.*sprite ? head.*sprite : heads_[0].*sprite;
        if (chosen) (head.IsAlly ? blue : red).SetSprite(chosen);   // otherwise keeps the layout's frame
    };
    frame(killer, *content_->KillerFrameBlue, *content_->KillCampRed);
    frame(victim, *content_->BeKillerFrameBlue, *content_->BeKillCampRed);
}

// ---- Animation

void BattleNoticePanel::OnUpdate() {
    if (playEffectTime_ <= 0) return;
    // The limits are seconds left of 3: the slash starts after 0.3 s, the right side shakes from
    // 0.34 to 0.54 s, the text goes with the portraits after 1.9 s, and the background after 2.5
    // s.
    const float left = playEffectTime_ -= Engine::Get().DeltaTime();
    if (left <= 2.7f) content_->SetSlashProcess();
    if (left <= 2.66f && left > 2.46f) content_->ShakeRightContent();
    if (left < 1.1f && !contentText->text().empty()) HideKill();
    if (left < 0.5f) StopBackground();
    if (left <= 0) Finish();
}

void BattleNoticePanel::HideKill() {
    contentText->SetText("");
    content_->CustomSetActive(false);
    assists_->CustomSetActive(false);
}

// Index -1 makes further calls do nothing; OnUpdate relies on this, as it calls here in each of
// the last frames.
void BattleNoticePanel::StopBackground() {
    if (levelIndex_ >= 0) levelTrans_[levelIndex_].Stop();
    levelIndex_ = -1;
}

void BattleNoticePanel::ClearAllWidgets() {
    HideKill();
    StopBackground();
}

// The event comes last: a listener may show the next notice at once, and clearing after that would
// wipe its time and widgets.
void BattleNoticePanel::Finish() {
    playEffectTime_ = 0;
    ClearAllWidgets();
    Raise(BattleEvent::BATTLE_NOTICE_FINISH);
}
