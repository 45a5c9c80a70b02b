#pragma once

// What a map holds for a key, or else an empty value: 0, "" or a record with its defaults.
template <class Map> typename Map::mapped_type valueAt(const Map& map, const typename Map::key_type& key)
{
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type {} : found->second;
}
