/*
 * Shows brief notices during a battle: a spoken phrase or signal, the latest chat line, and
 * changes in teammates' connections. Each panel is driven by events and hides itself, but they
 * keep time differently. The phrase counts down in OnUpdate and fades, the chat line uses one
 * timer that a new message restarts, and the connection notices lose their oldest line at
 * intervals. A new phrase or chat line replaces the one before, while connection notices collect
 * in a list.
 */
#include "battle/panels/team/battle_talk_tips.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"
#include "battle/panels/events.h"
#include "battle/panels/team/battle_talk_log.h"
#include "battle/world/battle_data_manager.h"
#include "core/sound/wwise_controller.h"
#include "engine/engine.h"
#include "engine/render/canvas.h"
#include "lobby/chat/events.h"
#include "lobby/players/summoner.h"

using namespace GameUI;

// ---- Phrases and signals

void BattleTalkTipPanel::OnInit(UIPanel&) { enemy_ = rightBox->color(); }
void BattleTalkTipPanel::OnShow() { Listen<&BattleTalkTipPanel::OnEvent_TalkInfo>(BattleEvent::BATTLE_TALK); }

void BattleTalkTipPanel::OnEvent_TalkInfo(const TalkInfoArgs& talk) {
    constexpr float maxWidth = 177, seconds = 4;
    tips->SetActive(true);
    text->SetText(talk.StrContent);
    text->SetColor(talk.textColor);
    // The width follows the new text up to the limit: a preferred width of 120 stays 120, and 300
    // becomes 177. The text must be set first, or the old one would be measured.
    text->UiRect().SetSize({std::clamp(text->preferredWidth(), 0.f, maxWidth), text->UiRect().Size().y});
    ShowIcon(talk.icoType);
    const auto show = [](UIImage& image, const DynamicCharacter* actor) {
        if (actor && actor->CurSkin) image.SetSpriteAsync(actor->CurSkin->IconPath());
    };
    const DynamicCharacter* const target = DynamicCharacterDirector::Find(talk.IdTarget);
    head2->SetActive(target);
    show(*head2, target);
    show(*head, DynamicCharacterDirector::Find(talk.IdSpeaker));
    WwiseHelper::PostUISoundEvent(talk.strVoice);
    // A new phrase starts the full time again, even if the previous one was already fading.
    left_ = seconds;
}

void BattleTalkTipPanel::ShowIcon(TalkInfoArgs::IcoType icon) {
    using enum TalkInfoArgs::IcoType;
    tagIcon->SetActive(icon != None);
    text->UiRect().SetPositionUi({icon == None ? 68.f : 104.f, 0});   // next to the icon, or in its place
    if (icon == None) return;
    // Signals other than these three share the last icon.
    const char* const name = icon == Attack    ? "MainMap055"
                             : icon == Defence ? "MainMap056"
                             : icon == Warn    ? "MainMap050"
                                               : "MainMap057";
    tagIcon->SetSprite(Format("Assets/EditorResources/StaticImage/UI/{0}.png", name), true);
    // This overwrites the box's own colour, which is why OnInit saves it in enemy_ beforehand.
    rightBox->SetColor(icon == Attack ? enemy_ : leftBox->color());   // otherwise it refers to a teammate
}

void BattleTalkTipPanel::OnUpdate() {
    // Once the time is up, this keeps the panel from being hidden again on later updates.
    if (left_ <= 0) return;
    left_ -= Engine::Get().DeltaTime();
    const bool inChat = Core()->UI().IsShow("BattleTalkPanel");   // the log there also shows it
    if (auto* const shown = group->Owner().Get<CanvasGroup>())
        shown->alpha = inChat ? 0 : std::clamp(left_, 0.f, 1.f);
    if (left_ > 0) return;
    tips->SetActive(false);
    Core()->UI().Hide("BattleTalkTipPanel");
}

// ---- Latest chat line

void BattleTalkMsgPanel::OnStart() {
    ListenTo<&BattleTalkMsgPanel::OnBattleChatRefresh>(whileStarted_, this, BattleEvent::BATTLE_CHAT_REFRESH);
}

void BattleTalkMsgPanel::OnBattleChatRefresh(const BattleChatData& line) {
    constexpr int shown = 8000;
    const std::string hero = BattleTalkLogDataMgr::GetHeroNameByPlayerID(line.fromUserid);
    const bool isRival = BattleTalkLogDataMgr::IsRivalByID(line.fromUserid);
    const std::string channel =
        line.type == eChatChannelType::BattleWorld ? LocalText("BattleChat.MsgWorld") : std::string();
    // Without a hero name, the sender's plain name is used, and the channel and side are left out.
    const std::string speaker = hero.empty()
                                    ? line.fromName
                                    : LocalText(isRival ? "BattleTalk_Msg_Rival" : "BattleTalk_Msg_Friend",
                                                channel, line.fromName, hero);
    contentText->SetText(LocalText("Chat.Line", speaker, line.content));
    // A single timer serves all messages, so an earlier message can't hide a later one too soon.
    if (hideTimer_)
        hideTimer_->Restart();
    else
        hideTimer_ = Core()->Timer().AddTimer(shown, whileStarted_.bind<&BattleTalkMsgPanel::OnTimeUp>(this));
}

void BattleTalkMsgPanel::OnTimeUp() {
    // Must be cleared, since OnBattleChatRefresh takes a set pointer for a running timer and would
    // restart it instead of adding a new one.
    hideTimer_ = nullptr;
    Core()->UI().Hide("BattleTalkMsgPanel");
}

// ---- Lost connections

void BattleMsgInfoPanel::OnInit(UIPanel&) {
    ListenTo<&BattleMsgInfoPanel::OnOffLine>(whileThere_, this, UILogicEventDefine::UILogicEvent_OffLine);
    ListenTo<&BattleMsgInfoPanel::OnOnLine>(whileThere_, this, UILogicEventDefine::UILogicEvent_OnLine);
}

void BattleMsgInfoPanel::AddLine(int hero, const char* text) {
    const DynamicCharacter* const actor = DynamicCharacterDirector::Find(hero);
    // The owner is needed for the name below. A missing one is logged as an error, whereas a hero
    // of another team is skipped quietly.
    if (!actor || !actor->Owner)
        return GameLogging::Error("Can't show {1} for hero {0}: no player found", hero, text);
    if (actor->Team != BattleDataManager::Instance().PlayerTeam.Value()) return;
    lines_.push_back(
        LocalText(text, actor->Owner->SummonerInfo->Name, BattleTalkLogDataMgr::GetHeroNameByPlayerID(hero)));
    ShowLines();
}

void BattleMsgInfoPanel::ShowLines() {
    std::string all;
    for (const std::string& line : lines_) all += line + '\n';
    messageText->SetText(all);
    Core()->UI().Show("BattleMsgInfoPanel");
}

// One clock serves all lines. If it stands at 0 when two lines arrive, the first goes after 5
// seconds, the second after 10, and the panel closes at 15, when the list is found empty.
void BattleMsgInfoPanel::OnUpdate() {
    constexpr float secondsPerLine = 5;
    timer_ += Engine::Get().DeltaTime();
    if (timer_ < secondsPerLine) return;
    timer_ = 0;
    if (lines_.empty()) return Core()->UI().Hide("BattleMsgInfoPanel");
    // AddLine appends, so the first line is the oldest.
    lines_.erase(lines_.begin());
    ShowLines();
}
