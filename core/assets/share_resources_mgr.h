#pragma once
#include "base/singleton.h"
#include "core/assets/asset_loader.h"
#include <map>

// Objects that many use at once instead of a copy each: the models of a battle's soldiers. They live as long
// as the battle.
class ShareResourcesMgr : public TDataSingleton<ShareResourcesMgr> {
public:
    using Receiver = Callback<void(Ref<SceneObject>)>;

    // Whoever waits first prepares the object with `first`; everybody gets it by `share`. Returns a number
    // for StopRes; 0: it is done.
    int LoadRes(const std::string& path, const Receiver& first, const Receiver& share, bool async,
                LoadType loadType);
    void StopRes(int id);   // who loaded it for others, too, leaves them the load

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
