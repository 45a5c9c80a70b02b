#pragma once

#include <string>
#include <vector>

// The app's managed side as tests see it. Only on the engine thread.
namespace Managed {
// What native code has asked of it since the last question, in order, such as "AdManager.showRV(lobby, true)".
std::vector<std::string> calls();

// Decides the next answer:
// "signIn": "fail", "never" or "ID TOKEN"; "purchase": "ok", "fail" or "never"; "email": an address or "never";
// "video": "true" or "false"; "unzip": "go", "hold" or "broken".
void next(const std::string& what, const std::string& answer);
void release(); // The held unzipping goes on.
void forgetAll(); // What the device has stored, as on a new one.

// Calls one of the library's entry points on the managed thread, waits for it and answers its result as text.
std::string fire(const std::string& name, const std::vector<std::string>& arguments);
}
