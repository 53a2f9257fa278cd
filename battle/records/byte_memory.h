#pragma once
#include "base/singleton.h"
#include "battle/records/record_files.h"
#include <deque>
#include <map>
#include <mutex>
#include <optional>

// Stores between threads for whoever records: finished packages, and buffers that are used again.

// Packages on their way to a writer, the oldest first.
class FramePackageDataMgr : public TDataSingleton<FramePackageDataMgr> {
public:
    void Push(RecordFramePackageData package);
    std::optional<RecordFramePackageData> Pop();   // none: there is no more
    int Count() const;
    bool HasData() const { return Count() > 0; }

protected:
    void OnUnload() override;

private:
    mutable std::mutex mutex_;
    std::deque<RecordFramePackageData> packages_;
};

enum class RepByteArea : int { NONE, Common, CombatMsg, BaseStructRecv };
struct RepByte final : Object {
    RepByte(int id, int length) : ID(id), context(std::size_t(length), '\0') {}
    const int ID;
    RepByteArea area = RepByteArea::NONE;
    std::string context;   // its bytes
};

// Buffers by their length. Whoever gets one gives it back, alone or with all of its area.
class ByteMemoryManager : public TDataSingleton<ByteMemoryManager> {
public:
    Ref<RepByte> Get(int length, RepByteArea area);
    void Recycle(const Ref<RepByte>& buffer);
    void RecycleByArea(RepByteArea area);
    bool RecycleByRepByteID(RepByteArea area, int id);   // false: that area hasn't got it
    int TotalByte() const;                               // of all that were made

protected:
    void OnUnload() override;

private:
    void PutBack(const Ref<RepByte>& buffer);
    mutable std::mutex mutex_;
    std::map<int, std::vector<Ref<RepByte>>> idle_;
    std::map<RepByteArea, std::vector<Ref<RepByte>>> areas_;
    int lastID_ = 0, total_ = 0;
};

// Bytes that one thread saves and another one takes, all at once.
class UnmanagedDataManager : public TDataSingleton<UnmanagedDataManager> {
public:
    bool Save(std::string bytes);   // false: there are none
    void Get(std::deque<std::string>& taken);
    int curMemory() const;   // bytes that wait
    int maxMemory() const;   // the most that ever did

protected:
    void OnUnload() override;

private:
    mutable std::mutex mutex_;
    std::deque<std::string> waiting_;
    int bytes_ = 0, most_ = 0;
};
