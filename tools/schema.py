#!/usr/bin/env python3
"""schema.py FILE OUT      writes the C++ for a schema file (*.msg, *.ids) into the folder OUT
schema.py FOLDER OUT    writes the tables of the messages that all files of the folder declare

docs/schema.md explains the notation. The build runs this for every such file; see tools/module.cmake.
"""
import collections
import itertools
import pathlib
import re
import sys
import textwrap
import zlib

TYPES = {   # the C++ type, and the kinds of messages that can have such fields
    "bool": ("bool", "json wire"),
    "u8": ("std::uint8_t", "fixed"),
    "i16": ("std::int16_t", "fixed"),
    "u16": ("std::uint16_t", "fixed"),
    "i32": ("std::int32_t", "json wire"),
    "u32": ("std::uint32_t", "wire fixed"),
    "i64": ("std::int64_t", "json"),
    "u64": ("std::uint64_t", "wire fixed"),
    "f32": ("float", "json wire"),
    "f64": ("double", "json"),
    "str": ("MaybeText", "json wire"),
    "text": ("MaybeText", "fixed"),   # text40: 40 bytes long
    "flag": ("", "json"),             # only whether the key is there
}
EVENT_TYPES = {   # what an event can carry, besides records and objects
    "bool": "bool",
    "int": "int",
    "uint": "std::uint32_t",
    "int64": "std::int64_t",
    "float": "float",
    "text": "std::string",
    "any": "EventArg",   # one of several types
}
BASES = {"json": "JsonMessage", "wire": "WireMessage", "fixed": "FixedMessage"}
MARKS = ("asks", "repeats", "pays", "says")   # what a request does; see protocol/message_row.h


class Broken(Exception):
    def __init__(self, line, text, path=None):
        super().__init__(text)
        self.line, self.path = line, path


# ---- Reading a file

class Words:
    """The words of the text, one after the other."""

    def __init__(self, text):
        self.words, self.at, line = [], 0, 1
        for match in re.finditer(r"#[^\n]*|\n|-?\w[\w.]*(?:::\w+)*|\S", text):
            self.words.append((match[0], line))
            line += match[0] == "\n"
        self.words.append(("", line))

    @property
    def word(self):
        return self.words[self.at][0]

    @property
    def line(self):
        return self.words[self.at][1]

    def take(self, word):
        found = self.word == word
        self.at += found
        return found

    def want(self, pattern, what):
        if not re.fullmatch(pattern, self.word):
            word = {"": "the end of the file", "\n": "the end of the line"}.get(self.word, f"'{self.word}'")
            raise Broken(self.line, f"expected {what}, not {word}")
        self.at += 1
        return self.words[self.at - 1][0]

    def name(self, what="a name"):
        return self.want(r"[A-Za-z_]\w*", what)

    def names(self):
        found = [self.name()]
        while self.word not in ("{", "\n"):
            found.append(self.name("a name or '{'"))
        return found

    def number(self):
        return int(self.want(r"-?\d+", "a number"))

    def skip(self):
        """Skips to the next statement, and returns the comment directly above it."""
        comment = []
        while re.match(r"[\n;#]", self.word):
            if self.word.startswith("#"):
                alone = self.at == 0 or self.words[self.at - 1][0] == "\n"
                text = self.note()
                if alone:
                    comment.append(text)
                    self.take("\n")
            else:
                if self.word == "\n":
                    comment = []
                self.at += 1
        return comment

    def note(self):
        """Takes the comment that begins here, if there is one."""
        if not self.word.startswith("#"):
            return ""
        self.at += 1
        return self.words[self.at - 1][0][1:].strip()

    def open(self):
        """Enters the braces, and returns the comment behind the opening one."""
        self.skip()
        self.want("{", "'{'")
        note = self.note()
        return [note] if note else []


class Enum:
    """An enumeration, or a table of plain numbers: `ids` become a struct, `events` a namespace that many files
    share."""

    kind, others = None, ()

    def __init__(self, words, comment, word="enum"):
        self.ids, self.events, self.line = word != "enum", word == "events", words.line
        self.name = words.name()
        self.named = words.take("named")
        self.open = words.take("open")
        self.bus = "UIEventManager"   # the class on which the events are raised
        if self.events and words.take("on"):
            self.bus = words.want(r"[A-Za-z_]\w*(::\w+)?", "a class")
        self.values, by_value, value = {}, {}, -1   # name: (value, comment above, note behind)
        twice = None   # the first value that two names have: its line, both names and the value
        self.carried = {}   # name of an event: the type of its argument
        self.marked = []   # the values of names with a star
        self.comment = comment + words.open()
        while True:
            comment = words.skip()
            if words.take("}"):
                break
            line, name = words.line, words.name("a name or '}'")
            if name in self.values:
                raise Broken(line, f"{self.name} has two {name}")
            marked = words.take("*")
            value, shared = self.number(name) if self.events else value + 1, False
            if words.take("="):
                if words.word in self.carried:
                    self.carried[name] = self.carried[words.word]
                value, shared = self.given(words)
            if value in by_value and not shared:
                twice = twice or (line, name, by_value[value], value)
            by_value[value] = name
            self.marked += [value] * marked
            note = ""
            if self.events and words.take(":"):
                self.carried[name] = Carried(words)
                note = self.carried[name].name
            self.values[name] = (value, comment, ": ".join(filter(None, (note, words.note()))))
        if not self.values:
            raise Broken(self.line, f"{self.name} is empty")
        if twice:
            line, name, other, value = twice
            free = next(each for each in itertools.count(value) if each not in by_value)
            raise Broken(line, f"{name} and {other} are both {value}; {free} is free")

    def given(self, words):
        """The value behind '=', and whether it is that of another name. Names joined with '|' make a set of bits."""
        if re.match(r"-?\d", words.word):
            return words.number(), False
        value, count = 0, 0
        while not count or words.take("|"):
            words.take("\n")
            line, name = words.line, words.name("a number or a name")
            if name not in self.values:
                raise Broken(line, f"no name above is called {name}")
            value, count = value | self.values[name][0], count + 1
        return value, count == 1

    def number(self, name):
        """The number of an event that has none in the file."""
        return 1 << 30 | zlib.crc32(f"{self.name}::{name}".encode()) >> 2

    def first(self):
        return next(iter(self.values))

    def needs(self):
        return set()

    def check(self):
        pass


class Carried:
    """The type of an event's argument, such as `text id`, `int? place`, `enum GoodsType` or `[Ref<Pet>]`."""

    def __init__(self, words):
        is_list = words.take("[")
        is_ref = words.take("Ref") and bool(words.want("<", "'<'"))
        self.keyword = next((word for word in ("class", "enum") if words.take(word)), "struct")
        self.declared = words.want(r"[A-Za-z_]\w*(::\w+)?", "a type")
        self.type = EVENT_TYPES.get(self.declared, self.declared)
        if is_ref:
            words.want(">", "'>'")
            self.type = f"Ref<{self.type}>"
        if is_list:
            words.want("]", "']'")
            self.type = f"std::vector<{self.type}>"
        if words.take("?"):
            self.type = f"Maybe<{self.type}>"
        self.name = words.name() if re.match(r"\w", words.word) else ""

    def declaration(self):
        """A line that makes the type known, without its header."""
        if self.declared in EVENT_TYPES:
            return ""
        return declaration(self.keyword.replace("enum", "enum class"), self.declared)


def declaration(keyword, declared):
    *space, name = declared.split("::")
    line = f"{keyword} {name};"
    return f"namespace {space[0]} {{ {line} }}" if space else line


class Texts:
    """Names for texts: keys of texts, names of panels."""

    kind, others = None, ()

    def __init__(self, words, comment):
        self.line, self.name = words.line, words.name()
        self.values = {}   # name: text
        self.comment = comment + words.open()
        while True:
            words.skip()
            if words.take("}"):
                return
            line, text = words.line, words.want(r"[\w.]+", "a text or '}'")
            name = text.replace(".", "_")
            if words.take("="):
                text = words.want(r"[\w.]+", "a text")
            if name in self.values:
                raise Broken(line, f"{self.name} has two {name}")
            if not re.fullmatch(r"[A-Za-z_]\w*", name):
                raise Broken(line, f"'{text}' needs a name: Name = {text}")
            self.values[name] = text

    def needs(self):
        return set()

    def check(self):
        pass


# An id on a kind of connection, with the message that the client sends, and the one that it receives.
MessageRow = collections.namedtuple("MessageRow", "line ids channel name id sent received mark resent")


def message_rows(words):
    """The lines of `ids ELobbyMsgProto on LobbyMessages { … }`."""
    ids, _, channel = words.name(), words.want("on", "'on'"), words.name()
    words.open()
    while True:
        words.skip()
        if words.take("}"):
            return
        line, name = words.line, words.name("an id or '}'")
        words.want("=", "'='")
        value = words.number()
        sent, received = (None if words.take("-") else words.name("a message or '-'") for _ in range(2))
        mark = next((mark for mark in MARKS if words.take(mark)), None)
        yield MessageRow(line, ids, channel, name, value, sent, received, mark, words.take("resent"))
        words.note()
        words.want(r"\n", "a new line")


class Field:
    def __init__(self, words, comment, kind):
        self.comment, self.line = comment, words.line
        self.number = words.number() if re.fullmatch(r"-?\d+", words.word) else 0
        self.key = words.name("a field")
        self.property = self.key
        if kind == "json":
            self.property = "".join(part[:1].upper() + part[1:] for part in self.key.split("_"))
        self.required = words.take("!")
        self.list = words.take("[")
        # An enumeration of another file, which is sent as an i32.
        self.enum = not self.list and words.take("enum") and words.want(r"[A-Za-z_]\w*(::\w+)?", "an enumeration")
        self.type = "i32" if self.enum else words.name("a type")
        self.width = 0   # bytes of a text, or places of a list
        if text := re.fullmatch(r"text(\d+)", self.type):
            self.type, self.width = "text", int(text[1])
        if self.list:
            if words.word != "]":
                self.width = words.number()
            words.want("]", "']'")
        self.lone = self.list and words.take("or") and bool(words.want(self.type, self.type))
        if words.take("as"):
            self.property = words.name()
        self.readonly = words.take("readonly") or self.type == "flag"
        self.default = words.number() if words.take("=") else 0
        self.note = words.note()
        if not re.match(r"[;\n}]|$", words.word):
            words.want(";", "';' or a new line")


class Struct:
    """A message, or a record inside messages."""

    def __init__(self, words, kind, comment, outer, message=None):
        self.kind, self.outer, self.line = kind, outer, words.line
        self.message = bool(message)
        self.name, *self.others = [message] if message else words.names()
        self.types, self.fields = {}, []
        self.comment = comment + words.open()
        while True:
            comment = words.skip()
            if words.take("}"):
                return
            if not words.word or words.word in BASES and words.words[words.at + 2][0] == "{":
                raise Broken(self.line, f"{self.name} has no '}}'")
            if words.take("struct"):
                declare(Struct(words, kind, comment, self), self.types)
            elif words.take("enum"):
                declare(Enum(words, comment), self.types)
            else:
                self.fields.append(Field(words, comment, kind))

    def get(self, name):
        """The type that this name stands for in here."""
        return self.types.get(name) or self.outer.get(name)

    def needs(self):
        """The names of the outer types that must be declared before this one."""
        return {field.type for field in self.fields}.union(*(t.needs() for t in self.types.values())) - {*self.types}

    def check(self):
        for inner in self.types.values():
            inner.check()
        if len(self.fields) > 255:
            raise Broken(self.line, f"{self.name} has more than 255 fields")
        taken = set(self.types)
        for field in self.fields:
            found, error = self.get(field.type), None
            if field.type in TYPES:
                if self.kind not in TYPES[field.type][1]:
                    error = f"{self.kind} messages have no {field.type}"
            elif not found:
                error = f"nothing is called {field.type}"
            elif found.kind and found.kind != self.kind:
                error = f"{field.type} belongs to {found.kind} messages"
            if (self.kind == "wire") != (0 < field.number < 256):
                error = "fields of wire messages, and only they, have a number from 1 to 255"
            names = {field.property, f"'{field.key}'", field.number and f"number {field.number}"} - {0}
            if twice := names & taken:
                error = f"{self.name} has two of {min(twice, key=len)}"
            taken |= names
            if error:
                raise Broken(field.line, f"{field.key}: {error}")


def declare(found, types, name=None):
    for name in (name or found.name, *found.others):
        if name in types or name in TYPES:
            raise Broken(found.line, f"there are two {name}")
        types[name] = found


def read(text):
    """The namespace, the types and the message rows of a schema file."""
    words, space, types, rows = Words(text), "", {}, []
    while True:
        comment = words.skip()
        kind = words.word
        if not kind:
            break
        if words.take("namespace"):
            space = words.name()
        elif kind == "ids" and words.words[words.at + 2][0] == "on" and words.take(kind):
            rows += message_rows(words)
        elif words.take("enum") or words.take("ids"):
            declare(Enum(words, comment, kind), types)
        elif words.take("events"):
            found = Enum(words, comment, kind)
            declare(found, types, f"{found.name} on {found.bus}")   # each bus has its own heading
        elif words.take("texts"):
            declare(Texts(words, comment), types)
        elif kind not in BASES:
            words.want("json", "json, wire, fixed, enum, ids, events or texts")
        elif words.take(kind) and words.take("struct"):
            declare(Struct(words, kind, comment, types), types)
        else:
            names, body = words.names(), words.at
            for name in names:   # several messages may have the same fields
                words.at = body
                declare(Struct(words, kind, comment, types, name), types)
    for found in types.values():
        found.check()
    for row in rows:
        if row.resent and row.sent and row.mark not in ("asks", "repeats"):
            raise Broken(row.line, f"{row.sent} isn't a question, so its answer can't be resent")
        if row.resent and row.sent in types and any(field.required for field in types[row.sent].fields):
            raise Broken(row.line, f"{row.sent} has required fields, so its answer can't be resent")
    return space, types, rows


# ---- Writing C++

def ordered(types):
    """The types, each after those that it contains."""
    done = []

    def add(found, above=()):
        if found in above:
            raise Broken(found.line, f"{found.name} holds itself")
        needs = found.needs()
        for name, needed in types.items():
            if name in needs and needed not in done:
                add(needed, (*above, found))
        done.append(found)

    for found in types.values():
        if found not in done:
            add(found)
    return done


def comments(lines):
    return [f"// {line}".rstrip() for line in lines]


def noted(line, note):
    return f"{line}   // {note}" if note else line


def indented(lines):
    return ["    " + line if line else "" for line in lines]


def wrapped(text, margin=4):
    return textwrap.wrap(text, 106, initial_indent=" " * margin, subsequent_indent=" " * 8)


def enum_header(enum, inside):
    lines = []
    for name, (value, comment, note) in enum.values.items():
        lines += comments(comment)
        constant = f"static constexpr int {name} = {value};"
        if enum.events:
            carried = enum.carried[name].type if name in enum.carried else "Maybe<Nothing>"
            constant = f"inline constexpr EventWith<{carried}, {enum.bus}> {name}{{{value}}};"
        lines.append(noted(constant if enum.ids else f"{name} = {value},", note))
    if enum.events:
        types = {carried.declaration() for carried in enum.carried.values()} | {declaration("class", enum.bus)}
        types = sorted(types - {""})
        return types + comments(enum.comment) + [f"namespace {enum.name} {{", *lines, "}"]
    if enum.ids:
        head = f"struct {enum.name} {{"
    else:
        head = f"enum {'' if inside or enum.open else 'class '}{enum.name} : std::int32_t {{"
    marked = ["static constexpr bool IsMarked(int value) {",
              *wrapped(f"for (const int marked : {{{', '.join(map(str, enum.marked))}}})"),
              "        if (value == marked) return true;", "    return false;", "}"]
    return comments(enum.comment) + [head, *indented(lines), "};", *(marked if enum.marked else ())]


def text_table(table, values):
    rows = ", ".join(f'{{"{name}", {value}}}' for name, value in values.items())
    return [f"static constexpr EnumText {table}[] = {{", *wrapped(rows), "};"]


def enum_source(enum, outer):
    if not enum.named:
        return []
    name = outer + enum.name
    texts = name.replace("::", "_") + "_texts"
    return [*text_table(texts, {value_name: value for value_name, (value, *_) in enum.values.items()}),
            f"std::span<const EnumText> EnumTexts({name}) {{ return {texts}; }}"]


def member(struct, field):
    """The declaration of a member, with its initial value."""
    found = struct.get(field.type)
    kind = f"::{field.enum}" if field.enum else field.type if found else TYPES[field.type][0]
    if field.list:
        return f"{'GameMsg::Records' if isinstance(found, Struct) else 'std::vector'}<{kind}> {field.property};"
    if isinstance(found, Struct) or kind == "MaybeText":
        return f"{kind} {field.property};"
    if isinstance(found, Enum):
        start = f"{kind}::{found.first()}" if struct.kind == "json" else f"{kind}(0)"
    else:
        start = "false" if kind == "bool" else f"{kind}({field.default})" if field.enum else field.default
    return f"{kind} {field.property} = {start};"


def struct_header(struct):
    lines = []
    for inner in ordered(struct.types):
        lines += header(inner, True)
    for field in struct.fields:
        lines += comments(field.comment)
        if field.type != "flag":
            lines.append(noted(member(struct, field), field.note))
    if struct.kind == "json" and struct.fields:
        flags = ", ".join(f"Has{field.property}{{}}" for field in struct.fields)
        lines += wrapped(f"bool {flags};", 0)
    if struct.message:
        lines += [""] * bool(lines) + [f"{struct.name}();", f"~{struct.name}() override;",
                  "const FieldTable& Fields() const override;"]
    base = f" : {BASES[struct.kind]}" if struct.message else ""
    return [*comments(struct.comment), f"struct {struct.name}{base} {{", *indented([*lines, "HAS_FIELDS;"]), "};",
            *(f"using {other} = {struct.name};" for other in struct.others)]


def row(struct, field):
    """The field's line in the field table."""
    found, has = struct.get(field.type), "Has" + field.property
    here = has if field.type == "flag" else field.property
    shape = "std::int32_t" if field.enum else f"decltype(Self::{here})"
    parts = {"key": f'"{field.key}"', "name": f'"{field.property}"', "shape": f"&shapeOf<{shape}>",
             "at": f"offsetof(Self, {here})", "has": struct.kind == "json" and f"offsetof(Self, {has})",
             "keyLength": len(field.key), "number": field.number, "required": field.required,
             "lone": field.lone, "readonly": field.readonly, "width": field.width,
             "cleared": found.values[found.first()][0] if isinstance(found, Enum) else field.default}
    return "    {" + ", ".join(f".{k} = {str(v).lower() if v is True else v}" for k, v in parts.items() if v) + "}"


def struct_source(struct, outer):
    name, lines = outer + struct.name, []
    for inner in ordered(struct.types):
        lines += source(inner, name + "::")
    if struct.fields:
        lines += [f"FIELDS({name},", ",\n".join(row(struct, field) for field in struct.fields) + ")"]
    else:
        lines.append(f'constinit const FieldTable {name}::fields{{"{name}", nullptr, {{}}}};')
    if struct.message:
        lines += [f"{name}::{struct.name}() = default;", f"{name}::~{struct.name}() = default;",
                  f"const FieldTable& {name}::Fields() const {{ return fields; }}"]
    return lines


def texts_header(texts):
    lines = [f'static constexpr const char* {name} = "{text}";' for name, text in texts.values.items()]
    return comments(texts.comment) + [f"struct {texts.name} {{", *indented(lines), "};"]


def message_ids(rows):
    """Declares the ids. That of a class which the client sends, or receives, under only one is found by the class."""
    lines = []
    for group in dict.fromkeys(row.ids for row in rows):
        ids = dict.fromkeys(f"inline constexpr int {row.name} = {row.id};" for row in rows if row.ids == group)
        lines += ["", f"namespace {group} {{", *ids, "}"]   # an id may stand on two channels
    for column, constant in ("sent", "sentId"), ("received", "receivedId"):
        found = {}   # message: its ids
        for row in rows:
            found.setdefault(getattr(row, column), set()).add(row.id)
        lines += [f"template <> inline constexpr int {constant}<struct {message}> = {min(ids)};"
                  for message, ids in found.items() if message and len(ids) == 1]
    return lines


def header(found, inside=False):
    if isinstance(found, Texts):
        return texts_header(found)
    return enum_header(found, inside) if isinstance(found, Enum) else struct_header(found)


def source(found, outer=""):
    if isinstance(found, Texts):
        return []
    return enum_source(found, outer) if isinstance(found, Enum) else struct_source(found, outer)


def look_ups(found, outer=""):
    """Declares the functions that know the names of enumerations."""
    name = outer + found.name
    if isinstance(found, Struct):
        return [line for inner in found.types.values() for line in look_ups(inner, name + "::")]
    named = isinstance(found, Enum) and found.named and not found.ids
    return [f"std::span<const EnumText> EnumTexts({name});"] if named else []


def other_enums(found):
    """The declarations of other files' enumerations that the type needs."""
    if not isinstance(found, Struct):
        return set()
    return {declaration("enum class", field.enum) for field in found.fields if field.enum}.union(
        *map(other_enums, found.types.values()))


def translate(text, path):
    """The lines of the header and of the source."""
    space, types, rows = read(text)
    declared = [line for found in ordered(types) for line in ["", *header(found), *look_ups(found)]]
    declared += message_ids(rows)
    defined = [line for found in ordered(types) for line in ["", *source(found)]]
    begin, end = ([f"namespace {space} {{"], ["", f"}}   // namespace {space}"]) if space else ([], [])
    includes = ['#include "protocol/message.h"']
    if rows:
        includes = ['#include "protocol/message_id.h"']
    elif all(isinstance(found, Enum) and found.events for found in types.values()):
        includes = ['#include "core/events/event_with.h"']
    elif not any(isinstance(found, Struct) for found in types.values()):
        includes = ["#include <cstdint>", "#include <span>", "#include <string>", "", "struct EnumText;"]
    others = sorted(set().union(*map(other_enums, types.values())))
    return (["#pragma once", *includes, "", *others, *begin, *declared, *end],
            [f'#include "{path}.h"', '#include "base/fields.h"', "", *begin, *defined, *end])


def all_rows(texts):
    """The message rows of several files, by id. Finds what is wrong although each file alone is right."""
    found = []
    for file, text in texts.items():
        try:
            found += [(row, file) for row in read(text)[2]]
        except Broken as broken:
            broken.path = file
            raise
    taken = {(row.ids, row.id) for row, _ in found}
    names, lines, places = {}, {}, {}
    for row, file in found:
        if not row.sent and not row.received:
            continue   # only a name, such as that of the first id of a range
        other = names.setdefault((row.ids, row.id), row.name)
        if other != row.name:
            free = next(each for each in itertools.count(row.id) if (row.ids, each) not in taken)
            raise Broken(row.line, f"{row.name} and {other} are both {row.id}; {free} is free", file)
        if lines.setdefault((row.channel, row.id), row) is not row:
            raise Broken(row.line, f"{row.channel} has two lines for {row.id}", file)
        for message in (row.sent, "sent"), (row.received, "received"):
            place = places.setdefault(message, file)
            if message[0] and place != file:   # the header of each file would know only one of its ids
                raise Broken(row.line, f"{message[0]} already has an id in {place}: move this line there", file)
    return sorted((row for row, _ in found), key=lambda row: row.id)


def tables(texts, path):
    """The lines of a header and a source for all files: what is sent on each channel, which message answers which
    request, and the names of the ids."""
    def cells(row):
        yield str(row.id)
        yield from (f'"{message}"' if message else "nullptr" for message in (row.sent, row.received))
        if row.mark or row.resent:
            yield f"MessageRow::{(row.mark or 'changes').capitalize()}"
        if row.resent:
            yield "true"

    rows, declared, defined = all_rows(texts), [], []
    for channel in sorted({row.channel for row in rows}):
        declared.append(f"std::span<const MessageRow> {channel}();")
        sent = [row for row in rows if row.channel == channel and (row.sent or row.received)]
        defined += ["", f"static constexpr MessageRow {channel}_rows[] = {{",
                    *(f"    {{{', '.join(cells(row))}}},   // {row.name}" for row in sent),
                    "};", f"std::span<const MessageRow> {channel}() {{ return {channel}_rows; }}"]
    for ids in sorted({row.ids for row in rows}):
        declared.append(f'namespace {ids} {{ std::string GetIdString(int id); }}   // "Name->id:5"')
        defined += ["", *text_table(f"{ids}_texts", {row.name: row.id for row in rows if row.ids == ids}),
                    f"std::string {ids}::GetIdString(int id) {{ return IdString({ids}_texts, id); }}"]
    answers = {}   # request: its responses
    for row in rows:
        if row.sent and row.received:
            answers.setdefault(row.sent, set()).add(row.received)
    declared += ["", "// The class of the response to a request, if there is only one.",
                 "template <class Request> struct ResponseTo;",
                 *(f"template <> struct ResponseTo<struct {request}> {{ using Type = struct {found.pop()}; }};"
                   for request, found in answers.items() if len(found) == 1)]
    begin, end = ["", "namespace GameMsg {"], ["", "}   // namespace GameMsg"]
    return (["#pragma once", '#include "protocol/message_row.h"', "#include <string>", *begin, "", *declared, *end],
            [f'#include "{path}.h"', '#include "base/fields.h"', *begin, *defined, *end])


def main(schema, gen):
    path = pathlib.Path(schema)
    name = path.with_suffix("")
    try:
        if path.is_dir():
            files = sorted(file for file in path.iterdir() if file.suffix in (".msg", ".ids"))   # no editor's copies
            parts = tables({file: file.read_text(encoding="utf-8") for file in files}, path)
        else:
            parts = translate(path.read_text(encoding="utf-8"), name)
    except Broken as broken:
        sys.exit(f"{(broken.path or path).resolve()}:{broken.line}: error: {broken}")
    for suffix, lines in zip((".h", ".cpp"), parts):
        out, text = pathlib.Path(gen) / f"{name}{suffix}", "\n".join(lines) + "\n"
        if not out.exists() or out.read_text(encoding="utf-8") != text:   # else its includers would be compiled again
            out.parent.mkdir(parents=True, exist_ok=True)
            out.write_text(text, encoding="utf-8")


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(*sys.argv[1:])
