#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"

class GradientLayer;
class Text;

// Shows a fraction from 0 to 1, on the "progressScale" nodes of a layout's meter or as a gradient bar of its own.
class ProgressMeterNode : public Node {
public:
    // Drives the meter's nodes without owning it. Axis: 0 vertical, 1 horizontal, 2 both.
    static std::shared_ptr<ProgressMeterNode> CreateMeter(const std::shared_ptr<Node>& meter, int axis);
    static std::shared_ptr<ProgressMeterNode> CreateMeter(Size size); // Full until the first setProgress().

    virtual void setProgress(float progress);

protected:
    explicit ProgressMeterNode(int axis)
        : m_axis(axis)
    {
    }
    virtual void UpdateMeter();

private:
    void UpdateGradient();
    void UpdateScaleMeters();

    float m_progress = 0;
    std::shared_ptr<GradientLayer> m_gradient; // Null for a layout's meter.
    std::shared_ptr<Text> m_percentLabel;
    std::vector<std::shared_ptr<Node>> m_scaledNodes;
    int m_axis;
};
