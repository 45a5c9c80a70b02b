/*
 * Looks up a payline by number, reporting one outside 0 to the count less one as a critical error.
 */
#include "rules/PaylineSet.h"

#include "shell/GameApplication.h"

const std::vector<int>& PaylineSet::getPayline(int number) const
{
    // Static, so that the returned reference outlives the call.
    static const std::vector<int> none;
    if (number < 0 || number >= paylineCount())
        GameApplication::criticalError("invalid payline requested");
    const auto found = m_paylines.find(number);
    return found != m_paylines.end() ? found->second : none;
}
