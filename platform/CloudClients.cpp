#include "platform/DynamoDBManager.h"
#include "platform/LambdaManager.h"
#include "platform/PlatformLink.h"

#include <BuildSettings.h>
#include <aws/cognito-identity/CognitoIdentityClient.h>
#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/ClientConfiguration.h>
#include <aws/identity-management/auth/CognitoCachingCredentialsProvider.h>
#include <aws/lambda/model/InvokeResult.h>

#include "engine/Log.h"
#include "platform/CloudCredentials.h"

namespace {
constexpr const char* kLinkTag = "PlatformLink";
constexpr const char* kTableTag = "DynamoDBManager";
constexpr long kTimeoutMilliseconds = 60'000;
}

std::shared_ptr<Aws::Auth::AWSCredentialsProvider> makeCloudCredentials(const char* tag)
{
    return Aws::MakeShared<Aws::Auth::CognitoCachingAnonymousCredentialsProvider>(
        tag, kCloudAccountId, kIdentityPoolId, PlatformLink::getCognitoClient());
}

Aws::Client::ClientConfiguration PlatformLink::getClientConfig()
{
    log(LogLevel::Debug, kLinkTag, "Generate ClientConfig");
    Aws::Client::ClientConfiguration configuration;
    configuration.scheme = Aws::Http::Scheme::HTTPS;
    configuration.region = "us-east-1";
    configuration.maxConnections = 8;
    configuration.requestTimeoutMs = kTimeoutMilliseconds;
    configuration.connectTimeoutMs = kTimeoutMilliseconds;
    configuration.caFile = (getFilesPath() + "/certs/aws/cacert.pem").c_str();
    log(LogLevel::Debug, kLinkTag, "Using AWS CA Cert: %s", configuration.caFile.c_str());
    log(LogLevel::Debug, kLinkTag, "Finished Generating ClientConfig");
    return configuration;
}

std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient> PlatformLink::getCognitoClient()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_clientLock);
    if (!link.m_cognitoClient) {
        log(LogLevel::Debug, kLinkTag, "Generating CognitoClient");
        link.m_cognitoClient = Aws::MakeShared<Aws::CognitoIdentity::CognitoIdentityClient>(
            kLinkTag, Aws::MakeShared<Aws::Auth::AnonymousAWSCredentialsProvider>(kLinkTag), getClientConfig());
        log(LogLevel::Debug, kLinkTag, "Finished Generating CognitoClient");
    }
    return link.m_cognitoClient;
}

// The managers are never destroyed: workers may still use them while the process ends.
LambdaManager* LambdaManager::getInstance()
{
    static LambdaManager* const instance = new LambdaManager;
    return instance;
}

std::shared_ptr<Aws::Lambda::LambdaClient> LambdaManager::getLambdaClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_client)
        m_client = Aws::MakeShared<Aws::Lambda::LambdaClient>(
            "LambdaManager", makeCloudCredentials("LambdaManager"), PlatformLink::getClientConfig());
    return m_client;
}

Aws::Lambda::Model::InvokeOutcome LambdaManager::LambdaInvoke(const Aws::Lambda::Model::InvokeRequest& request)
{
    return getLambdaClient()->Invoke(request);
}

DynamoDBManager* DynamoDBManager::getInstance()
{
    static DynamoDBManager* const instance = new DynamoDBManager;
    return instance;
}

std::shared_ptr<Aws::DynamoDB::DynamoDBClient> DynamoDBManager::getDynamoDBClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_client) {
        log(LogLevel::Debug, kTableTag, "Generating DynamoDBClient");
        log(LogLevel::Debug, kTableTag, "Generating Credentials provider");
        const auto credentials = makeCloudCredentials(kTableTag);
        log(LogLevel::Debug, kTableTag, "Finished Generating Credentials provider");
        m_client = Aws::MakeShared<Aws::DynamoDB::DynamoDBClient>(
            kTableTag, credentials, PlatformLink::getClientConfig());
        log(LogLevel::Debug, kTableTag, "Finished Generating DynamoDBClient");
    }
    return m_client;
}
