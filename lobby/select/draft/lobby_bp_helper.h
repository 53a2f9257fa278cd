#pragma once
#include "lobby/select/draft/lobby_bp_data_manager.h"

class CoreUtil;

// The player's requests in a draft. In other rooms nothing is sent. The results are sent to all players in
// the room; see LobbyBPBusiness.
struct LobbyBPHelper {
    static void RequestBanHero(int heroId);                                             // not final yet
    static void RequestConfirmBanHero(int heroId);                                      // final
    static void RequestAdvanceHero(int heroId, LobbyBPDefine::BPWantBanPick operate);   // only a wish
    static void RequestSwapHero(const std::string& targetUid, int heroId);   // with the player who has it
    static void ResponseSwapHero(bool agree);
    static void RequestHeroSkin(const std::string& uid, int heroId);   // the skins that player owns

    static MobaRoom::Camp GetServerDataCamp(int stepCamp);   // whose turn it is
    static int WinRate(int heroId);                          // the local player's with that hero, in percent

    static Ref<Summoner> ShownPlayer();   // the local player; for a referee, the player being watched

    static bool IsEnableBPMode();   // the player's ladder score is high enough for drafts
    static bool IsBPRoom();
    static void ClearBPData();   // called before heroes are banned
    static void ShowNormalBPPanels(CoreUtil& core);
    static void ShowObserveBPPanels(CoreUtil& core);
    static void HideNormalBPPanels(CoreUtil& core);
};
