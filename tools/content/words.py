"""The words of which texts are made, a file for each language in content/words/."""
import re

from fields import CONTENT, ROOT, duplicates, joined, tables


def read_texts(path):
    """The texts of a file, by their keys."""
    return dict(re.findall(r"^([^#\s]\S*)[ \t]+(.+)", path.read_text(), re.M))


WORDS = {path.stem: read_texts(path) for path in sorted((CONTENT / "words").glob("*.txt"))}


def values_of(key):
    """The values that the text of a key may have, or None if there is no such key."""
    row = tables()["Words"].get(key) or tables()["Words"].get(key.split(".")[0])
    return row and re.findall(r"{\w+}", row[0])


def check_language(language):
    """A sentence for each fault. Keys with numbers are those of single texts, such as Hero_1001."""
    words, all_keys = WORDS[language], {key for words in WORDS.values() for key in words}
    if not (ROOT / f"assets/texts/{language}/runes.txt").exists():
        yield f"the other texts of this language are missing: copy assets/texts/en/ to {language}/, and translate it."
    for key in duplicates(re.findall(r"^([^#\s]\S*)", (CONTENT / f"words/{language}.txt").read_text(), re.M)):
        yield f"two lines begin with {key}: only one can."
    for key in sorted(all_keys - words.keys()):
        if values_of(key) is not None:
            yield f"\"{key}\" is missing, or has no text behind it."
    for key, text in words.items():
        known = values_of(key)
        if known is None and not re.search(r"\d", key):
            yield f"\"{key}\" can't begin a line, only {joined(tables()['Words'])}."
        elif wrong := sorted(set(re.findall("{.*?}|[{}]", text)) - set(known or [])):
            yield f"the text of {key} can't have {joined(wrong)}" + (f", only {joined(known)}." if known else ".")


def faults():
    return [f"content/words/{language}.txt: {fault}" for language in WORDS for fault in check_language(language)]
