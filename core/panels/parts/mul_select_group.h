#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class MulSelectGroup;

// One of the choices of a group.
class MulSelectItem : public UIInteractableComponent, public IUITouchDownEvent {
public:
    HAS_FIELDS;
    bool IsSelected() const { return isSelect_; }
    const std::string& ValueParam() const { return valueParam_; }   // what it stands for
    void SwitchStatus();
    bool OnUITouchDown(const Gesture&) override;

private:
    friend class MulSelectGroup;
    void Init(MulSelectGroup& group);
    void Select(bool select);
    void ShowInteractable(bool interactable);

    Weak<UIImage> selectStateImg_, normalStateImg_;
    Weak<UIText> text_;
    std::string valueParam_;
    Weak<MulSelectGroup> group_;
    Color orgColor_;
    bool isSelect_ = false;
};

// Choices of which the player may take several: the modes that he looks for in a team. One of them may stand
// for no choice, and is taken when no other is.
//
//     MulSelectGroup Modes maxSelectNum=2 filterItem=Any
//         MulSelectItem Any
//         MulSelectItem Ranked value=1
//         MulSelectItem Arena value=2
class MulSelectGroup : public UIComponent {
public:
    HAS_FIELDS;
    using Chosen = Callback<void(const std::string& valueParam)>;
    Chosen SelectCallBack, UnSelectCallBack;
    Callback<void()> FullSelectCallBack;   // another one was refused
    Callback<void()> FilterCallBack;       // no choice is what he chose

    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    bool IsFull() const { return int(selected_.size()) >= maxSelectNum_; }
    void SetSelect(MulSelectItem& item);
    void SetUnSelect(MulSelectItem& item);
    void SetUnSelectState();
    // Chooses without a callback. Of too many values it takes none.
    void SetDefaultSelect(bool isFilter, std::span<const int> values = {});

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    MulSelectItem* Filter() const { return filterItem_.get(); }

    std::vector<Weak<MulSelectItem>> items_;   // without the one for no choice
    Weak<MulSelectItem> filterItem_;
    int maxSelectNum_ = 1;
    std::string selectSound_, unSelectSound_;
    bool interactable_ = true;
    std::vector<Weak<MulSelectItem>> selected_;
};
}   // namespace GameUI
