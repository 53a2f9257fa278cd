#pragma once
#include "engine/scene_object.h"
#include "lobby/heroes/exhibition/exhibition_data.h"

class ExhibitionActor;

// Effects that a hero's animations start and stop by the keys of their groups.
class ExhibitionFXController {
public:
    explicit ExhibitionFXController(ExhibitionActor& actor) : actor_(actor) {}
    void Init();   // called when the model is loaded
    void OnEvent(int id, const std::string& key);
    void Stop();   // all effects
    void Dispose();

private:
    struct ExhibitionFXGroup {
        bool alwaysExist = false, active = false;
        std::vector<Ref<SceneObject>> effects;
        void SetActive(bool on);
    };

    ExhibitionActor& actor_;
    std::map<std::string, ExhibitionFXGroup> groups_;
};
