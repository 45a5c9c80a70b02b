#pragma once

#include "popups/GP_GenericPopup.h"

// Tells that a spin of the big prize wheel was earned.
class GP_PW_Earned : public GP_GenericPopup {
public:
    static std::shared_ptr<GP_PW_Earned> create(const std::string& folder, Vec2 position);

    void panelPresented() override;
    void dismissPanel() override;

protected:
    using GP_GenericPopup::GP_GenericPopup;

private:
    uint32_t m_sound = 0;
};
