/*
 * Keeps recording data in three independent stores: a queue of packages, a pool of reusable
 * buffers and a queue of byte strings with a running size. The public methods lock their own
 * object's mutex, so producer and consumer threads may call them freely. The private PutBack
 * doesn't lock and relies on its callers for that.
 */
#include "battle/unused/byte_memory.h"

void FramePackageDataMgr::Push(RecordFramePackageData package) {
    const std::lock_guard lock(mutex_);
    packages_.push_back(std::move(package));
}

std::optional<RecordFramePackageData> FramePackageDataMgr::Pop() {
    const std::lock_guard lock(mutex_);
    if (packages_.empty()) return std::nullopt;
    // Taking and removing the front happen under one lock, so two readers can't get the same
    // package. A count read earlier may be outdated by now; the empty result is the reliable sign
    // that nothing is left.
    std::optional package = std::move(packages_.front());
    packages_.pop_front();
    return package;
}

int FramePackageDataMgr::Count() const {
    const std::lock_guard lock(mutex_);
    return int(packages_.size());
}

void FramePackageDataMgr::OnUnload() {
    const std::lock_guard lock(mutex_);
    packages_.clear();
}

Ref<RepByte> ByteMemoryManager::Get(int length, RepByteArea area) {
    const std::lock_guard lock(mutex_);
    std::vector<Ref<RepByte>>& idle = idleBuffers_[length];
    Ref<RepByte> buffer;
    if (idle.empty()) {
        buffer = make<RepByte>(++lastID_, length);
        // Grows only when a buffer is created: two buffers of 8 give 16, and handing one out again
        // leaves it at 16.
        total_ += length;
    } else {
        buffer = idle.back();
        idle.pop_back();
    }
    buffer->area = area;
    // Buffers taken with NONE are in no area's list, so only Recycle can return them.
    if (area != RepByteArea::NONE) areas_[area].push_back(buffer);
    return buffer;
}

// The caller must hold mutex_, which can't be locked twice by one thread, and must take the buffer
// out of its area's list. The idle list is chosen by the current size of the context.
void ByteMemoryManager::PutBack(const Ref<RepByte>& buffer) {
    buffer->area = RepByteArea::NONE;
    std::ranges::fill(buffer->context, '\0');
    idleBuffers_[int(buffer->context.size())].push_back(buffer);
}

void ByteMemoryManager::Recycle(const Ref<RepByte>& buffer) {
    const std::lock_guard lock(mutex_);
    // Must come before PutBack, which resets the area that selects the list.
    if (buffer->area != RepByteArea::NONE) std::erase(areas_[buffer->area], buffer);
    PutBack(buffer);
}

void ByteMemoryManager::RecycleByArea(RepByteArea area) {
    const std::lock_guard lock(mutex_);
    // The exchange empties the area's list first and keeps the buffers alive during the loop.
    for (const Ref<RepByte>& buffer : std::exchange(areas_[area], {})) PutBack(buffer);
}

bool ByteMemoryManager::RecycleByRepByteID(RepByteArea area, int id) {
    const std::lock_guard lock(mutex_);
    std::vector<Ref<RepByte>>& buffers = areas_[area];
    const auto found = std::ranges::find(buffers, id, [](const auto& buffer) { return buffer->ID; });
    if (found == buffers.end()) return false;
    // PutBack copies the reference into the idle list, so it must run before erase removes the
    // element it reads.
    PutBack(*found);
    buffers.erase(found);
    return true;
}

int ByteMemoryManager::TotalByte() const {
    const std::lock_guard lock(mutex_);
    return total_;
}

void ByteMemoryManager::OnUnload() {
    const std::lock_guard lock(mutex_);
    idleBuffers_.clear();
    areas_.clear();
    lastID_ = total_ = 0;
}

bool UnmanagedDataManager::Save(std::string bytes) {
    if (bytes.empty()) return false;
    const std::lock_guard lock(mutex_);
    // The size is read before the string is moved away.
    bytes_ += int(bytes.size());
    maxBytes_ = std::max(maxBytes_, bytes_);
    waiting_.push_back(std::move(bytes));
    return true;
}

void UnmanagedDataManager::Get(std::deque<std::string>& out) {
    const std::lock_guard lock(mutex_);
    // Appends to what `out` already holds. The peak in maxBytes_ is kept.
    for (std::string& bytes : std::exchange(waiting_, {})) out.push_back(std::move(bytes));
    bytes_ = 0;
}

int UnmanagedDataManager::curMemory() const {
    const std::lock_guard lock(mutex_);
    return bytes_;
}

int UnmanagedDataManager::maxMemory() const {
    const std::lock_guard lock(mutex_);
    return maxBytes_;
}

void UnmanagedDataManager::OnUnload() {
    const std::lock_guard lock(mutex_);
    waiting_.clear();
    bytes_ = maxBytes_ = 0;
}
