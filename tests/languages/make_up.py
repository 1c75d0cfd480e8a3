#!/usr/bin/env python3
"""Writes a complete language that nobody speaks: make_up.py ASSETS CULTURE

The English texts with other letters, as a player of that language would see the game: names of places to fill, tags and
the number of forms are right, the sense isn't."""
import csv
import pathlib
import re
import sys

LATIN = "abcdefghijklmnopqrstuvwxyz"
LETTERS = {
    "uk": "абцдефґгіжклмнопкрстувшхиз",
    "ja": "アイウエオカキクケコサシスセソタチツテトナニヌネノハ",
    "zh-CN": "的一是不了人我在有他这为之大来以个中上们到说国和地也",
}
FORMS = {"pl": 3, "uk": 3, "ja": 1, "zh-CN": 1}


def speak(text, letters):
    if letters[0] in "ア的":  # one for two of ours, and no blanks
        text = re.sub(r"([a-zA-Z])[a-zA-Z]?", r"\1", re.sub(r"(?<=\S) (?=\S)", "", text))
    return text.translate(str.maketrans(LATIN + LATIN.upper(), letters + letters.upper()))


def translate(text, culture):
    letters = LETTERS.get(culture, "ábcdéfghíjklmñópqrštúvwxýž")

    def kept(match):
        words = match.group()
        if "|" not in words:
            return words
        place, forms = words[1:-1].split(":", 1)
        many = speak(forms.split("|")[-1], letters)
        return "{" + place + ":" + "|".join([speak(forms.split("|")[0], letters), many, many][-FORMS.get(culture, 2):]) + "}"

    parts = re.split(r"(\{[^}]*\}|<[^>]*>)", text)
    return "".join(re.sub(r"^\{.*\}$", kept, part) if i % 2 else speak(part, letters) for i, part in enumerate(parts))


def main():
    folder, culture = pathlib.Path(sys.argv[1]) / "Localization", sys.argv[2]
    (folder / culture).mkdir(exist_ok=True)
    for sheet in sorted((folder / "en").glob("*.csv")):
        rows = list(csv.reader(sheet.open(newline="", encoding="utf-8")))
        (folder / culture / sheet.name).unlink(missing_ok=True)  # it may be a link to the game's own
        with (folder / culture / sheet.name).open("w", newline="", encoding="utf-8") as out:
            csv.writer(out, lineterminator="\n").writerows(
                [key, text if (key, text) == ("key", "text") or key == "click_words" else translate(text, culture)]
                for key, text in rows)


if __name__ == "__main__":
    main()
