#pragma once
#include "base/class_name.h"
#include "base/fields.h"
#include "engine/rect_object.h"

// Creates objects from text files: layouts, and everything else that is built from parts.
//
//     # What the player sees when a letter arrives.
//     UIPanel MailPanel anchor=fill
//         UIImage Back anchor=fill margin=20 color=#202830
//         UIText TitleText anchor=top at=0,-40 size=400,60 text="You have mail"
//         UIButton CloseButton anchor=topright at=-20,-20 size=80,80 targetGraphic=Icon
//             + UIHotArea
//             UIImage Icon anchor=fill sprite=ui/common/close
//
// Each line is an object: the class of its component, its name, and settings. Indented lines below it belong
// to it: further objects and, after a +, further components. `Object` creates one without a component, `Node`
// one without a rectangle. All objects have the settings position, rotation, scale, layer and active, and
// those with a rectangle also anchor, at, size, margin and pivot; any other setting is a field of the
// component. `Icon.color=$accent` sets a field of a part, here to a value of the style. A field that refers
// to another object or component contains its name: the nearest one counts, first within the object itself.
// In a list of references, commas separate the names.
//     anchor  where in its parent it is attached, by the same point of its own: center left right top
//             bottom topleft topright bottomleft bottomright; fill; or one stretched side: topbar
//             bottombar leftbar rightbar middlebar; or its sides as fractions of the parent's:
//             0,0,0.5,1 is the left half
//     at      offset from there;  size  along a stretched side: how much larger it is than its parent
//     margin  if it fills its parent: for all sides, or left,bottom,right,top

struct TemplateError {
    std::string where, what;   // "mail.layout:7", "unknown component 'UIImge'"
};

// Creates the file's objects below `parent`. Whatever is invalid is left out, and gets one line each in
// `errors`.
SceneObject* LoadTemplate(std::string_view text, const std::string& path, SceneObject* parent,
                          std::vector<TemplateError>* errors = nullptr);   // null: logs them

// Applies settings, written as in a line of a file, to an existing object: "anchor=topright color=$accent".
// `path` names the source in errors. Calls WhenAnimated() of its component.
void ApplySettings(SceneObject& object, std::string_view settings, const std::string& path);

// A component's setting by its name in files, and its address in the component; null if there is none.
std::pair<const Field*, void*> FindField(Component& component, std::string_view name);

// Defaults for what a file doesn't specify: values, and looks, which have settings and parts of objects.
//
//     $accent=#e0a83c
//     UIText Title fontSize=40 color=$accent                  # in files: Title MailTitle text="Mail"
//     UIButton UIButton size=240,80 targetGraphic=Back        # every UIButton
//         + UIHotkey key=Enter                                # always
//         UIImage Back anchor=fill sprite=ui/button           # only if it has no objects of its own
void SetTemplateStyle(std::string_view text, std::string path);

// Copies an object and everything below it, with all settings that files can contain. References to objects
// and components inside then refer to their copies.
SceneObject& Clone(const SceneObject& original, SceneObject* parent);

// A component class and its name in files. Registered once, at the program's start.
struct ComponentClass {
    std::string name;
    const FieldTable* fields;
    Ref<Component> (*make)();
    std::uint8_t steps;
};

void RegisterComponent(ComponentClass c, const std::type_info& type);

template <class T> void RegisterComponent(std::string name) {
    static constexpr FieldTable noFields{"", nullptr, {}};
    const FieldTable* fields = &noFields;
    if constexpr (HasFields<T>) fields = &T::fields;
    RegisterComponent(
        {std::move(name), fields, [] { return Ref<Component>(make<T>()); }, Component::StepsOf<T>()},
        typeid(T));
}

template <class... T> void RegisterComponents() { (RegisterComponent<T>(ShortClassName(typeid(T))), ...); }

// Finds the asset for a field by its path: pictures, fonts, sounds. Set by the code that loads assets. It
// throws an error, with an empty text if that has already been logged.
using AssetFinder = Ref<Object> (*)(std::string_view path, const Shape& shape);
void SetAssetFinder(AssetFinder finder);
