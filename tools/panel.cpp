// Shows what a panel looks like, and writes a first layout if it has none.
#include "app/modules.h"
#include "core/panels/panel_draft.h"
#include "core/panels/panel_stage.h"
#include "tools/contact_sheet.h"
#include "tools/panel_check.h"
#include "tools/panel_samples.h"
#include <cstdio>

using namespace GameUI;

namespace {
constexpr const char* usage =
    R"(panel draw NAME FILE.png [WIDTHxHEIGHT [LANGUAGE]]     draws a panel with sample data
panel draw all FOLDER [WIDTHxHEIGHT [LANGUAGE]]       draws all panels, and sheet.png with an overview
panel check NAME ...|all   lists controls that are too small, cut off or covered, in three sizes and two languages
panel draft NAME ...       writes a first assets/layouts/NAME.layout, unless it exists
panel list                 lists all panels
)";

// Null if it isn't open.
SceneObject* FindPanel(PanelStage& stage, const std::string& name) {
    UIUniverse* const panel = stage.panels.FindUI(name);
    return panel && panel->View() ? &panel->View()->Owner() : nullptr;
}

// Gives the panel two frames to open before the samples go in. A panel that has closed itself by
// then is left alone, so callers have to look for it again.
void ShowPanel(PanelStage& stage, const std::string& name) {
    stage.panels.Show(name);
    stage.Frames(2);
    if (SceneObject* const panel = FindPanel(stage, name)) FillWithSamples(*panel);
}

// False if the panel closed itself or the picture couldn't be drawn.
bool DrawPanel(PanelStage& stage, const std::string& name, const std::string& file) {
    ShowPanel(stage, name);
    if (!FindPanel(stage, name)) {
        std::fprintf(stderr, "Screen %s doesn't stay open\n", name.c_str());
        return false;
    }
    return stage.Draw(file);
}

// The modules are registered by opening a stage, so one is kept open while the names are read. It
// is closed on return, before callers open their own.
std::vector<std::string> BuiltPanels() {
    const PanelStage stage({1280, 720}, "en", RegisterModules);
    return PanelClasses::Built();
}

int Draw(std::span<const std::string> options) {
    Vector2 size{1280, 720};
    // What can't be read keeps its default: 1560x960 sets both, 1560 alone leaves the height at
    // 720.
    if (options.size() > 2) std::sscanf(options[2].c_str(), "%fx%f", &size.x, &size.y);
    const std::string language = options.size() > 3 ? options[3] : "en";
    if (options[0] != "all") {
        PanelStage stage(size, language, RegisterModules);
        return DrawPanel(stage, options[0], options[1]) ? 0 : 1;
    }
    // Each one has its own client, since some lead on to others.
    const std::vector<std::string> names = BuiltPanels();
    // A panel that fails is reported and the others still follow; the exit code depends on the
    // sheet alone. Each stage ends with its turn of the loop, as DrawContactSheet needs.
    for (const std::string& name : names) {
        PanelStage stage(size, language, RegisterModules);
        DrawPanel(stage, name, options[1] + "/" + name + ".png");
    }
    return DrawContactSheet(options[1], names) ? 0 : 1;
}

// Opens each panel six times, in three sizes and two languages. Faults are printed and don't
// change the exit code.
int Check(std::span<const std::string> names) {
    // Stays empty unless all panels are asked for, and then the loop takes the given names.
    const std::vector<std::string> all = names[0] == "all" ? BuiltPanels() : std::vector<std::string>{};
    for (const std::string& name : all.empty() ? names : std::span(all)) {
        // The key is the control and the kind of fault, without size or language, so a text that
        // is cut in all six cases is printed once, for the first of them.
        std::set<std::string> reported;   // rows of a list have the same faults
        for (const Vector2 size : {Vector2{1560, 720}, Vector2{1280, 720}, Vector2{1280, 960}})
            for (const char* const language : {"en", "zh"}) {
                PanelStage stage(size, language, RegisterModules);
                if (name.starts_with("Lobby"))   // there is always something behind these
                    stage.Show("UIPanel Behind\n UIImage All anchor=fill\n  + UIHotArea");
                ShowPanel(stage, name);
                // Lets the panel settle with its samples before it is measured. It may close
                // meanwhile, so it is looked up afterwards, and a closed one has no faults.
                stage.Frames(60);
                SceneObject* const panel = FindPanel(stage, name);
                for (const ScreenFault& fault : panel ? ScreenFaults(*panel) : std::vector<ScreenFault>{})
                    if (reported.insert(fault.control + fault.what).second)
                        std::printf("%s %gx%g %s: %s %s (%s)\n", name.c_str(), size.x, size.y, language,
                                    fault.control.c_str(), fault.what, fault.measure.c_str());
            }
    }
    return 0;
}

// Writes a layout for a panel that has a class but no file. An existing layout is left as it is,
// since it may have been edited by hand.
int Draft(std::span<const std::string> names) {
    // Registers the modules, and stays open while the drafts are made.
    const PanelStage stage({1280, 720}, "en", RegisterModules);
    for (const std::string& name : names) {
        const std::string file = AssetFolder() + "/layouts/" + name + ".layout", layout = DraftLayout(name);
        if (layout.empty())
            std::printf("%s has no class yet\n", name.c_str());
        else if (ReadFile(file))
            std::printf("%s already exists\n", file.c_str());
        else if (WriteFile(file, layout))
            std::printf("%s\n", file.c_str());
    }
    return 0;
}

int List() {
    for (const std::string& name : BuiltPanels()) std::printf("%s\n", name.c_str());
    return 0;
}
}   // namespace

int main(int count, char** arguments) {
    const std::vector<std::string> options(arguments + 1, arguments + count);
    // Everything after the command. The minimum keeps the start within the list when there are no
    // arguments.
    const auto rest = std::span(options).subspan(std::min<std::size_t>(options.size(), 1));
    const std::string command = options.empty() ? "" : options[0];
    // A command with too few arguments falls through to the usage and exit code 2.
    if (command == "draw" && rest.size() >= 2) return Draw(rest);
    if (command == "check" && !rest.empty()) return Check(rest);
    if (command == "draft" && !rest.empty()) return Draft(rest);
    if (command == "list") return List();
    std::fputs(usage, stderr);
    return 2;
}
