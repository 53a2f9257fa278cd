#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "core/assets/asset_loader.h"
#include <map>

// Objects that several users share instead of having a copy each, such as the models of a battle's soldiers.
// They exist until the end of the battle.
class ShareResourcesMgr : public TDataSingleton<ShareResourcesMgr> {
public:
    using Receiver = Callback<void(Ref<SceneObject>)>;

    // Loads an object. The first caller prepares it with `first`; every caller gets it through `share`.
    // Returns a number for StopRes, or 0 if the object was delivered already.
    int LoadRes(const std::string& path, const Receiver& first, const Receiver& share, bool async,
                LoadType loadType);
    void StopRes(int id);   // other callers that wait for the same load still get it

protected:
    void OnUnload() override;

private:
    struct Waiting {
        int id;
        Receiver first, share;
    };

    struct Shared {
        Ref<SceneObject> object;
        std::vector<Waiting> waiting;
        int loadId = 0;
    };

    void Deliver(const std::string& path, const Ref<SceneObject>& object);

    std::map<std::string, Shared> shared_;
    int lastId_ = 0;
};
