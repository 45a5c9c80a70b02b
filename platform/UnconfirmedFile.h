#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "platform/ValueHistory.h"

// A file of the device with all that players have and the cloud hasn't confirmed: none of it is lost when a write is
// refused or the app ends. It is nearly always empty.
// What one frame changes gets into the file together, from a worker. From any thread, where nothing else is told.
class UnconfirmedFile {
public:
    static constexpr const char* kDevice = "device"; // In place of a player: what belongs to whoever plays here.
    static UnconfirmedFile& get();
    static void clearInstance(); // For tests: the next use reads the file, as a new start does.

    // Things that wait for the player, such as wheels, in the order of their coming. What an entry's texts mean is up
    // to the owner of the list. On the engine thread.
    using Entry = std::vector<std::string>;
    void addEntry(const std::string& player, const std::string& list, const Entry& entry);
    void removeEntry(const std::string& player, const std::string& list, const Entry& entry); // The first like it.
    std::vector<Entry> entries(const std::string& player, const std::string& list);
    std::vector<Entry> takeEntries(const std::string& player, const std::string& list); // All, out of it.
    // For what comes from outside, on a thread that may wait: it is in the file when this returns.
    void addEntryNow(const std::string& player, const std::string& list, const Entry& entry);

    // Values by their name in the cloud. An amount changes by what is added.
    void setValue(const std::string& player, const std::string& name, const RowValue& value);
    void addToValue(const std::string& player, const std::string& name, int64_t amount);
    RowValue value(const std::string& player, const std::string& name); // What the player has.
    // Whether the cloud can have this from here; else another device has changed it.
    bool isKnown(const std::string& player, const std::string& name, const RowValue& value);
    // What the player has now that a row of his was read. A value's name begins with the prefix, such as "USync/"; the
    // counters have none.
    using Row = std::map<std::string, RowValue>; // By name without the prefix.
    Row compare(const std::string& player, const std::string& prefix, Row row, Merge (*mergeOf)(const std::string&));
    std::vector<std::string> unconfirmed(const std::string& player, const std::string& prefix); // Names without it.

    // For who sends them.
    ValueHistory::Write send(const std::string& player, const std::string& name);
    void answered(const std::string& player, const std::string& name, bool isAccepted);

    void keepFrame(); // The frame's changes belong together. On the engine thread, which goes on at once.
    void write(); // Returns when the file has all that is kept.

private:
    struct Player {
        std::map<std::string, ValueHistory> values {}; // By name, confirmed ones too.
        std::map<std::string, std::vector<Entry>> lists {};
        std::map<std::string, std::vector<Entry>> keptLists {}; // As they were when the last frame ended.
    };

    UnconfirmedFile() = default;
    Player& find(const std::string& player); // Reads the file at the first call.
    void readFile();
    void noteChange(); // Of this frame.
    std::string text() const;

    std::mutex m_writing;
    std::mutex m_lock; // Guards all below. Never held while the disk writes.
    std::map<std::string, Player> m_players;
    bool m_isRead = false;
    bool m_isFrameChanged = false;
    uint64_t m_keptVersion = 0;
    uint64_t m_writtenVersion = 0;
};
