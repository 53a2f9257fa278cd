#pragma once
#include "core/app/scene_type.h"
#include "core/app/universe_parts.h"

// What the player sees of an update: a bar with a text, and now and then a question with two buttons.
struct UpdateView {
    bool progressShown = false;
    float progress = 0;
    std::string progressText;
    bool updatePanel = false;   // an update is offered: OnClickUpdateOK or Cancel
    std::string updateNotice;
    bool checkPanel = false;   // the check failed: CheckUpdate or Cancel
    std::string checkText;
};

// The work of one of the three scenes before the login. Its end is the next scene.
// TODO(core/panels): the panel of the same name shows `View()`.
class UpdatePanel : public BaseSceneBusiness, public IUpdate {
public:
    const UpdateView& View() const { return view; }

protected:
    static void RunWithScene(SceneType next);
    static void ReloadFiles();   // those of the update folder have changed
    UpdateView view;
};
