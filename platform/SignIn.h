#pragma once

#include <functional>
#include <string>

// A slow line may answer one sign-in when the next has long begun. Nothing of the earlier one may reach the game then,
// so whatever a sign-in does goes through these. Its threads hand it on to the threads and calls that they start.
namespace SignIn {
void start(); // Gives up the one before. Nobody is ready until this one says so. On the engine thread.
void startThread(const std::string& name, std::function<void()> work);
void post(std::function<void()> call); // For the engine thread. Dropped when the sign-in has been given up by then.
bool isGivenUp(); // Whether this thread works for one that was.
}
