#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/runes/rune_share.h"

// A rune, as all lists show it.
struct RuneRow : GameUI::UIListItemBusiness {
    void Show(const Rune& rune, int count);
    GameUI::Ctl<GameUI::UIImage> Icon{this, "Icon"}, RedImage{this, "RedImage"};   // RedImage: it is new
    GameUI::Ctl<GameUI::UIText> Text_Level{this, "Text_Level"}, NameText{this, "NameText"},
        NumText{this, "NumText"}, DesText{this, "DesText"};
};

// A skill of a page; gray until the page uses it.
struct RuneSkillRow : GameUI::UIListItemBusiness {
    void Show(const Ref<RuneSkill>& skill);
    void OnClear() override { Show(nullptr); }
    void OnActive(bool active, bool);
    GameUI::Ctl<GameUI::UIImage> Icon{this, "Icon"}, Image{this, "Image"}, SelectImage{this, "SelectImage"};
    GameUI::Ctl<GameUI::UIText> NameText{this, "NameText"};
    GameUI::Ctl<GameUI::UIHyperText> DesText{this, "DesText"};
    Ref<RuneSkill> skill;

private:
    Subscriptions listening_;
};
