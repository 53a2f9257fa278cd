"""Gathers what tools/content.py writes: tables, and texts in all languages."""
import json
import re

from words import WORDS

ASSETS = "Assets/EditorResources/"
files = {}   # the files to write: name below assets/ -> text
texts = {language: {} for language in WORDS}


def line(value):
    return json.dumps(value, ensure_ascii=False)


def layout(value, indent=""):
    """As JSON, with a line for each row of a list, and for each field beside such a list."""
    if isinstance(value, list) and any(isinstance(row, dict) for row in value):
        return "[\n" + ",\n".join(f"{indent}    {line(row)}" for row in value) + f"\n{indent}]"
    if isinstance(value, dict) and any("\n" in layout(field) for field in value.values()):
        fields = (f"{indent}    {line(key)}: {layout(field, indent + '    ')}" for key, field in value.items())
        return "{\n" + ",\n".join(fields) + f"\n{indent}}}"
    return line(value)


def table(name, rows, key="staticData"):
    files[f"configs/{name}.json"] = f"{{{line(key)}: {layout(rows)}}}\n"


def record(name, fields):
    """A table that is a record itself."""
    files[f"configs/{name}.json"] = layout(fields) + "\n"


def text(key, told={}):
    """Adds a text, and returns its key. Languages that aren't in `told` have the text in content/words/."""
    for language, words in WORDS.items():
        if found := told.get(language) or words.get(key):
            # Each line begins with a capital letter.
            texts[language][key] = re.sub(r"^.|(?<=\\n).", lambda first: first[0].upper(), found)
    return key


def picture(name):
    return f"{ASSETS}ui/{name}.png"


def skill_picture(id_):
    return picture(f"{'skills' if id_ > 1000000 else 'talents'}/{id_}")


def write_texts():
    """Puts all texts into the files to write, when everything else is made."""
    for language, known in texts.items():
        width = max(map(len, known)) + 2
        files[f"texts/{language}/content.txt"] = "# Made by tools/content.py\n" + "".join(
            f"{key:{width}}{words}\n" for key, words in known.items())
