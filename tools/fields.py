"""Reads the JSON files in content/, and the numbers of schema files."""
import json
from functools import cache
from pathlib import Path

import schema

ROOT = Path(__file__).resolve().parent.parent
CONTENT = ROOT / "content"


@cache
def read(name):
    """What a JSON file in content/ has. Don't change it."""
    return json.loads((CONTENT / name).read_text())


@cache
def enumeration(file, name):
    """The names in an enumeration of a schema file, with their numbers."""
    return {key: value for key, (value, *_) in schema.read((ROOT / file).read_text())[1][name].values.items()}
