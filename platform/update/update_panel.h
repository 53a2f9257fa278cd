#pragma once
#include "core/app/scene_type.h"
#include "core/panels/panel.h"

// What the player sees of an update: a bar with a text, and now and then a question with two buttons.
struct UpdateView {
    bool progressShown = false;
    float progress = 0;
    std::string progressText;
    bool updatePanel = false;   // an update is offered: OnClickUpdateOK or Cancel
    std::string updateNotice;
    bool checkPanel = false;   // the check failed: CheckUpdate or Cancel
    std::string checkText;
    bool operator==(const UpdateView&) const = default;
};

// The screens of the three scenes before the login, which do their work, too. The end of each is the next
// scene. They look alike: assets/layouts/UpdateScreen.layout.
class UpdatePanel : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> advert{this, "AdvertImage"};
    GameUI::Ctl<GameUI::UIComponent> progressPanel{this, "ProgressPanel"};
    GameUI::Ctl<GameUI::UIImage> progressBar{this, "ProgressBar"};
    GameUI::Ctl<GameUI::UIText> progressText{this, "ProgressText"};
    GameUI::Ctl<GameUI::UIComponent> updatePanel{this, "UpdatePanel"};
    GameUI::Ctl<GameUI::UIText> updateNotice{this, "UpdateNoticeTxt"};
    GameUI::Ctl<GameUI::UIComponent> checkPanel{this, "CheckPanel"};
    GameUI::Ctl<GameUI::UIText> checkText{this, "CheckTxt"};

public:
    const UpdateView& View() const { return view; }

protected:
    virtual void Begin() = 0;   // in the screen's first frame
    virtual void Step(float seconds) = 0;
    static void RunWithScene(SceneType next);
    static void ReloadFiles();   // those of the update folder have changed
    UpdateView view;

private:
    void OnInit(GameUI::UIPanel&) override { Show(); }
    void OnShow() override;
    void OnUpdate() override;
    void OnResetAdverts(const EventArg&);
    void Show();

    bool begun_ = false;
    UpdateView shown_;
    float seconds_ = 0;   // since it was opened
};
