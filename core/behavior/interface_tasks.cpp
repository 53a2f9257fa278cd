/*
 * Implements the tasks that act on the interface at once. One group shows, hides or destroys whole
 * screens, shows hints or raises interface events; the other finds a single control through
 * ControlNode::Find and changes it. Find returns null and logs the reason if a named control is
 * missing, so those tasks then do nothing. RegisterInterfaceTasks makes them all known to the
 * trees.
 */
#include "base/fatal_define.h"
#include "core/behavior/behavior_module.h"
#include "core/behavior/behavior_player.h"
#include "core/behavior/control_node.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/windows/window.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "core/ui/touch/ui_interactable_component.h"

using namespace GameUI;

// Tasks that open screens, and operate their controls as a player would.
namespace {
// Parses "heroId,int,101,auto,bool,true,tab,str,skin": names, types and values. Incomplete entries are
// ignored; so are values that don't fit their type, which are logged.
Intent ParseIntent(const std::string& text) {
    std::vector<std::string> parts;
    // Running up to and including text.size() keeps an empty last part: "tab,str," gives "tab",
    // "str" and "", which is a complete entry with an empty value. An empty text gives no parts at
    // all.
    for (std::size_t start = 0; start <= text.size() && !text.empty();) {
        const std::size_t end = std::min(text.find(',', start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    Intent intent;
    // Steps through whole entries only: of 7 parts, 0 to 2 and 3 to 5 are used and the last is
    // ignored.
    for (std::size_t i = 0; i + 2 < parts.size(); i += 3) {
        const std::string &name = parts[i], &type = parts[i + 1], &value = parts[i + 2];
        // The argument's type selects both how the value is parsed and how it is stored; its value
        // is just a placeholder that ParseField overwrites.
        const auto add = [&]<class T>(T read) {
            if (ParseField(shapeOf<T>, value, &read)) return intent.Add({name, read});
            GameLogging::Error("SetPanel: {0} isn't a valid {1} for '{2}'", value, type, name);
        };
        // Types other than int and bool, unknown ones included, are added as text. As commas
        // separate the parts, a value can't contain one.
        if (type == "int")
            add(0);
        else if (type == "bool")
            add(false);
        else
            intent.Add({name, value});
    }
    return intent;
}

struct SetPanel : BaseNode {
    bool play = true;
    std::string file, IntentStr;
    HAS_FIELDS;

    void Do() override {
        // IntentStr is used only here; hiding ignores it.
        if (play)
            Context->core->UI().Show(file, ParseIntent(IntentStr));
        else
            Context->core->UI().Hide(file);
    }
};

struct DestoryPanel : BaseNode {
    std::string file;
    HAS_FIELDS;
    void Do() override { Context->core->UI().Destroy(file); }
};

struct ShowUIHint : BaseNode {
    std::string message;
    HAS_FIELDS;
    void Do() override { Window::Hint(message); }
};

struct HintMsgAction : BaseNode {   // shows a message, and fails
    std::string textKey;
    HAS_FIELDS;

    // Overrides Update instead of Do, because Do returns nothing and this task has to report
    // Failure.
    TaskStatus Update() override {
        Window::Hint(textKey);
        return TaskStatus::Failure;
    }
};

struct RaiseCommonUIEvent : BaseNode {
    MaybeText Param;
    int eventOfUI = 0;
    HAS_FIELDS;

    void Do() override {
        // If Param isn't set, the event is raised with an empty argument.
        UIEventManager::Instance().RaiseUIEvent(eventOfUI, Param ? EventArg(*Param) : EventArg());
    }
};

struct SetUIElement : ControlNode {
    bool show = false;
    HAS_FIELDS;

    void Do() override {
        // Comes before Find, which would report a closed screen as an ordinary error; here it is a
        // fatal one with its own code. If no control is named, both steps are skipped in silence.
        if (Named() && !Context->core->UI().HasPanel(rootPanel))
            return GameLogging::Fatal(FatalDefine::SetUIElementNullException,
                                      "The guide can't show or hide parts of screen {0}: it isn't open",
                                      rootPanel);
        if (auto* const control = Find<UIComponent>()) control->SetActive(show);
    }
};

struct SetUIEnable : ControlNode {
    bool interactable = false;
    HAS_FIELDS;

    void Do() override {
        if (auto* const control = Find<UIInteractableComponent>()) control->SetInteractable(interactable);
    }
};

struct SetUIPage : ControlNode {
    int index = 0;
    HAS_FIELDS;

    void Do() override {
        if (auto* const page = Find<UIPage>()) page->SetCurrentPage(index);
    }
};

struct SetUIRadioGroup : ControlNode {
    std::string radioName;
    HAS_FIELDS;

    void Do() override {
        if (auto* const group = Find<UIRadioGroup>()) group->SelectRadio(radioName);
    }
};

// Selects by position, so the result depends on the list's current order.
struct SelectUIList : ControlNode {
    int index = 0;
    HAS_FIELDS;

    void Do() override {
        if (auto* const list = Find<UIList>()) list->SelectAtIndex(index);
    }
};

// Selects by key instead, for items whose position isn't known in advance.
struct SelectUIListByKey : ControlNode {
    std::string key;
    HAS_FIELDS;

    void Do() override {
        if (auto* const list = Find<UIList>()) list->SelectByKey(key);
    }
};

struct SetUIAnimation : ControlNode {
    int uaId = 0;
    HAS_FIELDS;

    void Do() override {
        UIComponent* const control = Find<UIComponent>();
        if (!control) return;
        // An existing component is used again; otherwise each run of the task would add one more.
        UAComponent* const existing = control->GetTool<UAComponent>();
        UAComponent& action = existing ? *existing : control->AddTool<UAComponent>();
        // Automatic play is turned off first, so that only the animation requested here is
        // started. The setting stays that way afterwards, on a component that was there before,
        // too.
        action.SetAutoMode(UAComponent::EUAAutoPlayMode::None);
        action.Play(uaId, 1);
    }
};

// Tasks based on ControlNode list only what they add; rootPanel and findSteps are listed with
// ControlNode itself.
FIELDS(SetPanel, FIELD(play), FIELD(file), FIELD(IntentStr))
FIELDS(DestoryPanel, FIELD(file))
FIELDS(ShowUIHint, FIELD(message))
FIELDS(HintMsgAction, FIELD(textKey))
FIELDS(RaiseCommonUIEvent, FIELD(Param), FIELD(eventOfUI))
FIELDS_ON(SetUIElement, ControlNode, FIELD(show))
FIELDS_ON(SetUIEnable, ControlNode, FIELD(interactable))
FIELDS_ON(SetUIPage, ControlNode, FIELD(index))
FIELDS_ON(SetUIRadioGroup, ControlNode, FIELD(radioName))
FIELDS_ON(SelectUIList, ControlNode, FIELD(index))
FIELDS_ON(SelectUIListByKey, ControlNode, FIELD(key))
FIELDS_ON(SetUIAnimation, ControlNode, FIELD(uaId))
}   // namespace

// The only access to the types above, which are local to this file: a new task has to be added
// here as well.
void RegisterInterfaceTasks() {
    TreeTasks::Add<SetPanel, DestoryPanel, ShowUIHint, HintMsgAction, RaiseCommonUIEvent>();
    TreeTasks::Add<SetUIElement, SetUIEnable, SetUIPage, SetUIRadioGroup, SelectUIList, SelectUIListByKey,
                   SetUIAnimation>();
}
