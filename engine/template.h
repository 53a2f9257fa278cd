#pragma once
#include "base/class_name.h"
#include "base/fields.h"
#include "engine/rect_object.h"

// Objects from text files: layouts, and whatever else is built from parts.
//
//     # What the player sees when a letter arrives.
//     UIPanel MailPanel anchor=fill
//         UIImage Back anchor=fill margin=20 color=#202830
//         UIText TitleText anchor=top at=0,-40 size=400,60 text="You have mail"
//         UIButton CloseButton anchor=topright at=-20,-20 size=80,80 targetGraphic=Icon
//             + UIHotArea
//             UIImage Icon anchor=fill sprite=ui/common/close
//
// A line is an object: the class of its component, its name, and settings. What stands deeper belongs to it:
// further objects, and after a + further components of its own. `Object` makes one without a component,
// `Node` one without a rectangle. Settings of every object: anchor, at, size, margin, pivot, scale, rotation,
// position, layer, active; all others are fields of the component. `Icon.color=$accent` sets one of a part,
// and to a value of the style. A field that refers to another object or component names it: the nearest,
// first within the object itself. One that refers to several has commas between them.
//     anchor  where in its parent it hangs, and with which of its own points: center left right top
//             bottom topleft topright bottomleft bottomright; fill; or one stretched side: topbar
//             bottombar leftbar rightbar middlebar; or its sides as shares of the parent's: 0,0,0.5,1 is the
//             left half
//     at      from there;  size  along a stretched side: what it is larger than its parent
//     margin  of a filling one: for all sides, or left,bottom,right,top

struct TemplateError {
    std::string where, what;   // "mail.layout:7", "no component is called 'UIImge'"
};

// Makes the file's objects below `parent`. What is wrong in it is left out, and told in one line each.
SceneObject* LoadTemplate(std::string_view text, const std::string& path, SceneObject* parent,
                          std::vector<TemplateError>* errors = nullptr);   // without: to the engine's log

// Settings as in a line of a file, for an object that is there: "anchor=topright color=$accent". `path` says
// in errors what was read. Its component is told as by an animation.
void ApplySettings(SceneObject& object, std::string_view settings, const std::string& path);

// A setting of a component by its name in files, and where the component keeps it; null: it has none such.
std::pair<const Field*, void*> FindField(Component& component, std::string_view name);

// How things look where a file doesn't say it: values, and looks with the settings and parts of an object.
//
//     $accent=#e0a83c
//     UIText Title fontSize=40 color=$accent                  # in files: Title MailTitle text="Mail"
//     UIButton UIButton size=240,80 targetGraphic=Back        # every UIButton
//         + UIHotkey key=Enter                                # in any case
//         UIImage Back anchor=fill sprite=ui/button           # when it has no objects of its own
void SetTemplateStyle(std::string_view text, std::string path);

// A copy beside the original, with all below it and the settings that their files could have set. What
// referred to an object or component inside refers to its copy.
SceneObject& Clone(const SceneObject& original, SceneObject* parent);

// How files name a component class. Done once, by those who start the program.
struct ComponentClass {
    std::string name;
    const Record* fields;
    Ref<Component> (*make)();
    std::uint8_t steps;
};
void RegisterComponent(ComponentClass c, const std::type_info& type);
template <class T> void RegisterComponent(std::string name) {
    static constexpr Record nothing{"", nullptr, {}};
    const Record* fields = &nothing;
    if constexpr (HasFields<T>) fields = &T::fields;
    RegisterComponent(
        {std::move(name), fields, [] { return Ref<Component>(make<T>()); }, Component::StepsOf<T>()},
        typeid(T));
}
template <class... T> void RegisterComponents() { (RegisterComponent<T>(ShortClassName(typeid(T))), ...); }

// What a field that holds an asset finds by path: pictures, fonts, sounds. Set by those who load assets. It
// throws what is wrong; an empty text, when that has been told.
using AssetFinder = Ref<Object> (*)(std::string_view path, const Shape& wanted);
void SetAssetFinder(AssetFinder finder);
