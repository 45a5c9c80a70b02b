#include "engine/Text.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/TextField.h"

namespace {
TEST(TextTest, GrowsWithTextAndSizeRightAfterTheChange)
{
    const TestFolder folder;
    const auto text = Text::create("1,000", "Arial", 40);
    const Size before = text->contentSize();
    text->setText("1,000,000");
    EXPECT_GT(text->contentSize().width, before.width * 1.5f);
    text->setText("1,000");
    text->setFontSize(60.5f);
    EXPECT_NEAR(text->contentSize().width, before.width * 60.5f / 40, 2);
    text->setText("1,000\n");
    EXPECT_NEAR(text->contentSize().height, before.height * 2 * 60.5f / 40, 3);
    text->setText("");
    EXPECT_EQ(text->contentSize().width, 0);
    text->setText("broken \xC3\x28 \xFF text"); // Not UTF-8.
    EXPECT_GT(text->contentSize().width, 0);
}

TEST(TextTest, WrapsAtWordsAndKeepsItsSize)
{
    const TestFolder folder;
    const auto text = Text::create("The quick brown fox jumps over the lazy dog", "", 40);
    const Size line = text->contentSize();
    text->setWrapSize({300, 0});
    EXPECT_EQ(text->contentSize().width, 300);
    EXPECT_LE(text->renderedWidth(), 300);
    EXPECT_GE(text->contentSize().height, line.height * 3);
    text->setText("Übermäßiglangeswortohneeineeinzigelücke"); // Breaks between letters.
    EXPECT_LE(text->renderedWidth(), 300);
    EXPECT_GE(text->contentSize().height, line.height * 2);
}

TEST(TextFieldTest, CountsAndDeletesWholeCharacters)
{
    const TestFolder folder;
    const auto field = TextField::create("Name", "", 40);
    std::vector<std::pair<WidgetEvent, std::string>> events;
    field->setHandler([&](Widget&, WidgetEvent event) { events.emplace_back(event, field->text()); });
    TextField::feedText("x"); // Not attached.
    field->setText("Zo");
    field->attachKeyboard();
    TextField::feedText("\në");
    EXPECT_EQ(field->length(), 3);
    TextField::feedBackspace();
    EXPECT_EQ(events, (decltype(events) {{WidgetEvent::TextInserted, "Zoë"}, {WidgetEvent::TextDeleted, "Zo"}}));
    field->setText("");
    TextField::feedBackspace();
    EXPECT_EQ(events.size(), 2u);
}
}
