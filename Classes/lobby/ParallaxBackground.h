#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"

class ConfigManager;
class ScrollView;
class Sprite;

// The endless layers behind a lobby. Each follows the list of games at its own speed; where its edge comes into view a
// copy fills the gap, and after a whole repetition it jumps back to its start.
class ParallaxBackground {
public:
    // Whether the copy of an animated layer stands beside it in the scene or inside it.
    enum class CopyPlace { Scene, Layer };

    // Adds the layers that the lobby's configuration names to the scene. False when there is none.
    bool setMultiLayerBackground(const ConfigManager& config, const std::string& folder,
        const std::shared_ptr<Node>& scene, const std::shared_ptr<ScrollView>& list, CopyPlace copyPlace);
    void scrollEvent(); // The list has moved.

private:
    enum class Side { Left, Right };
    struct Layer {
        std::string file {};
        std::shared_ptr<Node> node {}; // Null for one that could not be made: the others keep their places.
        std::shared_ptr<Node> background {};
        std::shared_ptr<Node> panel {};
        std::shared_ptr<Sprite> image {};
        std::shared_ptr<Node> copy {}; // Null while the layer alone covers the screen.
        Side copySide = Side::Left;
        Vec2 start {};
        float width = 0; // Of one repetition.
        float speed = 0; // As a share of the list's.
        int segments = 0; // 1 for one picture, else a strip of so many.
        int z = 0;
        bool isAnimated = false; // Its copy is a second layout.
    };
    bool findParts(Layer& layer) const;
    void move(Layer& layer, float distance);
    void fillGap(Layer& layer, Side side);
    void addPictureCopy(Layer& layer, Side side);
    void addLayoutCopy(Layer& layer, Side side);
    void wrap(Layer& layer, Vec2 place);
    static void removeCopy(Layer& layer);

    std::vector<Layer> m_layers;
    std::weak_ptr<Node> m_scene;
    std::weak_ptr<ScrollView> m_list;
    float m_lastX = 0; // Of the list's inner container.
    CopyPlace m_copyPlace = CopyPlace::Scene;
};
