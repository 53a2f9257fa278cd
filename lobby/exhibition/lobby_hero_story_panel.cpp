/*
 * Fills the story page from the data it was opened with, then moves the text once the wait is over
 * and no finger is on it.
 */
#include "lobby/exhibition/lobby_hero_story_panel.h"
#include "engine/engine.h"

void LobbyHeroStoryPanel::OnShow() {
    wait_ = 2;
    const auto story = GetIntentValue<StoryData>("HeroData");
    // Without a name the controls keep their contents, though the wait has already restarted.
    if (story.storyName.empty()) return;
    storyTitle->SetText(story.storyName);
    storySubTitle->SetText(story.heroSlogan);
    storyContent->SetText(story.storyDes);
    bgHero->SetTextureAsync(story.imagePath, false);
    scroll->ScrollToTop();
}
void LobbyHeroStoryPanel::OnUpdate() {
    constexpr float speed = 15;   // units a second
    const float elapse = Engine::Get().DeltaTime();
    wait_ -= elapse;
    if (wait_ <= 0 && !scroll->isTouching() && scroll->ScrollValue().y < 1)
        scroll->SetContentPosition({0, speed * elapse});
}
