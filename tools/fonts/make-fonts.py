#!/usr/bin/env python3
"""Cuts the shipped fonts, content/Resources/fonts/*.ttf, to a fixed repertoire that is the same for every weight.

The repertoire does not depend on the game's texts, so a new text needs no new fonts.
Needs the Python packages `fonttools` and `booleanOperations`, and `npm` to fetch the originals.
"""
import pathlib
import shutil
import subprocess
import sys
import tempfile

from booleanOperations.booleanGlyph import BooleanGlyph
from fontTools import subset
from fontTools.pens.basePen import BasePen
from fontTools.pens.cu2quPen import Cu2QuPen
from fontTools.pens.ttGlyphPen import TTGlyphPen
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
GREEK = characters((0x384, 0x3CE))
KANA = characters((0x3000, 0x30FF), (0xFF01, 0xFF9F))
# JIS X 0208 level 1, and the everyday (joyo) kanji that are not in it.
KANJI = plane("euc_jp", range(0xB0, 0xD0)) | set("丼傲刹哺喩嗅嘲毀彙恣惧慄憬拉摯曖楷鬱璧瘍箋籠緻羞訃諧貪踪辣錮")
# KS X 1001's syllables, and single letters.
KOREAN = plane("euc_kr", range(0xB0, 0xC9)) | characters((0x3131, 0x3163))
# Both levels of GB 2312, the common characters of Big5, and the traditional forms of everyday characters that those leave out.
CHINESE = plane("gb2312", range(0xB0, 0xF8)) | plane("big5", range(0xA4, 0xC7)) | set(
    "剮叄啓峯巋廻摳撣擯攢漚澇烴爲癰礆綫羣蟄衆裏謅謾讕躥鄖鄲釺銥鍁鍘鍺鐐閹顴飆饋"
)
MOST_BYTES = 17e6


def originals(package, folder):
    subprocess.run(["npm", "pack", "--silent", f"@expo-google-fonts/{package}"], cwd=folder, check=True, stdout=subprocess.DEVNULL)
    archive = next(pathlib.Path(folder).glob(f"expo-google-fonts-{package}-*.tgz"))
    shutil.unpack_archive(archive, pathlib.Path(folder) / package)
    return pathlib.Path(folder) / package / "package"


class CubicPen(BasePen):
    """Passes quadratic curves on as cubic ones."""

    def __init__(self, target):
        super().__init__(None)
        self._moveTo, self._lineTo, self._curveToOne = target.moveTo, target.lineTo, target.curveTo
        self._closePath = target.closePath


def unite_shapes(font):
    """Joins the overlapping parts of a letter: their edges would be drawn twice, which shows as a bump in small stems."""
    shapes, table = font.getGlyphSet(), font["glyf"]
    font.recalcBBoxes = True
    for name in font.getGlyphOrder():
        if table[name].numberOfContours < 1:
            continue
        parts = BooleanGlyph()
        shapes[name].draw(CubicPen(parts.getPen()))
        pen = TTGlyphPen(None)
        parts.removeOverlap().draw(Cu2QuPen(pen, 0.4, reverse_direction=True))
        united = pen.glyph()
        if united.numberOfContours != table[name].numberOfContours:
            table[name] = united


def cut(source, target, wanted, features, like=None, size=1.0):
    """Writes `source` with only the wanted characters. With `like` it takes over that font's line height,
    and `size` scales its letters to look as large beside it."""
    options = subset.Options(hinting=False, layout_features=features, notdef_outline=True, name_IDs=[0, 1, 2, 3, 4, 5, 6, 13, 14, 16, 17])
    options.drop_tables += ["BASE", "vhea", "vmtx", "VORG", "meta", "STAT", "DSIG"] + ([] if features else ["GSUB", "GPOS", "GDEF"])
    font = subset.load_font(str(source), options)
    cutter = subset.Subsetter(options)
    cutter.populate(text="".join(sorted(wanted)))
    cutter.subset(font)
    if not like:
        unite_shapes(font)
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
    with tempfile.TemporaryDirectory() as folder:
        baloo = originals("baloo-2", folder)
        rounded = originals("m-plus-rounded-1c", folder)
        chiron = originals("chiron-goround-tc", folder)
        for source, name in ((baloo, "Baloo2"), (rounded, "MPlusRounded"), (chiron, "ChironGoRound")):
            shutil.copy(source / "LICENSE_FONT", TARGET / f"{name}-OFL.txt")

        # Devanagari occurs only in players' names; the other weights fall back on the bold one for it.
        for weight, extra in (("800ExtraBold", set()), ("700Bold", DEVANAGARI), ("500Medium", set())):
            cut(baloo / weight / f"Baloo2_{weight}.ttf", TARGET / f"Baloo2-{weight[3:]}.ttf", LATIN | extra, ["*"])
        # The downloadable font of the labels that ask for one.
        for name in ("Baloo2-Medium.ttf", "Baloo2-OFL.txt"):
            shutil.copy(TARGET / name, ROOT / "content" / "Bundles" / "font" / "arialunicode")
        line = TARGET / "Baloo2-Bold.ttf"
        for weight in ("700Bold", "500Medium"):
            cut(rounded / weight / f"MPLUSRounded1c_{weight}.ttf", TARGET / f"MPlusRounded-{weight[3:]}.ttf",
                KANA | KANJI | GREEK, [], line, 0.92)
            # Kanji that Chinese does not share come from the Japanese font.
            cut(chiron / weight / f"ChironGoRoundTC_{weight}.ttf", TARGET / f"ChironGoRound-{weight[3:]}.ttf",
                CHINESE | KANA | KOREAN | CYRILLIC | set(SIGNS), [], line, 0.92)
    total = sum(file.stat().st_size for file in TARGET.glob("*.ttf"))
    print(f"all: {total / 1e6:.2f} MB")
    return 0 if total < MOST_BYTES else f"the fonts together must stay under {MOST_BYTES / 1e6} MB"


if __name__ == "__main__":
    sys.exit(main())
