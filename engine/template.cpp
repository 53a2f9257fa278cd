/*
 * Builds scene objects from indented text, changes them by single lines of settings, and copies
 * finished trees. A Loader keeps a stack of the objects that are open at the current indentation.
 * Closing an object adds the parts of its style and then applies settings meant for objects below
 * it; references by name are connected at the very end, when everything exists. Component classes
 * have to be registered before a text names them, and styles apply to what is loaded after they
 * are set. Copying uses the same field tables and also connects references last.
 */
#include "engine/template.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/layers.h"
#include <map>
#include <typeindex>

namespace {
// Created at the first call, so it is ready even for registrations during static initialization. A
// later registration can move the elements, so pointers to them must not be kept across one.
std::vector<std::pair<std::type_index, ComponentClass>>& Classes() {
    static std::vector<std::pair<std::type_index, ComponentClass>> classes;
    return classes;
}

const ComponentClass* ClassByName(std::string_view name) {
    for (const auto& [type, c] : Classes())
        if (c.name == name) return &c;
    return nullptr;
}

// Compares the exact type: a class derived from a registered one is not found unless it is
// registered itself.
const ComponentClass* ClassOf(const Component& component) {
    for (const auto& [type, c] : Classes())
        if (type == typeid(component)) return &c;
    return nullptr;
}

AssetFinder findAsset = nullptr;

// See SetTemplateStyle.
struct Style {
    // For the line "Button Primary color=red", kind is "Button", settings is " color=red", and
    // parts collects the indented lines below. The kind may itself be the name of a style.
    std::string kind, settings, parts;
    int line = 0;
    // Set after the first use, so that a mistake in a style isn't repeated for each object that
    // has it.
    bool errorsReported = false;
};

std::map<std::string, Style, std::less<>> styles;
std::map<std::string, std::string, std::less<>> styleValues;
std::string stylePath;

// min and max are shares of the parent's area, with y growing upwards. Where they differ on an
// axis, the object stretches along it.
struct Anchor {
    const char* name;
    Vector2 min, max, pivot;
};

constexpr Anchor anchors[] = {
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"left", {0, 0.5f}, {0, 0.5f}, {0, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}, {1, 0.5f}},
    {"top", {0.5f, 1}, {0.5f, 1}, {0.5f, 1}},
    {"bottom", {0.5f, 0}, {0.5f, 0}, {0.5f, 0}},
    {"topleft", {0, 1}, {0, 1}, {0, 1}},
    {"topright", {1, 1}, {1, 1}, {1, 1}},
    {"bottomleft", {0, 0}, {0, 0}, {0, 0}},
    {"bottomright", {1, 0}, {1, 0}, {1, 0}},
    {"fill", {0, 0}, {1, 1}, {0.5f, 0.5f}},
    {"topbar", {0, 1}, {1, 1}, {0.5f, 1}},
    {"bottombar", {0, 0}, {1, 0}, {0.5f, 0}},
    {"leftbar", {0, 0}, {0, 1}, {0, 0.5f}},
    {"rightbar", {1, 0}, {1, 1}, {1, 0.5f}},
    {"middlebar", {0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}},
};

// The cast to void* gives the start of the complete object, which need not be where its Component
// base lies; the field is located from there.
void* MemberOf(Component& component, const Field& field) {
    return At(dynamic_cast<void*>(&component), field);
}

// Calls use only if the text could be parsed. Settings that accept two notations rely on this when
// they try one after the other.
template <class T> bool Read(std::string_view text, const std::function<void(const T&)>& use) {
    T value{};
    if (!ParseField(shapeOf<T>, text, &value)) return false;
    use(value);
    return true;
}

using Setting = std::function<bool(SceneObject&, std::string_view)>;

template <class T, auto Set> Setting Plain() {
    return
        [](SceneObject& o, std::string_view text) { return Read<T>(text, [&](const T& v) { (o.*Set)(v); }); };
}

// An object without a rectangle makes the setting fail like an invalid value.
Setting RectSetting(bool (*set)(RectObject&, std::string_view)) {
    return [set](SceneObject& o, std::string_view text) {
        auto* rect = dynamic_cast<RectObject*>(&o);
        return rect && set(*rect, text);
    };
}

// Settings that any object may have, whatever its component. They return false for a text they
// can't use. They are applied in the order of the line, which matters for "anchor": it sets the
// size to 0 along each stretched axis. With "topbar", the width becomes 0 and the height is kept,
// so a width has to be given after it.
const std::map<std::string_view, Setting> settings{
    {"anchor", RectSetting([](RectObject& o, std::string_view text) {
         for (const Anchor& a : anchors)
             if (text == a.name) {
                 o.SetAnchors(a.min, a.max);
                 o.SetPivot(a.pivot);
                 // A stretched side is initially as long as its parent's.
                 if (a.min.x != a.max.x || a.min.y != a.max.y)
                     o.SetSizeDelta({a.min.x != a.max.x ? 0 : o.SizeDelta().x,
                                     a.min.y != a.max.y ? 0 : o.SizeDelta().y});
                 return true;
             }
         // Otherwise the text is the minimum and maximum as four numbers: 0, 0, 0.5 and 1 anchor
         // the object to the left half of its parent.
         return Read<Vector4>(text, [&](auto& share) {
             o.SetAnchors({share.x, share.y}, {share.z, share.w});
             o.SetSizeDelta({0, 0});
         });
     })},
    {"at", RectSetting([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetAnchoredPosition(v); });
     })},
    {"size", RectSetting([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetSizeDelta(v); });
     })},
    {"margin", RectSetting([](RectObject& o, std::string_view text) {
         // The order is left, bottom, right, top. The maximum offsets are negated because they
         // point outwards: a margin of 10 gives (10, 10) and (-10, -10), which is inside the
         // anchors on each side.
         const auto set = [&](const Vector4& m) { o.SetOffsets({m.x, m.y}, {-m.z, -m.w}); };
         return Read<Vector4>(text, set) || Read<float>(text, [&](float m) { set({m, m, m, m}); });
     })},
    {"pivot", RectSetting([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetPivot(v); });
     })},
    {"scale",
     [](SceneObject& o, std::string_view text) {
         return Read<Vector3>(text, [&](auto& v) { o.SetScale(v); }) ||
                Read<float>(text, [&](float v) { o.SetScale({v, v, v}); });
     }},
    {"rotation", Plain<Quaternion, &SceneObject::SetRotation>()},
    {"position", Plain<Vector3, &SceneObject::SetPosition>()},
    {"active", Plain<bool, &SceneObject::SetActive>()},
    {"layer",
     [](SceneObject& o, std::string_view text) {
         const int layer = LayerByName(text);
         if (layer >= 0) o.SetLayer(layer);
         return layer >= 0;
     }},
};

// Takes the next word of a line, including quoted text at its end; false at the line's end.
bool NextWord(std::string_view& line, std::string& word) {
    line.remove_prefix(std::min(line.find_first_not_of(" \t"), line.size()));
    // '#' starts a comment only where a word would start, so "color=#ff0000" stays whole.
    if (line.empty() || line[0] == '#') return false;
    // Cleared only when there is a next word; at the end of the line, the caller's word keeps its
    // content.
    word.clear();
    while (!line.empty() && line[0] != ' ' && line[0] != '\t') {
        if (line[0] != '"') {
            word += line[0];
            line.remove_prefix(1);
            continue;
        }
        // Quotes can start within a word: text="Two words" gives the single word text=Two words.
        // In quotes, \n is a line break, and a backslash before any other character yields that
        // character.
        std::size_t i = 1;
        for (; i < line.size() && line[i] != '"'; ++i) {
            const bool escaped = line[i] == '\\' && i + 1 < line.size();
            if (escaped) ++i;
            word += escaped && line[i] == 'n' ? '\n' : line[i];
        }
        if (i == line.size()) throw std::invalid_argument("a quote is not closed");
        line.remove_prefix(i + 1);
    }
    return true;
}

// A tab counts as four spaces. Only comparisons between depths matter, so any deeper indentation
// puts a line below the one above it.
int TakeIndentation(std::string_view& line) {
    int depth = 0;
    for (; !line.empty() && (line[0] == ' ' || line[0] == '\t'); line.remove_prefix(1))
        depth += line[0] == '\t' ? 4 : 1;
    return depth;
}

// Reads one text or one line of settings and is then done, since the collected links are not
// cleared. It keeps a pointer to the path, which has to outlive it. Mistakes are thrown as
// exceptions or reported directly; either way, reading goes on with the next line.
class Loader {
public:
    Loader(const std::string& path, SceneObject* parent, std::vector<TemplateError>* errors, int line = 0)
        : path_(&path), errors_(errors), line_(line) {
        // The depth of -1 is below that of any line, so this entry is never closed and the stack
        // is never empty.
        open_.push_back({-1, parent ? parent : &Engine::Get().Root()});
    }

    void LoadParts(const std::string& parts) {   // for the object that was passed as the parent
        hasOwner_ = true;
        // If the template already gave the object children, they replace those of the style, and
        // only the style's components are added.
        componentsOnly_ = open_.back().object->ChildCount() > 0;
        Load(parts);
    }

    SceneObject* Load(std::string_view text) {
        while (!text.empty()) {
            ++line_;
            Try([&] { ReadLine(TakeLine(text)); });
        }
        while (open_.size() > 1) Close();
        ConnectAll();
        return top_;
    }

    void Change(SceneObject& object, std::string_view line) {
        Component* const component = object.Components().empty() ? nullptr : object.Components()[0].get();
        // Gives settings such as "Label.text=OK" an entry to wait in; Close() then applies them.
        open_.push_back({0, &object});
        Try([&] { ReadSettings(line, object, component); });
        Close();
        ConnectAll();
        if (component) component->WhenAnimated();
    }

private:
    struct Setting {
        int line;
        std::string key, text;
    };

    struct Open {
        int depth;
        SceneObject* object;                      // null: skipped, with everything below it
        const Style* parts = nullptr;             // creates objects only if it has none of its own
        std::vector<Setting> partSettings = {};   // "Label.text=OK"
    };

    struct PendingLink {
        int line;
        Component* component;
        const Field* field;
        std::string name;
        bool fromStyle;
    };

    template <class Call> void Try(const Call& call) {
        try {
            call();
        } catch (const std::exception& e) {
            Report(e.what());
        }
    }

    void Report(const std::string& what) {
        if (what.empty() || (style_ && style_->errorsReported)) return;
        TemplateError error{Format("{0}:{1}", *path_, line_), what};
        if (errors_)
            errors_->push_back(std::move(error));
        else
            EngineError("{0}: {1}", error.where, error.what);
    }

    void ReadLine(std::string_view line) {
        const int depth = TakeIndentation(line);
        std::string kind, name;
        // Empty lines and comments return before anything is closed, so their indentation has no
        // effect.
        if (!NextWord(line, kind)) return;
        while (open_.back().depth >= depth) Close();
        SceneObject* above = open_.back().object;
        const bool isSkipped = open_.size() > 1 && !above;

        if (kind == "+") {
            if (!NextWord(line, kind)) throw std::invalid_argument("a component is missing after '+'");
            if (isSkipped) return;
            // At the top level, only the parts of a style have an object to which a component can
            // be added.
            if (open_.size() == 1 && !hasOwner_)
                throw std::invalid_argument("a component needs an object above it");
            if (Component* component = AddComponent(*above, kind)) ReadSettings(line, *above, component);
            return;
        }
        // Pushed before anything can fail. If the line turns out to be wrong, the object stays
        // null, and the lines below are skipped instead of landing in an object further out.
        open_.push_back({depth, nullptr});
        if (isSkipped || componentsOnly_) return;
        if (!NextWord(line, name)) throw std::invalid_argument("'" + kind + "' has no name");
        std::vector<Style*> matchingStyles;   // the one of its class comes last
        // Follows styles that are based on other styles until kind is a class. A style may have
        // the name of its own class, such as "Button Button color=red"; it is then applied once
        // and the search ends.
        for (auto style = styles.find(kind); style != styles.end(); style = styles.find(kind)) {
            matchingStyles.push_back(&style->second);
            if (std::exchange(kind, style->second.kind) == kind) break;
        }
        const bool isPlain = kind == "Object" || kind == "Node";
        if (!isPlain && !ClassByName(kind)) throw std::invalid_argument("unknown component '" + kind + "'");
        SceneObject& object =
            kind == "Node" ? SceneObject::Create(name, above) : RectObject::Create(name, above);
        open_.back().object = &object;
        if (!top_) top_ = &object;
        Component* component = isPlain ? nullptr : AddComponent(object, kind);
        // Goes from the most basic style to the one named in the line, so the more specific one
        // wins, and the settings of the line itself override them all. Parts are not merged: the
        // last style that has any supplies them.
        for (auto style = matchingStyles.rbegin(); style != matchingStyles.rend(); ++style) {
            ReadStyle(**style, object, component);
            if (!(*style)->parts.empty()) open_.back().parts = *style;
        }
        ReadSettings(line, object, component);
    }

    void Close() {
        const Open closed = std::move(open_.back());
        open_.pop_back();
        if (!closed.object) return;
        // Only now is it known whether the template gave the object children. The parts must also
        // exist before the settings below, which may address them.
        if (closed.parts)
            Loader(stylePath, closed.object, errors_, closed.parts->line).LoadParts(closed.parts->parts);
        for (const Setting& setting : closed.partSettings) {
            const int line = std::exchange(line_, setting.line);
            // "Label.text" sets "text" on the first object named Label below this one, or on that
            // object's first component if it has such a field.
            const auto dot = setting.key.find('.');
            const std::string part = setting.key.substr(0, dot);
            if (SceneObject* object = FindBelow(*closed.object, part))
                Set(*object, object->Components().empty() ? nullptr : object->Components()[0].get(),
                    setting.key.substr(dot + 1), setting.text);
            else
                Report("unknown object '" + part + "'");
            line_ = line;
        }
    }

    Component* AddComponent(SceneObject& object, std::string_view name) {
        const ComponentClass* c = ClassByName(name);
        if (!c) throw std::invalid_argument("unknown component '" + std::string(name) + "'");
        const Ref<Component> component = c->make();
        object.Attach(component, c->steps);
        return component.get();
    }

    // Reports must name the style's file and line in the meantime. Try() catches what the settings
    // throw, so the path and line of the template are restored afterwards. While style_ is set,
    // new links are marked as coming from a style.
    void ReadStyle(Style& style, SceneObject& object, Component* component) {
        const std::string* const path = std::exchange(path_, &stylePath);
        const int line = std::exchange(line_, style.line);
        style_ = &style;
        Try([&] { ReadSettings(style.settings, object, component); });
        style.errorsReported = true;
        style_ = nullptr;
        path_ = path;
        line_ = line;
    }

    // An invalid setting doesn't affect the others.
    void ReadSettings(std::string_view line, SceneObject& object, Component* component) {
        std::string word;
        while (NextWord(line, word)) {
            // A word without '=' is a switch: "active" means "active=true". Only the first '='
            // separates, so the text may contain more.
            const auto equals = word.find('=');
            std::string key = word.substr(0, equals),
                        text = equals == word.npos ? "true" : word.substr(equals + 1);
            // The objects these refer to may be created by lines further down or by the style, so
            // they wait for Close(). Those of styles are added first, and the line's own settings
            // override them.
            if (key.find('.') == key.npos)
                Set(object, component, key, std::move(text));
            else
                open_.back().partSettings.push_back({line_, std::move(key), std::move(text)});
        }
    }

    void Set(SceneObject& object, Component* component, const std::string& key, std::string text) {
        // "$accent" stands for a value from the style file. The result is not looked up again,
        // even if it starts with '$'.
        if (!text.empty() && text[0] == '$') {
            const auto value = styleValues.find(std::string_view(text).substr(1));
            if (value == styleValues.end()) return Report("unknown value '" + text + "'");
            text = value->second;
        }
        const ComponentClass* c = component ? ClassOf(*component) : nullptr;
        const Field* field = c ? c->fields->Find(key) : nullptr;
        // A field of the component hides a common setting with the same name.
        const auto common = settings.find(key);
        // The object that is named may be further down in the text, so links wait for
        // ConnectAll().
        if (field && LinkOf(*field))
            links_.push_back({line_, component, field, text, style_ != nullptr});
        else if (field ? !ParseField(*field->shape, text, MemberOf(*component, *field))
                       : common == settings.end() || !common->second(object, text))
            Report(field || common != settings.end()
                       ? "'" + text + "' isn't valid for " + key
                       : (c ? c->name : "an object") + " has no setting '" + key + "'");
    }

    // For fields that refer to one object, or to several.
    static const LinkOps* LinkOf(const Field& field) {
        const Shape* shape = field.shape;
        return shape->kind == Kind::List ? shape->element->link : shape->link;
    }

    void ConnectAll() {
        for (const PendingLink& pending : links_) {
            line_ = pending.line;
            Try([&] { Connect(pending); });
        }
    }

    void Connect(const PendingLink& pending) {
        void* member = MemberOf(*pending.component, *pending.field);
        const Shape& shape = *pending.field->shape;
        if (shape.kind != Kind::List) return Connect(pending, pending.name, shape, member);
        // "a,b" adds two elements and an empty text none. Each element is connected before the
        // next is added, since adding may move the list's contents. Spaces around a comma belong
        // to the names.
        for (std::string_view names = pending.name; !names.empty();) {
            const auto end = std::min(names.find(','), names.size());
            Connect(pending, std::string(names.substr(0, end)), *shape.element, shape.list->add(member));
            names.remove_prefix(std::min(end + 1, names.size()));
        }
    }

    // Tries the object of that name, then its components in order, and takes the first that fits
    // the link's type; if none does, an asset of that name is used. A link from a style may stay
    // unconnected without a report, because the style can be used where no such object exists.
    void Connect(const PendingLink& pending, const std::string& name, const Shape& shape, void* link) {
        SceneObject* const target = FindNear(pending.component->Owner(), name);
        if (target) {
            if (shape.link->set(link, target)) return;
            for (const Ref<Component>& c : target->Components())
                if (shape.link->set(link, c.get())) return;
        }
        const Ref<Object> asset = findAsset ? findAsset(name, shape) : nullptr;
        if ((!asset || !shape.link->set(link, asset.get())) && !pending.fromStyle)
            Report(target ? "'" + name + "' is not what " + pending.field->key + " takes"
                          : "unknown object '" + name + "'");
    }

    // Searches only below the object, since a part may have the same name as its object.
    static SceneObject* FindBelow(const SceneObject& object, std::string_view name) {
        for (std::size_t i = 0; i < object.ChildCount(); ++i)
            if (SceneObject* found = object.Child(i).Find(name)) return found;
        return nullptr;
    }

    // Searches the object itself, then outwards until one around it contains the name.
    SceneObject* FindNear(SceneObject& object, std::string_view name) const {
        // The nearest match wins: with a Label in each of two rows, a link in a row finds its own.
        // The object passed to the Loader and all outside it are not searched, so parts of a style
        // can't find names around their owner.
        for (SceneObject* o = &object; o && o != open_[0].object; o = o->Parent())
            if (SceneObject* found = o->Find(name)) return found;
        return nullptr;
    }

    const std::string* path_;
    std::vector<TemplateError>* errors_;
    int line_;
    const Style* style_ = nullptr;   // the style that is being read
    SceneObject* top_ = nullptr;
    bool hasOwner_ = false, componentsOnly_ = false;
    std::vector<Open> open_;
    std::vector<PendingLink> links_;
};
}   // namespace

// The first class registered under a name stays; later ones with that name are ignored.
void RegisterComponent(ComponentClass c, const std::type_info& type) {
    if (!ClassByName(c.name)) Classes().emplace_back(type, std::move(c));
}

void SetAssetFinder(AssetFinder finder) { findAsset = finder; }

// Replaces all earlier styles and values. A Loader holds pointers to styles while it reads, so
// this must not be called during loading.
void SetTemplateStyle(std::string_view text, std::string path) {
    stylePath = std::move(path);
    styles.clear();
    styleValues.clear();
    Style* style = nullptr;
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view fullLine = TakeLine(text);
        std::string_view line = fullLine;
        const int depth = TakeIndentation(line);
        std::string kind, name;
        if (depth && style) {
            // Kept with its indentation, because the parts are parsed only when an object uses the
            // style.
            style->parts.append(fullLine) += '\n';
        } else if (NextWord(line, kind) && kind[0] == '$') {
            const auto equals = std::min(kind.find('='), kind.size() - 1);
            // Stored without the '$', which is how Set() looks it up: "$accent=red" is found under
            // "accent".
            styleValues[kind.substr(1, equals - 1)] = kind.substr(equals + 1);
        } else if (NextWord(line, name)) {
            // A second style with the same name replaces the first one completely, including its
            // parts.
            style = &styles[name];
            *style = {kind, std::string(line), "", number};
        } else if (!kind.empty()) {
            EngineError("{0}:{1}: '{2}' has no name", stylePath, number, kind);
        } else if (style && !style->parts.empty()) {
            style->parts += '\n';   // keeps the line numbers right
        }
    }
}

SceneObject* LoadTemplate(std::string_view text, const std::string& path, SceneObject* parent,
                          std::vector<TemplateError>* errors) {
    return Loader(path, parent, errors).Load(text);
}

void ApplySettings(SceneObject& object, std::string_view settings, const std::string& path) {
    Loader(path, nullptr, nullptr, 1).Change(object, settings);
}

// Both pointers are null if the class isn't registered or has no such field. Otherwise the second
// points into the component and is valid only as long as that exists.
std::pair<const Field*, void*> FindField(Component& component, std::string_view name) {
    const ComponentClass* const c = ClassOf(component);
    const Field* const field = c ? c->fields->Find(name) : nullptr;
    return {field, field ? MemberOf(component, *field) : nullptr};
}

namespace {
using Copies = std::vector<std::pair<const Object*, Object*>>;   // originals with their copies

void CopyPlace(const SceneObject& from, SceneObject& to) {
    to.SetRotation(from.Rotation());
    to.SetScale(from.Scale());
    to.SetLayer(from.Layer());
    if (const auto* rect = dynamic_cast<const RectObject*>(&from)) {
        auto& copy = static_cast<RectObject&>(to);
        copy.SetAnchors(rect->AnchorMin(), rect->AnchorMax());
        copy.SetPivot(rect->Pivot());
        copy.SetSizeDelta(rect->SizeDelta());
        // Sets z, which the anchored position doesn't contain. It also overwrites x and y, so the
        // anchored position has to follow.
        copy.SetPosition({0, 0, from.Position().z});
        copy.SetAnchoredPosition(rect->AnchoredPosition());
    } else {
        to.SetPosition(from.Position());
    }
}

// Copies a parent before its children and notes each pair in copies for Relink(). Components of
// unregistered classes are left out, since nothing is known about their fields. The parent must
// not be the original or anything below it, or the copy would become part of what is being copied.
SceneObject& CopyTree(const SceneObject& from, SceneObject* parent, Copies& copies) {
    SceneObject& to = dynamic_cast<const RectObject*>(&from) ? RectObject::Create(from.Name(), parent)
                                                             : SceneObject::Create(from.Name(), parent);
    CopyPlace(from, to);
    copies.emplace_back(&from, &to);
    for (const Ref<Component>& original : from.Components()) {
        const ComponentClass* c = ClassOf(*original);
        if (!c) continue;
        const Ref<Component> copy = c->make();
        // The fields are filled in before Attach(), so the component is never attached with
        // default values. Links still point to the originals at this time.
        CopyFields(*c->fields, dynamic_cast<void*>(copy.get()), dynamic_cast<const void*>(original.get()));
        copy->SetEnabled(original->Enabled());
        to.Attach(copy, c->steps);
        copies.emplace_back(original.get(), copy.get());
    }
    for (std::size_t i = 0; i < from.ChildCount(); ++i) CopyTree(from.Child(i), &to, copies);
    to.SetActive(from.Active());
    return to;
}

void Relink(const FieldTable& table, void* fields, const Copies& copies);

// Walks through records and lists down to the links. A link to something that was copied is
// redirected to the copy; one to an object outside the tree, or to an asset, is not in copies and
// stays shared with the original.
void Relink(const Shape& shape, void* value, const Copies& copies) {
    if (shape.kind == Kind::Record) return Relink(*shape.record, value, copies);
    if (shape.kind == Kind::List)
        for (std::size_t i = 0; i < shape.list->size(value); ++i)
            Relink(*shape.element, const_cast<void*>(shape.list->at(value, i)), copies);
    if (shape.kind != Kind::Link) return;
    const Object* target = shape.link->get(value);
    for (const auto& [original, copy] : copies)
        if (target && original == target) shape.link->set(value, copy);
}

void Relink(const FieldTable& table, void* fields, const Copies& copies) {
    // The fields of a base class are located from the same address as those of the class itself.
    if (table.base) Relink(*table.base, fields, copies);
    for (const Field& field : table.fields) Relink(*field.shape, At(fields, field), copies);
}
}   // namespace

SceneObject& Clone(const SceneObject& original, SceneObject* parent) {
    Copies copies;
    SceneObject& copy = CopyTree(original, parent, copies);
    // A second pass is needed because a component may refer to an object that is copied after it.
    // ClassOf() finds a class here, as CopyTree() adds only components that have one.
    for (const auto& [from, to] : copies)
        if (auto* component = dynamic_cast<Component*>(to))
            Relink(*ClassOf(*component)->fields, dynamic_cast<void*>(component), copies);
    return copy;
}
