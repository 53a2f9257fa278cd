#pragma once
#include "base/class_name.h"
#include "base/format.h"
#include "core/ui/ui_container.h"
#include <deque>

namespace GameUI {
class ControlOwner;

// Base class of declared controls, see Ctl.
class CtlBase {
public:
    CtlBase(const CtlBase&) = delete;
    CtlBase& operator=(const CtlBase&) = delete;
    const std::string& Name() const { return name_; }
    bool Optional() const { return optional_; }
    const std::vector<std::string>& Keys() const { return keys_; }   // see keys()
    virtual std::string WantedClass() const = 0;
    // Creates the logic of a row if the control is a list with declared rows.
    virtual Ref<Object> NewRow() const { return nullptr; }

protected:
    CtlBase(ControlOwner* owner, std::string name, bool optional);
    ~CtlBase() = default;
    std::vector<std::string> keys_;

private:
    friend class ControlOwner;
    virtual bool Bind(UIComponent* control) = 0;   // false if it has another class
    virtual void CreateMissing(SceneObject& parent) = 0;

    const std::string name_;
    const bool optional_;
};

// Base class of everything that declares controls, such as the logic of a panel or of a list's row.
class ControlOwner {
public:
    const std::vector<CtlBase*>& Declared() const { return declared_; }

protected:
    // Finds all declared controls. Logs each one that is of another class, or missing and not optional.
    void BindControls(UIContainer& container);

private:
    friend class CtlBase;
    std::vector<CtlBase*> declared_;
};

struct OptionalControl {};
inline constexpr OptionalControl optional;

template <auto Method> struct Click {
    // "MailPanel::OnReply", for the log of touches.
    static constexpr std::string_view MethodName() {
        constexpr std::string_view signature = __PRETTY_FUNCTION__;   // ends with "= &MailPanel::OnReply]"
        constexpr std::size_t begin = signature.rfind('&') + 1;
        return signature.substr(begin, signature.size() - begin - 1);
    }
};

template <auto Method> inline constexpr Click<Method> click;
template <class Row> struct Rows {};
template <class Row> inline constexpr Rows<Row> rows;

// The keys of a group's tabs, for drafts and tests: keys("All", "Tank"). For a UITab, they also name the
// panels that the tabs open: keys("Inlay=LobbyRuneInlayPanel").
struct TabKeys {
    std::vector<std::string> keys;
};

template <class... Texts> TabKeys keys(const Texts&... texts) { return {{std::string(texts)...}}; }

// The type of listener that `click` binds, for controls that have one: buttons that are clicked, boxes that
// are checked, groups with a selection.
template <class T> auto ListenerOf() {
    if constexpr (requires(T& t) { t.onClick; })
        return typename std::remove_reference_t<decltype(std::declval<T&>().onClick)>::Listener();
    else if constexpr (requires(T& t) { t.onValueChanged; })
        return typename std::remove_reference_t<decltype(std::declval<T&>().onValueChanged)>::Listener();
    else if constexpr (requires(T& t) { t.AddSelectedListener({}); })
        return typename T::Listener();
    else
        return std::false_type();
}

// The type of function that `rows` binds, for lists.
template <class T> auto RowMakerOf() {
    if constexpr (requires(T& t) { t.CreateBusinessHandler; })
        return typename T::CreateBusinessDelegate();
    else
        return std::false_type();
}

// A control that a screen uses, by its name in the layout:
//
//     class MailPanel : public UIPanelBusinessBase {
//         Ctl<UIButton> replyButton{this, "ReplyButton", click<&MailPanel::OnReply>};   // void OnReply()
//         Ctl<UIText> hintText{this, "HintText", optional};   // if (hintText) hintText->SetText(…);
//         Ctl<UIList> letterList{this, "LetterList", rows<LetterRow>};   // LetterRow : UIListItemBusiness
//
// If the layout doesn't contain the control, an invisible one takes its place, so that the screen still
// works. Optional controls are empty in that case.
template <class T> class Ctl final : public CtlBase {
public:
    Ctl(ControlOwner* owner, std::string name) : CtlBase(owner, std::move(name), false) {}
    Ctl(ControlOwner* owner, std::string name, OptionalControl) : CtlBase(owner, std::move(name), true) {}

    // Its click calls the method, with the control as argument or without one.
    template <class Owner, auto Method>
    Ctl(Owner* owner, std::string name, Click<Method>)
        : CtlBase(owner, std::move(name), false),
          clicked_(bind<Method>(owner)),
          clickMethod_(Click<Method>::MethodName()) {}

    Ctl(ControlOwner* owner, std::string name, TabKeys tabs) : Ctl(owner, std::move(name)) {
        keys_ = std::move(tabs.keys);
    }

    template <class Owner, auto Method>
    Ctl(Owner* owner, std::string name, TabKeys tabs, Click<Method> clicked)
        : Ctl(owner, std::move(name), clicked) {
        keys_ = std::move(tabs.keys);
    }

    // The logic of rows can take the panel as a constructor argument.
    template <class Owner, class Row>
    Ctl(Owner* owner, std::string name, Rows<Row>) : CtlBase(owner, std::move(name), false) {
        if constexpr (std::is_constructible_v<Row, Owner&>)
            newRow_ = [owner] { return make<Row>(*owner); };
        else
            newRow_ = [] { return make<Row>(); };
    }

    T* get() const { return control_.get(); }
    T* operator->() const { return control_.operator->(); }
    T& operator*() const { return *control_; }
    explicit operator bool() const { return bool(control_); }

    std::string WantedClass() const override { return ClassName(typeid(T)); }

    Ref<Object> NewRow() const override {
        if constexpr (std::is_same_v<decltype(RowMakerOf<T>()), std::false_type>)
            return nullptr;
        else
            return newRow_ ? Ref<Object>(newRow_()) : nullptr;
    }

private:
    bool Bind(UIComponent* control) override {
        control_ = dynamic_cast<T*>(control);
        if (control_) Connect(*control_);
        return control_.get() == control;
    }

    void Connect(T& control) {
        if constexpr (requires { control.CreateBusinessHandler; })
            if (newRow_) control.CreateBusinessHandler = newRow_;
        if constexpr (requires { control.clickMethod; })
            if (!clickMethod_.empty()) control.clickMethod = clickMethod_;
        if constexpr (std::is_same_v<decltype(ListenerOf<T>()), std::false_type>)
            return;
        else if (!clicked_)
            return;
        else if constexpr (requires { control.onClick; })
            control.onClick.Add(clicked_);
        else if constexpr (requires { control.onValueChanged; })
            control.onValueChanged.Add(clicked_);
        else
            control.AddSelectedListener(clicked_);
    }

    void CreateMissing(SceneObject& parent) override {
        control_ = &RectObject::Create(Name(), &parent).template Add<T>();
        control_->Initialize();
    }

    Ref<T> control_;
    [[no_unique_address]] decltype(ListenerOf<T>()) clicked_;
    std::string_view clickMethod_;   // the name of the method that `clicked_` calls
    [[no_unique_address]] decltype(RowMakerOf<T>()) newRow_;
};

// Numbered controls: CtlRow<UIImage> heads{this, "HeadIcon_{0}", 4} are HeadIcon_0 to HeadIcon_3.
template <class T> class CtlRow {
public:
    CtlRow(ControlOwner* owner, std::string_view pattern, int count, int first = 0) {
        for (int i = first; i < first + count; ++i) controls_.emplace_back(owner, Format(pattern, i));
    }

    std::size_t size() const { return controls_.size(); }
    const Ctl<T>& operator[](std::size_t index) const { return controls_[index]; }
    auto begin() const { return controls_.begin(); }
    auto end() const { return controls_.end(); }

private:
    std::deque<Ctl<T>> controls_;
};
}   // namespace GameUI
