#pragma once

#include <string>

// Those who vouch for servers, in one file: the clients of the cloud and of the social network read no phone's own
// folder of them.
std::string certificatesFile();
void gatherCertificates(); // At each start, as updates of the device change them.
