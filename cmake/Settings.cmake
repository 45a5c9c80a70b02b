# What differs between builds of the game. Every setting lands in one generated header, BuildSettings.h.
set(SETTING_SOCIAL_NETWORK_ADDRESS "https://graph.facebook.com/" CACHE STRING "Base address of the social network")
set(SETTING_CLOUD_ACCOUNT_ID "000000000000" CACHE STRING "Account of the cloud, 12 digits")
set(SETTING_IDENTITY_POOL_ID "us-east-1:00000000-0000-0000-0000-000000000000" CACHE STRING
    "Pool of the cloud's anonymous identities")
set(SETTING_SUPPORT_EMAIL "support@example.com" CACHE STRING "Where players turn to with a failed purchase")

configure_file(cmake/BuildSettings.h.in settings/BuildSettings.h @ONLY)
