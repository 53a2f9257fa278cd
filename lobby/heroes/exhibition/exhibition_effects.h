#pragma once
#include "engine/scene_object.h"
#include "lobby/heroes/exhibition/exhibition_data.h"

class ExhibitionActor;

// The effects that a hero's movements start and stop, by the keys of their groups.
class ExhibitionFXController {
public:
    explicit ExhibitionFXController(ExhibitionActor& actor) : actor_(actor) {}
    void Init();   // his model is there
    void OnEvent(int id, const std::string& key);
    void Stop();   // all of them
    void Dispose();

private:
    struct ExhibitionFXGroup {
        bool alwaysExist = false, active = false;
        std::vector<Ref<SceneObject>> effects;
        void SetActive(bool on);
    };
    ExhibitionActor& actor_;
    std::map<std::string, ExhibitionFXGroup> dicFxGroups;
};
