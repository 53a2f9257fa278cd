#pragma once
#include "core/behavior/base_node.h"
#include "core/behavior/calc.h"

// Functions for tasks that compare or calculate, with whole numbers or floats.
struct CalculateHelper {
    template <class T> static bool CompareData(T left, ECompareType compare, std::type_identity_t<T> right) {
        switch (compare) {
        case ECompareType::Equals: return left == right;
        case ECompareType::NotEquals: return left != right;
        case ECompareType::Greater: return left > right;
        case ECompareType::NotGreater: return left <= right;
        case ECompareType::Less: return left < right;
        case ECompareType::NotLess: return left >= right;
        }
        return false;
    }

    template <class T>
    static TaskStatus CompareDataExNodeResult(T left, ECompareType compare, std::type_identity_t<T> right) {
        return StatusOf(CompareData(left, compare, right));
    }

    // Dividing by 0 gives 0, with `left` as the remainder.
    static int Calculate(int left, ECalcType type, int right);
    static float CalculateFloat(float left, ECalcType type, float right);
};
