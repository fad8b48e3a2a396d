/*
 * Checks how a deployment file is read: what is present is taken, what is absent stays empty, and
 * mistakes are logged instead of thrown. The second test makes sure that the log names the file
 * and line but never repeats a value, as such files can hold keys.
 */
#include "core/deployment.h"

#include "engine/base/log.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

TEST(Deployment, TakesWhatTheFileHasAndLeavesTheRestEmpty)
{
    const TemporaryFolder folder;
    const Deployment read = Deployment::read(folder.write("deployment.yaml", R"(
hosts: {pay: pay.}
giftFetchKey: 0012
crashReportAppId:
frameMasks: {header: 0xfffffffe, word: [1, 2, 3, 4], tail: [0x5b, 7, 255]}
)"));
    EXPECT_EQ(read.payHost, "pay.");
    // The value is kept as text, so its leading zeros survive.
    EXPECT_EQ(read.giftFetchKey, "0012");
    // The joined text is empty only if all three are: two are missing from the file, and one has a
    // key without a value.
    EXPECT_EQ(read.reportHost + read.crashReportAppId + read.kestrelAppId, "");
    EXPECT_EQ(read.frameMasks.header, 0xfffffffe);
    EXPECT_THAT(read.frameMasks.tail, testing::ElementsAre(0x5b, 7, 255));
}

TEST(Deployment, NamesOnlyThePlaceOfAMistake)
{
    const TemporaryFolder folder;
    const Text path = folder.write("deployment.yaml", R"(
channel: {info: {cldir: assets/}, intUrl: ""}
giftFetchkey: s3cret
frameMasks: {header: s3cret})");
    std::vector<Text> lines;
    const Callback<Text, Text, LogType> collect = [&](const Text& line) { lines.push_back(line); };
    Log::deliver();
    Log::received().add(collect);
    Deployment::read(path);
    Log::deliver();
    // The callback refers to the local vector, so it has to go before the test ends.
    Log::received().remove(collect);
    EXPECT_THAT(lines, testing::ElementsAre(path + ", line 2: there is no such key",
                                            path + ", line 3: there is no such key",
                                            "can't read " + path + ", line 4"));
}
