/*
 * Implements the tasks with which a behavior tree runs a guide. Some start or stop other trees
 * through the scene's guide player; others exchange numbers and event texts through the tree's
 * blackboard, or test the state of screens and settings. The message tasks open a guide panel
 * first and then raise an event with its content, since the panel has to exist to receive it.
 * Tasks that use the blackboard look up their record in Start and keep it, so Start must run
 * before Holds or Update. RegisterGuideTasks at the end makes the tasks known to the trees.
 */
#include "base/format.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/behavior_module.h"
#include "core/behavior/calculate_helper.h"
#include "core/behavior/control_node.h"
#include "core/behavior/events.h"
#include "core/behavior/novice_args.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/ui_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/touch/ui_hot_area.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"

using namespace GameUI;

// Tasks that lead a player through the client: they start guides, show messages, and wait for the player's
// actions.
namespace {
// Starting and stopping guides.
NoviceBehaviorPlayer& PlayerOf(const BehaviorTreeRole& tree) {
    // A missing player throws instead of returning null, so callers can use the reference without
    // a test.
    if (auto* const player = tree.core->Context()->FindTool<NoviceBehaviorPlayer>()) return *player;
    throw std::logic_error("this scene has no guide player");
}

// Turns a short name into the path by which trees are started, stopped and cached: "intro" becomes
// "Assets/EditorResources/configs/GuideBehaviour/intro.asset". Use it in all three cases, or they
// won't mean the same tree.
std::string GuidePath(const std::string& name) {
    return Format("Assets/EditorResources/configs/GuideBehaviour/{0}.asset", name);
}

struct StartNoviceGuide : BaseNode {
    std::string reactName;
    bool isSubGuide = false;
    HAS_FIELDS;
    void Do() override { PlayerOf(*Context).StartBehavior(GuidePath(reactName), isSubGuide); }
};

struct StopNoviceGuide : BaseNode {
    bool StopAll = false, StopAllSubGuide = false;
    std::string reactName;
    HAS_FIELDS;

    void Do() override {
        NoviceBehaviorPlayer& player = PlayerOf(*Context);
        // The first option that is set wins: StopAll, then StopAllSubGuide. reactName counts only
        // if both are false.
        if (StopAll) return player.StopBehaviorAll();
        if (StopAllSubGuide)
            return player.StopBehavior(NoviceBehaviorPlayer::GetTreeTag(Context->core->SceneType(), true));
        // Must be built like the path in StartNoviceGuide, because the tree is looked up by it.
        player.StopBehavior(GuidePath(reactName));
    }
};

struct PreCacheNoviceObj {   // what a guide will need soon
    std::vector<std::string> lstBehavior, lstPanel;
    HAS_FIELDS;
};

struct PrechacheNoviceGuide : BaseNode {
    std::string configs;   // the file that lists it
    HAS_FIELDS;

    void Do() override {
        // No list, or one that can't be loaded, just means that nothing is cached; the guide goes
        // on.
        if (configs.empty()) return;
        const auto config = ResourcesMgr::Instance().GetRes<PreCacheNoviceObj>(configs);
        if (!config) return;
        for (const std::string& name : config->lstBehavior)
            Context->core->Proxy<BehaviorFactory>().Cache(GuidePath(name));
    }
};

struct LoadBehaviors : BaseNode {   // does nothing: trees are read when they start
    std::vector<std::string> trees;
    HAS_FIELDS;
};

struct CheckingStep : BaseNode {   // continues the guide after this step; below 0: after the player's own
    int step = 0;
    HAS_FIELDS;
    void Do() override { Raise(NormalEvent::CheckGuideEvent, step); }
};

// Numbers and events that trees exchange with the rest of the client.
template <class T> Ref<T> Shared(const BehaviorTreeRole& tree) {
    // Null can mean that the tree has no blackboard or that nobody has written such a record yet,
    // so callers have to test for it. If there are several records, the one written first is used.
    return tree.blackBoard ? tree.blackBoard->Read<T>() : nullptr;
}

// Base of the tasks that work on one number, named by key, in the blackboard's BehaviorDataDic.
struct DataNode : BaseNode {
    BehaviorDataDicDef key = BehaviorDataDicDef(0);
    HAS_FIELDS;
    // Looked up once per start: a record written to the blackboard later is only seen when the
    // task starts again.
    void Start() override { dicData = Shared<BehaviorDataDic>(*Context); }

    // Has to be asked before dicData is used, as Value() and the Holds() methods dereference it
    // without a test of their own.
    bool Known() const {
        if (!dicData) GameLogging::Error("The guide's behavior tree has no data yet");
        return bool(dicData);
    }

    Ref<BehaviorDataDic> dicData;
};

// Calculates a number from a left and a right side. Each is a constant, plus another number and the frame's
// time if they are set.
struct ComputedNode : DataNode {
    int left_const = 0, right_const = 0;
    BehaviorDataDicDef left_var = BehaviorDataDicDef::None, right_var = BehaviorDataDicDef::None;
    bool left_dealyTime = false, right_dealyTime = false;   // adds the frame's time in milliseconds
    ECalcType calculate = ECalcType::Add;
    HAS_FIELDS;

    // Adds up each side first, then combines the two. With left_const 5, a left_var that holds 10,
    // left_dealyTime at a frame of 0.0165 s, Sub and right_const 1, the left side is 5 + 10 + 16 =
    // 31 and the result 30.
    int Value() const {
        const auto side = [&](int constant, BehaviorDataDicDef variable, bool time) {
            // None means that there is no variable. One that was never set still counts, as -1, so
            // a constant of 5 becomes 4.
            if (variable != BehaviorDataDicDef::None)
                constant = CalculateHelper::Calculate(constant, ECalcType::Add, dicData->GetData(variable));
            // The fraction of a millisecond is cut off: 0.0165 s counts as 16.
            const int frame = time ? int(Engine::Get().DeltaTime() * 1000) : 0;
            return CalculateHelper::Calculate(constant, ECalcType::Add, frame);
        };
        return CalculateHelper::Calculate(side(left_const, left_var, left_dealyTime), calculate,
                                          side(right_const, right_var, right_dealyTime));
    }
};

struct SetData : DataNode {
    int iValue = 0;
    HAS_FIELDS;

    // True even without data, so a missing record is logged but doesn't make the task fail.
    bool Holds() override {
        if (Known()) dicData->SetData(key, iValue);
        return true;
    }
};

struct SetDataVariety : ComputedNode {
    bool Holds() override {
        // Value() is complete before the key is written, so the key may also be one of the
        // operands. That makes a countdown: with left_var equal to key, Sub and right_dealyTime,
        // 500 becomes 484 after a frame of 16 ms.
        if (Known()) dicData->SetData(key, Value());
        return true;
    }
};

struct IsData : DataNode {
    ECompareType compare = ECompareType::Equals;
    int iValue = 0;
    HAS_FIELDS;

    bool Holds() override {
        // Without data this is false for every comparison, NotEquals included. A key that was
        // never set compares as -1, so "Less than 0" holds for it.
        return Known() && CalculateHelper::CompareData(dicData->GetData(key), compare, iValue);
    }
};

struct IsDataVariety : ComputedNode {
    ECompareType compare = ECompareType::Equals;
    HAS_FIELDS;

    bool Holds() override {
        // Like IsData, but the right-hand number is calculated anew each time it is asked, so it
        // can follow other keys or the frame's time.
        return Known() && CalculateHelper::CompareData(dicData->GetData(key), compare, Value());
    }
};

struct SetEvent : BaseNode {
    BehaviorEventDef type = BehaviorEventDef::ButtonEvent;
    std::string value = "Any";
    HAS_FIELDS;

    void Do() override {
        // Reaches only the listeners that are registered now; without an event manager on the
        // blackboard the text is dropped.
        if (const auto events = Shared<BehaviorEventMgr>(*Context)) events->WriteData(type, value);
    }
};

// Waits for an event; earlier events don't count.
struct IsEvent : BaseNode {
    BehaviorEventDef type = BehaviorEventDef::ButtonEvent;
    std::string value = "Any";
    HAS_FIELDS;

    void Start() override {
        // The counter is shared by all tasks of this type, so every start gets a new id. Two tasks
        // that wait for the same event thus have a queue each, and AddListener doesn't report a
        // duplicate.
        static std::int64_t count = 0;
        listener_ = std::to_string(++count);
        events_ = Shared<BehaviorEventMgr>(*Context);
        if (events_) events_->AddListener(type, listener_);
    }

    TaskStatus Update() override {
        if (!events_) return TaskStatus::Failure;
        // Takes one text per update and drops it if it doesn't fit. If "B" is awaited and "A", "B"
        // are queued, the first update returns Running and the second Success.
        const auto event = events_->ReadData(type, listener_);
        // "Any" accepts whatever text comes, except an empty one, which never counts.
        const bool happened = event && !event->empty() && (value == "Any" || value == *event);
        return happened ? TaskStatus::Success : TaskStatus::Running;
    }

    void End() override {
        // Without this, WriteData would go on filling a queue that nobody reads. Texts still
        // unread are dropped with it.
        if (events_) events_->RemoveListener(type, listener_);
        events_ = nullptr;
    }

private:
    Ref<BehaviorEventMgr> events_;
    std::string listener_;
};

// Conditions about the screens.
UIComponent* OpenPanel(const std::string& name) {
    UIUniverse* const universe = name.empty() ? nullptr : UIUniverseManager::Instance().FindUI(name);
    return universe ? universe->View() : nullptr;
}

struct IsPanelShow : BaseNode {
    std::string file;
    bool andFocus = false;
    HAS_FIELDS;

    bool Holds() override {
        const IUIUtil& panels = Context->core->UI();
        // Focus is asked for only if andFocus is set; otherwise it's enough that the panel is
        // shown.
        return panels.IsShow(file) && (!andFocus || panels.IsFocus(file));
    }
};

struct IsUIElement : ControlNode {
    bool exist = true, visable = true;
    HAS_FIELDS;

    bool Holds() override {
        UIComponent* const panel = OpenPanel(rootPanel);
        // Without findSteps the screen itself is tested. A closed screen gives null, and so false.
        UIComponent* const control =
            panel && !findSteps.empty() ? UIComponentHelper::FindUIComponent(panel, findSteps) : panel;
        // With exist set and visable cleared, a hidden control is enough; otherwise it has to be
        // visible.
        return control && ((exist && !visable) || control->Visiable());
    }
};

struct IsUIRadioGroup : ControlNode {
    std::string radioName;
    HAS_FIELDS;

    bool Holds() override {
        const UIRadioGroup* const group = Find<UIRadioGroup>();
        // False as long as no radio is selected, whatever radioName says.
        return group && group->SelectedRadio() && group->SelectedRadio()->Key == radioName;
    }
};

// Whether a touch at the control's center would reach it, and not something above it.
struct IsClickOK : ControlNode {
    bool Holds() override {
        UIComponent* const control =
            Named() ? UIComponentHelper::FindUIComponent(OpenPanel(rootPanel), findSteps) : nullptr;
        // The control needs a hot area of its own; without one the answer is false, even if it is
        // visible.
        UIHotArea* const area = control ? control->GetTool<UIHotArea>() : nullptr;
        const Camera* const camera = UIRoot::Instance().Camera();
        if (!area || !camera) return false;
        const auto corners = area->OwnerRect().WorldCorners();
        // Corners 0 and 2 lie diagonally opposite, so half their sum is the center: (0, 0) and
        // (100, 40) give (50, 20). The raycast needs it in screen coordinates.
        const Vector3 middle = camera->WorldToScreen((corners[0] + corners[2]) * 0.5f);
        // Room for a single hit is enough: if something covers the control, that is the hit, and
        // the comparison with area fails.
        std::array<Ref<UIHotArea>, 1> topmost;
        return UIHotAreaRaycaster::RaycastHotAreaNonAlloc(camera, {middle.x, middle.y}, topmost) > 0 &&
               topmost[0] == area;
    }
};

struct IsGuideStep : BaseNode {
    ECompareType compare = ECompareType::Equals;
    int iValue = 0;
    HAS_FIELDS;

    bool Holds() override {
        return CalculateHelper::CompareData(UserInfoManager::Instance().GuideStep, compare, iValue);
    }
};

struct IsDefineConfig : BaseNode {
    std::string Key;
    bool Defalut = false;
    HAS_FIELDS;
    bool Holds() override { return DefineConfigMgr::Instance().HasDefine(Key, Defalut); }
};

// Messages of the guide, on their own panels.
void Say(const std::string& text, bool aloud) {
    if (text.empty() || !aloud) return;
    std::string sound = "guide_" + text;
    std::ranges::replace(sound, '.', '_');
    WwiseHelper::PostUISoundEvent(sound);
}

// Base of the message tasks. rootPanel and findSteps name the control that a message is about, not
// the panel that shows it.
struct GuidePanelNode : ControlNode {
    bool show = false, withVoice = true;
    HAS_FIELDS;

protected:
    // Show comes first even if the panel is to stay hidden, because that is what creates it; Hide
    // then takes it out of sight.
    void Open(const char* panel) const {   // a hidden panel exists, too, and receives events
        Context->core->UI().Show(panel);
        if (!show) Context->core->UI().Hide(panel);
    }
};

struct SetNoviceTalkUI : GuidePanelNode {
    bool nextTips = false, clickable = false, mask = false;
    std::string talkData;
    HAS_FIELDS;

    void Do() override {
        Open("NoviceTalkPanel");
        // Asked after Open, which should have created the panel. If it didn't, neither text nor
        // voice is sent.
        if (!Context->core->UI().HasPanel("NoviceTalkPanel"))
            return GameLogging::Error("The guide can't talk: NoviceTalkPanel doesn't open");
        Raise(NormalEvent::SetNoviceTalkUI, NoviceTalkArgs{nextTips, mask, clickable, talkData});
        // Spoken even if show is false; only withVoice decides.
        Say(talkData, withVoice);
    }
};

struct SetNoviceTouchUI : GuidePanelNode {
    bool raycast = false, effect = false, continubtn = false;
    std::string notice;
    Vector2 noticeOffset;
    HAS_FIELDS;

    void Do() override {
        Open("NoviceTouchPanel");
        // When hiding, the target and the notice don't matter, and no event is sent.
        if (!show) return;
        UIComponent* const target = Find<UIComponent>();
        // A message without a named control is fine and gets a null target. A named one that can't
        // be found ends the task here; Find has logged it.
        if (Named() && !target) return;
        // Passes a pointer to the control's own rectangle, not a copy, so it is valid only as long
        // as the control exists.
        Raise(NormalEvent::SetNoviceTouchUI,
              SetNoviceTouchUIArgs{raycast, target ? &target->OwnerRect() : nullptr, effect, continubtn,
                                   notice, noticeOffset});
        Say(notice, withVoice);
    }
};

struct SetNoviceNoticeUI : GuidePanelNode {
    std::string noticeData;
    ENoticePosition position = ENoticePosition::Top;
    bool mask = false;
    HAS_FIELDS;

    void Do() override {
        Open("NoviceNoticePanel");
        // Sent whether or not the panel is shown, so a hidden panel can be filled in advance.
        Raise(NoviceEvent::NOVICE_NOTICE_INFO, NoviceNoticeInfoArges{noticeData, position, mask});
        Say(noticeData, withVoice);
    }
};

struct SetNoviceProgressUI : GuidePanelNode {
    int curStep = 0, maxStep = 0;
    std::string subject;
    HAS_FIELDS;
    // show belongs to the base, where it is false by default, so the different default has to be
    // set in a constructor.
    SetNoviceProgressUI() { show = true; }

    void Do() override {
        Open("NoviceProgressPanel");
        // A hidden progress panel gets no numbers, unlike the notice panel.
        if (show)
            Raise(NoviceEvent::Novice_Progress_Info, NoviceProgressInfoArges{curStep, maxStep, subject});
    }
};

struct SetBuildDescUI : GuidePanelNode {
    std::string buildName;
    HAS_FIELDS;

    void Do() override {
        Open("NoviceBuildingDescPanel");
        // buildName is used only when showing.
        if (show) Raise(NoviceEvent::NOVICE_BUILDING_DESTEXT, buildName);
    }
};

// Each type that declares HAS_FIELDS has its entry here. SetDataVariety and IsClickOK add no
// fields, so they have neither and use those of their base.
FIELDS(StartNoviceGuide, FIELD(reactName), FIELD(isSubGuide))
FIELDS(StopNoviceGuide, FIELD(StopAll), FIELD(StopAllSubGuide), FIELD(reactName))
FIELDS(PreCacheNoviceObj, FIELD(lstBehavior), FIELD(lstPanel))
FIELDS(PrechacheNoviceGuide, FIELD(configs))
FIELDS(LoadBehaviors, FIELD(trees))
FIELDS(CheckingStep, FIELD(step))
FIELDS(DataNode, FIELD(key))
FIELDS_ON(ComputedNode, DataNode, FIELD(left_const), FIELD(left_var), FIELD(left_dealyTime), FIELD(calculate),
          FIELD(right_const), FIELD(right_var), FIELD(right_dealyTime))
FIELDS_ON(SetData, DataNode, FIELD(iValue))
FIELDS_ON(IsData, DataNode, FIELD(compare), FIELD(iValue))
FIELDS_ON(IsDataVariety, ComputedNode, FIELD(compare))
FIELDS(SetEvent, FIELD(type), FIELD(value))
FIELDS(IsEvent, FIELD(type), FIELD(value))
FIELDS(IsPanelShow, FIELD(file), FIELD(andFocus))
FIELDS_ON(IsUIElement, ControlNode, FIELD(exist), FIELD(visable))
FIELDS_ON(IsUIRadioGroup, ControlNode, FIELD(radioName))
FIELDS(IsGuideStep, FIELD(compare), FIELD(iValue))
FIELDS(IsDefineConfig, FIELD(Key), FIELD(Defalut))
FIELDS_ON(GuidePanelNode, ControlNode, FIELD(show), FIELD(withVoice))
FIELDS_ON(SetNoviceTalkUI, GuidePanelNode, FIELD(nextTips), FIELD(clickable), FIELD(mask), FIELD(talkData))
FIELDS_ON(SetNoviceTouchUI, GuidePanelNode, FIELD(raycast), FIELD(effect), FIELD(continubtn), FIELD(notice),
          FIELD(noticeOffset))
FIELDS_ON(SetNoviceNoticeUI, GuidePanelNode, FIELD(noticeData), FIELD(position), FIELD(mask))
FIELDS_ON(SetNoviceProgressUI, GuidePanelNode, FIELD(curStep), FIELD(maxStep), FIELD(subject))
FIELDS_ON(SetBuildDescUI, GuidePanelNode, FIELD(buildName))
}   // namespace

// The types above are local to this file, so a new task has to be listed here before a tree can
// use it. DataNode, ComputedNode and GuidePanelNode are only bases and are left out.
void RegisterGuideTasks() {
    TreeTasks::Add<StartNoviceGuide, StopNoviceGuide, PrechacheNoviceGuide, LoadBehaviors, CheckingStep>();
    TreeTasks::Add<::SetData, SetDataVariety, IsData, IsDataVariety, SetEvent, IsEvent>();
    TreeTasks::Add<IsPanelShow, IsUIElement, IsUIRadioGroup, IsClickOK, IsGuideStep, IsDefineConfig>();
    TreeTasks::Add<SetNoviceTalkUI, SetNoviceTouchUI, SetNoviceNoticeUI, SetNoviceProgressUI,
                   SetBuildDescUI>();
}
