/*
 * Rebuilds a bar's group from a list of parts, which must not contain null.
 */
#include "battle/unused/scene_progressor.h"

void StaticProgressorProgress::SetProgressores(const std::vector<IProgressor*>& parts) {
    group_ = {};
    for (IProgressor* const part : parts) group_.AddProgressor(*part);
}
