#pragma once

// The edition's word: it prefixes folders, tables and buckets.
constexpr const char* kBrand = "lumevale";
