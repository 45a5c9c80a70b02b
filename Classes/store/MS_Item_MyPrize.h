#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"

// A row of the player's own prizes.
class MS_Item_MyPrize : public Node {
public:
    static std::shared_ptr<MS_Item_MyPrize> create(const std::string& file, const std::string& name, int maxWidth);
    static std::shared_ptr<MS_Item_MyPrize> createRedeemed( // Handed over on that date.
        const std::string& file, const std::string& name, int maxWidth, const std::string& date);

private:
    MS_Item_MyPrize() = default;
};
