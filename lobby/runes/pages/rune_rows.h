#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/runes/rune_share.h"

namespace GameUI {
// A rune, as all lists show it.
struct RuneRow : UIListItemBusiness {
    void Show(const Rune& rune, int count);
    Ctl<UIImage> icon{this, "Icon"}, redImage{this, "RedImage"};   // redImage: it is new
    Ctl<UIText> levelText{this, "Text_Level"}, nameText{this, "NameText"}, numText{this, "NumText"},
        descText{this, "DesText"};
};

// A skill of a page; gray until the page uses it.
struct RuneSkillRow : UIListItemBusiness {
    void Show(const Ref<RuneSkill>& skill);
    void OnClear() override { Show(nullptr); }
    void OnActive(bool active);
    Ctl<UIImage> icon{this, "Icon"}, image{this, "Image"}, selectImage{this, "SelectImage"};
    Ctl<UIText> nameText{this, "NameText"};
    Ctl<UIHyperText> descText{this, "DesText"};
    Ref<RuneSkill> skill;

private:
    Subscriptions listening_;
};
}   // namespace GameUI
