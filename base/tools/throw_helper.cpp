/*
 * Puts the misuse of a list into words and passes them to EngineError(). The argument and the
 * reason arrive as enumerators, which the two tables turn into text. CheckRange() builds on these
 * reports and also tells its caller whether to go on.
 */
#include "base/tools/throw_helper.h"
#include "base/log.h"

namespace {
// Indexed by the number of the enumerator, so the names must stand in the order of
// ExceptionArgument.
constexpr const char* argumentNames[] = {"index",      "count", "capacity", "match", "collection",
                                         "startIndex", "value", "obj",      "array", "node"};
// Likewise in the order of ExceptionResource.
constexpr const char* reasons[] = {
    "it doesn't have that many",
    "it is less than 0",
    "there is no such place",
    "there aren't that many",
    "it holds more",
    "nothing can go there",
    "it has changed meanwhile",
    "the node belongs to another one",
    "the node is in one already",
    "it is empty",
};
const char* GetArgumentName(ExceptionArgument argument) { return argumentNames[int(argument)]; }
const char* GetResourceName(ExceptionResource resource) { return reasons[int(resource)]; }
}   // namespace

void ThrowHelper::ThrowArgumentOutOfRangeException() {
    EngineError("A list is asked for what it doesn't have");
}
void ThrowHelper::ThrowArgumentOutOfRangeException(ExceptionArgument argument, ExceptionResource resource) {
    EngineError("A list can't take this {0}: {1}", GetArgumentName(argument), GetResourceName(resource));
}
void ThrowHelper::ThrowArgumentException(ExceptionResource resource) {
    EngineError("A list can't do that: {0}", GetResourceName(resource));
}
void ThrowHelper::ThrowArgumentNullException(ExceptionArgument argument) {
    EngineError("A list is given no {0}", GetArgumentName(argument));
}
void ThrowHelper::ThrowInvalidOperationException(ExceptionResource resource) {
    EngineError("A list can't do that: {0}", GetResourceName(resource));
}

// Whether `count` elements from `index` on fit into `size`; reports the first rule that is broken.
bool ThrowHelper::CheckRange(int index, int count, int size) {
    using enum ExceptionResource;
    // The order matters: once index is known not to be negative, size - index can't overflow, as
    // index + count could. With size 3, index 1 and the largest int as count, it compares that
    // count with 2 and refuses. An index beyond size makes the difference negative, which refuses
    // even a count of 0.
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
