#pragma once

#include <memory>
#include <string>

class Node;

// Builds the nodes that a layout file describes below a new root; null, with a log line, when missing or broken.
// The file's own elements are the root's direct children.
std::shared_ptr<Node> loadLayout(const std::string& file);
