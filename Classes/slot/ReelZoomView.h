#pragma once

#include "engine/ZoomView.h"

// Lets the player enlarge the reels with two fingers, always about the middle of the view. One finger moves nothing.
class ReelZoomView : public ZoomView {
public:
    static std::shared_ptr<ReelZoomView> create(Size size, std::shared_ptr<Node> container = nullptr);
    void setZoomScale(float scale);

protected:
    using ZoomView::ZoomView;
    bool touchDown(const Touch& touch) override;
    void touchMove(const Touch& touch) override;
};
