/*
 * Keeps, for each panel, the groups of controls that belong to each module, and opens or closes
 * them as GameCtrMgr's lists say. Every method looks the panel up with Find, which also drops the
 * entries of panels that are gone.
 */
#include "lobby/unused/model_ctr_mediator.h"
#include "core/ui/ui_panel.h"
#include "lobby/common/game_ctr_mgr.h"

// The result points into collectDic_. Adding or erasing entries, which the next Find may do, makes
// it invalid, so don't keep it.
ModelCtrMediator::PanelCollect* ModelCtrMediator::Find(const Panel& panel) {
    std::erase_if(collectDic_, [](const PanelCollect& one) { return !one.panel; });
    for (PanelCollect& one : collectDic_)
        if (one.panel.get() == &panel) return &one;
    return nullptr;
}

void ModelCtrMediator::RegisterPanelGroup(const Panel& panel, CtrModel model, const Ref<ICtrGroup>& group) {
    PanelCollect* collect = Find(panel);
    if (!collect) collect = &collectDic_.emplace_back(PanelCollect{&panel, {}});
    // A module can have several groups, and a group that is registered twice is stored twice.
    collect->modelCtrGroups.emplace(model, group);
}

void ModelCtrMediator::UnRegisterPanelGroup(const Panel& panel, CtrModel model) {
    PanelCollect* const collect = Find(panel);
    if (!collect) return;
    const auto [first, last] = collect->modelCtrGroups.equal_range(model);
    for (auto group = first; group != last; ++group) group->second->Clear();
    collect->modelCtrGroups.erase(first, last);
}

void ModelCtrMediator::UnRegisterPanelAllGroup(const Panel& panel) {
    PanelCollect* const collect = Find(panel);
    if (!collect) return;
    for (const auto& [model, group] : collect->modelCtrGroups) group->Clear();
    // The position in the vector is worked out from the pointer that Find returned.
    collectDic_.erase(collectDic_.begin() + (collect - collectDic_.data()));
}

void ModelCtrMediator::RefreshCurrentPanelState(const Panel& panel) {
    const PanelCollect* const collect = Find(panel);
    if (!collect) return;
    const auto tell = [&](const std::vector<CtrModel>& models, void (ICtrGroup::*method)()) {
        for (const CtrModel model : models) {
            const auto [first, last] = collect->modelCtrGroups.equal_range(model);
            for (auto group = first; group != last; ++group) ((*group->second).*method)();
        }
    };
    tell(GameCtrMgr::Instance().ShowModels(), &ICtrGroup::GroupOpen);
    // Closing comes second, so a module that is in both lists ends up closed. Groups of modules in
    // neither list stay as they are.
    tell(GameCtrMgr::Instance().HideModel(), &ICtrGroup::GroupClose);
}
