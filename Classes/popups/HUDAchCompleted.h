#pragma once

#include <string>

#include "popups/HUDNewsPopup.h"

// An achievement of a slot is completed.
class HUDAchCompleted : public HUDNewsPopup {
public:
    static std::shared_ptr<HUDAchCompleted> create(int tabId, const std::string& description);

private:
    HUDAchCompleted(int tabId, const std::string& description);
    std::shared_ptr<Node> home() const override;
};
