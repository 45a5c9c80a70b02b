#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"

class Text;

// Ready-made repeating actions on a node. All but the rotation carry this tag.
constexpr int kPulseTag = 12301;
void genericPulse(const std::shared_ptr<Node>& node, float scale, float seconds, int times);
void genericPulseLoop(const std::shared_ptr<Node>& node, float scale, float seconds);
void genericPulseLoop2(const std::shared_ptr<Node>& node, float scaleA, float scaleB, float seconds);
void genericFade(const std::shared_ptr<Node>& node, uint8_t opacity, float seconds, int times);
void genericFadeLoop(const std::shared_ptr<Node>& node, uint8_t opacity, float seconds);
void genericRotate(const std::shared_ptr<Node>& node, float seconds, int turns);
void cancelPulse(const std::shared_ptr<Node>& node); // Stops every action of the node.
void cancelFade(const std::shared_ptr<Node>& node); // The same.

void recursivePause(const std::shared_ptr<Node>& node);
void recursiveResume(const std::shared_ptr<Node>& node);

// Every node below the root whose name contains the text, depth first.
std::vector<std::shared_ptr<Node>> deepSearch(const std::shared_ptr<Node>& root, const std::string& text);
// A direct child of that exact name, else the first match further down. Null when there is none.
std::shared_ptr<Node> deepGetChildByName(const std::shared_ptr<Node>& root, const std::string& name);
template <class Type>
std::shared_ptr<Type> deepGetChildByName(const std::shared_ptr<Node>& root, const std::string& name)
{
    return std::dynamic_pointer_cast<Type>(deepGetChildByName(root, name));
}

void show(const std::shared_ptr<Node>& node, bool isVisible); // Null has nothing to show.

// A layout whose own animation runs from the start and repeats. Null, with a log line, when it can't be loaded.
std::shared_ptr<Node> loadAnimatedLayout(const std::string& file);

// A layout, running, for a name that ends in "csb"; else a sprite. Null when it can't be loaded.
std::shared_ptr<Node> loadPicture(const std::string& file);

// What opens or closes may lie under a finger that taps twice: for half a second, or until the popup has gone, taps
// reach neither it nor what lies below.
void ignoreFirstTaps(Node& popup);
void closePopup(Node& popup, const ActionPtr& motion); // It leaves its parent after the motion.

void resizeLabel(Text& label, float maxWidth); // Shrinks the font for good: give its size back first.
double scaleToFill(Size content, Size frame); // At which the content covers the whole frame.

// A colour that drifts with the clock; larger speeds drift faster.
void setHueByClock(Node& node, float speed);
void hueCycle(const std::shared_ptr<Node>& node, float speed); // Until the node's actions are stopped.
void hueCycleScene(const std::shared_ptr<Node>& root, float speed); // All nodes named "hueCycle_...".

void dumpSymbols(const std::string& title, const std::vector<std::string>& texts, int rows, int columns);
