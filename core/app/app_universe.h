#pragma once
#include "core/app/universe.h"
#include "core/app/universe_ui.h"
#include <set>

// The root of the universe tree: what the application keeps loaded from its start to its end, the businesses
// that don't depend on a scene, and the panels that stay when the scene changes.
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
