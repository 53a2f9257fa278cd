/*
 * Does the arithmetic for tree tasks, in whole numbers or in floats; an operation outside the enum
 * gives 0.
 */
#include "core/behavior/calculate_helper.h"
#include <cmath>

int CalculateHelper::Calculate(int left, ECalcType type, int right) {
    const std::int64_t l = left, r = right;   // so that sums and products can't overflow
    switch (type) {
    // The result is cut to int again, so 2147483647 + 1 gives -2147483648.
    case ECalcType::Add: return int(l + r);
    case ECalcType::Sub: return int(l - r);
    case ECalcType::Multip: return int(l * r);
    case ECalcType::Div: return r ? int(l / r) : 0;
    case ECalcType::Com: return r ? int(l % r) : left;
    }
    return 0;
}

float CalculateHelper::CalculateFloat(float left, ECalcType type, float right) {
    switch (type) {
    case ECalcType::Add: return left + right;
    case ECalcType::Sub: return left - right;
    case ECalcType::Multip: return left * right;
    // Float rules apply here: 1 / 0 gives infinity, not 0.
    case ECalcType::Div: return left / right;
    case ECalcType::Com: return std::fmod(left, right);
    }
    return 0;
}
