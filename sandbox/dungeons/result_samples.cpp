/*
 * Opens result panels on made-up data. Each sample gives showResult its panel's name and the
 * values peculiar to it; showResult adds them to a time and reward list common to them all and
 * opens the panel.
 */
#include "sandbox/dungeons/result_samples.h"

#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static void showResult(const Text& panel, const ValueMap& more)
{
    WindowSamples::enterAs(120);
    Sample::learnItems();
    const ValueMap result{{"time", 10}, {"rewards", List<int32_t>{19011, 5000, 4002, 1, 1170, 3}}};
    for (const auto& entry : more)
        result.set(entry.key, entry.value);
    UIManager::Open(panel, result);
}

void ResultSamples::fubenwin()
{
    showResult("fubenwin", {{"nCopyTypeID", 353}, {"nCopyID", 1002}, {"star", 2}});
}

void ResultSamples::fubenfail()
{
    showResult("fubenfail", {{"nCopyTypeID", 100}, {"nCopyID", 1000001}, {"star", 1}});
}

void ResultSamples::activityrewardpanel()
{
    showResult("activityrewardpanel", {{"title", "img_diyiming2"}, {"otherTip", "帮会排名第二"}});
}
