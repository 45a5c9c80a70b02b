#pragma once

#include <span>

#include "popups/GenericPanel.h"

// A popup with text fields, and an OK button that works once every field that is needed holds something that can be
// true. The fields take the numbers after the close button's, in their order; then comes OK.
class FormPanel : public GenericPanel {
public:
    std::string getPanelName() const override { return "panel_main"; }
    bool configurePanel(const std::shared_ptr<Node>& layout) override;
    bool loadButtons(const std::shared_ptr<Node>& node) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    bool loadFields(const std::shared_ptr<Node>& node) override;
    void presentPanel() override;
    void panelPresented() override;
    void confirmFields(const std::shared_ptr<Node>& panel);

protected:
    struct Field {
        const char* name;
        const char* profileKey;
        bool (*isValid)(const std::string& text) = nullptr; // Null for one that may hold anything.
        const char* checkMark = ""; // Lit while the field is valid.
    };
    FormPanel(const std::string& folder, Vec2 position, std::span<const Field> fields)
        : GenericPanel(folder, position)
        , m_fields(fields)
    {
    }
    static bool isFilled(const std::string& text) { return !text.empty(); }
    virtual std::string storedText(const std::string& profileKey) const; // With which a field begins.
    virtual void onConfirmed() = 0; // OK.
    std::string fieldText(size_t place) const; // "" for one that the layout lacks.
    std::span<const Field> fields() const { return m_fields; }

private:
    int okTag() const { return kCloseTag + 1 + static_cast<int>(m_fields.size()); }

    std::span<const Field> m_fields;
};
