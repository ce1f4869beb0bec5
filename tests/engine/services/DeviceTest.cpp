/*
 * Checks what Device reports about the machine and which addresses Browser passes on. Device::Id
 * depends on the folder set with DataFolder::Set, and Browser on the opener set with SetOpener, so
 * both tests first put their own in place. Values that differ between machines are only compared
 * with each other or with empty.
 */
#include "engine/services/Device.h"

#include "engine/services/Browser.h"
#include "engine/services/DataFolder.h"
#include "support/InTimeZone.h"
#include "support/Support.h"

namespace {

TEST(Device, KeepsItsIdInThisDataFolder) {
    TempFolder mine, other;
    DataFolder::Set(mine.Path());
    auto const id = Device::Id();
    EXPECT_EQ(Device::Id(), id);
    // The other folder holds no id yet, so a new one has to be made there.
    DataFolder::Set(other.Path());
    EXPECT_NE(Device::Id(), id);
}

TEST(Device, TheOffsetIsThatOfWinter) {
    // Offsets are seconds east of UTC without daylight saving: St. John's is 3.5 hours behind, so
    // -12600. Sydney has its winter in the middle of the year and gives 10 hours, not the 11 of
    // its summer.
    std::pair<char const*, int> const cases[]{
        {"Europe/Berlin", 3600},
        {"America/St_Johns", -12600},
        {"Australia/Sydney", 36000},
        {"Asia/Kolkata", 19800},
    };
    for (auto const& [zone, offset] : cases) {
        InTimeZone const there(zone);
        EXPECT_EQ(Device::TimeZoneOffset(), offset) << zone;
    }
}

TEST(Device, TellsWhatTheSystemKnows) {
    EXPECT_NE(Device::SystemName(), "");
    EXPECT_NE(Device::TimeZone(), "");
    EXPECT_GT(Device::MemoryMegabytes(), Device::UsedMemoryMegabytes());
    EXPECT_GT(Device::UsedMemoryMegabytes(), 0);
}

TEST(Browser, OpensWebPagesOnly) {
    std::vector<std::string> opened;
    // The comma first records the address and then returns true, as if a browser had opened.
    Browser::SetOpener([&](std::string const& address) { return opened.push_back(address), true; });
    EXPECT_TRUE(Browser::Open("https://example.com/help?a=$(x)"));
    // Capitals in the scheme make no difference.
    EXPECT_TRUE(Browser::Open("HTTP://example.com"));
    for (auto* address :
         {"", "example.com", "file:///etc/passwd", "javascript:alert(1)", "--help", "market://details?id=1"})
        EXPECT_FALSE(Browser::Open(address)) << address;
    // The opener refers to a local vector, so it is taken out before that vector goes.
    Browser::SetOpener(nullptr);
    // Two entries show that none of the refused addresses reached the opener.
    EXPECT_EQ(opened.size(), 2u);
}

}
