#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/runes/rune_share.h"

namespace GameUI {
// A rune, as all lists show it.
struct RuneRow : UIListItemBusiness {
    void Show(const Rune& rune, int count);
    Ctl<UIImage> Icon{this, "Icon"}, RedImage{this, "RedImage"};   // RedImage: it is new
    Ctl<UIText> Text_Level{this, "Text_Level"}, NameText{this, "NameText"}, NumText{this, "NumText"},
        DesText{this, "DesText"};
};

// A skill of a page; gray until the page uses it.
struct RuneSkillRow : UIListItemBusiness {
    void Show(const Ref<RuneSkill>& skill);
    void OnClear() override { Show(nullptr); }
    void OnActive(bool active);
    Ctl<UIImage> Icon{this, "Icon"}, Image{this, "Image"}, SelectImage{this, "SelectImage"};
    Ctl<UIText> NameText{this, "NameText"};
    Ctl<UIHyperText> DesText{this, "DesText"};
    Ref<RuneSkill> skill;

private:
    Subscriptions listening_;
};
}   // namespace GameUI
