#pragma once
#include "base/multicast.h"
#include "base/singleton.h"
#include <functional>
#include <string>

// Background operations of the package file system, with results on the main thread.
class IFSModule : public TSingleton<IFSModule> {
public:
    // Queues a task for the main thread; callable from any thread. Set it before the first use.
    using MainThread = std::function<void(std::function<void()>)>;
    static void SetMainThread(MainThread queue);
    static void RunOnMainThread(std::function<void()> task);

    ~IFSModule() override;
    void Init() override;
    void Dispose() override;   // pending results are not reported anymore

    // Reports the name as it was given, and the bytes; these are empty if there is no such file.
    void LoadBytesFromFileAsync(std::string name);
    Multicast<const std::string&, const std::string&> OnLoadFinishCallBack;   // name, bytes

    // Unpacks a 7z archive into a directory. Wait for its end before calling it again. Reports the finished
    // fraction, from 0 to 1, and true; finally, once, 1.1 and true on success, or false.
    void DecompressFileAsync(std::string name, std::string outPath);
    Multicast<float, bool> OnExtractCallBack;

private:
    static void Post(std::function<void(IFSModule&)> tell);
};
