#pragma once
#include "base/singleton.h"
#include "lobby/common/red_points.h"
#include <vector>

// Which modules of the lobby are open: the lobby server sends a digit for each, 0 if it is closed. Panels
// check this before they offer a module, and again at every LOBBY_MODEL_CTR.
class GameCtrMgr : public TSingleton<GameCtrMgr> {
public:
    void SetCtrData(std::string_view digits);       // at login
    void PushSetCtrData(std::string_view digits);   // while the player is in the lobby
    bool IsModelOpen(CtrModel model) const;
    const std::vector<CtrModel>& ShowModels() const { return showModels_; }
    const std::vector<CtrModel>& HideModel() const { return hideModels_; }

    // Counts responses from the legion server since the lobby last reported the module as open. While it is
    // closed, errors are shown from the third response on.
    void ResetCounter() { legionCounter_ = 0; }
    void CountLegionResponse();

    int LegionCounter() {
        CountLegionResponse();
        return legionCounter_;
    }

    bool IsLegionOK() { return LegionCounter() > 2; }

private:
    std::vector<CtrModel> showModels_, hideModels_;
    int legionCounter_ = 0;
};
