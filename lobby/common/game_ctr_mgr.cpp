/*
 * Turns the lobby's digits into lists of shown and hidden modules and announces changes. A digit's
 * position is the module's number, and a module in neither list counts as open.
 */
#include "lobby/common/game_ctr_mgr.h"
#include "base/game_logging.h"
#include "core/events/ui_event_manager.h"
#include "lobby/rooms/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/legions.h"

namespace {
bool Has(const std::vector<CtrModel>& models, CtrModel model) {
    return std::find(models.begin(), models.end(), model) != models.end();
}
}   // namespace

void GameCtrMgr::SetCtrData(std::string_view digits) {
    showModels_.clear();
    hideModels_.clear();
    for (std::size_t i = 0; i < digits.size(); ++i) {
        if (digits[i] < '0' || digits[i] > '9') {
            // Digits before the invalid one stay in force: "0x0" hides module 0 and nothing else.
            GameLogging::Error("Invalid character {0} in the lobby's module list: {1}", i + 1, digits);
            break;
        }
        // "1012" shows modules 0 and 2 and hides 1; module 3 gets into neither list.
        if (digits[i] <= '1') (digits[i] == '1' ? showModels_ : hideModels_).push_back(CtrModel(i));
    }
    if (Has(showModels_, CtrModel::Tease)) Raise(LobbyEvent::LOBBY_MODEL_CTR);
}

void GameCtrMgr::PushSetCtrData(std::string_view digits) {
    SetCtrData(digits);
    if (IsModelOpen(CtrModel::Legion)) {
        ResetCounter();
        // Neither waits for its response: otherwise the second request would be refused.
        TellLobby(GameMsg::LegionQueryMyLegionInfoRequest());
        TellLobby(GameMsg::LegionLoginLegionServerRequest());
    }
    Raise(LobbyEvent::LOBBY_MODEL_CTR);
}

bool GameCtrMgr::IsModelOpen(CtrModel model) const { return !Has(hideModels_, model); }

void GameCtrMgr::CountLegionResponse() {
    // Stops at the maximum, because overflow of a signed number is undefined.
    if (legionCounter_ < std::numeric_limits<int>::max()) ++legionCounter_;
}
