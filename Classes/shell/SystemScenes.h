#pragma once

#include <memory>
#include <string>

class Node;

// What the small scenes outside the game proper share.
constexpr int kSystemButtonTag = 10000;

std::shared_ptr<Node> loadCentredLayout(const std::string& file); // In the middle of the screen; null when missing.
void resetToSignIn(); // Forgets the stored login and shows the welcome scene.
