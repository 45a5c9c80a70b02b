#include "engine/Http.h"

#include <gtest/gtest.h>

#include "engine/Driver.h"
#include "engine/Object.h"
#include "engine/Workers.h"

namespace {
class Asker : public Object {
public:
    static std::shared_ptr<Asker> create(std::string& story) { return initialised(new Asker(story)); }
    void ask(const std::string& tag)
    {
        Http::get("https://example.com/" + tag, tag, whileAlive([this](const auto& response) {
            EXPECT_TRUE(isEngineThread());
            m_story += response ? std::to_string(response->statusCode) + response->text() + " " : "null ";
        }));
    }

private:
    explicit Asker(std::string& story)
        : m_story(story)
    {
    }
    std::string& m_story;
};
}

TEST(HttpTest, AnswersOnceOnTheEngineThreadAndNeverTheDead)
{
    Driver driver;
    std::string story;
    auto asker = Asker::create(story);
    Http::setResponder([](const std::string& url, const std::string& tag) -> std::shared_ptr<const HttpResponse> {
        if (tag == "nothing")
            return nullptr;
        const bool isThere = url.ends_with("/there");
        return std::make_shared<HttpResponse>(HttpResponse {
            .statusCode = isThere ? 200 : 404, .hasSucceeded = isThere, .tag = tag, .body = {tag.begin(), tag.end()}});
    });
    for (const char* tag : {"there", "gone", "nothing"}) {
        asker->ask(tag);
        EXPECT_EQ(story, "");
        driver.settle();
        driver.step();
        EXPECT_FALSE(std::exchange(story, "").empty()) << tag;
    }
    asker->ask("there");
    asker = nullptr;
    driver.step();
    EXPECT_EQ(story, "");
}

TEST(HttpTest, FetchesNothingButHttps)
{
    Driver driver;
    for (const char* url : {"file:///etc/passwd", "http://127.0.0.1:1/", ""}) {
        int answers = 0;
        Http::get(url, "plain", [&](const std::shared_ptr<const HttpResponse>& response) {
            ++answers;
            ASSERT_TRUE(response);
            EXPECT_FALSE(response->hasSucceeded);
            EXPECT_TRUE(response->body.empty());
            EXPECT_FALSE(response->error.empty());
        });
        driver.settle();
        EXPECT_EQ(answers, 1) << url;
    }
}

TEST(HttpTest, EncodesAllButPlainLetters) { EXPECT_EQ(Http::percentEncode("a-Z 0/ä%"), "a-Z%200%2F%C3%A4%25"); }
