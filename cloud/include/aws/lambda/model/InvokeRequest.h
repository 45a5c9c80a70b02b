#pragma once

#include <memory>

#include <aws/core/utils/memory/stl/AWSStringStream.h>

namespace Aws::Lambda::Model {
enum class InvocationType { NOT_SET, Event, RequestResponse, DryRun };

class InvokeRequest {
public:
    void SetFunctionName(const Aws::String& name) { m_functionName = name; }
    const Aws::String& GetFunctionName() const { return m_functionName; }
    void SetInvocationType(InvocationType type) { m_invocationType = type; }
    void SetBody(const std::shared_ptr<Aws::IOStream>& body) { m_body = body; }
    const std::shared_ptr<Aws::IOStream>& GetBody() const { return m_body; }

private:
    Aws::String m_functionName;
    InvocationType m_invocationType = InvocationType::NOT_SET;
    std::shared_ptr<Aws::IOStream> m_body;
};
}
