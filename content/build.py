#!/usr/bin/env python3
"""Makes what the game shows and plays from its readable sources: build.py OUTPUT

OUTPUT/app      what ships with the app
OUTPUT/storage  what the game downloads, by bucket
OUTPUT/sets     the same as it lies on a device
OUTPUT/seed     the rows of a new cloud's tables
OUTPUT/social   the invented players of the social network
OUTPUT/zivazar  the second edition: its master configuration for storage/, and its sets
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
from array import array
from concurrent.futures import ThreadPoolExecutor
from contextlib import contextmanager
from pathlib import Path

SOURCE = Path(__file__).resolve().parent
ART = SOURCE / "art"
FONTS = Path("/usr/share/fonts/truetype")
EDITION = "zivazar"  # Its folder holds what differs from "cloud": files, and members of configurations.
MASTER = "android_config_lumevale_1_1_3.json"
BUCKET = "qvd-lumevale"
SHEET_WIDTH = 2048

# What the master configuration names by a version, with a gap for it. A zip's source is its folder, a specification's
# the file without the version.
NAMED_BY_MASTER = {
    "achievementsVersion": "Config/achievements_{}.json",
    "coinStoreConfigVersion": "Config/ConfigCoinStore_{}.json",
    "coinStoreZipVersion": "CoinStore/CoinStore_{}.zip",
    "trophyRoomVersion": "Config/ConfigTrophyRoom_{}.json",
    "trophyZipVersion": "Achievements/TrophyRoom/TrophyRoom_{}.zip",
    "trophySoundsVersion": "Achievements/TrophyRoom_A/TrophyRoom_A_{}.zip",
    "cardSpecVersion": "Config/ConfigCards_{}.json",
    "cardVersion": "CardCommon/CardCommon_{}.zip",
    "cardSoundsVersion": "CardCommon_A/CardCommon_A_{}.zip",
    "hudSpecVersion": "Config/ConfigHUD_{}.json",
    "hudVersion": "HUD/HUD_{}.zip",
    "hudSoundsVersion": "HUD_A/HUD_A_{}.zip",
    "triviaSpecVersion": "Config/SpecsTrivia_{}.json",
    "triviaVersion": "Trivia/Trivia_{}.zip",
    "triviaSoundsVersion": "Trivia_A/Trivia_A_{}.zip",
    "triviaQoDSpecVersion": "Specs/SpecsTriviaQoD_{}.json",
    "triviaTsmVersion": "Config/ConfigTriviaTsm_{}.json",
}

# What a lobby's game names, with the words of its row. Card games share their scene and sounds.
NAMED_BY_GAME = {
    "slots": {
        "version": "{sceneFolder}/{masterID}_{{}}.zip",
        "soundsVersion": "{sceneFolder}_A/{masterID}_A_{{}}.zip",
        "specsVersion": "Specs/{sceneSpecs}{{}}.json",
    },
    "cardgames": {"specsVersion": "Specs/{sceneSpecs}{{}}.json"},
}

SHARED = {"drawing": "{}.svg", "sound": "{}.sox", "tune": "{}.abc", "layout": "{}.csb", "element": "elements/{}.csb",
          "specification": "{}.json"}
# What names symbols in a specification, beside the strips and pays, which the game checks.
NAMING_SYMBOLS = {"boxPrizes", "burstingSymbolSet", "burstingTo", "columnAnimationSymbols", "columnSymbols",
                  "expandingStackSelection", "mysteryReelSymbols", "mysteryReelsSymbols", "mysterySymbols", "nudgeAll",
                  "nudgeSymbols", "replicateSymbol", "secondStamp", "stampSymbol", "superSequenceSymbols"}
LONGEST_SECONDS = 60  # For one picture or sound: a sound without a length would never end.


class ContentError(Exception):
    """What is wrong, behind the files that lead there: the one line with which the build ends."""


@contextmanager
def reading(*places):
    """Puts the places, files or what they hold, before whatever goes wrong there."""
    try:
        yield
    except Exception as error:
        fault = f"{error} is missing" if isinstance(error, KeyError) else str(error)
        places = [str(place.relative_to(SOURCE.parent) if isinstance(place, Path) else place) for place in places]
        raise ContentError(": ".join([*places, fault])) from error


def run(*command, **options):
    """Answers what the program says."""
    try:
        done = subprocess.run(command, capture_output=True, check=True, timeout=LONGEST_SECONDS, **options)
        return done.stdout.decode()
    except subprocess.CalledProcessError as error:
        raise ContentError(error.stderr.decode().strip().split("\n")[0])
    except subprocess.TimeoutExpired:
        raise ContentError("this takes too long: a sound needs a length, \"synth 0.5 sine 440\"")


class Maker:
    """Renders pictures and sounds, and keeps them by what they are made from."""

    def __init__(self, cache):
        self.cache = cache
        self.cache.mkdir(parents=True, exist_ok=True)
        self.styles = (ART / "styles.svg").read_text().replace("\n", " ")  # One line: faults keep their drawing's lines.
        self.instruments = (ART / "instruments.txt").read_text()

    def make(self, text, places, target):
        with reading(*places):
            if target.suffix == ".csb":
                target.write_text(json.dumps(self.layout(parse(text), target.parent)))
            elif target.suffix == ".png":
                shutil.copyfile(self.picture(text), target)
            else:
                shutil.copyfile(self.sound(text, target.suffix), target)

    def cached(self, kind, text, make):
        file = self.cache / (hashlib.sha256(text.encode()).hexdigest() + kind)
        if not file.exists():
            with tempfile.TemporaryDirectory(dir=self.cache) as folder:
                fresh = Path(folder, "fresh" + kind)
                make(fresh)
                fresh.rename(file)
        return file

    def layout(self, value, folder):
        """Puts shared elements into a layout, and pictures of shared drawings beside it. Nodes may come as a list within
        their list, worked out for a variant."""
        if isinstance(value, list):
            items = [part for item in value for part in (item if is_nodes(item) else [item])]
            return [self.layout(item, folder) for item in items]
        if not isinstance(value, dict):
            return value
        if "use" in value:
            return self.layout(shared_element(value), folder)
        return {key: self.drawn(member, folder) if key in ("image", "images") else self.layout(member, folder)
                for key, member in value.items()}

    def drawn(self, image, folder):
        """{"frame": {"w": 800, "h": 600}} becomes the name of that picture."""
        if isinstance(image, list):
            return [self.drawn(item, folder) for item in image]
        if not isinstance(image, dict):
            return image
        (origin, values), = image.items()
        source = shared(origin, "drawing")
        drawing = filled(source, values)
        name = f"{origin}_{version_of(drawing.encode())}.png"
        with reading(source):
            shutil.copyfile(self.picture(drawing), folder / name)
        return name

    def picture(self, drawing):
        """Every drawing may use the shared styles."""
        if "<styles/>" in drawing and (taken := ids_of(drawing) & ids_of(self.styles)):
            raise ContentError(f"art/styles.svg has the id {min(taken)}, too")
        drawing = drawing.replace("<styles/>", self.styles)
        shown = re.sub(r"<defs>.*?</defs>", "", drawing, flags=re.DOTALL)  # A title's symbols name what the reels add.
        if missing := set(re.findall(r'(?:url\(|href=")#([^)"]+)', shown)) - ids_of(drawing):
            raise ContentError(f"nothing has the id {min(missing)}")
        return self.cached(".png", drawing, lambda target: run("rsvg-convert", "-o", target, input=drawing.encode()))

    def sound(self, recipe, kind):
        """A recipe holds the effects of sox that make the sound out of nothing. A tune begins with its number, X:1."""
        if recipe.startswith("X:"):
            return self.cached(kind, recipe + self.instruments, lambda target: play(recipe, target))
        return self.cached(kind, recipe, lambda target: sox(["-n"], recipe, target))

    def prepare_sounds(self, folder):
        """Some take a second or two. Made with their folders, they would wait for each other."""
        def prepare(item):
            path, (text, places) = item
            with reading(*places):
                self.sound(text, path.suffix)

        with ThreadPoolExecutor() as pool:
            list(pool.map(prepare, [item for item in sources(folder) if item[0].suffix in (".ogg", ".mp3")]))

    def sheet(self, folder, target):
        """All drawings of a folder in one picture, with a list of their places."""
        drawings = {str(path.relative_to(folder)): self.piece(*source) for path, source in sources(folder)}
        frames, pieces = {}, []
        x = y = row = 0
        for name, (picture, width, height) in sorted(drawings.items(), key=lambda item: (-item[1][2], item[0])):
            if x + width > SHEET_WIDTH:
                x, y, row = 0, y + row + 2, 0
            frames[name] = [x, y, width, height]
            content = base64.b64encode(picture.read_bytes()).decode()
            pieces.append(f'<image x="{x}" y="{y}" width="{width}" height="{height}" '
                          f'href="data:image/png;base64,{content}"/>')
            x, row = x + width + 2, max(row, height)
        width = max(frame[0] + frame[2] for frame in frames.values())
        image = target.with_suffix(".png")
        shutil.copyfile(self.picture('<svg xmlns="http://www.w3.org/2000/svg" '
                                     f'width="{width}" height="{y + row}">{"".join(pieces)}</svg>'), image)
        target.with_suffix(".plist").write_text(json.dumps({"image": image.name, "frames": frames}))

    def piece(self, drawing, places):
        with reading(*places):
            return self.picture(drawing), *size_of(drawing)


def play(tune, target):
    """Instruments play the notes, and the effects in the line "%%sox" finish the sound. A tune that ends with ":|" is a
    loop."""
    notes, sound = target.with_suffix(".mid"), target.with_suffix(".f32")
    said = run("abc2midi", "/dev/stdin", "-o", notes, input=tune.encode())
    if fault := re.search(r"line-char (\d+)-\d+ : (.+)", said):
        raise ContentError(f"line {fault[1]}: {fault[2]}")
    if "loaded" not in run("fluidsynth", "-niq", "-o", "synth.default-soundfont=", "-f", ART / "instruments.txt",
                           "-r", "44100", "-T", "raw", "-O", "float", "-F", sound, notes):
        raise ContentError("the SoundFont that art/instruments.txt names is missing")
    if tune.rstrip().endswith(":|"):
        sound.write_bytes(second_round(array("f", sound.read_bytes()), run("mftext", notes)))
    sox(["-r", "44100", "-c", "2", sound], " ".join(re.findall(r"^%%sox (.+)", tune, re.M)), target)


def second_round(samples, events):
    """Notes of a loop's first round still sound in the second. So the second stays, and its end fades into what was
    before its beginning."""
    beats = max(map(int, re.findall(r"^Time=(\d+)", events, re.M))) // 480  # The events end a little behind the last.
    seconds = beats * int(re.search(r"quarter-note=(\d+)", events)[1]) / 2_000_000
    length, fade = 2 * round(44100 * seconds), 2000
    end = [new + (old - new) * i / fade
           for i, (old, new) in enumerate(zip(samples[length - fade:length], samples[2 * length - fade:2 * length]))]
    return samples[length:2 * length - fade] + array("f", end)


def sox(source, effects, target):
    run("sox", "-V1", "-R", *source, "-r", "44100", "-c", "2", "-C", "128" if target.suffix == ".mp3" else "4", target,
        *effects.split())


def ids_of(drawing):
    return set(re.findall(r'\bid="([^"]+)"', drawing))


def shared(name, *kinds):
    """The file that several places use."""
    for kind in kinds:
        if (file := ART / SHARED[kind].format(name)).exists():
            return file
    raise ContentError(f"there is no {' or '.join(kinds)} {name}")


def is_nodes(value):
    return isinstance(value, list) and all(isinstance(item, dict) for item in value)


def size_of(drawing):
    match = re.search(r'<svg[^>]* width="(\d+)" height="(\d+)"', drawing)
    if not match:
        raise ContentError('a piece of a sheet begins with <svg width="100" height="100"')
    return int(match[1]), int(match[2])


def sources(folder, is_deep=True):
    """What has to be made in a folder: the result's path, with the text of its drawing, recipe or layout and the places
    that it comes from. "variants.json" lists what the shared ones are made into. "S_Ding.mp3.sox" is for code that asks
    for that kind."""
    results = {".svg": ".png", ".sox": ".ogg", ".abc": ".ogg", ".csb": ".csb"}
    for file in sorted(folder.rglob("*") if is_deep else folder.iterdir()):
        if file.suffix in results:
            is_named = file.stem.endswith(".mp3")
            yield file.with_suffix("" if is_named else results[file.suffix]), (file.read_text(), [file])
        elif file.name == "variants.json":
            for origin, variants in read_json(file).items():
                with reading(file):
                    source = shared(origin, "drawing", "sound", "tune", "layout")
                for name, values in variants.items():
                    with reading(file, name):
                        text = filled(source, values)
                    yield file.with_name(name + results[source.suffix]), (text, [file, name, source])


def filled(source, values):
    """Works out the gaps from a variant's values: "{width - 20}" and the like, and in layouts, which are full of
    braces, "<<width - 20>>". A value {"coin": {"w": 90}} puts that drawing into the gap of another."""
    is_layout = source.suffix == ".csb"

    def worked_out(match):
        with reading(source, match[0]):
            value = eval(match[1], {}, values)
        if isinstance(value, str):
            return json.dumps(value)[1:-1] if is_layout else value
        if isinstance(value, dict) and not is_layout:
            (origin, inner), = value.items()
            return filled(shared(origin, "drawing"), inner).replace("<styles/>", "")
        return json.dumps(value)

    return re.sub(r"<<(.+?)>>" if is_layout else r"\{([^{}]+)\}", worked_out, source.read_text())


class Asked(dict):
    """Values that remember which of them were used."""

    def __init__(self, values):
        super().__init__(values)
        self.used = {"use"}

    def __getitem__(self, name):
        self.used.add(name)
        return super().__getitem__(name)


def shared_element(asked):
    """Fills the gaps of the shared element that {"use": NAME, ...} names. What it has no gap for goes to the element
    as it is, and children come after its own."""
    values = Asked(asked)
    file = shared(asked["use"], "element")
    text = filled(file, values)
    with reading(file):
        element = parse(text)
    rest = {key: member for key, member in asked.items() if key not in values.used}
    return element | rest | {"children": element.get("children", []) + rest.get("children", [])}


def render(maker, target, *folders):
    """Makes the files of one folder, or of several, of which the last that has a file counts. "*.sheet" folders become
    sheets."""
    target.mkdir(parents=True, exist_ok=True)
    made = {path.name: source for folder in folders for path, source in sources(folder, is_deep=False)}
    with ThreadPoolExecutor() as pool:
        list(pool.map(lambda name: maker.make(*made[name], target / name), made))
    for item in (item for folder in folders for item in sorted(folder.iterdir())):
        if item.suffix == ".sheet":
            maker.sheet(item, target / item.name)
        elif item.is_dir():
            render(maker, target / item.name, item)
        elif item.suffix not in (".svg", ".sox", ".abc", ".csb") and item.name != "variants.json":
            if item.suffix in (".json", ".plist"):
                read_json(item)  # A broken one should fail here, not in the game.
            shutil.copyfile(item, target / item.name)


def read_json(file):
    with reading(file):
        return parse(file.read_text())


def parse(text):
    return json.loads(text, object_pairs_hook=members)


def members(pairs):
    """A copied row that keeps its old name would silently take the place of the first."""
    names = [name for name, _ in pairs]
    if len(set(names)) < len(names):
        raise ContentError(f"{max(names, key=names.count)} stands there twice")
    return dict(pairs)


def make_app(maker, target):
    render(maker, target, SOURCE / "app")
    for name, file in read_json(ART / "fonts.json").items():
        shutil.copyfile(FONTS / file, target / name)


class Storage:
    """Publishes what the game downloads. An object's version is made from what it holds, and goes into the
    configuration that names the object: so the game downloads just what has changed."""

    def __init__(self, maker, target, sets, editions=("cloud",)):
        self.maker, self.target, self.sets, self.editions = maker, target, sets, editions

    def sources(self, name):
        """What an object is made from: a folder, or a file without the version. The last edition that has it counts."""
        source = Path(name).parent if name.endswith(".zip") else name.replace("_{}", "")
        found = [SOURCE / edition / source for edition in self.editions if (SOURCE / edition / source).exists()]
        if not found:
            raise ContentError(f"there is no {SOURCE.name}/{self.editions[0]}/{source}")
        return found

    def publish(self, name, content=None):
        """Answers the version. A configuration that names others comes as content, with their versions."""
        if name.endswith(".zip"):
            folder = Path(name).parent
            render(self.maker, self.sets / folder, *self.sources(name))
            files = {str(file.relative_to(self.sets / folder)): file.read_bytes()
                     for file in sorted((self.sets / folder).rglob("*")) if file.is_file()}
            version = version_of(*(part for name, data in files.items() for part in (name.encode(), data)))
            with self.place(name.format(version)) as file, zipfile.ZipFile(file, "w", zipfile.ZIP_DEFLATED) as archive:
                for path, data in files.items():
                    archive.writestr(zipfile.ZipInfo(path, (2026, 1, 1, 0, 0, 0)), data, zipfile.ZIP_DEFLATED)
        else:
            config = content or self.source(name)
            with reading(self.sources(name)[-1]):
                text = json.dumps(completed(config))
            version = version_of(text.encode())
            with self.place(name.format(version)) as file:
                file.write(text.encode())
        return version

    def place(self, name):
        (self.target / name).parent.mkdir(parents=True, exist_ok=True)
        return open(self.target / name, "wb")

    def source(self, name):
        merged = {}
        for file in self.sources(name):
            merged |= read_json(file)
        return merged


def completed(config):
    """{"like": "title", ...} begins with what the shared file of that name holds. So does a part, unless its "like" names
    another part of the file. What is null is left out."""
    if "like" in config:
        config = merged(read_json(shared(config["like"], "specification")), config)
    for key, part in config.items():
        if isinstance(part, dict) and "like" in part:
            like = part["like"]
            is_part = like in config and like != key
            config[key] = merged(config[like] if is_part else read_json(shared(like, "specification")), part)
    return config


def merged(base, own):
    result = dict(base)
    for key, value in own.items():
        if isinstance(value, dict) and isinstance(result.get(key), dict):
            value = merged(result[key], value)
        result[key] = value
    return {key: value for key, value in result.items() if value is not None and key != "like"}


def version_of(*parts):
    digest = hashlib.sha256()
    for part in parts:
        digest.update(b"%d " % len(part) + part)
    return digest.hexdigest()[:10]


def publish_lobby(storage, lobby):
    folder, name = lobby["lobbyPath"], f"Config/{lobby['lobbyConfigFile']}_{{}}.json"
    config = storage.source(name)
    for kind, names in NAMED_BY_GAME.items():
        for title, game in config.get(kind, {}).items():
            if game.get("displayOnly"):
                continue  # It has nothing to download yet.
            with reading(storage.sources(name)[-1], title):
                objects = {key: object.format_map(game) for key, object in names.items()}
                for object in objects.values():
                    storage.sources(object)
            game |= {key: storage.publish(object) for key, object in objects.items()}
    lobby["lobbySpecVersion"] = storage.publish(name, config)
    lobby["lobbyVersion"] = storage.publish(f"{folder}/{folder}_{{}}.zip")
    lobby["lobbySoundsVersion"] = storage.publish(f"{folder}_A/{folder}_A_{{}}.zip")


def make_storage(storage):
    """Innermost first: a changed game changes its lobby's configuration, and that the master configuration."""
    master = storage.source(MASTER)
    for lobby in master["lobbies"].values():
        publish_lobby(storage, lobby)
    room = storage.source(NAMED_BY_MASTER["trophyRoomVersion"])
    for slot, tile in room.get("slots", {}).items():
        tile["zipVersion"] = storage.publish(f"{room['achFolder']}/{slot}/{slot}_{{}}.zip")
    for key, name in NAMED_BY_MASTER.items():
        master[key] = storage.publish(name, room if key == "trophyRoomVersion" else None)
    check_titles(storage, master)
    write_master(storage.target, master)
    return master


def check_titles(storage, master):
    """Each slot of the lobby has places elsewhere, too: the game would only log what one lacks."""
    lobby = master["lobbies"]["slots"]
    config = f"Config/{lobby['lobbyConfigFile']}_{{}}.json"
    room, achievements, hud = (storage.source(NAMED_BY_MASTER[key])
                               for key in ("trophyRoomVersion", "achievementsVersion", "hudSpecVersion"))
    if len(hud["slotNames"]) != len(hud["slotBadges"]):
        raise ContentError("Config/ConfigHUD.json needs a badge in slotBadges for each of slotNames")
    badges = dict(zip(hud["slotNames"], hud["slotBadges"]))
    frames = read_json(storage.sets / "HUD/sheet_xp.plist")["frames"]
    opened = []
    for title, game in storage.source(config)["slots"].items():
        with reading(storage.sources(config)[-1], title):
            if game["levelRequired"] > 1:
                opened.append((game["levelRequired"], title))
            tile = f"{lobby['lobbyPath']}/{game['previewScene']}"
        badge = f"frames_xp/{badges.get(title)}"
        trophy = f"{room['achFolder']}/{title}/{room['slots'].get(title, {}).get('sceneFile', '')}"
        places = {
            f"tile {tile}": (storage.sets / tile).exists(),
            "display name in slotTitles of the master configuration": title in master["slotTitles"],
            "achievements in Config/achievements.json": title in achievements["slots"],
            "place in Config/ConfigTrophyRoom.json": title in room["slots"],
            f"trophy {trophy}": (storage.sets / trophy).exists(),
            "badge in slotNames and slotBadges of Config/ConfigHUD.json": title in badges,
            f"picture HUD/sheet_xp.sheet/{badge}": title not in badges or badge in frames,
        }
        if missing := [place for place, is_there in places.items() if not is_there]:
            raise ContentError(f"{title} has no {', no '.join(missing)}")
        check_names(storage, game)
    check_levels(sorted(opened), hud["slotNames"])


def check_names(storage, game):
    """What a title's specification and layouts name has to be there: the game would leave it out."""
    specification, folder = f"Specs/{game['sceneSpecs']}{{}}.json", storage.sets / game["sceneFolder"]
    sets = (f"{folder}_A", "HUD", "Trivia", "Trivia_A")
    held = names_in(storage.sets.parent / "app", folder, *(storage.sets / name for name in sets))
    file, spec = storage.sources(specification)[-1].name, completed(storage.source(specification))
    check_specification(file, spec)
    texts = {file: json.dumps(spec)}
    texts |= {f"{folder.name}/{file.name}": file.read_text() for file in folder.glob("*.csb")}
    for place, text in texts.items():
        for name in re.findall(r'"#?([^"]+\.(?:png|csb|plist|caf))"', text):
            if name.replace(".caf", ".ogg") not in held:
                raise ContentError(f"{place} names {name}, which isn't there")


def check_specification(file, spec):
    """The game would miss a bonus or symbol only in the play that brings it."""
    for part in (part for part in spec.values() if isinstance(part, dict)):
        symbols = part.get("symbols", ())
        symbols = {*symbols, *(name.split("_")[0] for name in symbols)}  # H1_a is an H1, too.
        for item in objects_in(part):
            for key, named in item.items():
                if key in ("bonus", "bonusAfterPick") or (key == "name" and item.get("type") == "Bonus"):
                    place, known = "bonuses", spec.get("bonuses", ())
                elif key in NAMING_SYMBOLS:
                    place, known = "symbols", symbols
                else:
                    continue
                if unknown := set([named] if isinstance(named, str) else named or ()) - {"", *known}:
                    raise ContentError(f"{file}: {key}: {min(unknown)} isn't in the {place}")


def objects_in(value):
    """However deep."""
    yield value
    for inner in value.values():
        if isinstance(inner, dict):
            yield from objects_in(inner)


def names_in(*folders):
    """Files, and the frames of sheets."""
    files = [file for folder in folders for file in folder.rglob("*")]
    sheets = [read_json(file) for file in files if file.suffix == ".plist"]
    return {file.name for file in files}.union(*(sheet.get("frames", ()) for sheet in sheets))


def check_levels(opened, names):
    """The player is told of a new game at the level that opens it."""
    economy = SOURCE / "seed/GEconomy.json"
    told = []
    for row in read_json(economy)["rows"]:
        with reading(economy, f"level {row['Level']['N']}"):
            if unlock := int(row["Unlock"]["N"]):
                if unlock >= len(names):
                    raise ContentError(f"Unlock {unlock} is beyond slotNames in Config/ConfigHUD.json")
                told.append((int(row["Level"]["N"]), names[unlock]))
    if sorted(told) != opened:
        raise ContentError(f"levelRequired in Config/ConfigLobby.json opens {opened}, but Unlock in seed/GEconomy.json "
                           f"tells of {sorted(told)}")


def make_edition(storage, target, master):
    """All but the lobbies is the same."""
    lobbies = storage.source(MASTER)["lobbies"]
    for lobby in lobbies.values():
        publish_lobby(storage, lobby)
    write_master(target, master | {"lobbies": lobbies})


def write_master(folder, master):
    folder.mkdir(parents=True, exist_ok=True)
    (folder / MASTER).write_text(json.dumps(master))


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
    maker.prepare_sounds(SOURCE / "cloud")
    make_app(maker, fresh / "app")
    bucket = fresh / "storage" / BUCKET
    master = make_storage(Storage(maker, bucket, fresh / "sets"))
    edition = fresh / EDITION
    make_edition(Storage(maker, bucket, edition / "sets", ("cloud", EDITION)), edition / "storage" / BUCKET, master)
    make_seed(fresh / "seed")
    render(maker, fresh / "social", SOURCE / "social")
    for part in ("app", "storage", "sets", "seed", "social", EDITION):
        shutil.rmtree(output / part, ignore_errors=True)
        (fresh / part).rename(output / part)
    shutil.rmtree(fresh)


if __name__ == "__main__":
    try:
        main(Path(sys.argv[1]))
    except ContentError as error:
        sys.exit(str(error))
