/*
 * Runs broadcasts across the lobby, in a list with one row per type and in a separate panel for
 * the server's own texts. The HorseLampBroad objects outlast the binding of rows to them: before
 * the list changes, LOBBY_BROADCAST_SWITCH makes each row store its position and passes, and
 * refreshing a row continues from there. A row asks its panel for a successor when its time is
 * over or its text has finished. The separate panel starts its next text from the completion
 * callback of the last.
 */
#include "lobby/main/broadcasts/message_broad_panel.h"
#include "core/assets/ui_asset_set.h"
#include "core/events/ui_event_manager.h"
#include "engine/engine.h"
#include "lobby/main/events.h"
#include <random>

using namespace GameUI;

namespace {
void ShowSprite(UIImage& image, int index) {
    if (const auto* const sprites = image.Owner().Get<UISpriteSet>())
        image.SetUISpriteSetIndex(*sprites, index);
}

// A player's name and text, in one line.
std::string LineOf(const Content& broadcast) {
    // Text with its own color tags is left alone, other text becomes white: "Ann" and "hi" give
    // "Ann: <color=white>hi</color>".
    const bool colored = broadcast.content.find("<color=") != broadcast.content.npos;
    std::string line =
        Format(colored ? "{0}: {1}" : "{0}: <color=white>{1}</color>", broadcast.name, broadcast.content);
    // Removes the characters 9 to 13, which include tab, line feed and carriage return, so the
    // text stays on one line.
    std::erase_if(line, [](char c) { return c >= '\t' && c <= '\r'; });
    return line;
}
}   // namespace

void LobbyHorseLampItem::OnInit() {
    // The lamp is both the runner and the text that it moves.
    horseLamp->SetDesTxt(*horseLamp);
    horseLamp->completeCallback = [this] { RestViewItem(true); };
    ListenTo<&LobbyHorseLampItem::RefreshPos>(listening_, this, LobbyEvent::LOBBY_BROADCAST_SWITCH);
}

void LobbyHorseLampItem::RefreshPos() {
    if (!data_) return;
    data_->pos = horseLamp->GetPos();
    data_->passCount = horseLamp->PassCount();
}

void LobbyHorseLampItem::OnRefresh() {
    const Ref<HorseLampBroad> row = panel.At(Index());
    if (!row) return;
    data_ = row;
    if (std::exchange(row->isRest, false)) horseLamp->Clear();
    SetBroadcastView(*row->content);
}

void LobbyHorseLampItem::SetBroadcastView(const Content& broadcast) {
    ShowSprite(*iconImage, broadcast.broadType);
    ShowSprite(*bgImage, broadcast.spriteIconBgType);
    leftImage->SetActive(broadcast.isShowArrows);
    rightImage->SetActive(broadcast.isShowArrows);
    const bool isFromPlayer = broadcast.isMeSendBroad || broadcast.type == BroadcastType::Prop;
    PlayerLook sender;
    if (isFromPlayer) {
        // The name bar shows name and text together as the sender's name, so descText stays empty
        // for these.
        sender = broadcast;
        sender.name = LineOf(broadcast);
    }
    nameBar->SetPlayer(sender);
    descText->SetText(isFromPlayer ? "" : broadcast.content);
    // Continues at the stored position and pass; a new broadcast has zero for both and starts from
    // the beginning.
    horseLamp->SetCount(broadcast.count, true, data_->pos, data_->passCount);
}

void LobbyHorseLampItem::OnUpdate(float) {
    if (!data_) return;
    data_->lifeTime -= Engine::Get().DeltaTime();
    // If no broadcast is waiting, lifeTime stays at or below zero and this asks again every frame,
    // until one arrives or the text completes.
    if (data_->lifeTime <= 0) RestViewItem(false);
    // An exact comparison works, because ResetViewItemState assigns this same constant when it
    // replaces the broadcast.
    if (data_->lifeTime == BroadcastMgr::liftTime) horseLamp->Clear();   // it shows the next broadcast now
}

void LobbyHorseLampItem::RestViewItem(bool ended) {
    // Keeps this row alive during the call, which may shrink the list that holds it; horseLamp is
    // still used afterwards.
    const Ref<LobbyHorseLampItem> alive = this;
    panel.ResetViewItemState(data_, ended);
    if (ended) horseLamp->Clear();
}

void MessageBroadPanel::OnStart() {
    ListenTo<&MessageBroadPanel::CollectionServerData>(whileStarted_, this,
                                                       LobbyEvent::LOBBY_REFRESH_BROADCAST_VIEW);
    ListenTo<&MessageBroadPanel::OnPlace>(whileStarted_, this, LobbyEvent::LOBBY_REFRESH_BROADCAST_PANEL);
}

void MessageBroadPanel::OnPlace(bool shown) {
    broadList->UiRect().SetPositionUi({950, shown ? -69.f : -52.f});
}

bool MessageBroadPanel::IsPlayingBroadcast(BroadcastType type) const {
    return std::any_of(shown_.begin(), shown_.end(),
                       [&](const auto& row) { return row->content->type == type; });
}

void MessageBroadPanel::CollectionServerData() {
    using enum BroadcastType;
    BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    std::vector<Ref<HorseLampBroad>> added;
    for (const BroadcastType type : {World, Group, Prop}) {
        // A type that is already running is skipped, and its waiting broadcasts are fetched later
        // by ResetViewItemState.
        if ((type == Prop && broadcasts.IsSwitch()) || IsPlayingBroadcast(type)) continue;
        const Ref<Content> next = broadcasts.GetBroadMsg(type);
        if (!next) continue;
        added.push_back(make<HorseLampBroad>(next));
        BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(next);
    }
    // Raised before the list changes, while the rows still belong to their old broadcasts;
    // otherwise running texts would jump when Show refreshes them.
    Raise(LobbyEvent::LOBBY_BROADCAST_SWITCH);
    shown_.insert(shown_.end(), added.begin(), added.end());
    std::sort(shown_.begin(), shown_.end(),
              [](const auto& a, const auto& b) { return a->content->type > b->content->type; });
    Raise(LobbyEvent::LOBBY_RESET_WORLDCHANNEL_VIEW);
    broadList->Show(shown_);
}

void MessageBroadPanel::ResetViewItemState(const Ref<HorseLampBroad>& row, bool isControl) {
    const auto found = std::find(shown_.begin(), shown_.end(), row);
    if (found == shown_.end()) return;
    const int index = int(found - shown_.begin());
    const BroadcastType type = row->content->type;
    BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    if (!broadcasts.HasType(type)) return;
    if (const Ref<Content> next = broadcasts.GetBroadMsg(type)) {
        row->content = next;
        row->lifeTime = BroadcastMgr::liftTime;
        // Position and passes are cleared before the refresh, which hands them to SetCount.
        row->pos = {};
        row->passCount = 0;
        broadList->RefreshAtIndex(index);
        BroadcastWorldChannelMgr::Instance().AddWorldChannelBroad(next);
        return Raise(LobbyEvent::LOBBY_RESET_WORLDCHANNEL_VIEW);
    }
    // When only the time is over, the row stays and its text may finish. It is removed when the
    // text has completed.
    if (!isControl) return;
    row->isRest = true;
    Raise(LobbyEvent::LOBBY_BROADCAST_SWITCH);
    shown_.erase(found);
    broadList->SetDelayCount(int(shown_.size()));   // delayed, as a row calls this
    broadcasts.RemoveBroadData(type);
}

void MessageNormalTypeBroadPanel::OnInit(UIPanel&) {
    descPanel->SetDesTxt(*descPanel);
    descPanel->completeCallback = [this] {
        // Cleared first, as SetNormalTypeBroad does nothing while it is set.
        running_ = false;
        BroadcastMgr::Instance().AddNormalTypeData();
        SetNormalTypeBroad();
    };
}

void MessageNormalTypeBroadPanel::OnShow() {
    // The texts may arrive after the lobby has opened.
    Listen<&MessageNormalTypeBroadPanel::SetNormalTypeBroad>(LobbyEvent::LOBBY_REFRESH_NORMAL_BROADCAST);
    SetNormalTypeBroad();
}

void MessageNormalTypeBroadPanel::SetNormalTypeBroad() {
    BroadcastMgr& broadcasts = BroadcastMgr::Instance();
    // An event that arrives during a run does not restart the text.
    const Ref<Content> next = running_ ? nullptr : broadcasts.GetNormalTypeData();
    if (!next) return;
    running_ = true;
    const std::vector<std::string>& texts = broadcasts.lsNormalBroadDes;
    static std::minstd_rand random{std::random_device{}()};
    // The text is picked at random from the shared list; the Content supplies only the count and
    // the arrows.
    descText->SetText(texts.empty() ? "" : texts[random() % texts.size()]);
    ShowSprite(*iconImage, 0);
    leftImage->SetActive(next->isShowArrows);
    rightImage->SetActive(next->isShowArrows);
    contentPanel->UiRect().SetPositionUi({0, -19});
    descPanel->SetCount(next->count, true, {});
}
