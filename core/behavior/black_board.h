#pragma once
#include "base/object.h"
#include "base/type_id.h"
#include "core/events/behavior.h"
#include <algorithm>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

struct BlackBoardInfo : Object {};

// Data shared by several trees: records of any kind, each kind in the order in which they were written. It
// keeps references to the records, and doesn't dispose them.
class BlackBoard : public Object {
public:
    template <class T> void Write(const Ref<T>& info) { infos_[typeId<T>].push_back(info); }

    // Returns the first record that fits, or null.
    template <class T, class Fits> Ref<T> Read(const Fits& fits) const {
        for (const Ref<BlackBoardInfo>& info : ReadInfoList<T>())
            if (T* const found = static_cast<T*>(info.get()); fits(*found)) return found;
        return nullptr;
    }

    template <class T> Ref<T> Read() const {
        return Read<T>([](const T&) { return true; });
    }

    template <class T> const std::vector<Ref<BlackBoardInfo>>& ReadInfoList() const {
        static const std::vector<Ref<BlackBoardInfo>> none;
        const auto list = infos_.find(typeId<T>);
        return list == infos_.end() ? none : list->second;
    }

    template <class T> bool Remove(const Ref<T>& info) {   // false if it isn't there
        auto& list = infos_[typeId<T>];
        const auto found = std::find(list.begin(), list.end(), info);
        if (found == list.end()) return false;
        list.erase(found);
        return true;
    }

    template <class T, class Fits> void Clear(const Fits& fits) {
        std::erase_if(infos_[typeId<T>], [&](const auto& info) { return fits(static_cast<T&>(*info)); });
    }

    template <class T> void Clear() { infos_.erase(typeId<T>); }
    void Clear() { infos_.clear(); }

private:
    std::map<TypeId, std::vector<Ref<BlackBoardInfo>>> infos_;
};

// Whole numbers by key; -1 if not set.
struct BehaviorDataDic : BlackBoardInfo {
    int GetData(BehaviorDataDicDef key) const {
        const auto data = dataDic.find(key);
        return data == dataDic.end() ? -1 : data->second;
    }

    void SetData(BehaviorDataDicDef key, int value) { dataDic[key] = value; }
    std::map<BehaviorDataDicDef, int> dataDic;
};

// Events with a text. Each listener reads, once and in order, all texts written since it was added.
class BehaviorEventMgr : public BlackBoardInfo {
public:
    void AddListener(BehaviorEventDef event, const std::string& listenerId);
    void RemoveListener(BehaviorEventDef event, const std::string& listenerId);
    void WriteData(BehaviorEventDef event, const std::string& data);
    // Returns nullopt if it has read them all.
    std::optional<std::string> ReadData(BehaviorEventDef event, const std::string& listenerId);

private:
    using Listeners = std::map<std::string, std::deque<std::string>>;
    std::map<BehaviorEventDef, Listeners> events_;
};
