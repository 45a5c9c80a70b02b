#include "platform/CloudCalls.h"

#include <cstdlib>

#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/core/utils/memory/stl/AWSStringStream.h>
#include <aws/lambda/model/InvokeResult.h>

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/LambdaManager.h"
#include "platform/PlatformLink.h"
#include "platform/PlayerWrites.h"

namespace {
constexpr const char* kTag = "PlatformLink";

bool hasWorked(const std::optional<FunctionReply>& reply, const FailureReport& failure)
{
    if (reply && !reply->functionError.empty())
        report(toldOnce(failure, !failure.tellsFunctionError), reply->functionError);
    return reply && reply->functionError.empty();
}
}

std::string plain(const Aws::String& text) { return {text.data(), text.size()}; }
Aws::String forCloud(const std::string& text) { return {text.data(), text.size()}; }

void report(const FailureReport& failure, const std::string& error)
{
    log(LogLevel::Error, kTag, "%s", failure.headline.c_str());
    log(LogLevel::Error, kTag, "%s: %s", failure.errorName.c_str(), error.c_str());
    if (failure.line)
        PlatformLink::fatalError(
            failure.where, failure.line, failure.message.empty() ? error : failure.message, failure.displayMessage);
}

int64_t wholeNumber(const std::string& digits) { return std::strtoll(digits.c_str(), nullptr, 10); }

JsonValue jsonObject(std::initializer_list<std::pair<const char*, std::string>> texts)
{
    JsonValue object;
    for (const auto& [name, text] : texts)
        object.WithString(name, forCloud(text));
    return object;
}

std::string textMember(const JsonView& object, const char* member)
{
    if (!object.IsObject() || !object.ValueExists(member))
        return {};
    const JsonView text = object.GetObject(member);
    return text.IsString() ? plain(text.AsString()) : std::string();
}

JsonValue typedNumber(int64_t number) { return jsonObject({{"N", std::to_string(number)}}); }
JsonValue typedText(const std::string& text) { return jsonObject({{"S", text}}); }

CloudRow readRow(const JsonView& object)
{
    CloudRow row;
    if (object.IsObject())
        for (const auto& [name, value] : object.GetAllObjects())
            row[plain(name)] = {.number = textMember(value, "N"), .text = textMember(value, "S")};
    return row;
}

CloudRow readItem(const JsonView& reply)
{
    return reply.IsObject() && reply.ValueExists("Item") ? readRow(reply.GetObject("Item")) : CloudRow();
}

std::optional<FunctionReply> callFunction(
    const std::string& function, const JsonValue& payload, const FailureReport& failure, Delivery delivery)
{
    const auto body = Aws::MakeShared<Aws::StringStream>(kTag);
    *body << payload.View().WriteCompact();
    Aws::Lambda::Model::InvokeRequest request;
    request.SetFunctionName(forCloud(function));
    request.SetInvocationType(Aws::Lambda::Model::InvocationType::RequestResponse);
    request.SetBody(body);

    LambdaManager& lambda = *LambdaManager::getInstance();
    auto outcome = delivery == Delivery::AtMostOnce ? lambda.invokeOnce(request) : lambda.LambdaInvoke(request);
    if (!outcome.IsSuccess()) {
        report(failure, plain(outcome.GetError().GetMessage()));
        return {};
    }
    auto& result = outcome.GetResult();
    FunctionReply reply {.payload = JsonValue(result.GetPayload()), .functionError = plain(result.GetFunctionError())};
    const std::string message = textMember(reply.payload.View(), "errorMessage");
    if (!reply.functionError.empty() && !message.empty())
        reply.functionError = message; // In place of "Unhandled".
    return reply;
}

std::optional<JsonValue> askFunction(const std::string& function, const JsonValue& payload,
    const FailureReport& failure, int unreadableLine, const std::string& unreadableMessage, Delivery delivery)
{
    const auto reply = callFunction(function, payload, failure, delivery);
    if (!hasWorked(reply, failure))
        return {};
    if (reply->payload.WasParseSuccessful())
        return reply->payload;
    if (unreadableLine)
        PlatformLink::fatalError(
            failure.where, unreadableLine, plain(reply->payload.GetErrorMessage()), unreadableMessage);
    return {};
}

std::optional<std::vector<CloudRow>> readRows(const JsonView& reply)
{
    if (!reply.IsObject() || !reply.ValueExists("Items") || !reply.GetObject("Items").IsListType())
        return {};
    const auto items = reply.GetArray("Items");
    std::vector<CloudRow> rows;
    for (size_t i = 0; i < items.GetLength(); ++i)
        rows.push_back(readRow(items[i]));
    return rows;
}

bool changeByFunction(
    const std::string& function, const JsonValue& payload, const FailureReport& failure, Delivery delivery)
{
    return hasWorked(callFunction(function, payload, failure, delivery), failure);
}

FailureReport toldOnce(FailureReport failure, bool isRetry)
{
    if (isRetry)
        failure.line = 0;
    return failure;
}

void sendToFunction(const std::string& function, const JsonValue& payload, const FailureReport& failure)
{
    startThread(function, [=] { callFunction(function, payload, failure); });
}

void sendInOrder(
    const std::string& uuid, const std::string& function, const JsonValue& payload, const FailureReport& failure)
{
    PlayerWrites::get().add(uuid, [=] { callFunction(function, payload, failure); });
}
