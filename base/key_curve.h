#pragma once
#include "base/vector.h"
#include <cmath>
#include <vector>

// A smooth curve through keys with given slopes. Before the first key and after the last one it keeps their
// value.
struct KeyCurve {
    using Key = Vector4;   // time, value, and the slopes before and after the key
    std::vector<Key> keys;
    KeyCurve(std::initializer_list<Key> keys = {}) : keys(keys) {}

    float operator()(float time) const {
        if (keys.empty()) return 0;
        if (time <= keys.front().x) return keys.front().y;
        for (std::size_t i = 1; i < keys.size(); ++i) {
            const Key &from = keys[i - 1], &to = keys[i];
            if (time >= to.x) continue;
            const float width = to.x - from.x, t = (time - from.x) / width, t2 = t * t, t3 = t2 * t;
            return (2 * t3 - 3 * t2 + 1) * from.y + (t3 - 2 * t2 + t) * width * from.w +
                   (3 * t2 - 2 * t3) * to.y + (t3 - t2) * width * to.z;
        }
        return keys.back().y;
    }
};
