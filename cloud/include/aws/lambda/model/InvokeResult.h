#pragma once

#include <memory>

#include <aws/core/utils/memory/stl/AWSStringStream.h>

namespace Aws::Lambda::Model {
class InvokeResult {
public:
    InvokeResult()
        : InvokeResult("", "")
    {
    }
    InvokeResult(const Aws::String& payload, const Aws::String& functionError)
        : m_payload(std::make_unique<Aws::StringStream>(payload))
        , m_functionError(functionError)
    {
    }
    const Aws::String& GetFunctionError() const { return m_functionError; }
    Aws::IOStream& GetPayload() { return *m_payload; } // Can be read once.

private:
    std::unique_ptr<Aws::StringStream> m_payload;
    Aws::String m_functionError;
};
}
