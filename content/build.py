#!/usr/bin/env python3
"""Makes what the game shows and plays from its readable sources: build.py OUTPUT

OUTPUT/app      what ships with the app
OUTPUT/storage  what the game downloads, by bucket
OUTPUT/seed     the rows of a new cloud's tables
OUTPUT/social   the invented players of the social network
"""
import base64
import hashlib
import json
import re
import shutil
import subprocess
import sys
import tempfile
import zipfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

SOURCE = Path(__file__).resolve().parent
FONTS = Path("/usr/share/fonts/truetype")
MASTER = "android_config_lumevale_1_1_3.json"
BUCKET = "qvd-lumevale"
SHEET_WIDTH = 2048

# The versions that the master configuration names, and the objects that carry them. An object's source has the same
# name without the version; a zip's source is its folder.
VERSIONED = [
    ("achievementsVersion", "Config/achievements_{}.json"),
    ("coinStoreConfigVersion", "Config/ConfigCoinStore_{}.json"),
    ("coinStoreZipVersion", "CoinStore/CoinStore_{}.zip"),
    ("trophyRoomVersion", "Config/ConfigTrophyRoom_{}.json"),
    ("trophyZipVersion", "Achievements/TrophyRoom/TrophyRoom_{}.zip"),
    ("trophySoundsVersion", "Achievements/TrophyRoom_A/TrophyRoom_A_{}.zip"),
    ("cardSpecVersion", "Config/ConfigCards_{}.json"),
    ("cardVersion", "CardCommon/CardCommon_{}.zip"),
    ("cardSoundsVersion", "CardCommon_A/CardCommon_A_{}.zip"),
    ("hudSpecVersion", "Config/ConfigHUD_{}.json"),
    ("hudVersion", "HUD/HUD_{}.zip"),
    ("hudSoundsVersion", "HUD_A/HUD_A_{}.zip"),
    ("triviaSpecVersion", "Config/SpecsTrivia_{}.json"),
    ("triviaVersion", "Trivia/Trivia_{}.zip"),
    ("triviaSoundsVersion", "Trivia_A/Trivia_A_{}.zip"),
    ("triviaQoDSpecVersion", "Specs/SpecsTriviaQoD_{}.json"),
    ("triviaTsmVersion", "Config/ConfigTriviaTsm_{}.json"),
]


class Maker:
    """Renders pictures and sounds, and keeps them by what they are made from."""

    def __init__(self, cache):
        self.cache = cache
        self.cache.mkdir(parents=True, exist_ok=True)
        self.styles = (SOURCE / "art/styles.svg").read_text()

    def make(self, text, target):
        if target.suffix == ".csb":
            parse(text, target.name)
            target.write_text(text)
        elif target.suffix == ".png":
            shutil.copyfile(self.picture(text), target)
        else:
            shutil.copyfile(self.sound(text), target)

    def cached(self, kind, text, make):
        file = self.cache / (hashlib.sha256(text.encode()).hexdigest() + kind)
        if not file.exists():
            with tempfile.NamedTemporaryFile(dir=self.cache, suffix=kind, delete=False) as fresh:
                make(fresh.name)
            Path(fresh.name).rename(file)
        return file

    def picture(self, drawing):
        """Every drawing may use the shared styles."""
        drawing = drawing.replace("<styles/>", self.styles)
        return self.cached(".png", drawing, lambda target: subprocess.run(
            ["rsvg-convert", "-o", target], input=drawing.encode(), check=True))

    def sound(self, recipe):
        """A recipe holds the effects of sox that make the sound out of nothing."""
        return self.cached(".ogg", recipe, lambda target: subprocess.run(
            ["sox", "-R", "-n", "-r", "44100", "-c", "2", "-C", "4", target, *recipe.split()], check=True))

    def sheet(self, folder, target):
        """All drawings of a folder in one picture, with a list of their places."""
        drawings = {str(Path(name).relative_to(folder)): text for name, text in sources(folder)}
        sizes = {name: size_of(drawing) for name, drawing in drawings.items()}
        frames, pieces = {}, []
        x = y = row = 0
        for name in sorted(drawings, key=lambda name: (-sizes[name][1], name)):
            width, height = sizes[name]
            if x + width > SHEET_WIDTH:
                x, y, row = 0, y + row + 2, 0
            frames[name] = [x, y, width, height]
            content = base64.b64encode(self.picture(drawings[name]).read_bytes()).decode()
            pieces.append(f'<image x="{x}" y="{y}" width="{width}" height="{height}" '
                          f'href="data:image/png;base64,{content}"/>')
            x, row = x + width + 2, max(row, height)
        width = max(frame[0] + frame[2] for frame in frames.values())
        image = target.with_suffix(".png")
        shutil.copyfile(self.picture('<svg xmlns="http://www.w3.org/2000/svg" '
                                     f'width="{width}" height="{y + row}">{"".join(pieces)}</svg>'), image)
        target.with_suffix(".plist").write_text(json.dumps({"image": image.name, "frames": frames}))


def size_of(drawing):
    match = re.search(r'<svg[^>]* width="(\d+)" height="(\d+)"', drawing)
    return int(match[1]), int(match[2])


def sources(folder, is_deep=True):
    """What has to be made in a folder, as the result's path and the drawing's, recipe's or layout's text.
    "variants.json" lists what the shared ones are made into."""
    results = {".svg": ".png", ".sox": ".ogg"}
    for file in sorted(folder.rglob("*") if is_deep else folder.iterdir()):
        if file.suffix in results:
            yield file.with_suffix(results[file.suffix]), file.read_text()
        elif file.name == "variants.json":
            for origin, variants in read_json(file).items():
                shared = next((SOURCE / "art").glob(origin + ".*"))
                suffix = results.get(shared.suffix, shared.suffix)
                for name, values in variants.items():
                    yield file.with_name(name + suffix), filled(shared, values)


def filled(shared, values):
    """Works out the gaps from a variant's values: "{width - 20}" and the like, and in layouts, which are full of
    braces, "<<width - 20>>"."""
    is_layout = shared.suffix == ".csb"

    def worked_out(match):
        value = eval(match[1], {}, values)
        if isinstance(value, str):
            return json.dumps(value)[1:-1] if is_layout else value
        return json.dumps(value)

    return re.sub(r"<<(.+?)>>" if is_layout else r"\{([^{}]+)\}", worked_out, shared.read_text())


def render(maker, source, target):
    """Makes the files of one folder. "*.sheet" folders become sheets."""
    target.mkdir(parents=True, exist_ok=True)
    with ThreadPoolExecutor() as pool:
        list(pool.map(lambda item: maker.make(item[1], target / item[0].name), sources(source, is_deep=False)))
    for item in sorted(source.iterdir()):
        if item.suffix == ".sheet":
            maker.sheet(item, target / item.name)
        elif item.is_dir():
            render(maker, item, target / item.name)
        elif item.suffix not in (".svg", ".sox") and item.name != "variants.json":
            if item.suffix in (".csb", ".json", ".plist"):
                read_json(item)  # A broken one should fail here, not in the game.
            shutil.copyfile(item, target / item.name)


def read_json(file):
    return parse(file.read_text(), file)


def parse(text, name):
    try:
        return json.loads(text)
    except ValueError as error:
        sys.exit(f"{name}: {error}")


def make_app(maker, target):
    render(maker, SOURCE / "app", target)
    for name, file in read_json(SOURCE / "art/fonts.json").items():
        shutil.copyfile(FONTS / file, target / name)


def versions(master):
    """Every versioned object's name, with a gap for the version, and the version."""
    found = [(name, master[key]) for key, name in VERSIONED]
    for lobby in master["lobbies"].values():
        folder = lobby["lobbyPath"]
        found.append((f"Config/{lobby['lobbyConfigFile']}_{{}}.json", lobby["lobbySpecVersion"]))
        found.append((f"{folder}/{folder}_{{}}.zip", lobby["lobbyVersion"]))
        found.append((f"{folder}_A/{folder}_A_{{}}.zip", lobby["lobbySoundsVersion"]))
        games = read_json(SOURCE / f"cloud/Config/{lobby['lobbyConfigFile']}.json")
        for game in games.get("slots", {}).values():
            folder, name = game["sceneFolder"], game["masterID"]
            found.append((f"{folder}/{name}_{{}}.zip", game["version"]))
            found.append((f"{folder}_A/{name}_A_{{}}.zip", game["soundsVersion"]))
        for game in [*games.get("slots", {}).values(), *games.get("cardgames", {}).values()]:
            found.append((f"Specs/{game['sceneSpecs']}{{}}.json", game["specsVersion"]))
    room = read_json(SOURCE / "cloud/Config/ConfigTrophyRoom.json")
    for slot, tile in room.get("slots", {}).items():
        found.append((f"{room['achFolder']}/{slot}/{slot}_{{}}.zip", tile["zipVersion"]))
    return found


def pack(folder, target):
    with zipfile.ZipFile(target, "w", zipfile.ZIP_DEFLATED) as archive:
        for file in sorted(folder.rglob("*")):
            if file.is_file():
                archive.writestr(zipfile.ZipInfo(str(file.relative_to(folder)), (2026, 1, 1, 0, 0, 0)),
                                 file.read_bytes(), zipfile.ZIP_DEFLATED)


def make_storage(maker, target, workshop):
    source = SOURCE / "cloud"
    master = read_json(source / MASTER)
    target.mkdir(parents=True)
    shutil.copyfile(source / MASTER, target / MASTER)
    for name, version in versions(master):
        file = target / name.format(version)
        file.parent.mkdir(parents=True, exist_ok=True)
        if file.suffix == ".zip":
            folder = str(Path(name).parent)
            render(maker, source / folder, workshop / folder)
            pack(workshop / folder, file)
        else:
            plain = source / name.replace("_{}", "")
            read_json(plain)
            shutil.copyfile(plain, file)


def make_seed(target):
    """A value {"json64": ...} becomes the text that the game decodes."""
    def encode(value):
        if isinstance(value, dict) and set(value) == {"json64"}:
            return {"S": base64.b64encode(json.dumps(value["json64"]).encode()).decode()}
        if isinstance(value, dict):
            return {key: encode(member) for key, member in value.items()}
        return [encode(member) for member in value] if isinstance(value, list) else value

    target.mkdir(parents=True)
    for file in sorted((SOURCE / "seed").glob("*.json")):
        (target / file.name).write_text(json.dumps(encode(read_json(file))))


def main(output):
    maker = Maker(output / "cache")
    fresh = output / "fresh"
    shutil.rmtree(fresh, ignore_errors=True)
    make_app(maker, fresh / "app")
    make_storage(maker, fresh / "storage" / BUCKET, fresh / "workshop")
    make_seed(fresh / "seed")
    render(maker, SOURCE / "social", fresh / "social")
    for part in ("app", "storage", "seed", "social"):
        shutil.rmtree(output / part, ignore_errors=True)
        (fresh / part).rename(output / part)
    shutil.rmtree(fresh)


if __name__ == "__main__":
    main(Path(sys.argv[1]))
