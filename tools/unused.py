#!/usr/bin/env python3
"""Lists the functions that headers declare and nothing calls, neither the client nor a test.

unused.py [FOLDER ...]     by default of all folders

They stay, because plug-ins that are compiled against the client may use them. Look there before you write a new one.
"""
import collections
import pathlib
import re
import subprocess
import sys

WORD = re.compile(r"[A-Za-z_]\w*")
ASIDE = re.compile(r'//[^\n]*|"(?:\\.|[^"\\\n])*"')   # comments and strings
DECLARED = re.compile(r"(?m)^[^\n(=]*[\w>&*\]]\s+[&*]*([A-Za-z_]\w*)\(.*")
BY_OTHERS = {"PrintTo", "get_return_object", "initial_suspend", "final_suspend", "return_void", "unhandled_exception"}


def main(folders):
    root = pathlib.Path(__file__).resolve().parent.parent
    files = subprocess.run(["git", "ls-files", "*.h", "*.cpp"], cwd=root, capture_output=True, text=True).stdout.split()
    code = {path: ASIDE.sub("", (root / path).read_text()) for path in files if (root / path).exists()}
    places = collections.defaultdict(list)   # the files in which each word occurs, once for each time
    for path, text in code.items():
        for word in WORD.findall(text):
            places[word].append(path)
    for path, text in code.items():
        if not path.endswith(".h") or path.endswith("failing_files.h") or folders and path.split("/")[0] not in folders:
            continue
        for found in DECLARED.finditer(text):
            name, others = found[1], [place for place in places[found[1]] if place != path]
            if len(places[name]) - len(others) != 1 or len(others) > 1 or name in BY_OTHERS or "override" in found[0]:
                continue
            if not others or re.search(rf"(?m)^\S[^\n;]*::{name}\(", code[others[0]]):   # its own definition
                print(f"{path}:{text.count(chr(10), 0, found.start()) + 1}: {name}")


if __name__ == "__main__":
    if any(folder.startswith("-") for folder in sys.argv[1:]):
        sys.exit(__doc__)
    main(sys.argv[1:])
