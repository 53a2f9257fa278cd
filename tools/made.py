"""Keeps generators from destroying somebody's work.

Whatever git has a copy of can be brought back. Git gets a copy of all that generators make, so they may replace it.
Files that git doesn't know are made or changed by hand.
"""
import subprocess
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
REFUSED = "Nothing was changed, as git has no copy of these files. Delete them if they may go, and run this again."


def git(command, lines):
    """What git answers to these lines, a line each."""
    told = subprocess.run(["git", *command.split()], cwd=ROOT, input="".join(f"{line}\n" for line in lines),
                          stdout=subprocess.PIPE, text=True)
    return told.stdout.splitlines()


def by_hand(paths):
    """Those of the files that git has no copy of. They must not be overwritten or deleted."""
    paths = [path for path in paths if path.exists()]
    ids = git("hash-object --stdin-paths", paths)
    known = {answer.split()[0] for answer in git("cat-file --batch-check", ids) if not answer.endswith(" missing")}
    return [path for path, id_ in zip(paths, ids, strict=True) if id_ not in known]


def report(written, deleted=()):
    """Names the files, and gives git a copy of those that were written."""
    git("hash-object -w --stdin-paths", written)
    for path in written:
        print(f"written: {path.relative_to(ROOT)}")
    for path in deleted:
        print(f"deleted: {path.relative_to(ROOT)}")
