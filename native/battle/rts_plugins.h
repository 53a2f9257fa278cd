#pragma once

// What the battle's map does on the rendering thread, which is the main thread on desktops.
class RTSPlugins {
public:
    static void SetRenderEvent(void (*onRenderEvent)(unsigned event)) { onRenderEvent_ = onRenderEvent; }

    static void IssueRenderEvent(unsigned event) {
        if (onRenderEvent_) onRenderEvent_(event);
    }

    // How many textures a vertex shader can read: the minimum that the graphics library guarantees.
    static int GetMaxVT() { return 16; }

private:
    static inline void (*onRenderEvent_)(unsigned event) = nullptr;
};
