#pragma once
#include "base/clear.h"
#include "base/singleton.h"

// The client's data about an event that the lobby runs for a few days: a GameData::BaseModel, which exists as
// long as a scene holds it.
template <class Self, class Model> class LobbyEventData : public TDataSingleton<Self>, public IClear {
public:
    const Ref<Model> model = make<Model>();
    bool queried = false;   // the data was requested

    void Clear() override {
        model->Clear();
        queried = false;
    }

protected:
    void OnUnload() override { Clear(); }
};
