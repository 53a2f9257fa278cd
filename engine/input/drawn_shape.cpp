/*
 * Compares two drawn lines by turning each into a cloud of evenly spaced points, with place and
 * size removed, and pairing the points of one with those of the other. The order of points along a
 * line doesn't restrict the pairing, so the direction of drawing hardly matters.
 */
#include "engine/input/drawn_shape.h"

namespace {
constexpr int count = 32;
using Cloud = std::array<Vector2, count>;

// Points at equal distances along the line, scaled to size 1 and centered.
Cloud ToNormalizedCloud(const std::vector<Vector2>& line) {
    // Needs at least one point, which Similarity ensures.
    float length = 0;
    for (std::size_t i = 1; i < line.size(); ++i) length += (line[i] - line[i - 1]).Length();
    Cloud cloud;
    // Points that the loop doesn't reach, through rounding or because the line has no length, lie
    // at its end.
    cloud.fill(line.back());
    std::size_t next = 0;
    float passed = 0;   // length of the line up to point i
    for (std::size_t i = 1; i < line.size(); ++i) {
        const float part = (line[i] - line[i - 1]).Length();
        // Point `next` belongs at next/31 of the length. Segments without length are skipped, as
        // Lerp's part would divide by zero.
        for (; next < count && length * float(next) / (count - 1) <= passed + part && part > 0; ++next)
            cloud[next] = Lerp(line[i - 1], line[i], (length * float(next) / (count - 1) - passed) / part);
        passed += part;
    }
    Vector2 low = cloud[0], high = cloud[0], sum;
    for (const Vector2& p : cloud) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        sum += p;
    }
    // The longer side sets the scale for both axes, so proportions remain: 200 by 100 becomes 1 by
    // 0.5. The minimum keeps a single dot from dividing by zero.
    const float size = std::max({high.x - low.x, high.y - low.y, 1e-6f});
    for (Vector2& p : cloud) p = (p - sum / count) / size;
    return cloud;
}

// Pairs each point with the nearest one left, starting at `first`; earlier pairs are more reliable.
float Distance(const Cloud& a, const Cloud& b, int first) {
    std::array<bool, count> taken{};
    float sum = 0;
    for (int i = 0; i < count; ++i) {
        const Vector2& p = a[(first + i) % count];
        std::size_t nearest = count;
        float best = 0;
        for (std::size_t j = 0; j < count; ++j)
            if (const float d = (b[j] - p).Length(); !taken[j] && (nearest == count || d < best)) {
                nearest = j;
                best = d;
            }
        taken[nearest] = true;
        // Weights fall from 1 to 1/32 and add up to 16.5, so dividing by 16 gives roughly the
        // weighted mean distance.
        sum += best * float(count - i) / count;
    }
    return sum / (count / 2.f);
}
}   // namespace

float Similarity(const std::vector<Vector2>& a, const std::vector<Vector2>& b) {
    if (a.empty() || b.empty()) return 0;
    const Cloud one = ToNormalizedCloud(a), other = ToNormalizedCloud(b);
    float distance = 1;
    // The pairing depends on where it starts and on which cloud chooses, so seven starts are tried
    // both ways and the best counts. Beginning with a distance of 1 keeps the result from falling
    // below 0.
    for (int first = 0; first < count; first += 5)
        distance = std::min({distance, Distance(one, other, first), Distance(other, one, first)});
    return 1 - distance;
}
