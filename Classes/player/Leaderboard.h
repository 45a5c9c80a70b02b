#pragma once

#include <map>
#include <vector>

// One board as last loaded. A shorter load leaves the rows of the places it does not name.
template <class Row> struct Leaderboard {
    std::map<int, Row> rows {};
    bool isLoaded = false;

    void update(const std::vector<Row>& fresh)
    {
        for (const Row& row : fresh)
            rows[row.LeaderPlace] = row;
        isLoaded = true;
    }

    const Row* at(int place) const
    {
        const auto found = rows.find(place);
        return found == rows.end() ? nullptr : &found->second;
    }

    int count() const { return static_cast<int>(rows.size()); }
};
