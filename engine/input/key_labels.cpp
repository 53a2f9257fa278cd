/*
 * Replaces capitals that stand alone with the player's labels, so "W, A" changes but "Walk"
 * doesn't.
 */
#include "engine/input/key_labels.h"

std::string WithKeyLabels(std::string_view text) {
    // At the first character `i - 1` wraps around to the largest size_t, which the bounds check
    // rejects.
    const auto isPart = [&](std::size_t i) { return i < text.size() && std::isalnum(std::uint8_t(text[i])); };
    std::string labelled;
    for (std::size_t i = 0; i < text.size(); ++i)
        if (KeyLabel && text[i] >= 'A' && text[i] <= 'Z' && !isPart(i - 1) && !isPart(i + 1))
            labelled += KeyLabel(std::string(1, char(text[i] + 'a' - 'A')));
        else
            labelled += text[i];
    return labelled;
}
