/*
 * Opens and closes the console's panel and connects its input field with Console. A change of the
 * text leads to OnChange, which shows hints, and a finished line to OnFinish, which runs it.
 * Recalled, completed and finished lines go through Edit, which redraws the output, replaces the
 * input and refreshes the hints. The typed lines and the output are static, so they outlast the
 * panel that showed them.
 */
#include "platform/diagnostics/debug_console.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/ui/forms/ui_input_field_engine.h"
#include "engine/engine.h"
#include "engine/template.h"
#include "platform/diagnostics/console.h"
#include "platform/diagnostics/game_memory.h"
#include "platform/diagnostics/game_pad_gui.h"
#include "platform/diagnostics/log_file_manager.h"

using namespace GameUI;

void DebugConsole::EveryFrame() {
    // Recycles the panel that Open hid earlier. This comes before the keys are read, so a panel
    // closed below stays until the next call.
    if (closed_) UIComponent::RecycleUIComponent(std::exchange(closed_, {}).get());
    const Input& input = Engine::Get().Input();
    const auto fingers =
        std::ranges::count_if(input.Fingers(), [](const auto& finger) { return finger.down; });
    const bool touched = fingers >= 4;
    // touched_ holds the state of the last frame, so four fingers toggle the console when they
    // arrive and not again while they rest.
    if (input.Pressed("`") || (touched && !touched_)) Open(!IsOpen());
    touched_ = touched;
}

void DebugConsole::Open(bool open) {
    // Also ensures that screen_ is set when closing, as the panel is dereferenced below.
    if (open == IsOpen()) return;
    if (open) {
        screen_ = ShowPanel("DebugConsole", make<DebugConsolePanel>()).get();
    } else {
        closed_ = std::exchange(screen_, {});
        closed_->SetActive(false);
    }
}

void DebugConsolePanel::OnInit(UIPanel&) {
    commandInput->SetValueChangeListener(bind<&DebugConsolePanel::OnChange>(this));
    commandInput->SetFinishListener(bind<&DebugConsolePanel::OnFinish>(this));
    // One past the last line stands for a new, empty one, so the first step up recalls the latest
    // line.
    historyIndex_ = typed_.size();
}

void DebugConsolePanel::Edit(const std::string& line) {
    std::string text;
    for (const std::string& one : shown_) text += one + "\n";
    outputText->SetText(text);
    commandInput->SetText(line);
    OnChange(line);
    if (auto* const field = dynamic_cast<UIInputFieldEngine*>(commandInput->Impl())) {
        field->ActivateInputField();
        field->MoveTextEnd(false);
    }
}

void DebugConsolePanel::Recall(int step) {
    const std::size_t newIndex = historyIndex_ + step;
    if (newIndex > typed_.size()) return;   // also before the first line, as `newIndex` wraps around
    historyIndex_ = newIndex;
    // With two typed lines the index starts at 2; two steps up show the second and then the first,
    // and two steps down lead back to the empty line.
    Edit(newIndex < typed_.size() ? typed_[newIndex] : "");
}

void DebugConsolePanel::OnUpdate() {
    const Input& input = Engine::Get().Input();
    if (input.Pressed("up")) Recall(-1);
    if (input.Pressed("down")) Recall(1);
    if (!input.Pressed("tab")) return;
    if (const auto lines = Console::Instance().Complete(commandInput->Text()); !lines.empty()) {
        // Shrinks to the start that the completions share: MapHack and MapHeight leave MapH. A
        // single one is kept whole and gets a blank, ready for the next word.
        std::string common = lines[0];
        for (const std::string& line : lines)
            common.resize(std::ranges::mismatch(common, line).in1 - common.begin());
        Edit(lines.size() == 1 ? common + " " : common);
    }
}

void DebugConsolePanel::OnChange(const std::string& line) {
    const Console& console = Console::Instance();
    std::string text = console.Help(line);
    const std::vector<std::string> lines = console.Complete(line);
    // The completions repeat the line up to its last word, which is cut off here: for "MapHack o"
    // begin is 8, and the hint shows on and off.
    const std::size_t begin = line.find_last_of(' ') + 1;
    for (std::size_t i = 0; i < lines.size() && i < 12; ++i)
        text += (i == 0 && !text.empty() ? "\n" : i == 0 ? "" : "   ") + lines[i].substr(begin);
    hintText->SetText(text);
}

void DebugConsolePanel::OnFinish(const std::string& line) {
    if (!commandInput->Confirmed || TrimBlanks(line).empty()) return;
    typed_.push_back(line);
    historyIndex_ = typed_.size();
    shown_.push_back("> " + line);
    const std::string answer = Console::Instance().Run(line);
    shown_.push_back(answer.empty() ? "done" : answer);
    // Counts entries, not lines on the screen: a command adds two, so the last six commands
    // remain, and an answer with line breaks counts once.
    if (shown_.size() > maxLines) shown_.erase(shown_.begin(), shown_.end() - maxLines);
    Edit("");
}

void RegisterDiagnostics() {
    RegisterComponents<DebugConsole>();
    UniverseClasses::Add<GameMemoryDataMgr, GameMemoryBusiness, LogFileManager>();
    PanelClasses::Add<GameMemoryPanel, GamePadGUI>();
}
