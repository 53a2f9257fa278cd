/*
 * Fills, places and hides the screens that a guide puts before a new player. Talk, notices,
 * progress and the permission to leave arrive as events, while the explanatory cards look up their
 * content by the panel's own name. Panels that lie above a battle ask again in every update which
 * windows are open, through the shared checks in NoviceBattlePanel, so they make room and come
 * back without being told. The player's answer about experience goes the other way, to the focused
 * NoviceBehaviorPlayer and to NoviceGuideManager::IsMaster.
 */
#include "lobby/guide/novice_panels.h"
#include "base/numbers.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/events.h"
#include "core/behavior/newbie_text.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/panels/panel_sections.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "lobby/achievements/medals.h"
#include "lobby/guide/events.h"
#include "lobby/guide/novice_bubble.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/ports/battle.h"

namespace GameUI {
static std::string TextFor(const std::string& keyOrText) {
    return NewbieTextDataMgr::Instance().TextFor(keyOrText);
}

// ---- Texts

void NoviceTalkPanel::OnInit(UIPanel&) {
    // Subscribed from initialization until OnDeinit() clears the list, not from OnShow() as in the
    // panels below, so a talk can set up this panel while it is still hidden.
    ListenTo<&NoviceTalkPanel::OnTalk>(whileInitialized_, this, NormalEvent::SetNoviceTalkUI);
}

void NoviceTalkPanel::OnShow() {
    const bool isInBattle = UserInfoManager::Instance().IsInBattle();
    guideInLobby->SetActive(!isInBattle);
    guideInBattle->SetActive(isInBattle);
}

void NoviceTalkPanel::OnTalk(const NoviceTalkArgs& talk) {
    next->SetActive(talk.nextTips);
    mask->SetActive(talk.mask);
    nextButton->SetInteractable(talk.clickable);
    // A talk without text changes just the switches above and keeps the previous line on the
    // screen.
    if (talk.talkData.empty()) return;
    contentText->SetText(TextFor(talk.talkData));
}

// The names must match those under which the windows are opened. A window added here hides the
// notices, cards and exit button of this file, and also changes where NoviceTouchPanel puts its
// bubble.
bool NoviceBattlePanel::IsCovering(const IUIUtil& panels) {
    return std::ranges::any_of(
        std::initializer_list<const char*>{"BattleShopPanel", "BattleTalkPanel", "BattleSettingPanelTab",
                                           "BattleRecordPanel", "BattleDeathDetailsPanel"},
        [&](const char* window) { return panels.IsShow(window); });
}

bool NoviceBattlePanel::IsHidden(const IUIUtil& panels) {
    return IsCovering(panels) || Ports::BattleNoticeDataMgr::IsShown();
}

// A covering window takes precedence: while one is open above the death panel, this is false, so
// that NoviceTouchPanel can still point at controls inside that window.
bool NoviceBattlePanel::IsDeathPanelShown(const IUIUtil& panels) {
    return panels.IsShow("BattleDeathPanel") && !IsCovering(panels);
}

void NoviceNoticePanel::OnNotice(const NoviceNoticeInfoArges& notice) {
    // The results count as outside the battle, even if UserInfoManager still reports one, so a
    // notice there isn't treated as one among announcements.
    const bool showsResults = Core()->UI().IsShow("BattleEndPanelNew"),
               isInBattle = UserInfoManager::Instance().IsInBattle() && !showsResults,
               isAtBottom = notice.pos == ENoticePosition::Bottom;
    // Kept as a member because OnUpdate() needs it later to decide what hides the bubble.
    isAmongAnnouncements_ = isInBattle && !isAtBottom;
    FillBubble(*bubble, *contentText, TextFor(notice.text));
    UIRect place = bubble->UiRect();
    // Both anchors get the same point, the middle of the lower or upper edge, so the offsets below
    // count from that edge: 100 is above the lower one, -120 below the upper one.
    place.SetAnchorMin({0.5f, isAtBottom ? 0.f : 1.f});
    place.SetAnchorMax({0.5f, isAtBottom ? 0.f : 1.f});
    if (showsResults)   // on the title of the results
        place.SetPositionUi({0, -6 - place.Size().y / 2});
    else if (isAmongAnnouncements_) {
        // Must come after FillBubble(), so that this fixed size is the one that remains.
        place.SetSize({680, 116});   // as large as the cards, as it may cover one
        place.SetPositionUi({0, -154});
    } else if (isInBattle)
        place.SetPositionUi(PositionBesideSkills(place.Size().y));
    else
        place.SetPositionUi({0, isAtBottom ? 100.f : -120.f});
    mask->SetActive(notice.show);
}

void NoviceNoticePanel::OnUpdate() {
    const IUIUtil& panels = Core()->UI();
    // Announcements compete just for the place at the top of a battle. Elsewhere a notice stays
    // visible beside them and gives way to windows alone.
    const bool isHidden = isAmongAnnouncements_ ? IsHidden(panels) : IsCovering(panels);
    bubble->SetActive(!isHidden && !IsDeathPanelShown(panels));
}

void NoviceTextPanel::OnShow() {
    struct Thing {
        const char *panel, *text, *picture;
    };
    constexpr Thing things[] = {
        {"NoviceBigBossPanel", "102024", "units/4502"},
        {"NoviceSmallBossPanel", "102021", "units/4501"},
        {"NoviceBlueBuffPanel", "102011", "units/4401"},
        {"NoviceRedBuffPanel", "102014", "units/4403"},
        {"NoviceSpeedBuffPanel", "102015", "units/4402"},
        {"NoviceRSkillDesPanel", "2018.2", "lobby/star"},
        {"NoviceTowerDesPanel", "2025", "units/4201"},
        {"NoviceSelectHeroNotice1Panel", "5004", "lobby/hero"},
        {"NoviceSelectHeroNotice2Panel", "5005", "lobby/hero"},
        {"NoviceMoniReleaseEyePanel", "PlaceLamp", "units/4601"},
        {"NoviceReleaseEyeDescPanel", "Lamps", "units/4602"},
        {"NoviceMoveCameraXLPanel", "LookAround", "lobby/globe"},
        {"NoviceThreeMapDescPanel", "Lanes", "maps/BattleScene5V5"},
        {"NoviceWildMapPanel", "Creatures", "units/4401"},
        {"NoviceWildRefreshPanel", "CreaturesReturn", "units/4402"},
    };
    // One class serves many panels. For example, NoviceTowerDesPanel gets text 2025 and the
    // picture Assets/EditorResources/ui/units/4201.png. A panel whose name isn't in the table
    // keeps the text and picture it was built with.
    const auto* const thing = std::ranges::find(things, Proxy()->Context()->Name(), &Thing::panel);
    if (thing == std::end(things)) return;
    contentText->SetText(TextFor(thing->text));
    picture->SetSprite(Format("Assets/EditorResources/ui/{0}.png", thing->picture));
}

void NoviceBuildingDescPanel::OnText(const std::string& text) { tipsText->SetText(TextFor(text)); }

void NoviceProgressPanel::OnProgress(const NoviceProgressInfoArges& progress) {
    // Zero or less means unchanged, so a guide can send a new subject alone: after step 2 of 5, an
    // event with 0 and 0 still shows 2/5.
    if (progress.curStep > 0) curStep_ = progress.curStep;
    if (progress.maxStep > 0) maxStep_ = progress.maxStep;
    const std::string lesson = NewbieTextDataMgr::Instance().GetText(ToString(Core()->SceneType()));
    titleText->SetText(Format("{0}   {1}/{2}", lesson, curStep_, maxStep_));
    contentText->SetText(TextFor(progress.subject));
}

// ---- Decisions

void NoviceExitBattlePanel::OnShow() {
    Listen<&NoviceExitBattlePanel::OnExitable>(NoviceEvent::Novice_GuideExitable);
    // Sets layout and button at once, instead of leaving them in their former state until the next
    // update.
    OnUpdate();
}

void NoviceExitBattlePanel::OnUpdate() {
    transformers->OnTransformation(BaseMultipleModel::IsRightModel(Core()->SceneType())
                                       ? TransformersEnum::LayoutB
                                       : TransformersEnum::LayoutA);
    // Either reason to leave is enough, but an open window hides the button in both cases.
    exitButton->SetActive((canExit_ || NoviceGuideManager::IsGuideFinished()) && !IsCovering());
}

void NoviceExitBattlePanel::OnExitable(const std::string& value) {
    // Text that can't be parsed as a boolean counts as a refusal.
    canExit_ = ParseBool(value).value_or(false);
    OnUpdate();
}

void NoviceExitBattlePanel::OnExit() {
    Window::Confirm(LocalText("NoviceGuide.ExitBattle"),
                    {.okCallback = bind<&NoviceExitBattlePanel::OnConfirmed>(this)});
}

void NoviceExitBattlePanel::OnConfirmed(bool yes) {
    if (yes) Ports::BattleTrainingHelper::ExitTraining();
}

void NoviceAbilityPanel::OnShow() { questionText->SetText(TextFor("1000")); }

void NoviceAbilityPanel::OnChosen(UIRadio& radio) {
    // Stored as a number, 1 for the key "master" and 0 for the other. Nothing is passed on until
    // OnConfirm(), so the player can still change the choice.
    ability_ = radio.Key == "master";
    WwiseHelper::PostUISoundEvent(ability_ ? "ui_select_olddriver" : "ui_select_newbie");
}

void NoviceAbilityPanel::OnConfirm() {
    // The running tree may branch on this answer, but there may be no focused player. The static
    // flag below is set in either case and outlives this panel.
    if (NoviceBehaviorPlayer* const guide = NoviceBehaviorPlayer::Focused())
        guide->SetData(BehaviorDataDicDef::PlayerAbility, ability_);
    NoviceGuideManager::IsMaster = ability_ == 1;
}

// ---- Rewards

void NoviceRewardHeroPanel::OnShow() { WwiseHelper::PostUISoundEvent("ui_guide_gethero"); }
void NoviceRewardPetPanel::OnShow() { WwiseHelper::PostUISoundEvent("ui_xinshi_get"); }

void NoviceRewardHonour::OnShow() {
    WwiseHelper::PostUISoundEvent("ui_honor_get");
    const MedalData* const row =
        NamePlateMedalDataMgr::Instance().GetMedalData(GetIntentValue(rewardedMedalId));
    // An unknown id leaves picture and texts as they are; the sound has been played by then.
    if (!row) return;
    medal->SetSpriteAsync(row->medalPath);
    nameText->SetText(row->MedalName());
    descriptionText->SetText(row->MedalDes());
}
}   // namespace GameUI
