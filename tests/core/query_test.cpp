/*
 * Checks how addresses get their query and how they are masked for the log.
 */
#include "core/text/query.h"

#include <gtest/gtest.h>

TEST(Query, NoValueCanEndItsFieldOrAddAnother)
{
    // Values are escaped byte by byte in lower-case hex, but UrlEncoded text goes in as it is, so
    // %41 isn't escaped twice.
    EXPECT_EQ(
        withQuery("http://h/p", {{"a", "x&b=1 #+%\n中"}, {"n", -5}, {"e", UrlEncoded{"%41"}}}),
        "http://h/p?a=x%26b%3d1%20%23%2b%25%0a%e4%b8%ad&n=-5&e=%41");
    EXPECT_EQ(withQuery("http://h/p?", {{"v", "1.0_a"}}), "http://h/p?v=1.0_a");
    EXPECT_EQ(withQuery("http://h/p?x=1", {{"v", ""}}), "http://h/p?x=1&v=");
}

TEST(Query, TheLogSeesNeitherHostNorSecrets)
{
    // Names are compared whole: `data` is masked and `mydata` isn't. File addresses stay readable.
    const std::pair<const char*, const char*> addresses[] = {
        {"https://me:pw@h:1/v?data=a&mydata=b&sign=c", "https://***/v?data=***&mydata=b&sign=***"},
        {"http://h?gkey=", "http://***?gkey=***"},
        {"http://h", "http://***"},
        {"file:///cache/a.assetbundle", "file:///cache/a.assetbundle"},
    };
    for (const auto& [url, shown] : addresses)
        EXPECT_EQ(urlForLog(url), shown);
}
