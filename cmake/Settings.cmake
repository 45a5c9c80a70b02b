# What differs between builds of the game. Every setting lands in one generated header, BuildSettings.h.
set(SETTING_SOCIAL_NETWORK_ADDRESS "https://graph.facebook.com/" CACHE STRING "Base address of the social network")

configure_file(cmake/BuildSettings.h.in settings/BuildSettings.h @ONLY)
