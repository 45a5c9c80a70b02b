#pragma once

namespace Aws::Http {
enum class HttpResponseCode { REQUEST_NOT_MADE = -1, OK = 200, BAD_REQUEST = 400, INTERNAL_SERVER_ERROR = 500 };
}
