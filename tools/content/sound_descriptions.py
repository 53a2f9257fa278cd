"""Reads what content/sounds/ describes, and says what is wrong there. README.md there explains the notation."""
import re
from functools import cache

from fields import CONTENT, check_fields, joined, tables
from heroes import sound_tables

TOLD = CONTENT / "sounds"
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "sus": (0, 5, 7), "dim": (0, 3, 6),
          "5": (0, 7, 12), "maj7": (0, 4, 7, 11)}


def lines(path):
    """Without remarks; a blank line is one, too."""
    return [re.sub(r"(^|\s+)#\s.*", "", line).rstrip() for line in path.read_text().split("\n")]


def settings(words):
    """Of words such as level=-6, their numbers and texts."""
    found = {}
    for word in words:
        name, _, value = word.partition("=")
        found[name] = float(value) if re.fullmatch(r"-?(\d+\.?\d*|\.\d+)", value) else value
    return found


@cache
def instruments():
    return {line.split()[0]: settings(line.split()[1:]) for line in lines(TOLD / "instruments.txt") if line.strip("#")}


def rows_of(path):
    """The words in the lines of a table. The first line names the columns."""
    return [line.split() for line in lines(path) if line] or [["nothing"]]


@cache
def rows_of_tables():
    """The tables by the names of their first columns. Each row has its words by the names in the table's first line."""
    found = sound_tables()
    for path in sorted((TOLD / "tables").glob("*.txt")):
        columns, *rows = rows_of(path)
        found[columns[0]] = [dict(zip(columns, row)) for row in rows]
    return found


def for_each_row(text):
    """Repeats a text that names a table, such as {hero}, for each row of the table, with that row's words."""
    table = next((name for name in rows_of_tables() if f"{{{name}}}" in text), None)
    return [re.sub(r"{(\w+)}", lambda name: row.get(name[1], name[0]), text)
            for row in (rows_of_tables()[table] if table else [{}])]


def blocks(told):
    """What the lines of a bank describe: a line with its name, and the lines below it."""
    return list(filter(None, re.split(r"\n(?=\S)", "\n".join(filter(None, told)))))


class Bank:
    """The lines of a bank, and the sounds that have to be made for them."""
    def __init__(self, name, *told):
        self.name, self.lines, self.sounds = name, ["# Made by tools/sounds.py"], {}
        for block in blocks(told):
            for one in for_each_row(block):
                self.block(*(line.split() for line in one.split("\n")))

    def block(self, head, *layers):
        """A line with nothing below it is copied to the bank."""
        name, *words = head
        for word in words:
            if word.startswith("like="):   # the sounds of other events
                return [self.repeat(name, like, "others" in words) for like in word[5:].split(",")]
        if not layers:
            return self.lines.append(" ".join(head))
        count = next((int(word[1]) for word in words if re.fullmatch(r"x\d", word)), 1)
        names = [f"{name}_{i + 1}" if count > 1 else name for i in range(count)]
        how = {key: value for key, value in settings(words).items() if key in ("level", "room")}
        told = [(layer[0], settings(layer[1:])) for layer in layers]
        self.sounds |= {file: (name, how, told, i) for i, file in enumerate(names)}
        options = [word for word in words if word.split("=")[0] in ("fade", "as", "when", "most", "wait")]
        events = [word for word in words if "=" not in word and word not in ("others", f"x{count}")]
        for event in events or [name]:
            line = " ".join([event] + [f"{file}.opus" for file in names] + options)
            self.lines += [line] + [f"others_{line} level=-8"] * ("others" in words)

    def repeat(self, name, like, others):
        for begin in ("", "others_") if others else ("",):
            for line in [line.split() for line in self.lines]:
                if line[0] == begin + like:
                    self.lines.append(" ".join([begin + name, *line[1:]]))


def banks(file="*"):
    """The names of the banks, each with the lines that describe it. A file with {pack} in its name makes several."""
    for path in sorted((TOLD / "banks").glob(f"{file}.txt")):
        text = "\n".join([path.stem] + lines(path))
        for one in for_each_row(text) if "{" in path.stem else [text]:
            yield one.split("\n")


# ---- What is wrong in them: each function gives a sentence for each fault

def check_settings(values, heading, place):
    """What is wrong in words such as level=-6."""
    whole = {name: int(value) for name, value in values.items() if type(value) is float and value.is_integer()}
    yield from check_fields(values | whole, heading, place)


def check_instruments():
    for name, values in instruments().items():
        yield from check_settings(values, "Instrument", f"instrument {name}")
        if not values.keys() & {"wave", "ratios", "noise"}:
            yield f"instrument {name} needs a wave, ratios or noise."
        if "ratios" in values and "decay" not in values:
            yield f"instrument {name} needs a decay, as it rings."


def check_table(path):
    columns, *rows = rows_of(path)
    if columns != list(tables()[path.name]):
        yield f"the first line can't be {' '.join(columns)}, only {' '.join(tables()[path.name])}."
        return
    for row in rows:
        if len(row) != len(columns):
            yield f"the line of {row[0]} has {len(row)} words, but needs {len(columns)}: {joined(columns, 'and')}."
            continue
        values = {name: int(word) if word.isdigit() else word for name, word in zip(columns, row)}
        yield from check_fields(values, path.name, f"the line of {row[0]}")


def check_part(player, values, place):
    if player not in [*instruments(), "noise"]:
        yield f"{place} isn't known, only noise, {joined(instruments())}."
    if player != "noise" and "notes" not in values:
        yield f"{place} needs notes, such as notes=d4,a4."
    yield from check_settings(values, "Part of a sound", place)


def check_bank(path):
    for name, *told in banks(path.stem):
        events = {line.split()[0] for line in Bank(name, *told).lines}
        for block in (one for block in blocks(told) for one in for_each_row(block)):
            head, *parts = (line.split() for line in block.split("\n"))
            if unknown := re.search(r"{\w+}", block):
                yield f"{unknown[0]} in {head[0]} has to be the table {joined(rows_of_tables())}, or a column of it."
                continue
            how = settings(word for word in head if "=" in word)
            yield from check_settings(how, "Whole sound", head[0])
            for other in set(how["like"].split(",")) - events if "like" in how else ():
                yield f"{head[0]} can't be like {other}, only like an event of this bank."
            for player, *words in parts:
                yield from check_part(player, settings(words), f"{player} of {head[0]}")


def check_weapons():
    """What weapons need besides the sound of their blows."""
    events = {line.split()[0] for _, *told in banks("Battle") for line in Bank("", *told).lines}
    for table, sounds in ("hero", ("blow", "hit", "cast")), ("unit", ("blow", "hit")):
        for event in {f"{sound}_{row['weapon']}" for row in rows_of_tables()[table] for sound in sounds} - events:
            yield f"{event} is missing, for the weapon of a {table}."


def check_section(name, chords):
    if name[-1] != "]" or not chords:
        yield f"section {name} has to begin such as [A] Dm C, with a chord for each bar."
    for chord in chords:
        if not re.fullmatch(rf"[A-G][#b]?({'|'.join(CHORDS)})", chord):
            yield f"section {name} can't have the chord {chord}, only chords such as D, Dm and F#7."


def check_bars(signs, place):
    for sign in signs or ["nothing"]:
        if not re.fullmatch(r"[-.|]|([a-g][#b]?\d|x|[1-9]+)[!,]?", sign):
            yield f"{place} can't play {sign}, only notes such as d5, numbers of the chord, x, - or a dot."


def check_piece(path):
    """First how it is played, then its sections."""
    players, sections, order = set(), [], []
    for word, *rest in (line.split() for line in lines(path) if line):
        if word[0] == "[":
            sections.append(word.strip("[]"))
            yield from check_section(word, rest)
        elif sections:
            if word not in players:
                yield f"{word} has no line above the sections, as {joined(sorted(players), 'and')} have."
            yield from check_bars(rest, f"{word} in section {sections[-1]}")
        elif word == "order":
            order = rest
        elif word in tables()["Piece"]:
            yield from check_settings(settings([f"{word}={' '.join(rest)}"]), "Piece", "the piece")
        elif word in instruments():
            players.add(word)
            yield from check_settings(settings(rest), "Player", word)
        elif word != "layer" or not rest:
            known = ["order", "layer and a name", *tables()["Piece"], *instruments()]
            yield f"{word} can't begin a line, only {joined(known)}."
    if not order:
        yield "there is no order: the names of the sections, one after the other."
    for name in set(order) - set(sections):
        yield f"the order can't have {name}, only {joined(sections)}."


def faults():
    """A sentence for each fault. Banks and music need the instruments and tables."""
    def of(folder, check):
        return [f"content/sounds/{folder}/{path.name}: {fault}" for path in sorted((TOLD / folder).glob("*.txt"))
                for fault in check(path)]

    found = [f"content/sounds/instruments.txt: {fault}" for fault in check_instruments()] + of("tables", check_table)
    return found or of("banks", check_bank) + of("music", check_piece) + [
        f"content/sounds/banks/Battle.txt: {fault}" for fault in check_weapons()]
