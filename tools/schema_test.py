#!/usr/bin/env python3
"""Tests what the schema compiler says about faulty lines, and what it makes of the rarer forms."""
import pathlib
import unittest

import schema

BROKEN = [   # the text, then the line and the message of its error
    ("json A { a i32", 1, "A has no '}'"),
    ("json A { a i32\n\njson B { b i32 }", 1, "A has no '}'"),
    ("json A {\n a int }", 2, "a: nothing is called int"),
    ("json A {\n a i32 b i32 }", 2, "expected ';' or a new line, not 'b'"),
    ("json A {\n a [i32 }", 2, "expected a number, not '}'"),
    ("json A {\n a!\n i32 }", 2, "expected a type, not the end of the line"),
    ("json A {\n 1 a i32 }", 2, "a: fields of wire messages, and only they, have a number from 1 to 255"),
    ("wire A {\n a u32 }", 2, "a: fields of wire messages, and only they, have a number from 1 to 255"),
    ("wire A { 1 a u32\n 1 b u32 }", 2, "b: A has two of number 1"),
    ("wire A {\n 1 a text4 }", 2, "a: wire messages have no text"),
    ("json A { a_b i32\n aB i32 }", 2, "aB: A has two of AB"),
    ("json A { a i32 }\njson A { b i32 }", 2, "there are two A"),
    ("json A { x S ; struct S { a i32\n a str } }", 2, "a: S has two of A"),
    ("fixed struct S { a u8 }\njson A {\n s S }", 3, "s: S belongs to fixed messages"),
    ("json A { a S\n struct S { b S } }", 2, "S holds itself"),
    ("ids A { a = 1\n b = 1\n c }", 2, "b and a are both 1; 3 is free"),
    ("ids A { a\n a }", 2, "A has two a"),
    ("ids A { a\n b = a | c }", 2, "no name above is called c"),
    ("enum A {\n}", 1, "A is empty"),
    ("events A {\n a = 5 : [text }", 2, "expected ']', not '}'"),
    ("texts A {\n 9.a }", 2, "'9.a' needs a name: Name = 9.a"),
    ("ids A on C {\n a X Y }", 2, "expected '=', not 'X'"),
    ("ids A on C {\n a = 1 X Y sells\n }", 2, "expected a new line, not 'sells'"),
    ("ids A on C {\n a = 1 X Y pays resent\n }", 2, "X isn't a question, so its answer can't be resent"),
    ("json X { a! i32 }\nids A on C {\n a = 1 X Y asks resent\n }", 3,
     "X has required fields, so its answer can't be resent"),
    ("message A {}", 1, "expected json, wire, fixed, enum, ids, events or texts, not 'message'"),
]
BROKEN_TOGETHER = [   # lines for the end of a file's ids, those of another file, and the error of the latter
    ("a = 1 X Y", "b = 1 V W", "b and a are both 1; 3 is free"),
    ("a = 1 X Y", "a = 1 V W", "C has two lines for 1"),
    ("a = 1 X Y", "b = 3 X W", "X already has an id in one: move this line there"),
    ("a = 1 X Y", "b", "expected '=', not the end of the line"),
]


class SchemaTest(unittest.TestCase):
    def test_broken_lines_are_told(self):
        for text, line, message in BROKEN:
            with self.subTest(text), self.assertRaises(schema.Broken) as told:
                schema.translate(text, "test")
            self.assertEqual((told.exception.line, str(told.exception)), (line, message), text)

    def test_values_count_on_and_may_be_shared(self):
        ids = schema.read("ids A { a = 5 b c = b d e = -3 f }")[1]["A"]
        self.assertEqual([value for value, *_ in ids.values.values()], [5, 6, 6, 7, -3, -2])

    def test_sets_consist_of_names(self):
        ids = schema.read("ids A { a = 1 b = 4 c = 8 d = a |\n b e = d | c }")[1]["A"]
        self.assertEqual([ids.values["d"][0], ids.values["e"][0]], [5, 13])

    def test_marks_reach_the_program(self):
        self.assertIn("    for (const int marked : {0, 5})", schema.translate("ids A { a* b c* = 5 }", "test")[0])

    def test_messages_know_their_ids(self):
        text = "ids A on C {\n a = 7 X Y pays\n b = 5 X -\n none = 5 - -\n }\nids A on D {\n a = 7 - Z\n }"
        self.assertEqual(schema.translate(text, "test")[0][4:], [
            "namespace A {", "inline constexpr int a = 7;", "inline constexpr int b = 5;",
            "inline constexpr int none = 5;", "}",   # two ids carry X
            "template <> inline constexpr int receivedId<struct Y> = 7;",
            "template <> inline constexpr int receivedId<struct Z> = 7;"])
        lines = schema.tables({"one": text, "other": "ids A on C {\n c = 6 - V resent\n }"}, "test")[1]
        first = lines.index("static constexpr MessageRow C_rows[] = {") + 1
        self.assertEqual(lines[first:first + 3], [
            '    {5, "X", nullptr},   // b', '    {6, nullptr, "V", MessageRow::Changes, true},   // c',
            '    {7, "X", "Y", MessageRow::Pays},   // a'])

    def test_files_agree_on_ids(self):
        for first, second, error in BROKEN_TOGETHER:
            texts = {"one": f"ids A on C {{\n c = 2 S T\n {first}\n }}", "other": f"ids A on C {{\n {second}\n }}"}
            with self.subTest(error), self.assertRaises(schema.Broken) as told:
                schema.tables(texts, "test")
            self.assertEqual((told.exception.path, told.exception.line, str(told.exception)), ("other", 2, error))

    def test_events_know_what_they_carry(self):
        text = ("events A { a = 1 : text id\n b = 2 : [Ref<Pet>]? pets # all\n c = b\n d = 4 : enum N::Kind\n"
                " e = 5 : any\n f = 6 }")
        self.assertEqual(schema.translate(text, "test")[0][4:-1], [
            "class UIEventManager;", "namespace N { enum class Kind; }", "struct Pet;", "namespace A {",
            "inline constexpr EventWith<std::string, UIEventManager> a{1};   // id",
            "inline constexpr EventWith<Maybe<std::vector<Ref<Pet>>>, UIEventManager> b{2};   // pets: all",
            "inline constexpr EventWith<Maybe<std::vector<Ref<Pet>>>, UIEventManager> c{2};",
            "inline constexpr EventWith<N::Kind, UIEventManager> d{4};",
            "inline constexpr EventWith<EventArg, UIEventManager> e{5};",
            "inline constexpr EventWith<Maybe<Nothing>, UIEventManager> f{6};"])

    def test_events_know_where_they_are_raised(self):
        text = "events A { a = 1 }\nevents A on N::Room { b = 1 : int }"
        self.assertEqual(schema.translate(text, "test")[0][9:-1], [
            "namespace N { class Room; }", "namespace A {", "inline constexpr EventWith<int, N::Room> b{1};"])

    def test_every_event_has_a_number_of_its_own(self):
        """Otherwise listeners of one event would also hear the other."""
        known = {}
        for folder in pathlib.Path(__file__).resolve().parent.parent.iterdir():
            for file in folder.rglob("*.ids") if folder.name != "build" else ():
                for ids in schema.read(file.read_text(encoding="utf-8"))[1].values():
                    for name, (value, *_) in ids.values.items() if getattr(ids, "events", False) else ():
                        first = known.setdefault((value, ids.bus), (file, ids.name, name))
                        self.assertEqual(first[:2], (file, ids.name),
                                         f"{ids.name}::{name} and {first[2]} are both {value}")

    def test_codes_of_other_files_are_numbers_on_their_way(self):
        header, source = schema.translate("json A { b! enum N::Code = 3 }", "test")
        self.assertIn("namespace N { enum class Code; }", header)
        self.assertIn("    ::N::Code B = ::N::Code(3);", header)
        self.assertIn(".shape = &shapeOf<std::int32_t>", source[5])

    def test_texts_are_named_by_themselves(self):
        texts = schema.read("texts A { A.b C_ = C. D }")[1]["A"]
        self.assertEqual(texts.values, {"A_b": "A.b", "C_": "C.", "D": "D"})

    def test_records_stand_behind_what_they_hold(self):
        text = "json A { a S ; struct S { y T } ; struct T { x S ; struct S { b i32 } } }"
        lines = schema.translate(text, "test")[0]
        self.assertLess(lines.index("    struct T {"), lines.index("    struct S {"))


if __name__ == "__main__":
    unittest.main()
