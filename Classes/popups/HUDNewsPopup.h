#pragma once

#include <string>

#include "popups/HUDFlyingPopup.h"

// A short piece of good news: a text below one of seven pictures, drawn by chance. Closes by itself.
class HUDNewsPopup : public HUDFlyingPopup {
public:
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadLabels(const std::shared_ptr<Node>& node) override;

protected:
    HUDNewsPopup(int tabId, const char* kind, std::string text); // The kind: the class that log lines name.

private:
    const char* m_kind;
    std::string m_text;
};
