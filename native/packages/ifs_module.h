#pragma once
#include "base/multicast.h"
#include "base/singleton.h"
#include <functional>
#include <string>

// What the package file system does in the background, told on the main thread.
class IFSModule : public TSingleton<IFSModule> {
public:
    // Takes what is to run on the main thread; callable from any thread. Set before the first use.
    using MainThread = std::function<void(std::function<void()>)>;
    static void SetMainThread(MainThread queue);
    static void RunOnMainThread(std::function<void()> task);

    ~IFSModule() override;
    void Init() override;
    void Dispose() override;   // whatever is still under way is told nobody

    // Told with the very name, and without bytes when there is no such file.
    void LoadBytesFromFileAsync(std::string name);
    Multicast<const std::string&, const std::string&> OnLoadFinishCallBack;   // name, bytes

    // A 7z archive into a directory, one at a time. Told are the fraction done, from 0 to 1, and true; then,
    // once, 1.1 and true at its end, or false.
    void DecompressFileAsync(std::string name, std::string outPath);
    Multicast<float, bool> OnExtractCallBack;

private:
    static void Post(std::function<void(IFSModule&)> tell);
};
