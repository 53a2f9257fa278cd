#pragma once
#include "base/object.h"
#include <string>

// What the player sees of an update: a bar with a text, and now and then a question with two buttons.
struct UpdateView {
    bool progressShown = false;
    float progress = 0;
    std::string progressText;
    bool updatePanel = false;   // an update is offered: OnClickUpdateOK, Cancel
    std::string updateNotice;
    bool checkPanel = false;   // the check failed: CheckUpdate, Cancel
    std::string checkText;
};

// The work of one of the three scenes before the login, whose screen shows `view`. Its end is the next scene.
class UpdatePanel : public Object {
public:
    virtual void OnStart() {}
    virtual void OnUpdate(float seconds) = 0;
    const UpdateView& View() const { return view; }

protected:
    UpdateView view;
};
