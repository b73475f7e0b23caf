#!/usr/bin/env python3
"""Makes the round flags again: one a country under content/Resources/flag-pemsa (by its two letters) and one a language.

Needs Debian's `librsvg2-bin`, and `npm` to fetch the drawings.
"""
import pathlib
import re
import shutil
import subprocess
import tempfile

RESOURCES = pathlib.Path(__file__).resolve().parents[2] / "content" / "Resources"
LANGUAGES = {
    "English": "gb", "French": "fr", "German": "de", "Spanish": "es", "Portuguese": "pt", "Japanese": "jp", "Russian": "ru",
    "Korean": "kr", "Italian": "it", "Chinese (Simplified)": "cn", "Chinese (Traditional)": "cn", "Indonesian": "id",
    "Turkish": "tr", "Vietnamese": "vn", "hindi": "in",
}


def draw(source, folder, name):
    target = RESOURCES / folder / f"{name}@2x.png"
    target.parent.mkdir(exist_ok=True)
    subprocess.run(["rsvg-convert", "-w", "64", "-h", "64", str(source), "-o", str(target)], check=True)


def main():
    with tempfile.TemporaryDirectory() as folder:
        subprocess.run(["npm", "pack", "--silent", "circle-flags"], cwd=folder, check=True, stdout=subprocess.DEVNULL)
        shutil.unpack_archive(next(pathlib.Path(folder).glob("*.tgz")), folder)
        flags = pathlib.Path(folder, "package", "flags")
        countries = [file for file in sorted(flags.glob("*.svg")) if re.fullmatch("[a-z]{2}", file.stem)]
        for file in countries:
            draw(file, "flag-pemsa", file.stem)
        draw(flags / "xx.svg", "flag-pemsa", "unknown")
        for language, country in LANGUAGES.items():
            draw(flags / f"{country}.svg", "languages", language)
        shutil.copy(pathlib.Path(folder, "package", "LICENSE.md"), RESOURCES.parent / "licences" / "circle-flags.md")
    print(f"{len(countries)} countries, {len(LANGUAGES)} languages")


if __name__ == "__main__":
    main()
