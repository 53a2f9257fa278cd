/*
 * Lets a player without a lobby choose a hero and start a practice or a match on the local server.
 * OnShow restores the last hero, and selecting a row replaces it in hero_. Both start buttons
 * first call Leave, which saves the choice and turns the user into a guest, because OwnPlayer
 * reads the rune page from the summoner created there. The home scene doubles as the mark of a
 * guest: BecomeGuest sets it to the login, and ForgetGuest tests and resets it.
 */
#include "lobby/training/offline_play_panel.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/login/user_enter_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/offline.h"
#include "lobby/training/hero_practice.h"
#include "net/net_manager.h"
#include <random>

namespace GameUI {

void OfflinePlayPanel::HeroRow::OnRefresh() {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(Id());
    head->SetSpriteAsync(hero->squareHeadPath);
    nameText->SetText(hero->Name());
}

void OfflinePlayPanel::HeroRow::OnSelected(bool selected) {
    chosen->SetActive(selected);
    // The row that loses the selection must not touch hero_, or it could overwrite the new choice.
    if (selected) panel.hero_ = Id();
}

static int PickRandom(const std::vector<int>& heroes) {
    static std::minstd_rand random{std::random_device{}()};
    // The list must not be empty, since the remainder is taken by its size.
    return heroes.at(random() % heroes.size());
}

static constexpr const char* lastHero = "OfflineHero";

void OfflinePlayPanel::OnShow() {
    ids_ = HeroItemDataMgr::Instance().GetAllHeroId();
    heroList->Show(ids_);
    hero_ = PrefsDataManager::ReadInt(lastHero, 0);
    // The saved hero may be missing from the list, and is 0 on first use. With ids 3, 7 and 9, a
    // saved 7 selects index 1, while a saved 4 is replaced by one of the three.
    if (!std::ranges::count(ids_, hero_)) hero_ = ids_.empty() ? 0 : PickRandom(ids_);
    heroList->SelectAtIndex(int(std::ranges::find(ids_, hero_) - ids_.begin()));
}

namespace {
// The lobby doesn't know the guest, whose battles lead back to the login.
void BecomeGuest() {
    NetManager::Instance().DisposeAllRemote();   // or a lobby that comes back would ask for a login
    const std::string uid = "guest", name = LocalText("Offline.Guest");
    constexpr int level = 30;
    UserInfoManager& user = UserInfoManager::Instance();
    // Sets RoleId and UID to the same value; ForgetGuest clears both.
    user.UID.SetValue(user.RoleId = uid);
    user.Name.SetValue(name);
    user.Level.SetValue(level);
    user.GuideStep = NoviceGuideManager::GUIDE_FINISH_STEP;
    user.UserState.SetValue(UIEnum::UserState::Lobby_Training);
    const Ref<Summoner> guest = SummonerCreator::CreateSummoner(uid);
    guest->SummonerType = SummonerType::RealPlayer;
    guest->SummonerInfo->Name = name;
    guest->SummonerInfo->Level = level;
    SummonerMgr::Instance().PlayerUid = uid;
    SceneUniverseMgr::Instance().Home = SceneType::Login;
}
}   // namespace

// The start buttons still read ids_ and hero_ after this has closed the panel.
void OfflinePlayPanel::Leave() {
    PrefsDataManager::WriteData(lastHero, hero_);
    PrefsDataManager::Save();
    BecomeGuest();
    CloseUI();
}

static void SetHero(TrainingPlayerInfo& player, int hero) {
    player.HeroId = hero;
    player.SkinId = HeroIDDataMgr::Instance().GetHeroDefaultSkinId(hero);
    player.SetName();
}

static TrainingPlayerInfo OwnPlayer(int hero) {
    TrainingPlayerInfo player("28711");
    SetHero(player, hero);
    player.RuneId = SummonerMgr::Instance().Player()->SummonerInfo->RunePageId();
    return player;
}

void OfflinePlayPanel::OnPractise() {
    Leave();
    TrainingPlayerInfo enemy("03dd4726-5e24-48b6-5162-202170e93d3d");
    std::vector<int> others = ids_;
    // Keeps the enemy from getting the player's own hero.
    std::erase(others, hero_);
    SetHero(enemy, PickRandom(others));
    Ports::LocalServerMgr::EnterHeroPractice(OwnPlayer(hero_), enemy);
}

void OfflinePlayPanel::OnMatch() {
    Leave();
    Ports::LocalServerMgr::EnterMatch(OwnPlayer(hero_));
}
}   // namespace GameUI

void ForgetGuest() {
    SceneType& home = SceneUniverseMgr::Instance().Home;
    // Resets the home scene in the same step as testing it, so a second call finds the lobby and
    // returns here.
    if (std::exchange(home, SceneType::Lobby) == SceneType::Lobby) return;
    Ports::LocalServerMgr::StopServer();
    UserEnterMgr::ClearInfo();
    UserInfoManager& user = UserInfoManager::Instance();
    user.RoleId.clear();
    user.UID.SetValue("");
    user.Name.SetValue("");
}
