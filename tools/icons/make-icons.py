#!/usr/bin/env python3
"""Makes content/Resources/icons.txt again: one icon a line, its name, a tab, its outline as SVG path data in a 256 box.

Needs `npm` to fetch the icon set. An icon is added by a line below: our name, then the set's name;
"+" before it takes the filled drawing instead of the line drawing. tools/ArtMaker draws with these icons, too.
"""
import pathlib
import re
import shutil
import subprocess
import tempfile

ICONS = """
play +play            pause +pause          stop +stop            home house            replay arrow-counter-clockwise
next +skip-forward    previous +skip-back   back caret-left       forward caret-right   up caret-up
down caret-down       close x               check check           plus plus             minus minus
more dots-three       menu list             search magnifying-glass  filter funnel
star +star            star_line star        crown +crown-simple   crown_line crown-simple  heart +heart
heart_line heart      lock +lock-key        unlock +lock-simple-open  shield +shield    shield_check +shield-check
bolt +lightning       fire +fire            trophy +trophy        medal +medal          gift +gift
chest +treasure-chest key +key              flag +flag-pennant  rocket +rocket-launch
sparkle +sparkle      magic magic-wand  target target         infinity infinity
video +video          ticket +ticket        tag +tag              shop storefront       cart shopping-cart
music music-notes     note +music-note      playlist playlist     record vinyl-record   microphone microphone-stage
piano piano-keys      headphones headphones metronome metronome   equalizer equalizer   shuffle shuffle
repeat repeat         volume_off speaker-slash  vibration vibrate
settings gear-six     sliders sliders-horizontal  language globe-simple  keyboard keyboard  monitor monitor
moon moon-stars       sun sun               palette palette       tiles squares-four    theme image
user user             user_add user-plus    users users           profile user-circle   baby baby
battle sword          ranks ranking         compass compass       discover planet       calendar calendar-check
clock clock           timer timer           hourglass hourglass-medium  quest list-checks  chart chart-bar
share share-network   link link             copy copy             export export         download download-simple
cloud cloud           cloud_off cloud-slash  folder folder-open
file file-audio       save floppy-disk      trash trash           edit pencil-simple    camera camera
info info             question question     warning warning
chat chat-circle-dots smiley smiley         thumb_up +thumbs-up
eye eye               eye_off eye-slash     hand hand-tap         hand_point hand-pointing  logout sign-out
login sign-in
e1 +smiley            e2 +smiley-sad        e3 +hand-fist         e4 +smiley-angry       e5 +smiley-wink
e6 +smiley-nervous    e7 +smiley-x-eyes     e8 +smiley-meh        e9 +hands-clapping     e10 +heart
e11 +thumbs-up        e12 +thumbs-down
"""

# Ours: a coin with a rim and a cut gem read better at 16 pixels than the set's, and "ad" is "video" with the word "Ad".
OWN = {
    "ad": "M232,208a8,8,0,0,1-8,8H32a8,8,0,0,1,0-16H224A8,8,0,0,1,232,208Z"
          "M232,56V168a16,16,0,0,1-16,16H40a16,16,0,0,1-16-16V56A16,16,0,0,1,40,40H216A16,16,0,0,1,232,56Z"
          "M82,76L56,148H73L78,133H106L111,148H128L102,76ZM92,91L101,119H83Z"
          "M184,72V104.7A25,25,0,1,0,184,141.3V148H200V72ZM157,123a10,10,0,1,1,20,0a10,10,0,1,1-20,0Z",
    "coin": "M128,20a108,108,0,1,0,0,216a108,108,0,1,0,0,-216ZM128,50a78,78,0,1,1,0,156a78,78,0,1,1,0,-156Z"
            "M128,66a62,62,0,1,0,0,124a62,62,0,1,0,0,-124Z",
    "diamond": "M66,44L104,44L82,92L24,92ZM116,44L140,44L162,92L94,92ZM152,44L190,44L232,92L174,92Z"
               "M26,104L82,104L116,212ZM94,104L162,104L128,216ZM174,104L230,104L140,212Z",
}


def main():
    target = pathlib.Path(__file__).resolve().parents[2] / "content" / "Resources" / "icons.txt"
    lines = dict(OWN)
    with tempfile.TemporaryDirectory() as folder:
        subprocess.run(["npm", "pack", "--silent", "@phosphor-icons/core"], cwd=folder, check=True, stdout=subprocess.DEVNULL)
        shutil.unpack_archive(next(pathlib.Path(folder).glob("*.tgz")), folder)
        for name, source in re.findall(r"(\w+) (\+?[\w-]+)", ICONS):
            kind = "fill" if source[0] == "+" else "bold"
            picture = pathlib.Path(folder, "package", "assets", kind, f"{source.lstrip('+')}-{kind}.svg").read_text()
            lines[name] = "".join(re.findall(r'<path d="([^"]+)"', picture))
    target.write_text("".join(f"{name}\t{lines[name]}\n" for name in sorted(lines)))
    print(f"{len(lines)} icons")


if __name__ == "__main__":
    main()
