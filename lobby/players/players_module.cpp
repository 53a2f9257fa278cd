/*
 * Wires the players into the application: adds the picture tables to UniverseClasses and fills the
 * ports through which other layers reach the local player.
 */
#include "core/app/ports.h"
#include "core/app/universe_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/players/hero_pictures.h"
#include "lobby/players/summoner_mgr.h"
#include "net/ports.h"

void RegisterPlayers() {
    UniverseClasses::Add<CharacterCardDataMgr>();
    UniverseClasses::Add<CharacterCardDataMgr>("LoadingCharacterCardDataMgr");
    UniverseClasses::Add<CharacterMinimapHeadDataMgr>();

    using Found = std::optional<std::pair<std::string, std::string>>;
    // Each port looks the player up when it is called, so the ports can be set before anyone has
    // logged in, and they follow a later change of PlayerUid.
    const auto player = [] { return SummonerMgr::Instance().Player(); };
    Ports::SummonerMgr::Player = [=]() -> Found {
        if (const auto summoner = player())
            return std::pair(summoner->InstanceID(), summoner->SummonerInfo->Name);
        return {};
    };
    Ports::SummonerMgr::SetIduser = [=](std::uint32_t id) {
        if (const auto summoner = player()) return void(summoner->UserInfo.Iduser = id);
        GameLogging::Error("Can't set the player's battle id: the local player is unknown");
    };
    Ports::SummonerMgr::Iduser = [=]() -> std::uint32_t {
        const auto summoner = player();
        return summoner ? summoner->UserInfo.Iduser : 0;
    };
}
