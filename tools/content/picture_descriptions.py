"""Reads what content/pictures/ describes, and says what is wrong there. README.md there explains the notation."""
import re
import sys
from functools import cache

from fields import CONTENT, NUMBER, duplicates, joined, tables

DARK, WHITE = "#0a0f1c", "#ffffff"


def mix(a, b, share):
    values = ((int(a[i : i + 2], 16), int(b[i : i + 2], 16)) for i in (1, 3, 5))
    return "#" + "".join(f"{round(x + (y - x) * share):02x}" for x, y in values)


@cache
def lines(name):
    text = (CONTENT / "pictures" / name).read_text()
    return [line for line in text.split("\n") if line.strip() and not line.startswith("#")]


class Signs(dict):
    def __missing__(self, name):
        sys.exit(f"content/pictures/signs.txt: the sign \"{name}\" is missing.")


@cache
def signs():
    """The outlines by their names."""
    return Signs(line.partition(" ")[::2] for line in lines("signs.txt"))


COLORS = {"steel": "#aebccb", "wood": "#8a6242", "bone": "#efe0c4", "fur": "#5e7386", "stone": "#b5b0a6",
          "straw": "#d9a94c", "gold": "#e0aa3c", "red": "#cf4a42", "rose": "#e58a7c", "blue": "#4f86c6",
          "green": "#5a8f5a", "teal": "#2fa39e", "copper": "#c27a42", "glass": "#bcd8ea", "ink": "#1a1c26"}


def paints(**colors):
    return {name: (mix(c, WHITE, 0.14), mix(c, DARK, 0.45)) for name, c in (COLORS | colors).items()} | {
        "white": ("#ffffffa0", "#ffffff30"), "glow": ("#fff8d0", "#ffc04a"), "mist": ("#ffffff70", "#ffffff18")}


def paints_of_hero(cloth, trim, face, hair):
    shade = mix(face, "#4c1626", 0.38)
    brow, lips = mix(hair, DARK, 0.5), mix(shade, "#6c2622", 0.45)
    return paints(cloth=cloth, trim=trim, hair=hair) | {
        "shade": (shade, shade), "skin": (face, mix(face, shade, 0.4)), "shadow": (shade + "50", shade + "a0"),
        "smoke": (DARK + "80", DARK + "50"),
        "rose": ("#e0705a70", "#e0705a70"), "brow": (brow, brow), "lips": (lips, lips), "pearl": (WHITE, "#e4e0ee")}


@cache
def shapes(name):
    """The lines of each part or object in a file, by its name (and where it belongs)."""
    found = {}
    for line in lines(name):
        if line[0] != " ":
            lines_ = found.setdefault(" ".join(line.partition("#")[0].split()[1:]), [])
        else:
            lines_.append(line.split(maxsplit=1))
    return found


# ---- What is wrong in them: each function gives a sentence for each fault

def check_outline(outline, place):
    counts = {letter: int(count) for letter, (count, _) in tables()["Outlines"].items()}
    known = "|".join(f"{letter}(( {NUMBER}){{{count}}})+" if count else letter for letter, count in counts.items())
    for piece in re.split(r" (?=[^-.\d])", outline):
        if not re.fullmatch(known, piece):
            possible = joined(f"{letter} with {count}" for letter, count in counts.items())
            yield f"the outline of {place} can't have \"{piece}\", only these letters and so many numbers: {possible}."


def check_drawings(file, head, possible, paints):
    """Parts or objects: a line that looks like `head`, and below it lines with a paint and an outline."""
    place = None
    for line in lines(file):
        if line[0] != " ":
            place = line.partition("#")[0].strip()
            if not re.fullmatch(head, place):
                yield f"a line can't be \"{place}\", only {possible}, or begin with blanks."
        elif not (words := re.fullmatch(r" +(\w+)\*?(/\d+)? (.+)", line)):
            yield f"\"{line.strip()}\" in {place} has to be a paint and an outline, such as trim*/3 M 57 40 L 64 34."
        elif words[1] not in paints:
            yield f"the paint of {place} can't be {words[1]}, only {joined(paints)}."
        elif "* " in line and re.search("[VA] ", words[3]):
            yield f"{words[1]}* in {place} can't have V or A, as it draws the other side, too."
        else:
            yield from check_outline(words[3], place)
    for name in duplicates(line.partition("#")[0].strip() for line in lines(file) if line[0] != " "):
        yield f"{name} stands there twice."


def check_signs():
    for name, outline in signs().items():
        yield from check_outline(outline.strip(), f"sign {name}")
    for name in duplicates(line.split()[0] for line in lines("signs.txt")):
        yield f"{name} stands there twice."


def check_signs_of_skills():
    for line in lines("skill_signs.txt"):
        if not re.fullmatch(r"\d+ +\w+", line) or line.split()[1] not in signs():
            yield f"\"{line}\" has to be the number of a skill and one of the signs {joined(signs())}."


def check_heads():
    parts = {name.split()[0] for name in shapes("parts.txt")}
    for line in lines("heads.txt"):
        name, *look = line.split()
        if not re.fullmatch(r"(#[\da-f]{6} ){5}", " ".join(look[:5]) + " "):
            yield f"face {name} needs five colors such as #5a98d6 behind its number."
        for part in look[5:]:
            if part not in parts:
                yield f"face {name} can't wear {part}, as parts.txt has no such part."


def faults():
    places, check_hero = tables()["Places"], paints_of_hero(*["#000000"] * 4)
    part, object_ = rf"part \w+ ({'|'.join(places)})", r"object \w+(/\w+)+"
    checks = {"signs": check_signs(), "heads": check_heads(), "skill_signs": check_signs_of_skills(),
              "skills": check_drawings("skills.txt", r"skill \w+", "skill and its number", check_hero),
              "parts": check_drawings("parts.txt", part, f"part, a name and {joined(places)}", check_hero),
              "objects": check_drawings("objects.txt", object_, "object, a folder, / and a name", paints())}
    return [f"content/pictures/{file}.txt: {fault}" for file, found in checks.items() for fault in found]
