#pragma once

#include <memory>
#include <vector>

#include "prizes/MyPrize.h"
#include "store/MS_ContentNode.h"

class Sprite;

// The player's own prizes, with the code by which staff find the player. Those still to be handed over come first.
class MS_MyPrizesNode : public MS_ContentNode {
public:
    static std::shared_ptr<MS_MyPrizesNode> create(const StorePage& page);

    void addPrizes(const std::vector<MyPrize>& prizes); // Once, when the cloud has answered.
    std::shared_ptr<Sprite> generateBarcode() const; // Null without a player.

protected:
    explicit MS_MyPrizesNode(const StorePage& page)
        : MS_ContentNode("MS_MyPrizesNode", page)
    {
    }
    bool configureScene() override;

private:
    std::shared_ptr<Node> makeRow(const MyPrize& prize) const;

    std::shared_ptr<Node> m_barcode; // Holds the code, and the rows below it.
    Vec2 m_cursor; // The last row's place.
};
