#pragma once

namespace Aws {
struct SDKOptions { };

void InitAPI(const SDKOptions& options); // Opens the local service unless it is open.
}
