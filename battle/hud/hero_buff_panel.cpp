/*
 * Shows two lists of buff icons, each backed by a Buffs record that holds the actor's ID, a copy
 * of its buffs and the view. Battle_RefreshBuff fills the record whose actor matches, and the rows
 * read from that same record through a reference. Whenever an actor is chosen, the panel stores
 * its ID first and then requests the buffs by event, since OnBuffs ignores packs of other actors.
 */
#include "battle/hud/hero_buff_panel.h"
#include "base/game_time.h"
#include "battle/hud/events.h"
#include "battle/targets/events.h"
#include "battle/world/battle_data_manager.h"

using namespace GameUI;

void HeroBuffPanel::OnInit(UIPanel&) {
    player_.view = playerBuffList.get();
    enemy_.view = otherBuffList.get();
}

void HeroBuffPanel::OnShow() {
    ArrangedPanel::OnShow();
    // Must precede the requests below, whose answers come back as Battle_RefreshBuff.
    Listen<&HeroBuffPanel::OnBuffs>(BattleEvent::Battle_RefreshBuff);
    Listen<&HeroBuffPanel::OnEnemy>(BattleEvent::Battle_RefreshBuff_CurrentEnemy);
    player_.actor = BattleDataManager::Instance().PlayerHeroID;
    Raise(BattleEvent::Battle_RefreshBuff_InstanceID, player_.actor);
    // The target was set before the panel was opened.
    const ActorRef& hero = BattleDataManager::Instance().ActivePlayer.Value();
    OnEnemy(hero ? EventArg(hero->CurrentTarget.Value()) : EventArg());
}

void HeroBuffPanel::OnEnemy(const EventArg& actor) {
    const auto* const enemy = actor.As<DynamicCharacter>();
    enemy_.actor = enemy ? enemy->InstanceID() : 0;
    // The former target's icons go at once, rather than staying until the answer for the new one.
    enemy_.list.clear();
    enemy_.view->SetCount(0);
    enemy_.view->SetActive(enemy);
    if (enemy) Raise(BattleEvent::Battle_RefreshBuff_InstanceID, enemy_.actor);
}

static void Show(HeroBuffPanel::Buffs& buffs) { buffs.view->Show(buffs.list); }

// Removes expired buffs, even if the server's message is late.
void HeroBuffPanel::OnUpdate() {
    const std::int64_t now = Clocks::Client().Now();
    // Changes just the panel's copies, not the packs of HeroBuffDataMgr. Permanent buffs have a
    // TotalTime of 0 and stay.
    for (Buffs* const buffs : {&player_, &enemy_})
        if (std::erase_if(buffs->list,
                          [=](const auto& buff) { return buff.TotalTime > 0 && buff.EndTime <= now; }))
            Show(*buffs);
}

void HeroBuffPanel::OnBuffs(const HeroBuffPack& pack) {
    for (Buffs* const buffs : {&player_, &enemy_}) {
        if (buffs->actor != pack.instanceID) continue;
        buffs->list = pack.listBuff;
        std::erase_if(buffs->list,
                      [](const auto& buff) { return buff.StaticBuffData->showType == BuffData::ITEM; });
        Show(*buffs);
    }
}

void HeroBuffPanel::Row::OnInit() {
    descPanel->SetActive(false);
    buffButton->SetActive(hasDescription_);
    buffButton->onTouchDown.Add(bind<&Row::OnDown>(this));
    buffButton->onTouchMotion.Add(bind<&Row::OnMotion>(this));
    buffButton->onTouchUp.Add(bind<&Row::OnUp>(this));
}

// Looked up anew on each call, because OnBuffs and the panel's OnUpdate replace or shrink the list
// under the rows.
const HeroBuffData* HeroBuffPanel::Row::Buff() const { return Entry(buffs_.list).get(); }

void HeroBuffPanel::Row::OnRefresh() {
    const HeroBuffData* const buff = Buff();
    if (!buff) return;
    const BuffData& data = *buff->StaticBuffData;
    buffIcon->SetSprite(data.m_IconPath);
    cd->SetSprite(data.m_IconPath);   // so that the shade has the icon's shape
    levelNumText->SetText(std::to_string(buff->Level));
    levelNumText->SetActive(buff->Level > 1 && !data.m_UnShowLevel);
    if (hasDescription_) {
        buffNameText->SetText(data.Name());
        buffDescText->SetText(data.Desc(buff->Level));
    }
    OnUpdate(0);
}

void HeroBuffPanel::Row::OnUpdate(float) {
    const HeroBuffData* const buff = Buff();
    if (!buff) return;
    const bool isReversed = buff->StaticBuffData->m_isReversed;
    const float left = float(buff->EndTime - Clocks::Client().Now()) / 1000;
    const bool hasEnd = buff->TotalTime > 0;
    // With a TotalTime of 8000 and 2 seconds left, part is 0.25: the shade covers a quarter, or
    // three quarters if reversed. A permanent buff gets 0, which also avoids dividing by zero.
    const float part = hasEnd ? std::clamp(left * 1000 / float(buff->TotalTime), 0.f, 1.f) : 0;
    cd->SetFillAmount(isReversed ? 1 - part : part);
    cdText->SetActive(hasEnd && left > 0 && left < 10);
    // Shows 3.7 as 4, but 0.4 with its decimal.
    if (cdText->Active()) cdText->SetText(Format(left < 1 ? "{0:F1}" : "{0:F0}", left));
}

void HeroBuffPanel::Row::OnMotion(const Gesture& gesture) {
    constexpr float maxDistance = 30;   // pixels
    if ((gesture.position - gesture.start).Length() > maxDistance) descPanel->SetActive(false);
}
