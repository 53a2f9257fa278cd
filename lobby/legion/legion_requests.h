#pragma once
#include "lobby/legion/legion_ui_data_mgr.h"
#include "net/ask_lobby.h"

// Requests to the lobby about legions, in the ways of net/ask_lobby.h. They concern the player's own legion
// unless they name another one. Once the player has left it, they aren't sent: the page that makes them is
// just closing.
struct LegionRequests {
    template <class M> [[nodiscard]] static bool Ask(M&& request) {
        return HasLegion(request) && AskLobby(request);
    }

    template <class M> static void AskInTurn(M&& request) {
        if (HasLegion(request)) AskLobbyInTurn(request);
    }

    template <class M> static bool Tell(M&& request) { return HasLegion(request) && TellLobby(request); }

    template <auto First, auto... More>
    static void AskInTurn(RequestValue<First> first, RequestValue<More>... more) {
        AskInTurn(RequestWith<First, More...>(std::move(first), std::move(more)...));
    }

    template <auto First, auto... More>
    [[nodiscard]] static bool Ask(RequestValue<First> first, RequestValue<More>... more) {
        return Ask(RequestWith<First, More...>(std::move(first), std::move(more)...));
    }

    template <auto First, auto... More>
    static bool Tell(RequestValue<First> first, RequestValue<More>... more) {
        return Tell(RequestWith<First, More...>(std::move(first), std::move(more)...));
    }

    static void QueryMyLegion();
    static void QueryMembers();   // reloads all members, including their activity
    static void QueryMemberActivity();
    static void Apply(const std::string& legionId, const std::string& invitor = {});

private:
    template <class M> static bool HasLegion(M& request) {
        if constexpr (requires { request.LegionId; }) {
            const LegionUIDataMgr& legion = LegionUIDataMgr::Instance();
            if (!request.LegionId->empty()) return true;
            request.LegionId = legion.myLegionInfoData.LegionId;
            return legion.IsInLegion;
        }
        return true;
    }
};
