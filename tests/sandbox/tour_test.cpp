#include "tests/sandbox/client_program.h"

#include <gmock/gmock.h>

#include <future>

using testing::ContainsRegex;
using testing::HasSubstr;
using testing::Not;

namespace {

ClientProgram tour(const std::string& trouble)
{
    return ClientProgram("--tour '" + engine::Device::dataPath() + "/tour-" + trouble + "' " +
                         trouble);
}

TEST(Tour, PassesEveryStationWithoutAnError)
{
    const ClientProgram run = tour("");
    EXPECT_EQ(run.status, 0) << run.output;
    EXPECT_THAT(run.output, ContainsRegex("-update.*-bulletin.*-login.*-servers.*-role.*-game"));
    EXPECT_THAT(run.output, HasSubstr("云中客 has entered"));
    EXPECT_THAT(run.output, Not(HasSubstr("Error: ")));
}

TEST(Tour, IsToldOfEachTroubleAndGoesOnWhereItCan)
{
    const struct {
        const char *trouble, *dialog;
        int status;
    } cases[] = {
        {"cut", "超时", 0},         {"late", "超时", 0},         {"damaged", "连接", 0},
        {"fails", "服务器列表", 0}, {"stalls", "服务器列表", 0}, {"wrong-file", "下载", 0},
        {"down", "服务器列表", 1},
    };
    std::vector<std::future<ClientProgram>> runs;  // they wait side by side
    for (const auto& one : cases)
        runs.push_back(std::async(std::launch::async, tour, one.trouble));
    for (size_t i = 0; i < runs.size(); ++i) {
        const ClientProgram run = runs[i].get();
        SCOPED_TRACE(cases[i].trouble);
        EXPECT_EQ(run.status, cases[i].status) << run.output;
        EXPECT_THAT(run.output, ContainsRegex(std::string("-dialog.png [^\n]*") + cases[i].dialog));
    }
}

}
