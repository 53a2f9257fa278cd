/*
 * Turns error codes into names and reports them through EngineError; the functions contain no
 * throw of their own. CheckRange uses them to validate part of a collection and also returns the
 * outcome, so its callers can stop on false.
 */
#include "base/throw_helper.h"
#include "base/log.h"

namespace {
// Indexed by the value of ExceptionArgument, so the order must match that enum.
constexpr const char* argumentNames[] = {"index",      "count", "capacity", "match", "collection",
                                         "startIndex", "value", "obj",      "array", "node"};
// Likewise follows the order of ExceptionResource; an entry added to one needs its counterpart in
// the other.
constexpr const char* resourceNames[] = {
    "Argument_InvalidOffLen",
    "ArgumentOutOfRange_NeedNonNegNum",
    "ArgumentOutOfRange_Index",
    "ArgumentOutOfRange_Count",
    "ArgumentOutOfRange_SmallCapacity",
    "ArgumentOutOfRange_ListInsert",
    "InvalidOperation_EnumOpCantHappen",
    "ExternalLinkedListNode",
    "LinkedListNodeIsAttached",
    "LinkedListEmpty",
};
const char* GetArgumentName(ExceptionArgument argument) { return argumentNames[int(argument)]; }
const char* GetResourceName(ExceptionResource resource) { return resourceNames[int(resource)]; }
}   // namespace

void ThrowHelper::ThrowArgumentOutOfRangeException() { EngineError("~~~~ThrowArgumentOutOfRangeException"); }
void ThrowHelper::ThrowArgumentOutOfRangeException(ExceptionArgument argument, ExceptionResource resource) {
    EngineError("~~~~ThrowArgumentOutOfRangeException:{0},{1}", GetArgumentName(argument),
                GetResourceName(resource));
}
void ThrowHelper::ThrowArgumentException(ExceptionResource resource) {
    EngineError("~~~~ThrowArgumentException:{0}", GetResourceName(resource));
}
void ThrowHelper::ThrowArgumentNullException(ExceptionArgument argument) {
    EngineError("~~~~ThrowArgumentNullException:{0}", GetArgumentName(argument));
}
void ThrowHelper::ThrowInvalidOperationException(ExceptionResource resource) {
    EngineError("~~~~ThrowInvalidOperationException:{0}", GetResourceName(resource));
}

// True if `count` elements from `index` on lie within `size`. An empty range at the very end is
// valid: index 10, count 0, size 10.
bool ThrowHelper::CheckRange(int index, int count, int size) {
    using enum ExceptionResource;
    // Both values are known not to be negative before the last test, which subtracts because index
    // + count could overflow. With size 10, index 11 fails even for count 0, as 0 > -1.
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
