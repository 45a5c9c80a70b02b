#pragma once

#include <map>
#include <memory>
#include <vector>

// The paylines of one slot or bonus: the row that each line crosses on every reel, left to right, counted from 1.
class PaylineSet {
public:
    static std::shared_ptr<PaylineSet> create() { return std::make_shared<PaylineSet>(); }

    void addPayline(int number, std::vector<int> rows) { m_paylines[number] = std::move(rows); }
    void removePayline(int number) { m_paylines.erase(number); }
    const std::vector<int>& getPayline(int number) const; // Empty when there is none.
    int paylineCount() const { return static_cast<int>(m_paylines.size()); }

private:
    std::map<int, std::vector<int>> m_paylines;
};
