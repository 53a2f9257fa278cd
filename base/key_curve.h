#pragma once
#include <cmath>
#include <vector>

// A smooth curve through keys, which it passes at their slopes. Beyond the first and the last it keeps their value.
class KeyCurve {
public:
    struct Key {
        float time, value, in, out;   // the slopes before it and behind it
    };
    KeyCurve(std::initializer_list<Key> keys = {}) : keys_(keys) {}

    float operator()(float time) const {
        if (keys_.empty()) return 0;
        if (time <= keys_.front().time) return keys_.front().value;
        for (std::size_t i = 1; i < keys_.size(); ++i) {
            const Key &from = keys_[i - 1], &to = keys_[i];
            if (time >= to.time) continue;
            const float width = to.time - from.time, t = (time - from.time) / width, t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * width * from.out +
                   (3 * t2 - 2 * t3) * to.value + (t3 - t2) * width * to.in;
        }
        return keys_.back().value;
    }

private:
    std::vector<Key> keys_;
};
