/*
 * Animates a number towards its target. SetParam sets the range and the step and plays the start
 * sound; OnUpdate then advances once per call, whatever the elapsed time, and redraws the parts
 * that type_ selects. After the target is reached, one more update plays the end sound and ends
 * the run.
 */
#include "core/ui/effects/ui_dynamic_content.h"
#include "base/game_logging.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UIDynamicContent::UIDynamicContentType) {
    static constexpr EnumText texts[] = {{"NONE", 0}, {"TEXT_NUM", 1}, {"IMAGE_BAR", 2}, {"ALL", 3}};
    return texts;
}
FIELDS_ON(UIDynamicContent, UIInteractableComponent, FIELD_AS("type", type_), FIELD_AS("text", text_),
          FIELD_AS("image", image_), FIELD_AS("playTime", playTime_), FIELD_AS("prefix", prefix_),
          FIELD_AS("postfix", postfix_), FIELD_AS("startSound", startSoundEvent_),
          FIELD_AS("endSound", endSoundEvent_))

void UIDynamicContent::SetParam(int from, int to, const std::string& prefix, const std::string& postfix,
                                float max) {
    if (!prefix.empty()) prefix_ = prefix;
    if (!postfix.empty()) postfix_ = postfix;
    current_ = float(from);
    to_ = to;
    max_ = max;
    // The step for one update: from 0 to 100 in 30 frames it is about 3.33.
    speed_ = float(to - from) / playTime_;
    startPlay_ = true;
    WwiseHelper::PostUISoundEvent(startSoundEvent_);
}

void UIDynamicContent::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    if (!startPlay_) return;
    // A target below the start, such as 5 to -3, passes this test at once, so the number jumps to
    // it instead of counting down.
    if (current_ >= float(to_)) {
        current_ = float(to_);
        startPlay_ = false;
        WwiseHelper::PostUISoundEvent(endSoundEvent_);
    } else {
        current_ = std::min(current_ + speed_, float(to_));
    }
    if (int(type_) & int(UIDynamicContentType::TEXT_NUM)) OnPlay_TEXT_NUM();
    if (int(type_) & int(UIDynamicContentType::IMAGE_BAR)) OnPlay_IMAGE_BAR();
}

void UIDynamicContent::OnPlay_TEXT_NUM() {
    if (!text_) return GameLogging::Error("{0} has no text to show its number", GetPath(Owner()));
    const int number = int(current_);
    // Negative numbers go without prefix and postfix, so a "+" prefix does not end up before a
    // minus sign.
    text_->SetText(number < 0 ? std::to_string(number) : prefix_ + std::to_string(number) + postfix_);
}

void UIDynamicContent::OnPlay_IMAGE_BAR() {
    constexpr float empty = 0.091f, full = 0.909f;   // the ends of the picture are ornaments
    if (!image_) return GameLogging::Error("{0} has no picture to fill", GetPath(Owner()));
    // Maps the value onto the usable part of the picture: 100 of 200 gives 0.5 * 0.818 + 0.091 =
    // 0.5.
    image_->SetFillAmount(max_ > 0 ? current_ / max_ * (full - empty) + empty : empty);
}
}   // namespace GameUI
