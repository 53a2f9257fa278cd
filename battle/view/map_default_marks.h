/*
 * Collects marks from one or more lists: LoadAsset appends without looking for duplicates, and the
 * marks stay in loading order until OnUnload clears them.
 */
#pragma once
#include "base/singleton.h"
#include "battle/world/battle_map_data.h"

// The marks that the minimap shows from the start.
class MapDefaultMarksDataMgr : public TDataSingleton<MapDefaultMarksDataMgr> {
public:
    void LoadAsset(const std::vector<MapDefaultMarksData>& marks) {
        datas_.insert(datas_.end(), marks.begin(), marks.end());
    }

    const std::vector<MapDefaultMarksData>& Marks() const { return datas_; }

protected:
    void OnUnload() override { datas_.clear(); }

private:
    std::vector<MapDefaultMarksData> datas_;
};
