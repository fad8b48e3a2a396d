#include "config/json_db.h"
#include "core/text/parse.h"
#include "protocol/records/item.h"
#include "sandbox/tasks/task_server.h"
#include "tables/task150defDB.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterTask;
using sandbox::Tasks;

namespace {

struct MainTask : Playing {
    MainTask() : Playing(Beginner) {}

    int32_t step() const
    {
        return session().role->state<Tasks>().held.at(InterTask::mainTask).state;
    }
    void begin(int32_t step) const
    {
        part<sandbox::TaskServer>().set(session(), InterTask::mainTask, {.state = step});
        frames();
    }
};

TEST_F(MainTask, LeadsToFunctionsThatOpenAndEndTheStep)
{
    constexpr int32_t forge = 1075, weapon = -4, once = 1, sword = 20101, stone = 1170,
                      silver = 19011;
    for (const auto& [type, count] : {std::pair(sword, 1), {stone, 50}, {silver, 10000}})
        give(type, count);
    for (const auto& [number, row, removed] : JsonDB::task150defDBDict) {
        const int32_t function = BQUtil::ParseInt(row->_t_target);
        if (row->_t_shortdesp.find("local_openui_") == Text::npos)
            continue;
        reachLevel(row->_t_needlevel);
        begin(number);
        XmlDataParse::mInstance->SetmSec(0);  // he takes up no task by himself
        EXPECT_EQ(step(), number) << "before he has opened " << function;
        XmlDataParse::mInstance->GotoTheTarget(lastLinkIn(row->_t_shortdesp));
        pass(1);
        if (function == forge)  // only what he does there counts
            client->UpgradeEquip(weapon, once);
        pass(1);
        EXPECT_EQ(step(), number + 1) << row->_t_shortdesp;
        UIManager::CloseAll();
        pass(1);
    }
}

TEST_F(MainTask, GivesABeginnerWhatHeCanWearAndWorkOn)
{
    constexpr int32_t weapon = -4, armour = -6;
    begin(1);
    part<sandbox::TaskServer>().finishStep(session(), InterTask::mainTask);
    EXPECT_TRUE(until([&] { return hero().mItems.has(weapon) && hero().mItems.has(armour); }, 10));
}

}
