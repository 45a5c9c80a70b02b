#pragma once

#include <memory>
#include <mutex>

#include <aws/dynamodb/DynamoDBClient.h>

// Holds the shared client for the cloud's tables. From any thread.
class DynamoDBManager {
public:
    static DynamoDBManager* getInstance();

    std::shared_ptr<Aws::DynamoDB::DynamoDBClient> getDynamoDBClient();

private:
    DynamoDBManager() = default;

    std::mutex m_lock;
    std::shared_ptr<Aws::DynamoDB::DynamoDBClient> m_client;
};
