#pragma once

#include <memory>
#include <vector>

#include "store/MS_ContentNode.h"
#include "widgets/SpriteHighlighter.h"

// The store's page of coin packs, each a bar of a fixed layout, and the offer for a player's first purchase.
// A pack has two numbers: its position among the page's goods, and that of its bar, which is also its product's index.
class MS_CoinsNode : public MS_ContentNode {
public:
    static std::shared_ptr<MS_CoinsNode> create(const StorePage& page);

    bool loadButtons(const std::shared_ptr<Node>& node) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void startScene() override;
    void stopScene() override;

    virtual bool loadExtras(const std::string& extrasKey, int position); // Pictures of what comes with a pack.
    virtual void pulseExtraItems();
    virtual void stopPulsingExtraItems();
    virtual void pulseExtra(const std::shared_ptr<Node>& picture, float pulseSeconds, float periodSeconds);
    virtual void pulseExtraAfter(
        const std::shared_ptr<Node>& picture, float pulseSeconds, float periodSeconds, float delaySeconds);

protected:
    explicit MS_CoinsNode(const StorePage& page)
        : MS_ContentNode("MS_CoinsNode", page)
    {
    }
    bool configureScene() override;

private:
    bool configureBuyButton(int tag, const std::string& name, const std::string& productId);
    void addHighlighter(const std::string& bar);
    void labelPack(const std::string& entry);
    void labelIceBreaker(const std::string& entry);
    std::shared_ptr<Node> firstExtra(int position) const;

    std::map<int, std::string> m_products; // By the tag of the button that buys them.
    std::vector<std::unique_ptr<SpriteHighlighter>> m_highlighters;
    std::shared_ptr<Node> m_iceBreaker;
    float m_firstPulseDelay = 1; // Grows with every picture: they pulse one after the other.
};
