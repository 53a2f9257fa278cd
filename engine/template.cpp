#include "engine/template.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/layers.h"
#include <map>
#include <typeindex>

namespace {
std::vector<std::pair<std::type_index, ComponentClass>>& Classes() {
    static std::vector<std::pair<std::type_index, ComponentClass>> classes;
    return classes;
}
const ComponentClass* ClassByName(std::string_view name) {
    for (const auto& [type, c] : Classes())
        if (c.name == name) return &c;
    return nullptr;
}
const ComponentClass* ClassOf(const Component& component) {
    for (const auto& [type, c] : Classes())
        if (type == typeid(component)) return &c;
    return nullptr;
}
AssetFinder findAsset = nullptr;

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
};

void* MemberOf(Component& component, const Field& field) {
    return At(dynamic_cast<void*>(&component), field);
}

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
Setting OfRect(bool (*set)(RectObject&, std::string_view)) {
    return [set](SceneObject& o, std::string_view text) {
        auto* rect = dynamic_cast<RectObject*>(&o);
        return rect && set(*rect, text);
    };
}
const std::map<std::string_view, Setting> settings{
    {"anchor", OfRect([](RectObject& o, std::string_view text) {
         for (const Anchor& a : anchors)
             if (text == a.name) {
                 o.SetAnchors(a.min, a.max);
                 o.SetPivot(a.pivot);
                 if (a.min.x != a.max.x ||
                     a.min.y != a.max.y)   // a stretched side starts as long as its parent's
                     o.SetSizeDelta({a.min.x != a.max.x ? 0 : o.SizeDelta().x,
                                     a.min.y != a.max.y ? 0 : o.SizeDelta().y});
                 return true;
             }
         return false;
     })},
    {"at", OfRect([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetAnchoredPosition(v); });
     })},
    {"size", OfRect([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetSizeDelta(v); });
     })},
    {"margin", OfRect([](RectObject& o, std::string_view text) {
         const auto set = [&](const Vector4& m) { o.SetOffsets({m.x, m.y}, {-m.z, -m.w}); };
         return Read<Vector4>(text, set) || Read<float>(text, [&](float m) { set({m, m, m, m}); });
     })},
    {"pivot", OfRect([](RectObject& o, std::string_view text) {
         return Read<Vector2>(text, [&](auto& v) { o.SetPivot(v); });
     })},
    {"scale",
     [](SceneObject& o, std::string_view text) {
         return Read<Vector3>(text, [&](auto& v) { o.SetScale(v); }) || Read<float>(text, [&](float v) {
                    o.SetScale({v, v, v});
                });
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

// The next word of a line, or the text in quotes that it ends with; false at the line's end.
bool NextWord(std::string_view& line, std::string& word) {
    line.remove_prefix(std::min(line.find_first_not_of(" \t"), line.size()));
    if (line.empty() || line[0] == '#') return false;
    word.clear();
    while (!line.empty() && line[0] != ' ' && line[0] != '\t') {
        if (line[0] != '"') {
            word += line[0];
            line.remove_prefix(1);
            continue;
        }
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

class Loader {
public:
    Loader(const std::string& path, SceneObject* parent, std::vector<TemplateError>* errors)
        : path_(path), errors_(errors) {
        open_.push_back({-1, parent ? parent : &Engine::Get().Root()});
    }

    SceneObject* Load(std::string_view text) {
        for (line_ = 1; !text.empty(); ++line_) {
            const auto end = std::min(text.find('\n'), text.size());
            try {
                ReadLine(text.substr(0, end));
            } catch (const std::exception& e) {
                Report(e.what());
            }
            text.remove_prefix(std::min(end + 1, text.size()));
        }
        for (const Later& later : links_) {
            line_ = later.line;
            Connect(later);
        }
        return top_;
    }

private:
    struct Open {
        int depth;
        SceneObject* object;   // none: left out, with what belongs to it
    };
    struct Later {
        int line;
        Component* component;
        const Field* field;
        std::string name;
    };

    void Report(const std::string& what) {
        TemplateError error{Format("{0}:{1}", path_, line_), what};
        if (errors_)
            errors_->push_back(std::move(error));
        else
            EngineError("{0}: {1}", error.where, error.what);
    }

    void ReadLine(std::string_view line) {
        int depth = 0;
        for (; !line.empty() && (line[0] == ' ' || line[0] == '\t'); line.remove_prefix(1))
            depth += line[0] == '\t' ? 4 : 1;
        while (!line.empty() && line.back() == '\r') line.remove_suffix(1);
        std::string kind, name;
        if (!NextWord(line, kind)) return;
        while (open_.back().depth >= depth) open_.pop_back();
        SceneObject* above = open_.back().object;
        const bool leftOut = open_.size() > 1 && !above;

        if (kind == "+") {
            if (!NextWord(line, kind)) throw std::invalid_argument("a component is missing after '+'");
            if (leftOut) return;
            if (open_.size() == 1) throw std::invalid_argument("a component needs an object above it");
            if (Component* component = AddComponent(*above, kind)) ReadSettings(line, *above, component);
            return;
        }
        open_.push_back({depth, nullptr});
        if (leftOut) return;
        if (!NextWord(line, name)) throw std::invalid_argument("'" + kind + "' has no name");
        const bool plain = kind == "Object" || kind == "Node";
        if (!plain && !ClassByName(kind))
            throw std::invalid_argument("no component is called '" + kind + "'");
        SceneObject& object =
            kind == "Node" ? SceneObject::Create(name, above) : RectObject::Create(name, above);
        open_.back().object = &object;
        if (!top_) top_ = &object;
        ReadSettings(line, object, plain ? nullptr : AddComponent(object, kind));
    }

    Component* AddComponent(SceneObject& object, std::string_view name) {
        const ComponentClass* c = ClassByName(name);
        if (!c) throw std::invalid_argument("no component is called '" + std::string(name) + "'");
        const Ref<Component> component = c->make();
        object.Attach(component, c->steps);
        return component.get();
    }

    // One wrong setting leaves the others standing.
    void ReadSettings(std::string_view line, SceneObject& object, Component* component) {
        std::string word;
        while (NextWord(line, word)) {
            const auto equals = word.find('=');
            const std::string key = word.substr(0, equals),
                              text = equals == word.npos ? "true" : word.substr(equals + 1);
            const ComponentClass* c = component ? ClassOf(*component) : nullptr;
            const Field* field = c ? c->fields->Find(key) : nullptr;
            const auto common = settings.find(key);
            if (field && field->shape->kind == Kind::Link)
                links_.push_back({line_, component, field, text});
            else if (field ? !ParseField(*field->shape, text, MemberOf(*component, *field))
                           : common == settings.end() || !common->second(object, text))
                Report(field || common != settings.end()
                           ? "'" + text + "' doesn't fit " + key
                           : (c ? c->name : "an object") + " has no setting '" + key + "'");
        }
    }

    void Connect(const Later& later) {
        void* link = MemberOf(*later.component, *later.field);
        if (SceneObject* target = top_->Find(later.name)) {
            if (later.field->shape->link->set(link, target)) return;
            for (const Ref<Component>& c : target->Components())
                if (later.field->shape->link->set(link, c.get())) return;
            return Report("'" + later.name + "' is not what " + later.field->key + " takes");
        }
        const Ref<Object> asset = findAsset ? findAsset(later.name, *later.field->shape) : nullptr;
        if (!asset || !later.field->shape->link->set(link, asset.get()))
            Report("nothing is called '" + later.name + "'");
    }

    const std::string& path_;
    std::vector<TemplateError>* errors_;
    int line_ = 0;
    SceneObject* top_ = nullptr;
    std::vector<Open> open_;
    std::vector<Later> links_;
};
}   // namespace

void RegisterComponent(ComponentClass c, const std::type_info& type) {
    if (!ClassByName(c.name)) Classes().emplace_back(type, std::move(c));
}
void SetAssetFinder(AssetFinder finder) { findAsset = finder; }

SceneObject* LoadTemplate(std::string_view text, const std::string& path, SceneObject* parent,
                          std::vector<TemplateError>* errors) {
    return Loader(path, parent, errors).Load(text);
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
        copy.SetPosition({0, 0, from.Position().z});
        copy.SetAnchoredPosition(rect->AnchoredPosition());
    } else {
        to.SetPosition(from.Position());
    }
}

SceneObject& CopyTree(const SceneObject& from, SceneObject* parent, Copies& copies) {
    SceneObject& to = dynamic_cast<const RectObject*>(&from) ? RectObject::Create(from.Name(), parent)
                                                             : SceneObject::Create(from.Name(), parent);
    CopyPlace(from, to);
    copies.emplace_back(&from, &to);
    for (const Ref<Component>& original : from.Components()) {
        const ComponentClass* c = ClassOf(*original);
        if (!c) continue;
        const Ref<Component> copy = c->make();
        CopyFields(*c->fields, dynamic_cast<void*>(copy.get()), dynamic_cast<const void*>(original.get()));
        copy->SetEnabled(original->Enabled());
        to.Attach(copy, c->steps);
        copies.emplace_back(original.get(), copy.get());
    }
    for (std::size_t i = 0; i < from.ChildCount(); ++i) CopyTree(from.Child(i), &to, copies);
    to.SetActive(from.Active());
    return to;
}

void Relink(const Record& record, void* fields, const Copies& copies);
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
void Relink(const Record& record, void* fields, const Copies& copies) {
    if (record.base) Relink(*record.base, fields, copies);
    for (const Field& field : record.fields) Relink(*field.shape, At(fields, field), copies);
}
}   // namespace

SceneObject& Clone(const SceneObject& original, SceneObject* parent) {
    Copies copies;
    SceneObject& copy = CopyTree(original, parent, copies);
    for (const auto& [from, to] : copies)
        if (auto* component = dynamic_cast<Component*>(to))
            Relink(*ClassOf(*component)->fields, dynamic_cast<void*>(component), copies);
    return copy;
}
