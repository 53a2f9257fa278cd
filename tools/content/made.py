"""Keeps generators from destroying somebody's work.

Whatever git has a copy of can be brought back. Git gets a copy of all that generators make, so they may replace it.
Files that git doesn't know are made or changed by hand.
"""
import subprocess

from fields import ROOT

REFUSED = ("These files would be lost, as git has no copy of them. So nothing more was written. "
           "Delete them if they may go, and run this again. If this folder comes from a zip file, type "
           "'git init && git add .' instead of deleting anything.")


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


def write(path, data):
    """Writes a whole file. Git gets its copy first, so that nothing seems made by hand after an interrupted run."""
    subprocess.run(["git", "hash-object", "-w", "--stdin"], cwd=ROOT, input=data, capture_output=True)
    path.parent.mkdir(parents=True, exist_ok=True)
    unfinished = path.with_name(path.name + ".unfinished")
    try:
        unfinished.write_bytes(data)
        unfinished.replace(path)
    finally:
        unfinished.unlink(missing_ok=True)
    print(f"written: {path.relative_to(ROOT)}", flush=True)


def delete(path):
    path.unlink()
    print(f"deleted: {path.relative_to(ROOT)}")
