#pragma once
#include "base/reuse_proxy.h"
#include "battle/actors/models/role_model.h"

// The skin of an actor. When the actor leaves, its skin is kept for the next actor of that kind, as loading
// takes long.
class RoleSkin final : public ActorSkin<RoleModelBase, CharacterData::SkinData> {
public:
    void Init(const CharacterData::SkinData& skinData) override;
    void SetContext(DynamicCharacter* actor);

    // Returns the skin's own model, or a shared one from CommonModelMgr. Returns null and logs an error if
    // there is none.
    Ref<RoleModelBase> GetModel(int modelID) override;
    Ref<RoleModelBase> AddModel(int modelID);   // like GetModel, but the model then belongs to the skin
    void DelModel(const Ref<RoleModelBase>& model);
    void Polymorph(const Ref<RoleModelBase>& model);   // shows another model for a while
    void RevertModel();

    // These apply changes of the actor to all models in use.
    void SetShader(unsigned shaderFlag);
    void OnModelMotionEvent(MotionEvent event);
    void OnModelMotionTrigger(const std::string& name);
    void OnModelMotionSetParam_INT(const std::string& name, int value);
    void OnModelMotionSetParam_BOOL(const std::string& name, bool value);
    void OnModelMotionSetParam_FLOAT(const std::string& name, float value);

    int Key = 0;    // role * 100 + the skin's number
    void Reset();   // no actor uses the skin anymore
    void Dispose() override;

private:
    Ref<RoleModelBase> FindModel(int modelID) const;
    template <class Do> void ForEachMachine(Do use) const;
    Ref<RoleModelBase> cacheModel_;   // the model shown before
};

struct RoleSkinFactory : IReuseFactory<RoleSkin, int> {
    struct Request {   // argument of Create
        const CharacterData::SkinData& skin;
    };

    Ref<RoleSkin> Create(const int& key, std::span<const EventArg> arguments) override;
    int IdentifyKey(const RoleSkin& skin) override { return skin.Key; }
};
