#pragma once

#include <memory>
#include <string>

class Node;

// Fetches a player's picture from the social network and fills the frame with it. Nothing happens for a player without
// an account there (empty or "none"), when the frame has gone, or when no picture comes.
void showSocialPicture(const std::string& socialID, const std::shared_ptr<Node>& frame);
void fillFrame(const std::shared_ptr<Node>& picture, const std::shared_ptr<Node>& frame); // Covers it from its middle.
