#!/usr/bin/env python3
"""Checks the order of folders that docs/architecture.md lists: files only include what is in their own top-level folder
and in those before it, and headers also keep to the order of the folders inside it."""
import pathlib
import re
import sys


def later(files, outer, folders):
    """The lines of these files that include something from the folders, which are inside the outer one."""
    for file in sorted(files):
        for number, line in enumerate(file.read_text(encoding="utf-8").split("\n"), 1):
            found = re.match(rf'#include "{outer}(\w+)/', line)
            if found and found[1] in folders:
                yield f"{file}:{number}: {outer}{found[1]} comes later"


def faults():
    text = pathlib.Path("docs/architecture.md").read_text(encoding="utf-8")
    lists = re.search(r"never those below\.(.*)`tools/order_test.py` reads both:\n\n(.*?)\n\n", text, re.DOTALL)
    if not lists:
        yield ('docs/architecture.md: the lists of folders are found by the words "never those below." and '
               '"`tools/order_test.py` reads both:" before them')
        return
    libraries, inside = lists.groups()
    order = re.findall(r"(?m)^    (\w+)/ ", libraries)
    for place, folder in enumerate(order, 1):
        code = [path for path in pathlib.Path(folder).rglob("*") if path.suffix in (".cpp", ".h")]
        yield from later(code, "", order[place:])
    for module, folders in re.findall(r"(\w+)/([^/]+)(?= \w+/|$)", " ".join(inside.split())):
        order = folders.split()
        for header in sorted(pathlib.Path(module).glob("*/**/*.h")):
            own = header.parts[1]
            if own in order:
                yield from later([header], f"{module}/", order[order.index(own) + 1:])
            else:
                yield f"{header}: docs/architecture.md has no place for {module}/{own}"


if sys.argv[1:]:
    sys.exit(__doc__)
found = list(faults())
print("\n".join(found))
sys.exit(bool(found))
