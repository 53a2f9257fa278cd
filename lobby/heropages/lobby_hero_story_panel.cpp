/*
 * Fills the panel with the story it was opened with, then lets OnUpdate() move a long one on,
 * frame by frame, once two seconds have passed.
 */
#include "lobby/heropages/lobby_hero_story_panel.h"
#include "engine/engine.h"

using namespace GameUI;

void LobbyHeroStoryPanel::OnShow() {
    wait_ = 2;
    const auto story = GetIntentValue(heroStory);
    // Without a name, the texts and picture stay as they were.
    if (story.storyName.empty()) return;
    storyTitleText->SetText(story.storyName);
    storySubTitleText->SetText(story.heroSlogan);
    storyContentText->SetText(story.storyDes);
    bgHero->SetTextureAsync(story.imagePath);
    scroll->ScrollToTop();
}

void LobbyHeroStoryPanel::OnUpdate() {
    constexpr float speed = 15;   // units per second
    const float elapse = Engine::Get().DeltaTime();
    // It keeps falling below zero, so a touch pauses the scrolling without starting a new wait.
    wait_ -= elapse;
    const bool isLong = scroll->VCProportion().y < 1;   // a short story doesn't scroll
    if (wait_ <= 0 && isLong && !scroll->isTouching() && scroll->ScrollValue().y < 1)
        scroll->SetContentPosition({0, speed * elapse});
}
