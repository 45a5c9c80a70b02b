#pragma once

#include <memory>

class Node;

// Of the children "msg_0" to "msg_6" of a popup's panel, which say the same in other words, shows one by chance.
void showOneOfSeven(const std::shared_ptr<Node>& panel, const char* popup); // The class that log lines name.
