#pragma once
#include "core/app/universe_parts.h"
#include "lobby/runes/rune_compose.h"
#include "protocol/messages/runes.h"

// Keeps the player's runes and rune pages up to date with the lobby's messages, and fills the places for
// combining runes.
class RuneBusiness final : public BaseSceneBusiness {
    using This = RuneBusiness;
    void OnStart() override;
    void OnRuneQueryRunesResponse(const GameMsg::RuneQueryRunesResponse& answer);
    void OnPushAddRune(const GameMsg::PushRuneAdd& push);
    void OnPushUpdateRune(const GameMsg::PushRuneUpdate& push);
    void OnPushDelRune(const GameMsg::PushRuneDel& push);

    void OnQueryRunePageResponse(const GameMsg::RuneQueryRunesPagesResponse& answer);
    void OnRunePageUpdate(const GameMsg::PushRunePageUpdate& push);
    void OnRemoveAllRune(const GameMsg::RuneRemoveAllRunesResponse& answer);
    void OnRunePageAddResponse(const GameMsg::PushRunePageAdd& push);
    void OnChangeRunePageName(const GameMsg::RuneChangeRunePageNameResponse& answer);
    void OnPushPassiveSkillChange(const GameMsg::PushPassiveSkillChange& push);
    void OnLevelUp(int now, int last);

    void OnComposeRuneData(const RuneComposeArgs& chosen);
    void OnComposeBagCategory();
    void OnRuneComposeSuccess(int tableId);

    bool hasRunes_ = false;   // needed to build the pages
};
