#include "platform/CloudCalls.h"

#include <cstdlib>

#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/core/utils/memory/stl/AWSStringStream.h>
#include <aws/lambda/model/InvokeResult.h>

#include "engine/Log.h"
#include "platform/LambdaManager.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kTag = "PlatformLink";

std::string readText(const JsonView& value, const char* type)
{
    if (!value.IsObject() || !value.ValueExists(type))
        return {};
    const JsonView typed = value.GetObject(type);
    return typed.IsString() ? plain(typed.AsString()) : std::string();
}
}

std::string plain(const Aws::String& text) { return {text.data(), text.size()}; }
Aws::String forCloud(const std::string& text) { return {text.data(), text.size()}; }

void report(const FailureReport& failure, const std::string& error)
{
    log(LogLevel::Error, kTag, "%s", failure.headline.c_str());
    log(LogLevel::Error, kTag, "%s: %s", failure.errorName.c_str(), error.c_str());
    if (failure.line)
        PlatformLink::fatalError(failure.where, failure.line, failure.message.empty() ? error : failure.message,
            failure.displayMessage);
}

int64_t wholeNumber(const std::string& digits) { return std::strtoll(digits.c_str(), nullptr, 10); }

JsonValue jsonObject(std::initializer_list<std::pair<const char*, std::string>> texts)
{
    JsonValue object;
    for (const auto& [name, text] : texts)
        object.WithString(name, forCloud(text));
    return object;
}

JsonValue typedNumber(int64_t number) { return jsonObject({{"N", std::to_string(number)}}); }
JsonValue typedText(const std::string& text) { return jsonObject({{"S", text}}); }

CloudRow readRow(const JsonView& holder, const char* member)
{
    CloudRow row;
    if (!holder.IsObject() || !holder.ValueExists(member) || !holder.GetObject(member).IsObject())
        return row;
    for (const auto& [name, value] : holder.GetObject(member).GetAllObjects())
        row[plain(name)] = {.number = readText(value, "N"), .text = readText(value, "S")};
    return row;
}

std::optional<FunctionReply> callFunction(
    const std::string& function, const JsonValue& payload, const FailureReport& failure)
{
    const auto body = Aws::MakeShared<Aws::StringStream>(kTag);
    *body << payload.View().WriteCompact();
    Aws::Lambda::Model::InvokeRequest request;
    request.SetFunctionName(forCloud(function));
    request.SetInvocationType(Aws::Lambda::Model::InvocationType::RequestResponse);
    request.SetBody(body);

    auto outcome = LambdaManager::getInstance()->LambdaInvoke(request);
    if (!outcome.IsSuccess()) {
        report(failure, plain(outcome.GetError().GetMessage()));
        return {};
    }
    auto& result = outcome.GetResult();
    return FunctionReply {
        .payload = JsonValue(result.GetPayload()), .functionError = plain(result.GetFunctionError())};
}
