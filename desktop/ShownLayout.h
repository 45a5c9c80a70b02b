#pragma once

#include <string>
#include <vector>

// Lays a layout over the present scene, as a popup lies there: "HUD/popup_login.csb" from the set HUD, or one of the
// app's by its bare name. A further one takes its place.
bool showLayout(const std::string& name);

// The sheets in a folder of content. Other ".plist" files tell what particles do.
std::vector<std::string> sheetsIn(const std::string& folder);
