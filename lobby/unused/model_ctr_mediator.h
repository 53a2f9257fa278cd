#pragma once
#include "base/singleton.h"
#include "core/unused/ctr_group.h"
#include "lobby/common/red_points.h"
#include <map>

namespace GameUI {
class UIPanelBusinessBase;
}

// Not used yet: screens ask GameCtrMgr themselves (game_ctr_mgr.h).
// Records which controls of a panel depend on which module. A panel registers them when it starts, and
// refreshes them at every LOBBY_MODEL_CTR.
class ModelCtrMediator : public TSingleton<ModelCtrMediator> {
public:
    using Panel = GameUI::UIPanelBusinessBase;
    void RegisterPanelGroup(const Panel& panel, CtrModel model, const Ref<ICtrGroup>& group);
    void UnRegisterPanelGroup(const Panel& panel, CtrModel model);
    void UnRegisterPanelAllGroup(const Panel& panel);
    void RefreshCurrentPanelState(const Panel& panel);

private:
    struct PanelCollect {
        Weak<Panel> panel;
        std::multimap<CtrModel, Ref<ICtrGroup>> modelCtrGroups;
    };

    PanelCollect* Find(const Panel& panel);
    std::vector<PanelCollect> collectDic_;
};
