#pragma once
#include "base/reuse_proxy.h"
#include "battle/actors/models/role_model.h"

// What an actor wears. Skins are kept for the next actor of their kind when theirs leaves, as it takes long to
// load them.
class RoleSkin final : public ActorSkin<RoleModelBase, CharactorData::SkinData> {
public:
    void Init(const CharactorData::SkinData& skinData) override;
    void SetContext(DynamicCharactor* actor);

    Ref<RoleModelBase> GetModel(int modelID) override;   // none: it has none such
    void Polymorph(const Ref<RoleModelBase>& model);     // shows another one for a while
    void RevertModel();

    int Key = 0;   // role * 100 + the skin's number
    void Reset();  // nobody wears it now
    void Dispose() override;

private:
    Ref<RoleModelBase> cacheModel_;   // which was shown before
};

struct RoleSkinFactory : IReuseFactory<RoleSkin, int> {
    struct Request {   // its argument
        const CharactorData::SkinData& skin;
    };
    Ref<RoleSkin> Create(const int& key, std::span<const EventArg> expara) override;
    int IndentfyKey(const RoleSkin& skin) override { return skin.Key; }
};
