#pragma once
#include "core/app/universe.h"
#include "core/app/universe_ui.h"
#include <set>

// The root of the universe tree: data that stays loaded for the whole run, businesses that don't depend on a
// scene, and panels that stay open when the scene changes.
class AppUniverse final : public BaseUniverse, public TSingleton<AppUniverse>, public UIUniverseOwner {
public:
    AppUniverse();
    void Init() override { Initialize(); }
    void Dispose() override;

    static void FindMissing(std::set<std::string>& names);   // see UniverseClasses

protected:
    void OnInit() override;
    void OnInitDatas(GameDataSet& set) override;
    void OnInitBusiness(GameBusinessSet& set) override;
    void OnUpdate(float elapse) override;
};
