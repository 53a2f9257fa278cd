#pragma once
#include "base/reuse_proxy.h"
#include "battle/actors/models/role_model.h"

// What an actor wears. Skins are kept for the next actor of their kind when theirs leaves, as it takes long
// to load them.
class RoleSkin final : public ActorSkin<RoleModelBase, CharacterData::SkinData> {
public:
    void Init(const CharacterData::SkinData& skinData) override;
    void SetContext(DynamicCharacter* actor);

    // A model of its own, or one that skins share, see CommonModelMgr; none, with a line in the log: there is
    // none such.
    Ref<RoleModelBase> GetModel(int modelID) override;
    Ref<RoleModelBase> AddModel(int modelID);   // as GetModel; it is the skin's own from now on
    void DelModel(const Ref<RoleModelBase>& model);
    void Polymorph(const Ref<RoleModelBase>& model);   // shows another one for a while
    void RevertModel();

    // All that what the actor does changes goes to the models that are in use.
    void SetShader(unsigned shaderFlag);
    void OnModelMotionEvent(MotionEvent event);
    void OnModelMotionTrigger(const std::string& name);
    void OnModelMotionSetParam_INT(const std::string& name, int value);
    void OnModelMotionSetParam_BOOL(const std::string& name, bool value);
    void OnModelMotionSetParam_FLOAT(const std::string& name, float value);

    int Key = 0;    // role * 100 + the skin's number
    void Reset();   // nobody wears it now
    void Dispose() override;

private:
    Ref<RoleModelBase> Held(int modelID) const;
    template <class Do> void EachMachine(Do use) const;
    Ref<RoleModelBase> cacheModel_;   // which was shown before
};

struct RoleSkinFactory : IReuseFactory<RoleSkin, int> {
    struct Request {   // its argument
        const CharacterData::SkinData& skin;
    };
    Ref<RoleSkin> Create(const int& key, std::span<const EventArg> expara) override;
    int IdentifyKey(const RoleSkin& skin) override { return skin.Key; }
};
