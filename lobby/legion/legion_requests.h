#pragma once
#include "lobby/legion/legion_ui_data_mgr.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/net_manager.h"

// What the player asks of the lobby for legions.
struct LegionRequests {
    using Id = GameMsg::ELobbyMsgProto;

    // Of his own legion, unless the request names another one. False: he waits for another answer.
    template <class M> static bool Send(int id, M&& request, bool waits = true) {
        if constexpr (requires { request.LegionId; })
            if (request.LegionId->empty())
                request.LegionId = LegionUIDataMgr::Instance().myLegionInfoData.LegionId;
        return NetManager::Instance().SendToServerLobbyProtocol(id, request, PackageType::PKG_DATA, waits);
    }

    static void QueryMyLegion();
    static void QueryMembers();   // all of them anew, with what they have done
    static void QueryMemberActivity();
    static void Apply(const std::string& legionId, const std::string& invitor = {}, bool waits = true);
};
