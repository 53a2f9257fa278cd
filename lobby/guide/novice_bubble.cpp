/*
 * Measures the text within a width limit and sizes the bubble around it.
 */
#include "lobby/guide/novice_bubble.h"
#include "core/app/user_info_manager.h"
#include "core/ui/actions/ua_component.h"

void GameUI::FillBubble(UIComponent& bubble, UIText& text, const std::string& content) {
    const float maxWidth = UserInfoManager::Instance().IsInBattle() ? 500 : 600;   // beside the joystick
    constexpr Vector2 margin{60, 50}, smallest{300, 70};
    text.SetText(content);
    const float width = std::min(text.preferredWidth(), maxWidth);
    // The width comes first, because the preferred height depends on where lines wrap.
    text.UiRect().SetSize({width, 0});
    const Vector2 size{width, text.preferredHeight()};
    text.UiRect().SetSize(size);
    // A text of 200 by 30 needs 260 by 80, but the least width makes it 300 by 80.
    bubble.UiRect().SetSize(
        {std::max(size.x + margin.x, smallest.x), std::max(size.y + margin.y, smallest.y)});
    if (UAComponent* const action = bubble.GetTool<UAComponent>()) action->Play();
}
