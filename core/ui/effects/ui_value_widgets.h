#pragma once
#include "core/ui/ui_button.h"
#include "core/ui/ui_list_item.h"

namespace GameUI {
// What BATTLE_IMAGEEX_FILLAMOUNT brings: images of that kind show how something cools down.
struct ImageExArgs {
    enum class ImageEvent : int { None, TalkCD };
    float timer = 0;   // seconds
    ImageEvent eventType = ImageEvent::None;
};
std::span<const EnumText> EnumTexts(ImageExArgs::ImageEvent);

// Shows on an image how much of a waiting time is left, and hides a button for as long.
class ImageShowCDHelper : public UIComponent {
public:
    HAS_FIELDS;
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    void OnEvent(const EventArg& event);
    void ShowButton(bool show);

    Weak<UIImage> cdImg_;   // with a fill mesh
    Weak<UIButton> button_;
    bool disableAfterSelected_ = true;                                    // the button, while it waits
    ImageExArgs::ImageEvent eventName_ = ImageExArgs::ImageEvent::None;   // to which it answers
    float timer_ = -1, cdTime_ = 1;
    bool isOnCD_ = false;
};

// Shows a fraction as the width of a mask, with a marker at its end.
class UICustomSlider : public UIComponent {
public:
    HAS_FIELDS;
    float Degree() const { return degree_; }
    void SetDegree(float degree);

protected:
    void OnInit() override;

private:
    Weak<UIComponent> mask_;
    Weak<UIImage> barImg_;
    float degree_ = 0;
    Vector2 orgSize_;
};

// The logic of one marker of a DynamicSlider.
class DynamicSliderBusiness : public Object {
public:
    virtual void OnInit(UIListItem& item) = 0;
    virtual void OnRefresh(int index) = 0;   // it is the marker of that number now
};

// Spreads markers evenly along its width: stages of a task, rewards on the way.
//
//     DynamicSlider Stages length=600 template=Stage
//         UIListItem Stage ...
class DynamicSlider : public UIComponent {
public:
    HAS_FIELDS;
    std::function<Ref<DynamicSliderBusiness>()> BusinessBinder;

    int Count() const { return count_; }
    void SetCount(int count);
    void RefreshAt(int index);
    void RefreshAll();

protected:
    void OnInit() override;
    void OnDispose() override;

private:
    struct Marker {
        Ref<UIListItem> item;
        Ref<DynamicSliderBusiness> business;
    };
    bool AddMarker();   // false: none can be made

    Weak<UIListItem> template_;     // that is copied for each marker
    Vector2 size_;                  // along whose x they stand
    std::vector<Marker> markers_;   // those in use, then idle ones
    int count_ = 0;
};
}   // namespace GameUI
