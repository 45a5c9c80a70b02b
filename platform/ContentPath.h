#pragma once

#include <string>

// Where a downloaded file lies below its bucket, in the cloud and on the device: the folder, "/" and the file.
std::string contentKey(const std::string& folder, const std::string& file);

// False for a name from outside that would lead out of its folder.
bool staysInFolder(const std::string& relativePath);
