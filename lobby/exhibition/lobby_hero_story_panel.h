#pragma once
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/heroes/hero_views.h"

// A hero's story, which begins to scroll by itself after a while.
class LobbyHeroStoryPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIRawImage> bgHero{this, "bgHero"};
    Ctl<GameUI::UIText> storyTitle{this, "txtTitle"}, storySubTitle{this, "StorySubTitle"},
        storyContent{this, "txtContent"};
    Ctl<GameUI::UIScroll> scroll{this, "scrollView"};
    Ctl<GameUI::UIButton> btnClose{this, "btnClose", GameUI::click<&LobbyHeroStoryPanel::CloseUI>};

    void OnShow() override;
    void OnUpdate() override;

    float wait_ = 0;   // seconds until it scrolls
};
