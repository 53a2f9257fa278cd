#pragma once
#include "base/singleton.h"
#include "battle/records/record_files.h"
#include <deque>
#include <map>
#include <mutex>
#include <optional>

// Storage shared between threads for recording: finished packages, and reusable buffers.

// Not used yet. Queue of packages for the writer, oldest first.
class FramePackageDataMgr : public TDataSingleton<FramePackageDataMgr> {
public:
    void Push(RecordFramePackageData package);
    std::optional<RecordFramePackageData> Pop();   // empty if there are none left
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
    RepByte(int id, int length) : ID(id), context(length, '\0') {}
    const int ID;
    RepByteArea area = RepByteArea::NONE;
    std::string context;   // the bytes
};

// Not used yet. A pool of buffers, by length. Users must return them, one by one or all buffers of an area at
// once.
class ByteMemoryManager : public TDataSingleton<ByteMemoryManager> {
public:
    Ref<RepByte> Get(int length, RepByteArea area);
    void Recycle(const Ref<RepByte>& buffer);
    void RecycleByArea(RepByteArea area);
    bool RecycleByRepByteID(RepByteArea area, int id);   // returns false if the area doesn't contain it
    int TotalByte() const;                               // size of all buffers created so far

protected:
    void OnUnload() override;

private:
    void PutBack(const Ref<RepByte>& buffer);
    mutable std::mutex mutex_;
    std::map<int, std::vector<Ref<RepByte>>> idleBuffers_;
    std::map<RepByteArea, std::vector<Ref<RepByte>>> areas_;
    int lastID_ = 0, total_ = 0;
};

// Not used yet. A queue of byte strings between two threads; the reader takes all of them at once.
class UnmanagedDataManager : public TDataSingleton<UnmanagedDataManager> {
public:
    bool Save(std::string bytes);   // returns false if empty
    void Get(std::deque<std::string>& out);
    int curMemory() const;   // number of waiting bytes
    int maxMemory() const;   // highest number of waiting bytes so far

protected:
    void OnUnload() override;

private:
    mutable std::mutex mutex_;
    std::deque<std::string> waiting_;
    int bytes_ = 0, maxBytes_ = 0;
};
