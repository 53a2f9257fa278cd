/*
 * Turns the text form of animations into clips with curves, and computes a curve's value at a
 * given time. Moves reads line by line: an indented line becomes a curve of the clip above it,
 * another line begins a clip. Each value is kept as a Vector4, whatever its kind, so that At can
 * interpolate them all in the same way. Errors in a key are thrown by AnimationCurve and logged by
 * Moves with path and line number, and reading goes on.
 */
#include "engine/animation/moves.h"
#include "base/log.h"
#include "engine/engine.h"

namespace {
// Lets At loop over the parts; this needs x, y, z and w to lie side by side in memory.
float* FloatsOf(Vector4& value) { return &value.x; }

// A single number sets all parts of a size or scale.
bool ReadValue(std::string_view text, Vector4& value) {
    Color color;
    Vector3 xyz;
    Vector2 xy;
    float number = 0;
    // The shorter forms are tried first, which needs a ParseValue that refuses surplus numbers.
    // "3" gives 3,3,3,3 and "1,2" gives 1,2,0,0.
    if (text.starts_with('#') && ParseValue(text, color))
        value = {color.r, color.g, color.b, color.a};
    else if (ParseField(shapeOf<float>, text, &number))
        value = {number, number, number, number};
    else if (ParseValue(text, xy))
        value = {xy.x, xy.y, 0, 0};
    else if (ParseValue(text, xyz))
        value = {xyz.x, xyz.y, xyz.z, 0};
    else
        return ParseValue(text, value);
    return true;
}
}   // namespace

AnimationCurve::AnimationCurve(std::string name, const std::string& keys) : of(std::move(name)) {
    for (const std::string& word : SplitNonEmpty(keys, " ")) {
        // In "0.3:1.2" strtof stops at the colon, which leaves 1.2 as the value. Both calls of min
        // keep substr within the word if there is no colon.
        const auto colon = std::min(word.find(':'), word.size());
        Key key{std::strtof(word.c_str(), nullptr), {}};
        if (!ReadValue(std::string_view(word).substr(std::min(colon + 1, word.size())), key.value))
            throw std::invalid_argument("'" + word + "' isn't an animation key");
        // Keys stay in the order of the text, so it must list them by ascending time: At and
        // Length rely on that.
        keys_.push_back(key);
    }
}

// With "0:0.2 0.3:1.2 0.6:1", time 0.45 lies half way between the last two keys and gives 1.1.
// Before the first key its value holds, after the last key that one's. Of two keys with the same
// time the later one counts from then on, which makes a jump.
Vector4 AnimationCurve::At(float time) const {
    const auto next = std::ranges::find_if(keys_, [&](const Key& key) { return key.time > time; });
    if (next == keys_.begin()) return keys_.empty() ? Vector4() : keys_.front().value;
    const Key& last = *(next - 1);
    if (next == keys_.end()) return last.value;
    Vector4 value = last.value, to = next->value;
    // Never divides by zero: `next` is later than `time`, and `last` isn't.
    const float part = (time - last.time) / (next->time - last.time);
    for (int i = 0; i < 4; ++i) FloatsOf(value)[i] = std::lerp(FloatsOf(value)[i], FloatsOf(to)[i], part);
    return value;
}

Moves::Moves(std::string_view text, const std::string& path) {
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view line = TakeLine(text);
        const bool isCurve = line.starts_with(' ');
        const std::vector<std::string> words = SplitNonEmpty(line, " ");
        const auto reportError = [&](const std::string& what) {
            EngineError("{0}:{1}: {2}", path, number, what);
        };
        if (words.empty() || words[0].starts_with('#')) continue;
        if (isCurve) {
            try {
                std::string keys;
                for (std::size_t i = 1; i < words.size(); ++i) keys += words[i] + ' ';
                // Must come before clips.back(), which is undefined for an empty vector.
                if (clips.empty()) throw std::invalid_argument("a curve needs a clip above it");
                clips.back().curves.push_back(make<AnimationCurve>(words[0], keys));
            } catch (const std::exception& e) {
                reportError(e.what());
            }
            continue;
        }
        Clip clip;
        clip.state = clip.clip = words[0];
        for (std::size_t i = 1; i < words.size(); ++i) {
            // Splits at the first "=" only, so "when=Move=0" gives the key "when" and the value
            // "Move=0". "loop" has no value.
            const auto equals = std::min(words[i].find('='), words[i].size());
            const std::string key = words[i].substr(0, equals),
                              value = words[i].substr(std::min(equals + 1, words[i].size()));
            if (key == "loop")
                clip.loop = true;
            else if (key == "stays")
                clip.stays = true;
            else if (key == "when")
                clip.when = value;
            else if (key == "next")
                clip.next = value;
            else if (key == "layer")
                clip.layer = value;
            else
                reportError("a clip has no setting '" + key + "'");
        }
        // An unknown setting is only logged; the clip is still added, so that the curves below it
        // don't end up in the clip before.
        clips.push_back(std::move(clip));
    }
}

// The first of several clips with the same name wins. The pointer is valid only until `clips`
// changes.
const Moves::Clip* Moves::Find(std::string_view clip) const {
    for (const Clip& one : clips)
        if (one.clip == clip) return &one;
    return nullptr;
}
