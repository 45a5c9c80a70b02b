"""Whoever makes a mistake in the content is told file and fault in one line."""
import re
import shutil
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

CONTENT = Path(__file__).parents[2] / "content"
sys.dont_write_bytecode = True
sys.path.insert(0, str(CONTENT))
from build import MASTER, NAMED_BY_MASTER

LOBBY = "cloud/Config/ConfigLobby.json"

# One slot, with all its places.
FILES = {
    "app/S_Button.sox": "synth 0.1 sine 440",
    "art/elements/label.csb": '{"type": "text", "text": "<<text>>"}',
    "art/fonts.json": "{}",
    "art/instruments.txt": (CONTENT / "art/instruments.txt").read_text(),
    "art/star.svg": '<svg xmlns="http://www.w3.org/2000/svg" width="{w}" height="9">\n<styles/>\n<rect width="9"/></svg>',
    "art/styles.svg": '<defs>\n<path id="gold"/>\n</defs>',
    "art/title.json": "{}",
    LOBBY: '{"slots": {"Small": {"masterID": "Small", "sceneFolder": "Small", "sceneSpecs": "SpecsSmall_", '
           '"levelRequired": 2, "previewScene": "tile.csb"}}}',
    "cloud/Config/ConfigHUD.json": '{"slotNames": ["Other", "Small"], "slotBadges": ["star.png", "star.png"]}',
    "cloud/Config/ConfigTrophyRoom.json": '{"achFolder": "Trophies", "slots": {"Small": {"sceneFile": "trophy.csb"}}}',
    "cloud/Config/achievements.json": '{"slots": {"Small": {}}}',
    "cloud/HUD/sheet_xp.sheet/frames_xp/variants.json": '{"star": {"star": {"w": 9}}}',
    "cloud/Lobby/tile.csb": '{"use": "label", "text": "Small"}',
    "cloud/Lobby_A/birds.sox": "synth 0.1 sine 880",
    "cloud/Small/variants.json": '{"star": {"sun": {"w": 7}}}',
    "cloud/Small_A/reel.sox": "synth 0.1 sine 220",
    "cloud/Small_A/song.abc": "X:1\nM:4/4\nL:1/4\nK:C\n%%sox norm -9\n|:cegc':|\n",
    "cloud/Specs/SpecsSmall.json": '{"like": "title", "easterEgg": "sun.png"}',
    "cloud/Trophies/Small/trophy.csb": '{"type": "sprite", "image": {"star": {"w": 8}}}',
    "cloud/" + MASTER: '{"lobbies": {"slots": {"lobbyPath": "Lobby", "lobbyConfigFile": "ConfigLobby"}}, '
                       '"slotTitles": {"Small": "Small"}}',
    "seed/GEconomy.json": '{"rows": [{"Level": {"N": "2"}, "Unlock": {"N": "1"}}]}',
    "social/players.json": "[]",
    "zivazar/" + MASTER: '{"lobbies": {}}',
}

# In a file, what somebody writes in place of what, and how the line begins that he is told.
SUN = "cloud/Small/variants.json: sun: content/art/star.svg: "
MISTAKES = [
    ("cloud/Small/variants.json", '"star": {', '"star" {', "cloud/Small/variants.json: Expecting ':' delimiter: line 1"),
    ("cloud/Small/variants.json", "star", "stra", "cloud/Small/variants.json: there is no drawing or sound or tune or layout stra"),
    ("cloud/Small/variants.json", '"w"', '"v"', SUN + "{w}: name 'w' is not defined"),
    ("cloud/Small/variants.json", "sun", "son", "SpecsSmall.json names sun.png, which isn't there"),
    ("art/star.svg", "<rect", "<<rect", SUN + "Error reading SVG stdin: XML parse error: Error domain 1 code 68 on line 3 "),
    ("art/star.svg", "<rect", '<rect id="gold"', SUN + "art/styles.svg has the id gold, too"),
    ("art/star.svg", "<rect", '<rect fill="url(#golden)"', SUN + "nothing has the id golden"),
    ("cloud/Lobby/tile.csb", "label", "lable", "cloud/Lobby/tile.csb: there is no element lable"),
    ("cloud/Lobby/tile.csb", '"text"', '"txt"', "cloud/Lobby/tile.csb: content/art/elements/label.csb: <<text>>: name "),
    ("cloud/Small_A/reel.sox", "sine", "sine 220 reverb 300", "cloud/Small_A/reel.sox: sox FAIL reverb: "),
    ("cloud/Small_A/song.abc", "ceg", "ce", "cloud/Small_A/song.abc: line 6: "),
    ("cloud/Specs/SpecsSmall.json", "title", "titel", "cloud/Specs/SpecsSmall.json: there is no specification titel"),
    ("cloud/Specs/SpecsSmall.json", "}", ', "pick": {"bonusAfterPick": "shark"}}',
     "SpecsSmall.json: bonusAfterPick: shark isn't in the bonuses"),
    ("cloud/Specs/SpecsSmall.json", "}", ', "wheel": {"0": {"type": "Bonus", "name": "spins"}}}',
     "SpecsSmall.json: name: spins isn't in the bonuses"),
    ("cloud/Specs/SpecsSmall.json", "}", ', "basegame": {"symbols": {"H1_a": ""}, "nudgeAll": ["H1", "H2"]}}',
     "SpecsSmall.json: nudgeAll: H2 isn't in the symbols"),
    ("cloud/Config/ConfigHUD.json", '"Other", ', "", "Config/ConfigHUD.json needs a badge in slotBadges for each "),
    (LOBBY, "SpecsSmall_", "SpecsSmal_", LOBBY + ": Small: there is no content/cloud/Specs/SpecsSmal.json"),
    (LOBBY, 'Folder": "Small', 'Folder": "Smal', LOBBY + ": Small: there is no content/cloud/Smal"),
    (LOBBY, "sceneFolder", "scenefolder", LOBBY + ": Small: 'sceneFolder' is missing"),
    (LOBBY, "levelRequired", "level", LOBBY + ": Small: 'levelRequired' is missing"),
    (LOBBY, "previewScene", "preview", LOBBY + ": Small: 'previewScene' is missing"),
    (LOBBY, '{"Small"', '{"Small": {}, "Small"', LOBBY + ": Small stands there twice"),
    ("cloud/Config/achievements.json", "Small", "Smal", "Small has no achievements in Config/achievements.json"),
    ("seed/GEconomy.json", '"1"', '"2"', "seed/GEconomy.json: level 2: Unlock 2 is beyond slotNames"),
]


class BuildTest(unittest.TestCase):
    def setUp(self):
        folder = tempfile.TemporaryDirectory()
        self.addCleanup(folder.cleanup)
        self.content = Path(folder.name, "content")
        for name in NAMED_BY_MASTER.values():
            (self.content / "cloud" / name).parent.mkdir(parents=True, exist_ok=True)
            if name.endswith(".json"):
                (self.content / "cloud" / name.replace("_{}", "")).write_text("{}")
        for name, text in FILES.items():
            (self.content / name).parent.mkdir(parents=True, exist_ok=True)
            (self.content / name).write_text(text)
        shutil.copy(CONTENT / "build.py", self.content)

    def build(self):
        """Answers what it complains of."""
        return subprocess.run([sys.executable, self.content / "build.py", self.content.parent / "made"],
                              stderr=subprocess.PIPE, text=True).stderr

    def test_names_file_and_fault(self):
        self.assertEqual(self.build(), "")
        for name, right, wrong, told in MISTAKES:
            file = self.content / name
            text = file.read_text()
            file.write_text(text.replace(right, wrong, 1))
            with self.subTest(file=name, wrong=wrong):
                self.assertRegex(self.build(), f"^(content/)?{re.escape(told)}.*\n$")
            file.write_text(text)


if __name__ == "__main__":
    unittest.main()
