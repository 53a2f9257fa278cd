#pragma once
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"

// The configuration tables of all features. Each manager defines where its table is. It is loaded by the
// universe whose list names it.
//
// Get says nothing about a missing row; Need logs it, so that its callers needn't.
//
// A table with all rows in one file:
//
//     struct RuneItems { std::vector<RuneItem> staticData; HAS_FIELDS; };
//     struct RuneItemDataMgr : TableMgr<RuneItemDataMgr, &RuneItems::staticData, &RuneItem::id> {
//         static constexpr const char* path = "Assets/EditorResources/configs/Item/Rune/runeitems.asset";
//     };
//     const RuneItem* rune = RuneItemDataMgr::Instance().Get(id);
template <auto Member> struct MemberOfTable;

template <class T, class M, M T::* Member> struct MemberOfTable<Member> {
    using Table = T;
    using Type = M;
};

template <class Mgr, auto Rows, auto Key> class TableMgr : public TDataSingleton<Mgr> {
public:
    using List = typename MemberOfTable<Rows>::Type;
    using Row = typename List::value_type;
    using Id = typename MemberOfTable<Key>::Type;

    // If two rows have the same id: use the last one instead of the first.
    static constexpr bool lastRowWins = false;

    const Row* Get(const Id& id) const {   // null if there is none
        const auto row = index_.find(id);
        return row == index_.end() ? nullptr : &rows_[row->second];
    }

    const Row* Need(const Id& id) const {   // id 0 stands for none, and isn't logged
        const Row* const row = Get(id);
        if (!row && id != Id()) GameLogging::Error("Row {0} is missing from {1}", id, Mgr::path);
        return row;
    }

    const List& All() const { return rows_; }   // in the order of the file

protected:
    void OnLoad() override {
        auto table = ResourcesMgr::Instance().GetRes<typename MemberOfTable<Rows>::Table>(Mgr::path);
        if (!table) return GameLogging::Error("The table is missing: {0}", Mgr::path);
        rows_ = std::move((*table).*Rows);
        for (std::size_t i = 0; i < rows_.size(); ++i)
            if (const auto row = index_.emplace(rows_[i].*Key, i); !row.second && Mgr::lastRowWins)
                row.first->second = i;
    }

    void OnUnload() override {
        index_.clear();
        rows_.clear();
    }

private:
    List rows_;
    std::unordered_map<Id, std::size_t> index_;
};

// A table with one file per row, which is read on first use; {0} in the path is the id.
//
//     struct RuneSkillDataMgr : RowFilesMgr<RuneSkillDataMgr, &RuneSkillDataObject::staticData> {
//         static constexpr const char* path = "Assets/EditorResources/configs/Item/RuneSkill/item_{0}.asset";
//     };
template <class Mgr, auto Member> class RowFilesMgr : public TDataSingleton<Mgr> {
public:
    using Row = typename MemberOfTable<Member>::Type;

    const Row* Get(int id) {   // null if there is none
        if (const auto found = rows_.find(id); found != rows_.end()) return &found->second;
        auto file =
            ResourcesMgr::Instance().GetRes<typename MemberOfTable<Member>::Table>(Format(Mgr::path, id));
        return file ? &rows_.emplace(id, std::move((*file).*Member)).first->second : nullptr;
    }

    const Row* Need(int id) {   // as above
        const Row* const row = Get(id);
        if (!row && id != 0) GameLogging::Error("The row is missing: {0}", Format(Mgr::path, id));
        return row;
    }

protected:
    void OnUnload() override { rows_.clear(); }
    void Keep(int id, Row row) { rows_.insert_or_assign(id, std::move(row)); }

private:
    std::unordered_map<int, Row> rows_;
};
