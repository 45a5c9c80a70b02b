#include "widgets/SlotMeter.h"

#include <gmock/gmock.h>

#include "engine/Audio.h"
#include "engine/BitmapText.h"
#include "engine/Text.h"
#include "player/DataManager.h"
#include "support/Stage.h"

using testing::ElementsAre;
using testing::EndsWith;

namespace {
class SlotMeterTest : public testing::Test {
protected:
    SlotMeterTest()
    {
        m_stage.add(m_label);
        DataManager::getInstance()->setBetMultiple("Aurora", 1);
        DataManager::getInstance()->setSpinStyle(0);
        Audio::get().setStartListener([this](const Audio::Started& started) { m_sounds.push_back(started.file); });
    }
    ~SlotMeterTest() override { Audio::get().setStartListener(nullptr); }

    // How long the meter rolls up, in seconds.
    float rollUp(int64_t amount)
    {
        m_meter.setValue(0, true, true);
        m_stage.settle(); // Sounds start from a worker.
        m_sounds.clear();
        m_meter.rollupValue(amount, 0, 0, false, false);
        float seconds = 0;
        for (; m_meter.isRollingUp(); seconds += Driver::kFrame)
            m_stage.step();
        EXPECT_EQ(m_label->text(), std::to_string(amount));
        return seconds;
    }

    Stage m_stage;
    std::shared_ptr<Text> m_label = Text::create("", "Main.ttf", 40);
    SlotMeter m_meter {m_label, 0};
    std::vector<std::string> m_sounds;
};
}

TEST_F(SlotMeterTest, WritesItsValueByItsFlags)
{
    struct Case {
        unsigned flags;
        int64_t value;
        const char* text;
    };
    const Case cases[] = {
        {0, 12345, "12345"},
        {0x01, 250'000'000, "250,000,000"},
        {0x05, 250'000'000, "250.000M"},
        {0x04, 250'000'000, "250000000"},
        {0x03, 1999, "$19.99"},
        {0x20, 1999, "19.99"},
        {0x08, 1234, "12.34"},
        {0x41, 1'500'000, "1.5M"},
        {0x11, 0, ""},
        {0x11, 5, "5"},
    };
    for (const Case& one : cases) {
        m_meter.setMode(one.flags);
        m_meter.setValue(one.value, false, false);
        EXPECT_EQ(m_label->text(), one.text) << one.flags;
    }
}

TEST_F(SlotMeterTest, FitsItsFrame)
{
    m_meter.setMaxWidth(100);
    m_meter.setValue(123'456'789'000, false, false);
    EXPECT_LE(m_label->renderedWidth(), 103);
    m_meter.setValue(1, false, false);
    EXPECT_EQ(m_label->fontSize(), 40);

    const auto bitmap = BitmapText::create("", "Title.ttf");
    bitmap->setName("label_play");
    SlotMeter play(bitmap, SlotMeterFlags::Comma);
    const std::pair<int64_t, float> cases[] = {{1'000'000, 0.6f}, {100'000, 0.75f}, {99'999, 1.0f}};
    for (const auto& [value, scale] : cases) {
        play.setValue(value, false, false);
        EXPECT_EQ(bitmap->scale(), scale) << value;
    }
    play.setOpacity(100);
    play.setOpacity(256);
    EXPECT_EQ(bitmap->opacity(), 100);
}

TEST_F(SlotMeterTest, TakesLongerForMoreBets)
{
    struct Case {
        int multiple;
        int64_t amount;
        float seconds;
        const char* sound;
    };
    const Case cases[] = {
        {1, 15, 0.36f, "Main_Cr_Up_1.ogg"},
        {1, 16, 1.04f, "Main_Cr_Up_2.ogg"},
        {10, 30, 0.36f, "Main_Cr_Up_1.ogg"}, // 3 bets, each worth 5.
        {10, 40, 1.04f, "Main_Cr_Up_2.ogg"},
        {1, 6000, 16.45f, "Main_Cr_Up_8.ogg"},
        {1, 100'000, 22, "Main_Cr_Up_9.ogg"},
    };
    for (const Case& one : cases) {
        DataManager::getInstance()->setBetMultiple("Aurora", one.multiple);
        EXPECT_NEAR(rollUp(one.amount), one.seconds, 0.06) << one.amount;
        EXPECT_THAT(m_sounds, ElementsAre(EndsWith(one.sound)));
    }
    DataManager::getInstance()->setSpinStyle(2);
    EXPECT_NEAR(rollUp(6000), 0.36, 0.06);
}

TEST_F(SlotMeterTest, EndsEarlyWithATail)
{
    m_meter.rollupValue(6000, 0, 0, false, false);
    m_stage.run(1);
    m_meter.setValue(6000, false, true);
    EXPECT_FALSE(m_meter.isRollingUp());
    m_stage.settle();
    EXPECT_THAT(m_sounds, ElementsAre(EndsWith("Main_Cr_Up_8.ogg"), EndsWith("Main_Cr_Up_tail.ogg")));
    m_sounds.clear();
    m_meter.rollupTimedValue(9000, 5, 0, 0, false);
    m_stage.run(2.5f);
    EXPECT_NEAR(std::stoi(m_label->text()), 7500, 100);
    m_meter.setValue(9000, false, true);
    m_stage.settle();
    EXPECT_TRUE(m_sounds.empty()); // Nothing had sounded.
}

TEST_F(SlotMeterTest, NeverPassesItsTarget)
{
    m_meter.setValue(100, false, true);
    m_meter.rollupValue(40, 0, 0, true, false); // Below: at once.
    EXPECT_EQ(m_label->text(), "40");
    EXPECT_FALSE(m_meter.isRollingUp());
    m_meter.rollupTimedValue(70, 0, 0, 0, false);
    EXPECT_EQ(m_label->text(), "70");
    m_meter.rolldownTimedValue(10, 1, 0, 0);
    m_stage.run(0.5f);
    EXPECT_NEAR(std::stoi(m_label->text()), 40, 4);
    m_stage.run(0.6f);
    EXPECT_EQ(m_label->text(), "10");
    m_meter.rollupIndexedValue(70, 9, 0, 0, true); // No such row.
    EXPECT_EQ(m_label->text(), "10");
    constexpr int64_t kRich = 1'234'567'890'123;
    m_meter.setValue(kRich, false, true);
    m_meter.rollupTimedValue(kRich + 20'000, 1, 0, 0, false);
    m_stage.run(0.5f);
    EXPECT_NEAR(std::stoll(m_label->text()) - kRich, 10'000, 1000);
}

TEST_F(SlotMeterTest, MayGoBeforeItsLabel)
{
    auto meter = std::make_unique<SlotMeter>(m_label, 0);
    meter->rollupTimedValue(100, 1, 0, 0, false);
    m_stage.run(0.5f);
    meter.reset();
    const std::string last = m_label->text();
    m_stage.run(1);
    EXPECT_EQ(m_label->text(), last);
}
