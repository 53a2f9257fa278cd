"""The words of which texts are made, a file for each language in content/words/."""
import re

from fields import CONTENT


def read_texts(path):
    """The texts of a file, by their keys."""
    return dict(re.findall(r"^([^#\s]\S*)[ \t]+(.+)", path.read_text(), re.M))


WORDS = {path.stem: read_texts(path) for path in sorted((CONTENT / "words").glob("*.txt"))}
