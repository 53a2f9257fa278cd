#pragma once
#include "base/object.h"

namespace GameData {
// Base of what several panels show and watch: the chats, the friends, a battle's record. Its values are
// notifiers; a feature's business writes them.
class BaseModel : public Object {
public:
    virtual void Clear() {}   // back to what it was at first
    virtual void Dispose() { Clear(); }
};
}   // namespace GameData
