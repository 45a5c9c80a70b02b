#pragma once

#include <memory>

#include <aws/core/client/AWSClient.h>
#include <aws/core/utils/Outcome.h>
#include <aws/dynamodb/model/GetItemResult.h>
#include <aws/dynamodb/model/PutItemResult.h>
#include <aws/dynamodb/model/QueryResult.h>
#include <aws/dynamodb/model/UpdateItemResult.h>

namespace Aws::DynamoDB {
enum class DynamoDBErrors { UNKNOWN = 100 };

namespace Model {
    class GetItemRequest;
    class PutItemRequest;
    class QueryRequest;
    class UpdateItemRequest;
    using GetItemOutcome = Aws::Utils::Outcome<GetItemResult, Aws::Client::AWSError<DynamoDBErrors>>;
    using PutItemOutcome = Aws::Utils::Outcome<PutItemResult, Aws::Client::AWSError<DynamoDBErrors>>;
    using QueryOutcome = Aws::Utils::Outcome<QueryResult, Aws::Client::AWSError<DynamoDBErrors>>;
    using UpdateItemOutcome = Aws::Utils::Outcome<UpdateItemResult, Aws::Client::AWSError<DynamoDBErrors>>;
}

// All calls block.
class DynamoDBClient : public Aws::Client::AWSClient {
public:
    DynamoDBClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const Aws::Client::ClientConfiguration& configuration);
    virtual Model::GetItemOutcome GetItem(const Model::GetItemRequest& request) const;
    virtual Model::PutItemOutcome PutItem(const Model::PutItemRequest& request) const;
    virtual Model::UpdateItemOutcome UpdateItem(const Model::UpdateItemRequest& request) const;
    virtual Model::QueryOutcome Query(const Model::QueryRequest& request) const;
};
}
