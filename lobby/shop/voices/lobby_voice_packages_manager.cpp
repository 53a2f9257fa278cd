/*
 * Keeps the list of announcer packs and brings it up to date with the lobby's messages. When the
 * player is first in the lobby, the packs are made from the table and the lobby is asked for the
 * player's own; answers, pushes and the shop's goods then fill in ownership, trial times and
 * offers. After a change an event tells the views to sort or refresh. All of this works on the one
 * shared manager, and the packs have to exist before the messages come, because unknown ids are
 * only logged.
 */
#include "lobby/shop/voices/lobby_voice_packages_manager.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/looks.h"
#include "protocol/messages/store.h"

// May return null after the log entry, so callers have to check.
const VoiceItemData* VoiceData::StaticVoiceItemData() const {
    const VoiceItemData* const data = VoiceItemDataMgr::Instance().GetVoiceItemData(ID, false);
    if (!data)
        GameLogging::Fatal(FatalDefine::StaticVoiceItemDataError,
                           "Announcer {0} is missing from the announcer table", ID);
    return data;
}

// The first state that fits wins: owned, then on trial, then new, then reduced. With SortValue(),
// pack 1003 counts as 1003 if owned, 2003 on trial, 4003 if reduced and 10003 without any of
// these.
VoicePackageState VoiceData::VoiceState() const {
    using enum VoicePackageState;
    if (isOwn) return Owner;
    if (expireTime >= 1) return Experience;
    if (!VoiceShopItem) return None;
    return VoiceShopItem->Is(ShopState::NewShop) ? New : VoiceShopItem->discount > 0 ? Discount : None;
}

void LobbyVoicePackagesManager::AddAllVoicePackage() {
    const int usedPackId = UserInfoManager::Instance().voicePackage.Value();
    for (const VoiceItemData* const voice : VoiceItemDataMgr::Instance().GetAllVoicePackageIDList()) {
        const VoiceData pack{.ID = voice->id, .isOwn = voice->defaultOwn, .isUsing = voice->id == usedPackId};
        // emplace keeps the first pack if an id comes twice. The trial time stays at -1 until the
        // lobby reports one.
        if (!AllVoicePackages.emplace(voice->id, pack).second)
            GameLogging::Error("Announcer {0} appears twice in the announcer table", voice->id);
    }
}

// The pointer leads into the map, so it stays valid while other packs are added but not after
// Clear().
VoiceData* LobbyVoicePackagesManager::GetVoicePackageById(int id) {
    const auto pack = AllVoicePackages.find(id);
    if (pack != AllVoicePackages.end()) return &pack->second;
    GameLogging::Error("Unknown announcer {0}", id);
    return nullptr;
}

void LobbyVoicePackagesManager::SetVoicePackageExpireTime(int id, int expireTime) {
    const auto pack = AllVoicePackages.find(id);
    if (pack == AllVoicePackages.end())
        return GameLogging::Error("Unknown announcer {0}, which the player has until {1}", id, expireTime);
    pack->second.expireTime = expireTime;
    // Time 0 means owned forever; any other time makes the pack a trial, even if it was owned by
    // default.
    pack->second.isOwn = expireTime == 0;
}

void LobbyVoicePackagesManager::OnChangeVoicePackages_Success() {
    auto& usedPackage = UserInfoManager::Instance().voicePackage;
    // 0 means that no change is pending. That case and an unknown id return before anything is
    // altered, so the pack in use stays.
    VoiceData* const next = curSetVoicePackage ? GetVoicePackageById(curSetVoicePackage) : nullptr;
    if (!next) return;
    // Comparing addresses sets the mark on one pack and takes it from all others in the same pass.
    for (auto& [id, pack] : AllVoicePackages) pack.isUsing = &pack == next;
    WwiseController::Instance().ClearVoicePackage();
    usedPackage.SetValue(next->ID);
}

bool LobbyVoicePackagesManager::OnQueryShopStoreItemsData_Done() {
    const auto& goods = ShopItemManager::Instance().GetAllShopItemByType(GoodsType::VoicePackage);
    // Each pack gets its own copy of the goods, which VoiceState() and the sorted list read later.
    // Goods without a pack are logged and skipped.
    for (const ShopItem& item : goods) {
        const auto pack = AllVoicePackages.find(item.id);
        if (pack == AllVoicePackages.end())
            GameLogging::Error("Unknown announcer {0}, sold in the shop", item.id);
        else
            pack->second.VoiceShopItem = item;
    }
    if (goods.empty()) GameLogging::Error("The shop sells no announcers");
    return !goods.empty();
}

std::vector<int> LobbyVoicePackagesManager::GetAllVoiceItemSortedList() const {
    // Pairs sort by value first, so the ids follow from the states: owned pack 1005 (1005) comes
    // before pack 1003 on offer as new (3003).
    std::vector<std::pair<int, int>> sorted;
    for (const auto& [id, pack] : AllVoicePackages)
        if (pack.VoiceShopItem || pack.isOwn) sorted.emplace_back(pack.SortValue(), id);
    std::ranges::sort(sorted);
    std::vector<int> ids;
    for (const auto& [value, id] : sorted) ids.push_back(id);
    return ids;
}

void LobbyVoicePackagesManager::Clear() {
    AllVoicePackages.clear();
    curSetVoicePackage = 0;
    // Lets the next arrival in the lobby make the packs and ask for them again.
    QueryData = false;
}

// ---- Messages from the lobby

static LobbyVoicePackagesManager& Packs() { return LobbyVoicePackagesManager::Instance(); }

void LobbyVoicePackageBusiness::OnStart() {
    Listen<&This::OnAll>(LobbyEvent::Lobby_QueryAllVoicePackages_Done);
    Listen<&This::OnUpsert>(LobbyEvent::Lobby_VoicePackages_Upsert);
    Listen<&This::OnDel>(LobbyEvent::Lobby_VoicePackages_Del);
    Listen<&This::OnChanged>(LobbyEvent::Lobby_ChangeVoicePackages_Success);
    Listen<&This::OnBought>(LobbyEvent::Lobby_BuyVoicePackageStoreVoice_Done);
    Listen<&This::OnStore>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    UserInfoManager::Instance().UserState.AddListener(whileRunning.bind<&This::OnUserState>(this));
}

void LobbyVoicePackageBusiness::OnUserState() {
    // Outside the lobby the flag isn't touched, because || stops early. In the lobby, exchange
    // sets it and returns the old value, so the code below runs once until Clear().
    if (!UserInfoManager::Instance().IsInLobby() || std::exchange(Packs().QueryData, true)) return;
    // The packs come before the request, so that its answer finds them.
    Packs().AddAllVoicePackage();
    TellLobby(GameMsg::QueryAllVoicePackagesRequest());
}

// The response may come again after a lost connection; packs that it lacks are gone.
void LobbyVoicePackageBusiness::OnAll(const GameMsg::QueryAllVoicePackagesResponse& answer) {
    // Every pack first goes back to what the table says, and the answer is then laid over it.
    // Without this, a pack missing from the answer would keep its old ownership or trial.
    for (auto& [id, pack] : Packs().AllVoicePackages) {
        const VoiceItemData* const voice = pack.StaticVoiceItemData();
        pack.isOwn = voice && voice->defaultOwn;
        pack.expireTime = -1;
        pack.isUsing = id == UserInfoManager::Instance().voicePackage.Value();
    }
    for (const auto& pack : answer.VoicePackages) Packs().SetVoicePackageExpireTime(pack.Id, pack.ExpireTime);
    Raise(LobbyEvent::Lobby_UI_Sort_VoiceView);
}

void LobbyVoicePackageBusiness::OnUpsert(const GameMsg::RoleOtherVoicePackageUpsertResponse& push) {
    if (VoiceData* const pack = Packs().GetVoicePackageById(push.Id)) {
        pack->expireTime = push.ExpireTime;
        // A trial time doesn't take away ownership here, unlike in SetVoicePackageExpireTime; only
        // 0 changes isOwn.
        if (push.ExpireTime == 0) pack->isOwn = true;
    }
    Raise(LobbyEvent::Lobby_UI_Sort_VoiceView);
}

void LobbyVoicePackageBusiness::OnDel(const GameMsg::RoleOtherVoicePackageDelResponse& push) {
    if (VoiceData* const pack = Packs().GetVoicePackageById(push.Id)) {
        pack->isOwn = false;
        pack->expireTime = -1;   // not on trial either
    }
    Raise(LobbyEvent::Lobby_UI_Sort_VoiceView);
}

void LobbyVoicePackageBusiness::OnBought(const GameMsg::BuyVoicePackageStoreVoiceResponse& answer) {
    VoiceData* const pack = Packs().GetVoicePackageById(answer.VoiceId);
    if (!pack) return;
    pack->isOwn = true;
    // Replaces the time of a trial that may have been running when the pack was bought.
    pack->expireTime = 0;
    Raise(LobbyEvent::Lobby_UI_Sort_VoiceView);
}

void LobbyVoicePackageBusiness::OnChanged() {
    // A reference to the shared field, so the id taken from the answered request is also the one
    // that OnChangeVoicePackages_Success uses below.
    int& id = Packs().curSetVoicePackage;
    id = AnsweredRequest<&GameMsg::ChangeVoicePackageRequest::Id>(id);
    const VoiceData* const pack = id ? Packs().GetVoicePackageById(id) : nullptr;
    if (pack && pack->StaticVoiceItemData())
        GameUI::Window::Hint(LocalText("Prepare.VoiceUsed", pack->StaticVoiceItemData()->Name()));
    Packs().OnChangeVoicePackages_Success();
    // A refresh is enough: the pack in use has no part in SortValue(), so the order stays the
    // same.
    Raise(LobbyEvent::Lobby_UI_Refresh_VoiceView, 0);
}

// Updates the views after the packs have received their goods.
void LobbyVoicePackageBusiness::OnStore(GoodsType store) {
    // The event carries the store it is about, and other stores have nothing to do with the packs.
    if (store != GoodsType::VoicePackage) return;
    Packs().OnQueryShopStoreItemsData_Done();
    Raise(LobbyEvent::Lobby_UI_Sort_VoiceView);
}
