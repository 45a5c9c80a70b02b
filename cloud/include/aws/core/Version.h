#pragma once

namespace Aws::Version {
const char* GetVersionString();
}
