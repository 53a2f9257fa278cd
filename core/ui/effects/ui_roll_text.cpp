/*
 * Rolls a number over to the next by sliding and fading two texts, while a third shows plain text
 * at rest. ResetRoll switches between the two states and sets the start positions, and OnUpdate
 * moves the texts until the time is up and then calls Finished.
 */
#include "core/ui/effects/ui_roll_text.h"
#include "engine/scene_object.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(RollDirection) {
    static constexpr EnumText texts[] = {{"Horizontal", 0}, {"Vertical", 1}};
    return texts;
}
FIELDS_ON(UIRollText, UIComponent, FIELD_AS("lastText", lastText_), FIELD_AS("curText", curText_),
          FIELD_AS("staticText", staticText_), FIELD_AS("duration", duration_),
          FIELD_AS("delayTime", delayTime_), FIELD_AS("minPos", minPos_), FIELD_AS("maxPos", maxPos_),
          FIELD_AS("middlePos", middlePos_), FIELD_AS("color", color_), FIELD_AS("direction", direction_))

static void SetAlpha(UIText& text, float alpha) {
    Color color = text.color();
    color.a = alpha;
    text.SetColor(color);
}

void UIRollText::SetColor(const ::Color& color) {
    for (const auto& text : {lastText_, curText_, staticText_})
        if (text) text->SetColor(color);
    Set(color_, color);
}

std::string UIRollText::text() const { return staticText_ ? staticText_->text() : ""; }

void UIRollText::SetText(const std::string& text) {
    if (!staticText_) return;
    staticText_->SetText(text);
    // New plain text ends a roll in progress, and Finished is not called for it.
    ResetRoll(false);
}

void UIRollText::ResetRoll(bool roll) {
    isRolling_ = roll;
    if (staticText_) staticText_->SetActive(!roll);
    if (!lastText_ || !curText_) return;
    UIText &last = *lastText_, &now = *curText_;
    last.SetActive(roll);
    now.SetActive(roll);
    if (!roll) return;
    last.UiRect().SetPositionUi(middlePos_);
    // With integer_ at 7, the 6 leaves from the middle while the 7 comes in from minPos_.
    last.SetText(std::to_string(integer_ - 1));
    SetAlpha(last, 1);
    now.UiRect().SetPositionUi(minPos_);
    now.SetText(std::to_string(integer_));
    SetAlpha(now, 0);
    times_ = 0;
    if (staticText_) staticText_->SetText("");
}

void UIRollText::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (!isRolling_ || !lastText_ || !curText_) return;
    times_ += elapse;
    if (times_ < delayTime_) return;
    // With a delay of 0.5 and a duration of 2, a time of 1.5 gives 0.5. A duration of 0 jumps
    // straight to the end.
    const float t = duration_ > 0 ? (times_ - delayTime_) / duration_ : 1;
    const auto slide = [&](UIText& text, const Vector2& from, const Vector2& to) {
        const Vector2 position = text.UiRect().PositionUi();
        const Vector2 next = from + (to - from) * std::clamp(t, 0.f, 1.f);
        // Texts only move towards larger coordinates, and the other coordinate stays as it is.
        if (direction_ == RollDirection::Horizontal && next.x >= position.x)
            text.UiRect().SetPositionUi({next.x, position.y});
        if (direction_ == RollDirection::Vertical && next.y > position.y)
            text.UiRect().SetPositionUi({position.x, next.y});
    };
    slide(*curText_, minPos_, middlePos_);
    slide(*lastText_, middlePos_, maxPos_);
    SetAlpha(*curText_, t);
    SetAlpha(*lastText_, 1 - t);
    if (t < 1) return;
    // The flag is cleared first, so that a roll started from within Finished is not cancelled.
    isRolling_ = false;
    Finished();
}
}   // namespace GameUI
