#pragma once

#include <string>

// Names that expressions can't spell, in any letter case: they need a placeholder.
bool isReservedWord(std::string name);
