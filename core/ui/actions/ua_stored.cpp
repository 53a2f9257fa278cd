// The binary object graph in which the editor of UI actions stores them: a list of records, each an object
// with its class, the names and types of its members, and their values. Objects refer to each other by
// numbers.
#include "base/class_name.h"
#include "base/format.h"
#include "core/ui/actions/ua_kinds.h"
#include "native/base64.h"
#include <cstring>
#include <deque>
#include <map>

namespace GameUI {
namespace {
// The first byte of each record. The numbers are part of the stored data, and the one-byte
// underlying type matters too, because Put writes a value at its own size.
enum RecordType : std::uint8_t {
    StreamHeader = 0,
    ClassWithId = 1,
    SystemClass = 4,
    OwnClass = 5,
    ObjectString = 6,
    BinaryArray = 7,
    MemberPrimitive = 8,
    MemberReference = 9,
    ObjectNull = 10,
    MessageEnd = 11,
    Library = 12,
    ManyNulls = 13,
    VeryManyNulls = 14,
    ArrayOfObjects = 16
};

// Stored as one byte each. SkipTypeInfo relies on OfOwnClass being the last supported number.
enum MemberType : std::uint8_t { Primitive, String, AnyObject, OfSystemClass, OfOwnClass };

enum PrimitiveType : std::uint8_t {
    Boolean = 1,
    Byte = 2,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    Single = 11
};

// Limits both reading and writing. It also ends the work when nodes form a cycle or share parts
// many times over.
constexpr int maxNodes = 10'000;
constexpr const char *nodeSpace = "GameUI.UIAction.Node.", *valueSpace = "GameUI.UIAction.";
const std::string baseClass = Format("{0}UABase", nodeSpace);
// Must stay below baseClass, from which it is built during initialization. Its "System." prefix
// makes PutClass store it without a library number.
const std::string listClass = Format("System.Collections.Generic.List`1[[{0}, UIAction]]", baseClass);

// The names of the members of small values.
std::vector<std::string> PartsOf(const Shape& shape) {
    // This is the order in which the writer stores the parts. The reader finds them by name, so it
    // accepts any order. An empty result marks a shape that isn't made of named floats.
    if (&shape == &shapeOf<Vector3>) return {"z", "x", "y"};
    if (&shape == &shapeOf<Color>) return {"r", "g", "b", "a"};
    return {};
}

// Treats the value as consecutive floats and uses the letter's place as the index: "z" in "xyz"
// gives 2, "a" in "rgba" gives 3. Null if the letter isn't there.
float* PartOf(const Shape& shape, void* value, const std::string& part) {
    constexpr std::string_view vector = "xyz", color = "rgba";
    const std::size_t index = (&shape == &shapeOf<Color> ? color : vector).find(part);
    return index == vector.npos ? nullptr : static_cast<float*>(value) + index;
}

// Works in two passes: first all records are collected by number, then nodes are built from the
// root. An object may be referred to before its record appears, so nodes can't be built while
// reading.
class StoredReader {
public:
    explicit StoredReader(std::string bytes) : bytes_(std::move(bytes)) {}

    Ref<UABase> Read() {
        if (Take<std::uint8_t>() != StreamHeader) throw std::invalid_argument("not a stored action");
        const int root = Take<std::int32_t>();
        // Three more header numbers, 12 bytes, which aren't used but must be passed to reach the
        // first record.
        Take<std::array<std::int32_t, 3>>();
        // The returned values can be dropped, because objects and strings are also kept by number
        // in objects_ and texts_. Data without an end record runs into the exception in Take.
        while (ReadValue(0)) {
        }
        return Node(root, 0);
    }

private:
    struct Value {
        enum { None, Number, Text, Reference } kind = None;
        double number = 0;   // or the number of the referenced object
        std::string text;
    };

    struct Member {
        std::string name;
        std::uint8_t type = AnyObject, primitive = 0;
    };

    struct Class {
        std::string name;
        std::vector<Member> members;
    };

    struct Stored {
        // Null for an array. Otherwise it points into classes_, and objects of the same class may
        // share it.
        const Class* itsClass = nullptr;
        std::vector<Value> values;   // the values of the object's members, or of an array
    };

    template <class T> T Take() {
        // position_ never passes the end, so the subtraction can't wrap around.
        if (bytes_.size() - position_ < sizeof(T)) throw std::invalid_argument("unexpected end of data");
        T value;
        // Copied rather than cast, since a value can start at any byte and may be misaligned.
        std::memcpy(&value, bytes_.data() + position_, sizeof value);
        position_ += sizeof value;
        return value;
    }

    std::string TakeText() {
        std::size_t length = 0;
        // The length comes in groups of 7 bits, lowest first, and a set high bit means that more
        // follow. Bytes 200 and 1 give 72 + (1 << 7) = 200. A fifth byte must be the last.
        for (int shift = 0;; shift += 7) {
            const auto byte = Take<std::uint8_t>();
            length |= std::size_t(byte & 127) << shift;
            if (byte < 128) break;
            if (shift > 21) throw std::invalid_argument("string too long");
        }
        if (length > bytes_.size() - position_) throw std::invalid_argument("unexpected end of data");
        position_ += length;
        return bytes_.substr(position_ - length, length);
    }

    std::size_t TakeCount() {   // number of items that take at least a byte each
        const auto count = Take<std::int32_t>();
        // Checked before anything is allocated, so the resize of a class's members stays in
        // proportion to the data.
        if (count < 0 || std::size_t(count) > bytes_.size() - position_)
            throw std::invalid_argument("invalid count");
        return count;
    }

    // All numbers are widened to double, which is exact except for Int64 values beyond 2^53. An
    // unknown type has to throw, as the number of bytes to pass isn't known.
    double TakeNumber(std::uint8_t type) {
        switch (type) {
        case Boolean:
        case Byte: return Take<std::uint8_t>();
        case Double: return Take<double>();
        case Int16: return Take<std::int16_t>();
        case Int32: return Take<std::int32_t>();
        case Int64: return double(Take<std::int64_t>());
        case Single: return double(Take<float>());
        default: throw std::invalid_argument("unsupported member type");
        }
    }

    // Only the type of a primitive is kept, because TakeNumber needs it later. Class names and
    // library numbers are read just to move past them.
    void SkipTypeInfo(Member& member) {
        if (member.type == Primitive) member.primitive = Take<std::uint8_t>();
        if (member.type == OfSystemClass || member.type == OfOwnClass) TakeText();
        if (member.type == OfOwnClass) Take<std::int32_t>();
        if (member.type > OfOwnClass) throw std::invalid_argument("unsupported member type");
    }

    // Reads the next record; nullopt at the end. The objects in an object are either nested in it or
    // referenced.
    std::optional<Value> ReadValue(int depth) {
        if (depth > 100) throw std::invalid_argument("objects nested too deeply");
        switch (const auto type = Take<std::uint8_t>()) {
        case MessageEnd: return std::nullopt;
        case Library:
            Take<std::int32_t>();
            TakeText();
            // A library isn't a value, so the record after it is returned instead. The increased
            // depth also limits a long run of libraries.
            return ReadValue(depth + 1);
        case ObjectNull: return Value();
        case MemberReference: return Value{Value::Reference, double(Take<std::int32_t>()), {}};
        case MemberPrimitive: {
            const auto primitive = Take<std::uint8_t>();
            return Value{Value::Number, TakeNumber(primitive), {}};
        }
        case ObjectString: {
            const int id = Take<std::int32_t>();
            Value text{Value::Text, 0, TakeText()};
            // Kept so that a later reference to this number can be resolved in Set.
            texts_[id] = text.text;
            return text;
        }
        case ClassWithId: {
            const int id = Take<std::int32_t>(), knownId = Take<std::int32_t>();
            const auto found = objects_.find(knownId);
            // Reuses the class of an object that came earlier in the data. Arrays are in objects_
            // too but have no class, so they are refused here.
            if (found == objects_.end() || !found->second.itsClass)
                throw std::invalid_argument("unknown class");
            return ReadMembers(id, *found->second.itsClass, depth);
        }
        case SystemClass:
        case OwnClass: {
            const int id = Take<std::int32_t>();
            Class& c = classes_.emplace_back();
            c.name = TakeText();
            c.members.resize(TakeCount());
            // The data holds all names, then all types, then all type details, hence three loops
            // that can't be merged.
            for (Member& member : c.members) member.name = TakeText();
            for (Member& member : c.members) member.type = Take<std::uint8_t>();
            for (Member& member : c.members) SkipTypeInfo(member);
            if (type == OwnClass) Take<std::int32_t>();
            return ReadMembers(id, c, depth);
        }
        case BinaryArray: {
            const int id = Take<std::int32_t>();
            const auto arrayType = Take<std::uint8_t>();
            const auto rank = Take<std::int32_t>();
            if (arrayType != 0 || rank != 1) throw std::invalid_argument("unsupported array type");
            const std::size_t count = TakeCount();
            // The element type is needed only to get past its details; ReadItems reads each item
            // as a record of its own.
            Member element{"", Take<std::uint8_t>()};
            SkipTypeInfo(element);
            return ReadItems(id, count, depth);
        }
        case ArrayOfObjects: {
            // Taken in its own statement, because the order in which function arguments are
            // evaluated isn't fixed.
            const int id = Take<std::int32_t>();
            return ReadItems(id, TakeCount(), depth);
        }
        default: throw std::invalid_argument("unsupported record type");
        }
    }

    Value ReadMembers(int id, const Class& c, int depth) {
        // The class is registered before the members are read, so that a nested object can already
        // name this one as the source of its class.
        objects_[id].itsClass = &c;
        std::vector<Value> values;
        // A primitive is stored bare, without a record type, while other members are full records.
        // If the data ends with MessageEnd here, value() throws.
        for (const Member& member : c.members)
            values.push_back(member.type == Primitive ? Value{Value::Number, TakeNumber(member.primitive), {}}
                                                      : ReadValue(depth + 1).value());
        objects_[id].values = std::move(values);
        return {Value::Reference, double(id), {}};
    }

    Value ReadItems(int id, std::size_t count, int depth) {
        std::vector<Value> values;
        while (values.size() < count) {
            // Looks at the next byte without taking it, since one record can stand for many nulls.
            // At the end of the data the 0 leads to ReadValue, which throws.
            const auto next = std::uint8_t(position_ < bytes_.size() ? bytes_[position_] : 0);
            if (next == ManyNulls || next == VeryManyNulls) {   // a list's unused capacity
                ++position_;
                const std::size_t nullCount =
                    next == ManyNulls ? Take<std::uint8_t>() : std::size_t(Take<std::int32_t>());
                // With 3 of 8 items read, a run of 5 nulls fills the list up to 8. A longer run is
                // cut off at count.
                values.resize(std::min(values.size() + nullCount, count));
            } else {
                values.push_back(ReadValue(depth + 1).value());
            }
        }
        objects_[id].values = std::move(values);
        return {Value::Reference, double(id), {}};
    }

    const Stored& Object(const Value& value) const {
        const auto found = objects_.find(int(value.number));
        // Strings are kept in texts_ only, so a reference to a string fails here just like a null
        // or an unknown number.
        if (value.kind != Value::Reference || found == objects_.end())
            throw std::invalid_argument("missing member");
        return found->second;
    }

    const Value* Find(const Stored& object, std::string_view name) const {
        // ReadMembers stores one value per member, so the same index serves both vectors. An array
        // has no class and finds nothing.
        for (std::size_t i = 0; object.itsClass && i < object.values.size(); ++i)
            if (object.itsClass->members[i].name == name) return &object.values[i];
        return nullptr;
    }

    double Number(const Value* value) const {   // also of an enumeration, which is an object
        // An enumeration is an object whose single member "value__" holds the number. A missing or
        // null value counts as 0.
        if (value && value->kind == Value::Reference) value = Find(Object(*value), "value__");
        return value && value->kind == Value::Number ? value->number : 0;
    }

    static std::string ShortName(const Stored& object) {
        const std::string& name = object.itsClass ? object.itsClass->name : "";
        // "GameUI.UIAction.Node.UAWait" gives "UAWait". Without a dot, rfind returns npos, and
        // adding 1 wraps to 0, which keeps the whole name.
        return name.substr(name.rfind('.') + 1);
    }

    Ref<UABase> Node(int id, int depth) {
        if (depth > 50) throw std::invalid_argument("nodes nested too deeply");
        // The depth limit alone wouldn't do: a node referred to twice is built twice, so sharing
        // at each level could double the work every time.
        if (++nodes_ > maxNodes) throw std::invalid_argument("too many nodes");
        const Stored& object = Object({Value::Reference, double(id), {}});
        const UAKind& kind = UAKind::Find(ShortName(object));
        const Ref<UABase> node = kind.create();
        // Goes through the node's own fields and then those of its bases. A plain field missing
        // from the data keeps the value it was created with, but a missing vector or color is an
        // error.
        for (const FieldTable* table = kind.fields; table; table = table->base)
            for (const Field& field : table->fields)
                if (const Value* const value = Find(object, field.name))
                    Set(kind, *node, field, *value, depth);
                else if (!PartsOf(*field.shape).empty())
                    throw std::invalid_argument(Format("{0} has no {1}", kind.name, field.name));
        return node;
    }

    void Set(const UAKind& kind, UABase& node, const Field& field, const Value& value, int depth) {
        void* const member = At(dynamic_cast<void*>(&node), field);
        switch (field.shape->kind) {
        case Kind::F32: *static_cast<float*>(member) = float(Number(&value)); return;
        case Kind::I32:
        // Writes through an int32 pointer, so the enumerations used as fields must be 32 bits
        // wide.
        case Kind::Enum: *static_cast<std::int32_t*>(member) = std::int32_t(Number(&value)); return;
        case Kind::String:
            *static_cast<std::string*>(member) =
                value.kind == Value::Reference ? texts_[int(value.number)] : value.text;
            return;
        case Kind::Link:
            // A null link leaves the member as it was created.
            if (value.kind != Value::None) kind.AddPart(node, Node(int(value.number), depth + 1));
            return;
        case Kind::List: {
            const Stored& list = Object(value);
            const Value* const items = Find(list, "_items");
            if (!items) throw std::invalid_argument("a list has no elements");
            const auto& nodes = Object(*items).values;
            // The array can be longer than the list because of spare capacity: with 4 slots and
            // "_size" 3, only the first 3 are nodes.
            for (std::size_t i = 0; i < std::min(nodes.size(), std::size_t(Number(Find(list, "_size")))); ++i)
                kind.AddPart(node, Node(int(nodes[i].number), depth + 1));
            return;
        }
        default: break;
        }
        if (field.shape == &shapeOf<Easer>) {
            // The writer stores a linear easer as null, and null leaves the easer that the node
            // was created with.
            if (value.kind != Value::None) *static_cast<Easer*>(member) = ReadEaser(Object(value));
            return;
        }
        const Stored& object = Object(value);
        for (const std::string& part : PartsOf(*field.shape))
            *PartOf(*field.shape, member, part) = float(Number(Find(object, part)));
    }

    // Tries the known ease types until one has the stored class name. The parameter is the first
    // member, whatever its name; without members it keeps its default.
    Easer ReadEaser(const Stored& object) const {
        for (const EnumText& type : EnumTexts(EaseType())) {
            Easer easer{EaseType(type.value)};
            if (easer.Class() != ShortName(object)) continue;
            if (!object.values.empty()) easer.parameter = float(object.values[0].number);
            return easer;
        }
        throw std::invalid_argument("unknown easer " + ShortName(object));
    }

    const std::string bytes_;
    std::size_t position_ = 0;
    // A deque, because adding a class must not move the earlier ones: objects point to them, and
    // ReadMembers walks through a class while nested objects add more.
    std::deque<Class> classes_;
    std::map<int, Stored> objects_;
    std::map<int, std::string> texts_;
    int nodes_ = 0;
};

// Writes objects from a queue: a member that refers to an object gets its number at once, and the
// object's record follows later. This keeps records flat instead of nested. An instance serves one
// Write, since the numbers aren't reset.
class StoredWriter {
public:
    std::string Write(const UABase& root) {
        // The first 1 is the number of the root, which matches because the Later call below is the
        // first to take a number. The literals are ints, so the header is 1 + 4 * 4 = 17 bytes.
        Put(StreamHeader, 1, -1, 1, 0);
        Put(Library, libraryId);
        PutText("UIAction");
        // The queue is emptied before Write returns, so references to the root and pointers into
        // its nodes stay valid in the queued functions.
        Later([this, &root](int id) { PutNode(root, id); });
        while (!waiting_.empty()) {
            const auto next = std::move(waiting_.front());
            waiting_.pop_front();
            next();
        }
        Put(MessageEnd);
        return std::move(bytes_);
    }

private:
    // Object numbers count up from 1 and would meet this one only at a million.
    static constexpr std::int32_t libraryId = 1'000'000;

    // Appends the raw bytes of each argument in order. The argument's type decides the size: 4
    // bytes for an int, 1 for the enumerations above, so changing a type changes the format.
    template <class... Values> void Put(Values... values) {
        (bytes_.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
    }

    void PutText(const std::string& text) {
        std::size_t length = text.size();
        // The reverse of TakeText. For 300 the first byte is 44 + 128 = 172, as the cast drops the
        // higher bits, and the second is 300 >> 7 = 2.
        for (; length > 127; length >>= 7) Put(std::uint8_t(length | 128));
        Put(std::uint8_t(length));
        bytes_ += text;
    }

    // Objects are stored one after another, and refer to each other by number.
    int Later(const std::function<void(int id)>& put) {
        // Strings and enumerations, which are written in place, take their numbers from the same
        // counter, so no two objects share one.
        const int id = ++lastId_;
        waiting_.push_back([put, id] { put(id); });
        return id;
    }

    void Refer(const std::function<void(int id)>& put) { Put(MemberReference, Later(put)); }

    struct Member {
        std::string name;
        MemberType type;
        PrimitiveType primitive{};
        std::string itsClass{};
    };

    // The caller must write the members' values right after this, in the same order, as the data
    // ties them to the members only by position.
    void PutClass(int id, const std::string& name, const std::vector<Member>& members) {
        const bool isOwnClass = !name.starts_with("System.");
        Put(isOwnClass ? OwnClass : SystemClass, std::int32_t(id));
        PutText(name);
        Put(std::int32_t(members.size()));
        for (const Member& member : members) PutText(member.name);
        for (const Member& member : members) Put(member.type);
        for (const Member& member : members) {
            if (member.type == Primitive) Put(member.primitive);
            if (member.type == OfSystemClass || member.type == OfOwnClass) PutText(member.itsClass);
            if (member.type == OfOwnClass) Put(libraryId);
        }
        if (isOwnClass) Put(libraryId);
    }

    // Must agree with PutMember: a member described as Primitive is written bare, and the others
    // as records.
    static Member Describe(const Field& field) {
        const std::string name = field.name;
        switch (field.shape->kind) {
        case Kind::F32: return {name, Primitive, Single};
        case Kind::I32: return {name, Primitive, Int32};
        case Kind::String: return {name, String};
        case Kind::List: return {name, OfSystemClass, {}, listClass};
        default: return {name, OfOwnClass, {}, ClassOf(field)};
        }
    }

    static std::string ClassOf(const Field& field) {
        if (field.shape->kind == Kind::Link) return baseClass;
        // The last name is used for every shape not listed, so a new value type needs its own line
        // here.
        const char* const name = field.shape == &shapeOf<Vector3>            ? "UAV3"
                                 : field.shape == &shapeOf<Color>            ? "UAColor"
                                 : field.shape == &shapeOf<Easer>            ? "Easer"
                                 : field.shape == &shapeOf<UA_POSITION_TYPE> ? "UA_POSITION_TYPE"
                                 : field.shape == &shapeOf<UA_VALUE_TYPE>    ? "UA_VALUE_TYPE"
                                                                             : "UA_LOGTYPE";
        return Format("{0}{1}", valueSpace, name);
    }

    void PutNode(const UABase& node, int id) {
        if (++nodes_ > maxNodes) throw std::invalid_argument("too many nodes, or a node contains itself");
        const std::string fullName = ClassName(typeid(node)), name = fullName.substr(fullName.rfind('.') + 1);
        const UAKind& kind = UAKind::Find(name);
        std::vector<const Field*> fields;
        // The node's own fields come first, then its bases'. The same vector serves the
        // descriptions and the values, which keeps them in step.
        for (const FieldTable* table = kind.fields; table; table = table->base)
            for (const Field& field : table->fields) fields.push_back(&field);
        std::vector<Member> members;
        for (const Field* field : fields) members.push_back(Describe(*field));
        PutClass(id, nodeSpace + name, members);
        for (const Field* field : fields) PutMember(*field, At(dynamic_cast<const void*>(&node), *field));
    }

    void PutMember(const Field& field, const void* value) {
        const Shape& shape = *field.shape;
        switch (shape.kind) {
        case Kind::F32: return Put(*static_cast<const float*>(value));
        case Kind::I32: return Put(*static_cast<const std::int32_t*>(value));
        case Kind::String:
            Put(ObjectString, ++lastId_);
            return PutText(*static_cast<const std::string*>(value));
        case Kind::Enum:
            // Stored in place as an object with one member, the form that Number reads.
            PutClass(++lastId_, ClassOf(field), {{"value__", Primitive, Int32}});
            return Put(*static_cast<const std::int32_t*>(value));
        case Kind::Link: return PutReference(shape.link->get(value));
        case Kind::List: return Refer([this, &shape, value](int id) { PutList(shape, value, id); });
        default: break;
        }
        if (&shape == &shapeOf<Easer>) return PutEaser(*static_cast<const Easer*>(value));
        // Capturing the field by reference works because it is an entry of the kind's table, not a
        // local copy.
        Refer([this, &field, value](int id) {
            std::vector<Member> members;
            for (const std::string& part : PartsOf(*field.shape))
                members.push_back({part, Primitive, Single});
            PutClass(id, ClassOf(field), members);
            // The cast is needed only because PartOf takes a non-const pointer; the value is just
            // read.
            for (const Member& part : members)
                Put(*PartOf(*field.shape, const_cast<void*>(value), part.name));
        });
    }

    // A node that several members refer to is queued for each of them, and so stored as separate
    // copies. Null, or an object that isn't an action, is stored as null.
    void PutReference(Object* node) {
        if (auto* const part = dynamic_cast<const UABase*>(node))
            Refer([this, part](int id) { PutNode(*part, id); });
        else
            Put(ObjectNull);
    }

    void PutList(const Shape& shape, const void* list, int id) {
        const auto count = std::int32_t(shape.list->size(list));
        PutClass(id, listClass,
                 {{"_items", OfOwnClass, {}, baseClass + "[]"},
                  {"_size", Primitive, Int32},
                  {"_version", Primitive, Int32}});
        Refer([this, &shape, list, count](int itemsId) {
            // The fields that the BinaryArray case reads: number, array type 0, rank 1, count and
            // element type, then the element's class and library.
            Put(BinaryArray, itemsId, std::uint8_t(0), 1, count, OfOwnClass);
            PutText(baseClass);
            Put(libraryId);
            for (std::int32_t i = 0; i < count; ++i)
                PutReference(shape.element->link->get(shape.list->at(list, i)));
        });
        // These are "_size" and "_version". They directly follow the reference to "_items",
        // because the array itself is written later from the queue.
        Put(count, count);
    }

    void PutEaser(const Easer& easer) {
        if (easer.type == EaseType::Linear) return Put(ObjectNull);
        Refer([this, easer](int id) {
            std::vector<Member> members;
            // Relies on the order of EaseType: the types from EaseIn on have a rate. Only one
            // float is written below, so a type may have just one of the two members.
            if (easer.type >= EaseType::EaseIn) members.push_back({"rate", Primitive, Single});
            if (easer.Class().starts_with("Elastic")) members.push_back({"period", Primitive, Single});
            PutClass(id, valueSpace + std::string(easer.Class()), members);
            if (!members.empty()) Put(easer.parameter);
        });
    }

    std::string bytes_;
    std::deque<std::function<void()>> waiting_;
    int lastId_ = 0, nodes_ = 0;
};
}   // namespace

// Throws on bad input, as does StoreAction; UAScript catches and logs it.
Ref<UABase> ReadStoredAction(std::string_view base64) {
    const std::optional<std::string> bytes = FromBase64(base64);
    if (!bytes) throw std::invalid_argument("not Base64");
    return StoredReader(*bytes).Read();
}

std::string StoreAction(const UABase& node) { return ToBase64(StoredWriter().Write(node)); }
}   // namespace GameUI
