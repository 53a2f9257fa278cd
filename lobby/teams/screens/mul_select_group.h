#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class MulSelectGroup;

// One of the options of a group.
class MulSelectItem : public UIInteractableComponent, public IUITouchDownEvent {
public:
    HAS_FIELDS;
    bool IsSelected() const { return isSelect_; }
    const std::string& ValueParam() const { return valueParam_; }   // the value that it stands for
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

// A group of options of which the player can select several, such as the modes to look for in a team. One
// option can stand for no selection; it is selected when no other is.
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
    Callback<void()> FullSelectCallBack;   // called when a further option is refused
    Callback<void()> FilterCallBack;       // called when the player chooses the option for no selection

    bool Interactable() const { return interactable_; }
    void SetInteractable(bool interactable);
    bool IsFull() const { return int(selected_.size()) >= maxSelectNum_; }
    void SetSelect(MulSelectItem& item);
    void SetUnSelect(MulSelectItem& item);
    void SetUnSelectState();
    // Selects options without a callback. If there are too many values, selects none.
    void SetDefaultSelect(bool isFilter, std::span<const int> values = {});

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    MulSelectItem* Filter() const { return filterItem_.get(); }

    std::vector<Weak<MulSelectItem>> items_;   // except the option for no selection
    Weak<MulSelectItem> filterItem_;
    int maxSelectNum_ = 1;
    std::string selectSound_, unSelectSound_;
    bool interactable_ = true;
    std::vector<Weak<MulSelectItem>> selected_;
};
}   // namespace GameUI
