#pragma once
#include "core/app/universe_parts.h"
#include "lobby/runes/rune_compose.h"
#include "net/messages/runes.h"

// Keeps the player's runes and rune pages as the lobby tells them, and fills the places for those to be
// combined.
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

    bool hasRunes_ = false;   // pages are made of them
};
