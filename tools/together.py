#!/usr/bin/env python3
"""Finds source files that can be compiled together: the compiler then reads the headers that they share only once.

together.py TARGET FILE.cpp ...    tells CMake which files of a target come into one group

Files come into one group if none declares a name for itself, such as that of a static function, that stands in another
one or in its headers. So nobody who writes code has to think of this.
"""
import functools
import os
import re
import sys

MOST = 12   # files in a group


def read(path):
    text = open(path, encoding="utf-8").read()
    return re.sub(r'//.*|R"\((?s:.*?)\)"|(?<!#include )"(?:\\.|[^"\\\n])*"', "", text)


def declared(text):
    """The names that a text declares in no braces but those of namespaces: only these lines aren't indented."""
    for line in re.findall(r"^(?!namespace|using)[a-zA-Z][^({=;\[]*|^#define \w+", text, re.M):
        name = re.search(r"(?<=[\s&*])\w+$", line.split(" : ")[0].replace(" final", "").rstrip())
        if name:
            yield name[0]


def declared_behind(text):
    """The names behind the first one of a declaration, and the values of plain enums."""
    for declaration in re.findall(r"^[a-zA-Z](?:[^;{]|{(?!\n))*;", text, re.M):
        yield from re.findall(r",\s+\*?(\w+)(?= =|[{;,])", declaration)
    for values in re.findall(r"^enum (?!class)[^{;]*{([^}]*)}", text, re.M):
        yield from re.findall(r"(?:^|,)\s*(\w+)", values)


def declared_in_headers(text):
    names = set(re.findall(r"^#include <gmock.*", text, re.M))   # it has macros such as ACTION
    return names.union(*map(declared_in_header, re.findall(r'^#include "(.*)"', text, re.M)))


@functools.cache
def declared_in_header(path):
    text = read(path) if os.path.exists(path) else ""   # others are made by the build
    return declared_in_headers(text).union(declared(text))


class Source:
    def __init__(self, path):
        self.path = path
        self.folder = path.split("/")[:-1][:2]   # so that a change affects only the groups of one folder
        text = read(path)
        shared = declared_in_headers(text)
        self.words = set(re.findall(r"(?<![\w.:])(?<!->)[A-Za-z_]\w*", text)) | shared
        # What also affects the files behind it.
        self.opened = set(re.findall(r"^using (?:namespace|enum) .*", text, re.M)) | {
            name for name in shared if name.startswith("#")}
        # The names that it declares, and what they stand for. The same `namespace X = Y` may stand in several files.
        self.own = dict.fromkeys(set(declared(text)) - shared | set(declared_behind(text)), path) | dict(
            re.findall(r"^(?:namespace|using) (\w+) = ([^;]*);", text, re.M))

    def fits_behind(self, other):
        return (self.folder == other.folder and other.opened <= self.opened
                and all(other.own[name] == self.own.get(name) for name in other.own.keys() & self.words)
                and all(self.own[name] == other.own.get(name) for name in self.own.keys() & other.words))


def main(target, paths):
    groups = []
    for source in map(Source, paths):   # in the order in which they will be read
        for group in groups:
            if len(group) < MOST and all(source.fits_behind(other) for other in group):
                group.append(source)
                break
        else:
            groups.append([source])
    for number, group in enumerate(groups):
        for source in group:
            print(f"set_source_files_properties({source.path} PROPERTIES UNITY_GROUP {target}_{number})")


main(sys.argv[1], sys.argv[2:])
