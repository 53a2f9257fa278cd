#pragma once
#include "base/object.h"

namespace GameData {
// Base class of data that several panels show and listen to: chats, friends, a battle's record. Its values
// are notifiers, which a feature's business sets.
class BaseModel : public Object {
public:
    virtual void Clear() {}   // restores the initial values
    virtual void Dispose() { Clear(); }
};
}   // namespace GameData
