#pragma once

#include <string>

// A title small enough to follow by hand: its "basegame" takes further keys, each followed by a comma.
inline std::string smallTitle(const std::string& keys = "", const std::string& topLevelKeys = "")
{
    return R"({"wagerMultiplier": 20, )" + topLevelKeys + R"("basegame": {)" + keys + R"(
        "reelColumns": 5, "reelRows": 3, "symbolHeight": 100, "symbolSheet": "none", "wildexceptions": ["T"],
        "symbols": {"A": "", "B": "", "C": "", "D": "", "E": "", "R": "", "T": "", "W": ""},
        "strips": {
            "reel1": ["A", "B", "C", "A", "D", "B", "T", "C", "D", "A", "B", "E"],
            "reel2": ["B", "A", "W", "C", "D", "A", "B", "T", "D", "C", "E"],
            "reel3": ["C", "A", "B", "R", "D", "W", "A", "C", "T", "B", "E", "D", "A"],
            "reel4": ["A", "D", "C", "B", "W", "A", "T", "E", "B", "C"],
            "reel5": ["D", "A", "C", "B", "A", "E", "T", "C", "B"]},
        "paylines": {"middle": [2, 2, 2, 2, 2], "top": [1, 1, 1, 1, 1], "bottom": [3, 3, 3, 3, 3], "v": [1, 2, 3, 2, 1]},
        "paytable": {"A": [0, 0, 10, 50, 200], "B": [0, 0, 5, 20, 100], "C": [0, 0, 5, 20, 100],
            "W": [0, 0, 50, 200, 1000], "Any_D/E": [0, 0, 2, 5, 10]}}})";
}

// Mystery reels for it: strips on which "x" stands for the symbol of the spin.
inline const std::string kMysteryReels = R"("mysteryStrips": {
        "reel1": ["x", "B", "x", "x", "x"], "reel2": ["x", "x", "C", "x"], "reel3": ["x", "T", "x", "x", "x", "x"],
        "reel4": ["x", "x", "x"], "reel5": ["A", "x", "x", "x"]},
    "mysteryReelsWeights": [2, 1, 1], "mysteryReelsSymbols": ["A", "B"], "mysteryReelsSymbolWeights": [1, 3],)";
