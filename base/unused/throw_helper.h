#pragma once

// Not used yet: only the lists of this folder report their errors here.
enum class ExceptionArgument {
    index,
    count,
    capacity,
    match,
    collection,
    startIndex,
    value,
    obj,
    array,
    node,
};

enum class ExceptionResource {
    Argument_InvalidOffLen,
    ArgumentOutOfRange_NeedNonNegNum,
    ArgumentOutOfRange_Index,
    ArgumentOutOfRange_Count,
    ArgumentOutOfRange_SmallCapacity,
    ArgumentOutOfRange_ListInsert,
    InvalidOperation_EnumOpCantHappen,
    ExternalLinkedListNode,
    LinkedListNodeIsAttached,
    LinkedListEmpty,
};

// How the containers refuse an invalid call: nothing is thrown, despite the names. Each function writes one
// line to the engine's log, and the container returns its fallback value.
class ThrowHelper {
public:
    static void ThrowArgumentOutOfRangeException();
    static void ThrowArgumentOutOfRangeException(ExceptionArgument argument, ExceptionResource resource);
    static void ThrowArgumentException(ExceptionResource resource);
    static void ThrowArgumentNullException(ExceptionArgument argument);
    static void ThrowInvalidOperationException(ExceptionResource resource);

    // Whether [index, index + count) lies within a container of `size`; logs it if not.
    static bool CheckRange(int index, int count, int size);
};
