#pragma once
#include "lobby/select/draft/lobby_bp_data_manager.h"

class CoreUtil;

// What the player asks of a room in which heroes are banned and chosen in turns. Elsewhere nothing is sent.
// What comes of it the room tells all its players; see LobbyBPBusiness.
struct LobbyBPHelper {
    static void RequestBanHero(int heroId);                                             // he thinks of it
    static void RequestConfirmBanHero(int heroId);                                      // and does it
    static void RequestAdvanceHero(int heroId, LobbyBPDefine::BPWantBanPick operate);   // he would like to
    static void RequestSwapHero(const std::string& targetUid, int heroId);   // with the one who has that hero
    static void ResponseSwapHero(bool agree);
    static void RequestHeroSkin(const std::string& uid, int heroId);   // which ones that player has

    static MobaRoom::Camp GetServerDataCamp(int stepCamp);   // whose turn it is
    static int WinRate(int heroId);                          // of the local player with that hero, in percent

    static Ref<Summoner> ShownPlayer();   // the player himself; of a judge, the one whom he looks at

    static bool IsEnableBPMode();   // the player's score in the ladder is high enough for it
    static bool IsBPRoom();
    static void ClearBPData();   // before heroes are banned
    static void ShowNormalBPPanels(CoreUtil& core);
    static void ShowObserveBPPanels(CoreUtil& core);
    static void HideNormalBPPanels(CoreUtil& core);
};
