/*
 * Lays out the icons of those who assisted in a kill, in a fixed row of slots. SetContent fills
 * the slots in order, empties those left over and fits the background to the number of heads it
 * showed. Hiding is done by scaling to zero, not by deactivating.
 */
#include "battle/panels/team/assist_info_content.h"
#include "base/game_logging.h"
#include "battle/actors/character_director.h"
#include "battle/actors/models/role_skin.h"

namespace GameUI {
AssistInfoContent::AssistInfoContent(UIContainer& panel) {
    BindControls(panel);
    // Taken now, because SetContent overwrites the sprites of these same two circles.
    blueCircle_ = circleImages[0]->sprite();
    redCircle_ = circleImages[1]->sprite();
}

void AssistInfoContent::CustomSetActive(bool active) {
    content->UiRect().SetScale(active ? Vector3(1, 1, 1) : Vector3());
}

void AssistInfoContent::SetContent(std::span<const int> assistUsers) {
    CustomSetActive(!assistUsers.empty());
    if (assistUsers.empty()) return;
    int heads = 0;
    // Goes by the slots, so users beyond the last slot are ignored.
    for (std::size_t i = 0; i < heroIcons.size(); ++i) {
        UIRect head = heroIcons[i]->UiRect(), circle = circleImages[i]->UiRect();
        if (i >= assistUsers.size()) {
            head.SetScale({});
            circle.SetScale({});
            continue;
        }
        const DynamicCharacter* const actor = DynamicCharacterDirector::Find(assistUsers[i]);
        if (!actor || !actor->CurSkin) {
            GameLogging::Error("Assisting actor {0} not found", assistUsers[i]);
            continue;
        }
        heroIcons[i]->SetSprite(actor->CurSkin->IconPath());
        circleImages[i]->SetSprite(actor->IsAlly() ? blueCircle_ : redCircle_);
        head.SetScale({1, 1, 1});
        circle.SetScale({1, 1, 1});
        ++heads;
    }
    SetMainPanelWidth(heads);
}

void AssistInfoContent::SetMainPanelWidth(int heads) {
    UIRect rect = background->UiRect();
    // 48 per head plus a fixed 120: three heads give 264. The height stays.
    rect.SetSize({float(heads) * 48 + 120, rect.Size().y});
}
}   // namespace GameUI
