#!/usr/bin/python3
"""Makes the shipped fonts again: content/Resources/fonts/*.ttf.

Run it after texts or song titles changed: it keeps every character that the game's tables show,
and beside those the common characters that players' names are written with.
Needs Debian's `fonttools`, and `npm` to fetch the originals.
"""
import csv
import pathlib
import shutil
import subprocess
import sys
import tempfile

from fontTools import subset
from fontTools.ttLib import TTFont

ROOT = pathlib.Path(__file__).resolve().parents[2]
RESOURCES = ROOT / "content" / "Resources"
TARGET = RESOURCES / "fonts"
SIGNS = "★☆♪♫♥✓✔✕✖○●◇◆□■♠♣♦☺☀☁☂→←↑↓▲▼▶◀∞×÷•…–—“”‘’«»€₫₩¥£№₽°"


def characters(*blocks):
    """All characters from one code point to another, both included."""
    return {chr(code) for first, last in blocks for code in range(first, last + 1)}


def plane(encoding, first_bytes, second_bytes=range(0x40, 0xFF)):
    """The characters that an older encoding keeps in these rows: its everyday ones."""
    found = set()
    for high in first_bytes:
        for low in second_bytes:
            try:
                found.add(bytes([high, low]).decode(encoding))
            except UnicodeDecodeError:
                pass
    return {character for character in found if len(character) == 1}


LATIN = characters((0x20, 0x7E), (0xA0, 0x24F), (0x300, 0x323), (0x1E00, 0x1EFF), (0x2000, 0x2122), (0x2190, 0x22FF))
DEVANAGARI = characters((0x900, 0x97F), (0x200C, 0x200D), (0x25CC, 0x25CC))
CYRILLIC = characters((0x400, 0x45F), (0x490, 0x491))
KANA = characters((0x3000, 0x30FF), (0xFF01, 0xFF9F))
KANJI = plane("euc_jp", range(0xB0, 0xD0))
KOREAN = plane("euc_kr", range(0xB0, 0xC9)) | characters((0x3131, 0x3163))
CHINESE = plane("gb2312", range(0xB0, 0xD8)) | plane("big5", range(0xA4, 0xC7)) | characters((0x3000, 0x3011), (0xFF01, 0xFF5E))


def shown(*languages):
    """The characters of the texts in these columns, or of everything that the tables show."""
    found = set()
    with open(RESOURCES / "localization.csv", encoding="utf-8-sig", newline="") as table:
        for row in csv.DictReader(table):
            found.update(*(text or "" for column, text in row.items() if not languages or column in languages))
    if not languages:
        for name in ("hints.csv", "hints.json", "hints.txt"):
            if (RESOURCES / name).exists():
                found.update((RESOURCES / name).read_text(encoding="utf-8"))
    return found - set("\r\n\t")


def originals(package, folder):
    subprocess.run(["npm", "pack", "--silent", f"@expo-google-fonts/{package}"], cwd=folder, check=True, stdout=subprocess.DEVNULL)
    archive = next(pathlib.Path(folder).glob(f"expo-google-fonts-{package}-*.tgz"))
    shutil.unpack_archive(archive, pathlib.Path(folder) / package)
    return pathlib.Path(folder) / package / "package"


def cut(source, target, wanted, features, like=None, size=1.0):
    """Writes `source` with only the wanted characters. With `like` it takes over that font's line height,
    and `size` scales its letters to look as large beside it."""
    options = subset.Options(hinting=False, layout_features=features, notdef_outline=True, name_IDs=[0, 1, 2, 3, 4, 5, 6, 13, 14, 16, 17])
    options.drop_tables += ["BASE", "vhea", "vmtx", "VORG", "meta", "STAT", "DSIG"] + ([] if features else ["GSUB", "GPOS", "GDEF"])
    font = subset.load_font(str(source), options)
    cutter = subset.Subsetter(options)
    cutter.populate(text="".join(sorted(wanted)))
    cutter.subset(font)
    if like:
        model, units = TTFont(like), round(font["head"].unitsPerEm / size)
        font["head"].unitsPerEm = units
        scale = units / model["head"].unitsPerEm
        for table, fields in (("hhea", ("ascent", "descent", "lineGap")),
                              ("OS/2", ("sTypoAscender", "sTypoDescender", "sTypoLineGap", "usWinAscent", "usWinDescent"))):
            for field in fields:
                setattr(font[table], field, round(getattr(model[table], field) * scale))
    subset.save_font(font, str(target), options)
    print(f"{target.name}: {len(font.getBestCmap())} characters, {target.stat().st_size / 1e6:.2f} MB")


def main():
    TARGET.mkdir(parents=True, exist_ok=True)
    everything = shown()
    with tempfile.TemporaryDirectory() as folder:
        baloo = originals("baloo-2", folder)
        rounded = originals("m-plus-rounded-1c", folder)
        chiron = originals("chiron-goround-tc", folder)
        for source, name in ((baloo, "Baloo2"), (rounded, "MPlusRounded"), (chiron, "ChironGoRound")):
            shutil.copy(source / "LICENSE_FONT", TARGET / f"{name}-OFL.txt")

        for weight, extra in (("800ExtraBold", set()), ("700Bold", DEVANAGARI), ("500Medium", set())):
            cut(baloo / weight / f"Baloo2_{weight}.ttf", TARGET / f"Baloo2-{weight[3:]}.ttf", LATIN | extra, ["*"])
        line = TARGET / "Baloo2-Bold.ttf"
        # Names may hold any common character and are drawn bold; running text holds only the game's own.
        for weight, others in (
            ("700Bold", CHINESE | KANJI | KANA | KOREAN | CYRILLIC | set(SIGNS) | everything),
            ("500Medium", KANA | CYRILLIC | set(SIGNS) | everything),
        ):
            cut(rounded / weight / f"MPLUSRounded1c_{weight}.ttf", TARGET / f"MPlusRounded-{weight[3:]}.ttf",
                KANA | shown("Japanese"), [], line, 0.92)
            cut(chiron / weight / f"ChironGoRoundTC_{weight}.ttf", TARGET / f"ChironGoRound-{weight[3:]}.ttf", others, [], line, 0.92)
    total = sum(file.stat().st_size for file in TARGET.glob("*.ttf"))
    print(f"all: {total / 1e6:.2f} MB")
    return 0 if total < 8e6 else "the fonts together must stay under 8 MB"


if __name__ == "__main__":
    sys.exit(main())
