#include "battle/scene/loading_panel.h"
#include "battle/scene/loading_data.h"
#include "core/events/frame.h"
#include "core/events/lobby.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include <random>

using Panel = BattleLoadingPanel;

void Panel::OnStart() {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_LoadingAllUser,
                                                whileStarted_.bind<&Panel::SetContent>(this));
}

void Panel::SetContent() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    up_.clear();
    down_.clear();
    if (!room) return;
    bool below = false;   // the player sits in the second camp
    const auto take = [&](int first, std::vector<Ref<LoadingItemInfo>>& cards) {
        constexpr int perCamp = 5;
        for (int seat = first; seat < first + perCamp; ++seat) {
            const MobaRoom::SeatInfo* const place = room->RoomInfo->SeatAt(seat);
            const Ref<Summoner> player = place ? SummonerMgr::Instance().GetSummoner(place->SummonerUid()) : nullptr;
            if (!player) continue;
            const Ref<LoadingItemInfo> card = cards.emplace_back(make<LoadingItemInfo>());
            card->summoner = player;
            if (!player->IsPlayer()) continue;
            followed_ = card;
            below = &cards == &down_;
        }
    };
    constexpr int secondCamp = 9;
    take(0, up_);
    take(secondCamp, down_);
    middleArea->SetActive(!up_.empty() && !down_.empty());
    if (below) std::swap(up_, down_);
    upList->SetCount(int(up_.size()));
    downList->SetCount(int(down_.size()));
}
void Panel::OnUpdate() {
    if (followed_) BattleLoadingData::Instance().DisplayRate = followed_->displayRate;
}

Panel::LoadingItemInfo* Panel::LoadingListItemBusiness::Info() const {
    const auto& cards = Item()->Parent() == panel_.upList.get() ? panel_.up_ : panel_.down_;
    return Index() >= 0 && Index() < int(cards.size()) ? cards[std::size_t(Index())].get() : nullptr;
}
void Panel::LoadingListItemBusiness::OnRefresh() {
    const LoadingItemInfo* const card = Info();
    if (!card) return;
    const Summoner& player = *card->summoner;
    txtUserName->SetText(player.SummonerInfo->Name);
    const int hero = player.UserInfo.Hero ? player.UserInfo.Hero : player.SummonerInfo->HeroId();
    txtHeroName->SetText(hero ? LocalText(Format("ActorName.{0}", hero)) : "");
    imgPlayerFrame->SetActive(player.IsPlayer());
    // TODO(results): card, rank, mastery, talent and praise.
}
// A player whose progress isn't heard of for a while still seems to come on.
void Panel::LoadingListItemBusiness::OnUpdate(float) {
    LoadingItemInfo* const card = Info();
    if (!card) return;
    static std::minstd_rand random(std::random_device{}());
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (room) rate_ = room->RoomInfo->GetSeatInfoRate(card->summoner->InstanceID());
    if (card->summoner->SummonerType == SummonerType::AI)
        card->displayRate = 100;
    else if (rate_ > card->displayRate)
        card->displayRate = rate_;
    else if (card->displayRate >= 50 && card->displayRate <= 94)
        card->displayRate += std::uniform_int_distribution(0, 2)(random);
    txtProgress->SetText(Format("{0}%", card->displayRate));
}

void BattleLoadingNewPlayer1V1Panel::OnShow() {
    imgProcess->SetFillAmount(float(BattleLoadingData::Instance().DisplayRate) / 100);
}
void BattleLoadingNewPlayer1V1Panel::OnUpdate() {
    BattleLoadingData& data = BattleLoadingData::Instance();
    data.DisplayRate = std::max(data.DisplayRate, data.LoadingRate);
    imgProcess->SetFillAmount(float(data.DisplayRate) / 100);
}
