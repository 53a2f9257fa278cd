#pragma once
#include "base/context.h"
#include "base/game_logging.h"
#include "core/ui/ctl.h"

namespace GameData {
// A part of a screen that shows one model, such as the options of a training or a chat message. The screen's
// logic creates it, gives it the model, and shows and updates it.
//
//     class DamageView : public BaseView<Analysis> {
//         Ctl<UIText> totalText{this, "TotalText"};
//         void OnSetContext(Analysis* analysis) override { totalText->SetText(analysis->Total()); }
//     };
//     damage->Init(panel, "DamageView");
//     damage->model().SetContext(analysis);
template <class T> class BaseView : public Object, public GameUI::ControlOwner {
public:
    BaseView() : model_(bind<&BaseView::OnSetContext>(this), bind<&BaseView::OnRemoveContext>(this)) {}

    // The view and its controls are within the container's control named `baseName`.
    virtual void Init(GameUI::UIContainer& proxy, std::string_view baseName) {
        mainPanel_ = proxy.DicComponent()[baseName];
        auto* const inner = dynamic_cast<GameUI::UIContainer*>(mainPanel_.get());
        BindControls(inner ? *inner : proxy);
    }

    TContext<T>& model() { return model_; }
    GameUI::UIComponent* mainPanel() const { return mainPanel_.get(); }
    bool Active() const { return active_; }

    void SetActive(bool active) {
        active_ = active;
        if (mainPanel_)
            mainPanel_->SetActive(active);
        else
            GameLogging::Error("A view has no panel to show or hide");
    }

    virtual void OnUpdate(float) {}   // called by its screen each frame; in seconds

protected:
    virtual void OnSetContext(T*) {}
    virtual void OnRemoveContext(T*) {}

private:
    TContext<T> model_;
    Ref<GameUI::UIComponent> mainPanel_;
    bool active_ = false;
};

template <class T> using IView = BaseView<T>;
}   // namespace GameData
