#pragma once
#include "base/clear.h"
#include "core/assets/data_table.h"
#include "core/assets/table_mgr.h"

// Not used yet: tables are JSON files (table_mgr.h).
// The rows of a binary data file by their key, see data_table.h. The managers are generated.
template <class Mgr, auto Key> class DataFileMgr : public TDataSingleton<Mgr>, public IReLoad {
public:
    using Row = typename MemberOfTable<Key>::Table;
    using Id = typename MemberOfTable<Key>::Type;

    const Row* GetData(const Id& key) const {   // null if there is none, which is logged
        if (const auto row = rows_.find(key); row != rows_.end()) return &row->second;
        GameLogging::Error("Row {0} is missing from its table", key);
        return nullptr;
    }

    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override {
        const MaybeText file = ResourcesMgr::Instance().GetBytesFromExternal(Mgr::path);
        if (!file) return GameLogging::Error("The data file is missing: {0}", Mgr::path);
        for (Row& row : DataTypeConvertManager::ReadData<Row>(*file))
            rows_.insert_or_assign(row.*Key, std::move(row));
    }

    void OnUnload() override { rows_.clear(); }

private:
    std::map<Id, Row> rows_;
};
