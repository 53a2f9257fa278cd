#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/heroes/hero_views.h"

namespace GameUI {
// A hero's story, which begins to scroll by itself after a while.
class LobbyHeroStoryPanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> bgHero{this, "bgHero"};
    Ctl<UIText> storyTitleText{this, "txtTitle"}, storySubTitleText{this, "StorySubTitle"},
        storyContentText{this, "txtContent"};
    Ctl<UIScroll> scroll{this, "scrollView"};
    Ctl<UIButton> closeButton{this, "btnClose", click<&LobbyHeroStoryPanel::CloseUI>};

    void OnShow() override;
    void OnUpdate() override;

    float wait_ = 0;   // seconds until it scrolls
};
}   // namespace GameUI
