#pragma once

// The names of the per-player cloud counters that the player model applies.
namespace CounterName {
inline constexpr char PurchaseCount[] = "PurchaseCount";
inline constexpr char Credits[] = "Credits";
inline constexpr char Bells[] = "Bells";
inline constexpr char bellAccumulator[] = "bellAccumulator";
inline constexpr char eUBells[] = "eUBells";
inline constexpr char eSBells[] = "eSBells";
inline constexpr char eBellsU[] = "eBellsU";
inline constexpr char eBellsP[] = "eBellsP";
inline constexpr char uCoins[] = "uCoins";
inline constexpr char sCoins[] = "sCoins";
inline constexpr char spinsU[] = "spinsU";
inline constexpr char spinsP[] = "spinsP";
inline constexpr char ZodevUvira[] = "ZodevUvira";
inline constexpr char VIPLevel[] = "VIPLevel";
inline constexpr char VIPPoints[] = "VIPPoints";
inline constexpr char Gems[] = "Gems";
inline constexpr char XP[] = "XP";
inline constexpr char Level[] = "Level";
inline constexpr char TriviaFirstCount[] = "TriviaFirstCount";
inline constexpr char economyV[] = "economyV";
inline constexpr char HPC[] = "HPC"; // Highest price paid for a coin product, in cents.
inline constexpr char HPW[] = "HPW"; // The same for a wheel product.
}
