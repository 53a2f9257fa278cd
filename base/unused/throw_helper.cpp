/*
 * Turns the error codes of the containers into log lines. The enumerators serve as indexes into
 * two tables of words, and CheckRange() picks the report for a bad range. Control returns to the
 * caller, which has to abandon its operation itself.
 */
#include "base/unused/throw_helper.h"
#include "base/log.h"

namespace {
// In the order of ExceptionArgument, whose value is the index: a new enumerator needs its entry at
// the same place.
constexpr const char* argumentNames[] = {"index",      "count", "capacity", "match", "collection",
                                         "startIndex", "value", "obj",      "array", "node"};
// Likewise in the order of ExceptionResource; "out of range" stands twice, for an index and for a
// count.
constexpr const char* reasons[] = {
    "not enough elements",
    "must not be negative",
    "out of range",
    "out of range",
    "smaller than the number of elements",
    "can't insert there",
    "the list was changed during iteration",
    "the node belongs to another list",
    "the node is already in a list",
    "the list is empty",
};
const char* GetArgumentName(ExceptionArgument argument) { return argumentNames[int(argument)]; }
const char* GetResourceName(ExceptionResource resource) { return reasons[int(resource)]; }
}   // namespace

void ThrowHelper::ThrowArgumentOutOfRangeException() { EngineError("List index out of range"); }

void ThrowHelper::ThrowArgumentOutOfRangeException(ExceptionArgument argument, ExceptionResource resource) {
    EngineError("Invalid list argument {0}: {1}", GetArgumentName(argument), GetResourceName(resource));
}

void ThrowHelper::ThrowArgumentException(ExceptionResource resource) {
    EngineError("Invalid list operation: {0}", GetResourceName(resource));
}

void ThrowHelper::ThrowArgumentNullException(ExceptionArgument argument) {
    EngineError("Missing list argument {0}", GetArgumentName(argument));
}

void ThrowHelper::ThrowInvalidOperationException(ExceptionResource resource) {
    EngineError("Invalid list operation: {0}", GetResourceName(resource));
}

bool ThrowHelper::CheckRange(int index, int count, int size) {
    using enum ExceptionResource;
    // Negative values are ruled out first, so that size - index can't overflow, as index + count
    // could. For a size of 5, index 3 allows a count of 2 but not 3, and index 5 only 0.
    if (index < 0)
        ThrowArgumentOutOfRangeException(ExceptionArgument::index, ArgumentOutOfRange_NeedNonNegNum);
    else if (count < 0)
        ThrowArgumentOutOfRangeException(ExceptionArgument::count, ArgumentOutOfRange_NeedNonNegNum);
    else if (count > size - index)
        ThrowArgumentException(Argument_InvalidOffLen);
    else
        return true;
    return false;
}
