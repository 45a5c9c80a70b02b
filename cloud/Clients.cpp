/*
 * Implements the SDK's DynamoDB and Lambda clients on top of LocalCloud. Each request is unpacked
 * and handed as a piece of work to AWSClient::attempt(), which finds the current cloud, checks the
 * session token, runs the work and turns exceptions into failed outcomes. The configured HTTP
 * version and retry strategy decide how often the work runs, so it must bear being repeated. Table
 * calls give LocalCloud::call() a JSON note of the request along with the work on the tables. A
 * cloud has to be open before the first call, which InitAPI sees to.
 */
#include <iterator>

#include <aws/core/Aws.h>
#include <aws/core/Version.h>
#include <aws/dynamodb/DynamoDBClient.h>
#include <aws/dynamodb/model/GetItemRequest.h>
#include <aws/dynamodb/model/PutItemRequest.h>
#include <aws/dynamodb/model/QueryRequest.h>
#include <aws/dynamodb/model/UpdateItemRequest.h>
#include <aws/lambda/LambdaClient.h>
#include <aws/lambda/model/InvokeRequest.h>

#include "cloud/ClientCount.h"
#include "cloud/LocalCloud.h"

namespace {
std::string text(const Aws::String& value) { return value.c_str(); }
}

std::map<std::string, int>& clientCounts()
{
    // Built on first use, so that clients made during static initialisation can be counted too.
    static std::map<std::string, int> counts;
    return counts;
}

void countClient(const char* kind)
{
    // The lock covers only the counting. Whoever reads the map through clientCounts() must do so
    // while no client is being made.
    static std::mutex lock;
    const std::lock_guard guard(lock);
    ++clientCounts()[kind];
}

void Aws::InitAPI(const SDKOptions&)
{
    // A cloud that was opened before is kept, so a caller can choose its own storage by opening it
    // ahead of InitAPI.
    if (!LocalCloud::current())
        LocalCloud::open(":memory:", "", "");
}

const char* Aws::Version::GetVersionString() { return "1.11.0"; }

namespace Aws::Client {
AWSClient::AWSClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
    const ClientConfiguration& configuration, const char* kind)
    : m_credentials(credentials)
    , m_version(configuration.version)
    , m_retryStrategy(configuration.retryStrategy)
{
    countClient(kind);
}

// Runs the work until it returns an outcome or the strategy gives up; the last failure then
// becomes the outcome's error. An outcome that the work returns is passed on as it is, and only
// exceptions lead to a retry.
template <class Outcome, class Error, class Work> Outcome AWSClient::attempt(Work work) const
{
    using Aws::Http::HttpResponseCode;
    for (long repeats = 0;; ++repeats) {
        AWSError<CoreErrors> failure;
        try {
            // Looked up again for each attempt, so a retry sees a cloud that was opened or closed
            // in between.
            const auto cloud = LocalCloud::current();
            if (!cloud)
                throw LostAnswer("Unable to connect to endpoint");
            // The provider is asked on every attempt too, which lets a retry go out with a renewed
            // token. Clients without a provider skip the check.
            if (m_credentials)
                cloud->checkToken(m_credentials->GetAWSCredentials().GetSessionToken().c_str());
            try {
                return work(*cloud);
            } catch (const LostAnswer&) {
                // Over HTTP/1.1 the lost answer goes on to the outer handler, where the retry
                // strategy decides. With other versions it is swallowed here and the work runs a
                // second time below.
                if (m_version == Aws::Http::Version::HTTP_VERSION_1_1)
                    throw;
            }
            // The first run may have done its work before the answer got lost, so an ADD of 5 can
            // end up adding 10. If this run loses its answer as well, the strategy is asked after
            // all.
            return work(*cloud); // Over HTTP/2 the connection itself repeats the call, whatever the strategy.
        } catch (const LostAnswer& error) {
            // Has to stand before the handler for std::exception, from which LostAnswer derives.
            // The code and the last flag are what tell the strategy a lost connection from a
            // refused request.
            failure = {error.what(), HttpResponseCode::REQUEST_NOT_MADE, true};
        } catch (const std::exception& error) {
            failure = {error.what(), HttpResponseCode::BAD_REQUEST, false};
        }
        // The count starts at 0, so the strategy hears how many repeats have been made before this
        // failure, not how many attempts.
        if (!m_retryStrategy->ShouldRetry(failure, repeats))
            return Error(failure);
    }
}
}

namespace Aws::Lambda {
using Error = Aws::Client::AWSError<LambdaErrors>;

LambdaClient::LambdaClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
    const Aws::Client::ClientConfiguration& configuration)
    : AWSClient(credentials, configuration, "Lambda")
{
}

Model::InvokeOutcome LambdaClient::Invoke(const Model::InvokeRequest& request) const
{
    // The body is a stream that can be read through only once, while the work may run several
    // times, so it is copied before the first attempt. A request without a body sends an empty
    // string.
    std::string body;
    if (request.GetBody())
        body.assign(std::istreambuf_iterator<char>(*request.GetBody()), {});
    return attempt<Model::InvokeOutcome, Error>([&](LocalCloud& cloud) -> Model::InvokeOutcome {
        // An error reported by the function travels inside a successful result, so callers have to
        // look at it besides the outcome.
        const auto reply = cloud.invoke(text(request.GetFunctionName()), body);
        return Model::InvokeResult(reply.payload.c_str(), reply.functionError.c_str());
    });
}
}

namespace Aws::DynamoDB {
using Error = Aws::Client::AWSError<DynamoDBErrors>;

DynamoDBClient::DynamoDBClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
    const Aws::Client::ClientConfiguration& configuration)
    : AWSClient(credentials, configuration, "DynamoDB")
{
}

Model::GetItemOutcome DynamoDBClient::GetItem(const Model::GetItemRequest& request) const
{
    return attempt<Model::GetItemOutcome, Error>([&](LocalCloud& cloud) -> Model::GetItemOutcome {
        const std::string table = text(request.GetTableName());
        Item item = cloud.call("GetItem", table, toJson(request.GetKey()),
            [&](TableStore& tables) { return tables.get(table, request.GetKey()); });
        const auto& wanted = request.GetAttributesToGet();
        // An empty list asks for the whole item. Otherwise the rest is dropped after the read: of
        // UUID, Name and Level, a request for Name leaves just Name.
        if (!wanted.empty())
            std::erase_if(item, [&](const auto& entry) {
                return std::find(wanted.begin(), wanted.end(), entry.first) == wanted.end();
            });
        return Model::GetItemResult(std::move(item));
    });
}

Model::PutItemOutcome DynamoDBClient::PutItem(const Model::PutItemRequest& request) const
{
    return attempt<Model::PutItemOutcome, Error>([&](LocalCloud& cloud) -> Model::PutItemOutcome {
        const std::string table = text(request.GetTableName());
        cloud.call("PutItem", table, toJson(request.GetItem()),
            [&](TableStore& tables) { tables.put(table, request.GetItem()); });
        return Model::PutItemResult();
    });
}

Model::UpdateItemOutcome DynamoDBClient::UpdateItem(const Model::UpdateItemRequest& request) const
{
    return attempt<Model::UpdateItemOutcome, Error>([&](LocalCloud& cloud) -> Model::UpdateItemOutcome {
        const std::string table = text(request.GetTableName());
        const std::string expression = text(request.GetUpdateExpression());
        Item noted = request.GetKey(); // Key, values and names in one object, as a test reads them back.
        // The first signs keep the parts apart: an update may be noted with "UUID", ":count",
        // "#count" and "UpdateExpression" side by side.
        noted.insert(request.GetExpressionAttributeValues().begin(), request.GetExpressionAttributeValues().end());
        for (const auto& [placeholder, name] : request.GetExpressionAttributeNames())
            noted[placeholder] = AttributeValue(name);
        noted["UpdateExpression"] = textValue(expression);
        // The merged object serves only as the note; the update itself takes key, names and values
        // separately from the request.
        cloud.call("UpdateItem", table, toJson(noted), [&](TableStore& tables) {
            tables.update(table, request.GetKey(), expression, request.GetExpressionAttributeNames(),
                request.GetExpressionAttributeValues());
        });
        return Model::UpdateItemResult();
    });
}

Model::QueryOutcome DynamoDBClient::Query(const Model::QueryRequest& request) const
{
    return attempt<Model::QueryOutcome, Error>([&](LocalCloud& cloud) -> Model::QueryOutcome {
        const std::string table = text(request.GetTableName());
        const auto items
            = cloud.call("Query", table, toJson(request.GetExpressionAttributeValues()), [&](TableStore& tables) {
                  return tables.query(table, text(request.GetKeyConditionExpression()),
                      request.GetExpressionAttributeNames(), request.GetExpressionAttributeValues());
              });
        return Model::QueryResult({items.begin(), items.end()});
    });
}
}
