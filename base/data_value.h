#pragma once
#include "base/interface_notifier_kinds.h"
#include <map>
#include <memory>
#include <optional>

// One number of a battle actor, such as its hit points. It doesn't check any limits: these are separate
// numbers.
class RangedDecoratedData {
public:
    explicit RangedDecoratedData(int dataType) : data_(0, dataType) {}

    static std::unique_ptr<RangedDecoratedData> Create(int dataType) {
        return std::make_unique<RangedDecoratedData>(dataType);
    }

    int CurrentValue() const noexcept { return data_.Value(); }
    void ModifyCurrentValue(int newValue) { data_.SetValue(newValue); }
    void IncCurrentValue() { ModifyCurrentValue(int(unsigned(CurrentValue()) + 1)); }
    void ResetData() { ModifyCurrentValue(0); }

    void AddDataChangeListener(const ListenerRef<IDataEvent>& handler) { data_.AddListener(handler); }
    void RemoveDataChangeListener(const ListenerRef<IDataEvent>& handler) { data_.RemoveListener(handler); }
    void Clear() { data_.Clear(); }   // sets 0 and removes the listeners without notifying them

private:
    DataNotifier data_;
};

// The numbers of one battle actor by type. Functions return false, or no value, for a type that it doesn't
// hold.
class DecorateDataGroup {
public:
    using Data = std::unique_ptr<RangedDecoratedData>;

    // Keeps the existing data if there is already some of that type.
    void AddData(int type, Data data) { datas_.try_emplace(type, std::move(data)); }

    RangedDecoratedData* GetData(int type) const {
        const auto found = datas_.find(type);
        return found == datas_.end() ? nullptr : found->second.get();
    }

    const std::map<int, Data>& AllData() const noexcept { return datas_; }
    void Clear() { datas_.clear(); }

    std::optional<int> GetValue(int type) const {
        if (const auto* data = GetData(type)) return data->CurrentValue();
        return {};
    }

    bool ModifyCurrentValue(int type, int value) {
        return With(type, [=](auto& data) { data.ModifyCurrentValue(value); });
    }

    bool IncCurrentValue(int type) {
        return With(type, [](auto& data) { data.IncCurrentValue(); });
    }

    bool AddDataChangeListener(int type, const ListenerRef<IDataEvent>& handler) {
        return With(type, [&](auto& data) { data.AddDataChangeListener(handler); });
    }

    bool RemoveDataChangeListener(int type, const ListenerRef<IDataEvent>& handler) {
        return With(type, [&](auto& data) { data.RemoveDataChangeListener(handler); });
    }

    // Copies only the types that the other group also holds.
    void CopyValueTo(DecorateDataGroup& other) const {
        for (const auto& [type, data] : datas_) other.ModifyCurrentValue(type, data->CurrentValue());
    }

private:
    template <class Step> bool With(int type, Step step) {
        RangedDecoratedData* data = GetData(type);
        if (!data) return false;
        step(*data);
        return true;
    }

    std::map<int, Data> datas_;
};
