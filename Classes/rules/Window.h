#pragma once

// Where a visible cell stands in a stop's window, which also holds one symbol above and one below the rows of each
// reel.
constexpr int windowIndex(int reel, int row, int rows) { return reel * (rows + 2) + row + 1; }
constexpr int windowIndex(int position, int rows) { return windowIndex(position / rows, position % rows, rows); }
