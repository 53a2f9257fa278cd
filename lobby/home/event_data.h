#pragma once
#include "base/clear.h"
#include "base/singleton.h"

// What the client keeps of something that the lobby runs for a few days: a GameData::BaseModel, for as long
// as a scene holds it.
template <class Self, class Model> class LobbyEventData : public TDataSingleton<Self>, public IClear {
public:
    const Ref<Model> model = make<Model>();
    bool queried = false;   // the lobby was asked
    void Clear() override {
        model->Clear();
        queried = false;
    }

protected:
    void OnUnload() override { Clear(); }
};
