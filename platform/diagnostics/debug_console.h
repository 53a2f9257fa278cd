#pragma once
#include "core/mono_singleton.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_panel.h"

// The developers' console, above everything on the screen. The key left of the 1, or four fingers at once,
// open and close it; the arrow keys recall earlier lines, and Tab completes a word.
class DebugConsole : public MonoSingleton<DebugConsole> {
public:
    void EveryFrame() override;
    void Open(bool open);
    bool IsOpen() const { return bool(screen_); }

private:
    Weak<GameUI::UIPanel> screen_;
    Weak<GameUI::UIPanel> closed_;   // hidden for one frame, in which a chat below gets the keys back
    bool touched_ = false;           // four fingers are down
};

namespace GameUI {
class DebugConsolePanel : public UIPanelBusinessBase {
    static constexpr std::size_t maxLines = 12;

    void OnInit(UIPanel&) override;
    void OnShow() override { Edit(""); }
    void OnUpdate() override;
    void OnChange(const std::string& line);
    void OnFinish(const std::string& line);
    void Edit(const std::string& line);
    void Recall(int step);

    Ctl<UIText> outputText{this, "OutputText"}, hintText{this, "HintText"};
    Ctl<UIInputField> commandInput{this, "CommandInput"};
    static inline std::vector<std::string> typed_, shown_;   // since the program's start
    std::size_t historyIndex_ = 0;
};
}   // namespace GameUI

void RegisterDiagnostics();
