#!/usr/bin/env python3
"""Checks that headers only include headers of their own folder and of the folders before it, in the order of
docs/architecture.md."""
import pathlib
import re
import sys


def faults():
    text = pathlib.Path("docs/architecture.md").read_text(encoding="utf-8")
    lists = text.split("`tools/order_test.py` reads:\n\n")[1].split("\n\n")[0]
    for module, folders in re.findall(r"(\w+)/([^/]+)(?= \w+/|$)", " ".join(lists.split())):
        order = folders.split()
        for header in sorted(pathlib.Path(module).glob("*/**/*.h")):
            own = header.parts[1]
            if own not in order:
                yield f"{header}: docs/architecture.md has no place for {module}/{own}"
                continue
            for number, line in enumerate(header.read_text(encoding="utf-8").split("\n"), 1):
                found = re.match(rf'#include "{module}/(\w+)/', line)
                if found and found[1] in order[order.index(own) + 1:]:
                    yield f"{header}:{number}: {module}/{found[1]} comes after {module}/{own}"


found = list(faults())
print("\n".join(found))
sys.exit(bool(found))
