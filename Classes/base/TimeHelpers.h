#pragma once

#include <cstdint>
#include <string>

int64_t getEpochSeconds();
int64_t getEpochDay(); // The local day number: it changes at local midnight.
int64_t getEpochHour(); // The local hour number.
int getDayOfWeek(); // Local, 0 is Sunday.
int dayofweek(int day, int month, int year); // 0 is Sunday; months from 1.
std::string getISOTimeString(); // UTC, "2024-03-05T17:04:09Z".
