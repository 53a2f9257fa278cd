#pragma once
#include "core/ui/ui_button.h"
#include "core/ui/ui_list_item.h"

namespace GameUI {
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
    virtual void OnRefresh(int index) = 0;   // the marker now has this index
};

// Spreads markers evenly along its width: stages of a task, rewards along the way.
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

    bool AddMarker();   // false if none can be created

    Weak<UIListItem> template_;     // copied for each marker
    Vector2 size_;                  // markers are spread along its x
    std::vector<Marker> markers_;   // those in use, then idle ones
    int count_ = 0;
};
}   // namespace GameUI
