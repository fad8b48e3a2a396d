/*
 * Checks that a button which pays sends one request while its answer is on the way, and that it
 * works again after a refusal. SetUp() dresses the veteran and fills his bag for the deeds, and a
 * table names each page's button with a way to count its requests. Counting also takes the
 * requests away, so a second count sees only later ones.
 */
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "sandbox/equipment/refine/refine_server.h"
#include "tests/equipment/at_the_smith.h"
#include "ui/panels/ui_manager.h"

namespace {

// The veteran can pay for a deed on each page of the forge. The answers come late.
struct Deeds : AtTheSmith {
    static constexpr int32_t guard = -44, necklace = -40, junk = 8021;

    void SetUp() override
    {
        const auto prayed = sandbox::Belongings::makeItem(20304);
        for (int32_t line = 1; line <= 4; ++line)
            sandbox::PrayerServer::setLine(prayed, line, line, false, 3);
        put(weapon, prayed);
        put(robe, 30303);
        put(guard, 230000);
        put(necklace, 200001);
        session().role->state<sandbox::Gems>().holes[weapon] = {{{7180}, {7180}}};
        put(0, sandbox::RefineServer::makeMaterial(7412, {2, 3}));
        // With 99 of each, one deed does not use these materials up, so a silent second press is
        // not due to a lack of them.
        for (const int32_t material : {1170, 1220, 5001, 5002, 5003, 7101, 7102, 7103, 7106, 7180})
            give(material, 99);
    }
    // Returns how many requests of this id have the given purpose, which is their second number.
    size_t paid(int32_t id, int32_t purpose)
    {
        const auto all = requests(id);
        return size_t(std::ranges::count_if(all, [&](const sandbox::Request& request) {
            return std::get<1>(request.as<int32_t, int32_t>()) == purpose;
        }));
    }
};

TEST_F(Deeds, NothingThatComesMeanwhileLetsHimPayTwice)
{
    const auto binary = [this](int32_t id, int32_t purpose) {
        // The numbers are captured by copy because the returned function outlives this call. The
        // purpose is needed as well as the id: pages 1051 and 1052 send the same id with purposes
        // 1 and 3.
        return [=, this] { return paid(id, purpose); };
    };
    const auto lua = [this](const Text& system, int32_t number) {
        return [=, this] { return requests(system, number).size(); };
    };
    const struct {
        int32_t function;
        const char* button;
        std::function<size_t()> paid;
    } pages[] = {
        {1075, "QHButtonBG", binary(Id::cReqUpgradeEquip, 1)},
        {1051, "sjButton", binary(Id::cReqSuperEquipComposite, 1)},
        {1052, "equiptcq/Button", binary(Id::cReqSuperEquipComposite, 3)},
        {1053, "洗炼一次", binary(Id::cReqPrayerEquip, 7)},
        {1053, "重置属性", lua("pray", 100)},
        {1054, "hole1/socket", lua("stone_inlay", 103)},
        {1202, "开始炼化", lua("refine", 100)},
        {1287, "operate_btn", lua("stone_inlay", 106)},
        {1288, "operate_btn", lua("stone_inlay", 107)},
        {1289, "merge_btn", lua("EquipAppendSpirit", 100)},
        {1342, "up_btn", lua("EquipFusion", 200)},
        {1345, "up_btn", lua("misc", 120)},
    };
    for (const auto& page : pages) {
        SCOPED_TRACE(testing::Message() << page.function << ' ' << page.button);
        visit(page.function);
        // The delay is set after the page has opened, so that it holds back the answer to the deed
        // and not what the page needs to open.
        server->latency = 3;
        press(page.button);
        EXPECT_EQ(page.paid(), 1);
        // A change in the bag reaches the page while the answer is still out, and it must not free
        // the button. The second press comes about 2.3 seconds after the first, within the 3
        // seconds of delay.
        put(40, junk);
        pass(2);
        press(page.button);
        put(40, nullptr);
        EXPECT_EQ(page.paid(), 0);
        // Lets the late answers arrive before the delay is lifted and the next page opens.
        pass(3.5);
        server->latency = 0;
        UIManager::CloseAll();
        pass(0.5);
    }
}

TEST_F(Deeds, ARefusalLetsHimTryAgain)
{
    visit(1289);
    // No answer comes from here on, so only the refusal can free the button. Both requests are
    // then counted in one go.
    silenceServer();
    press("merge_btn");
    session().refuse("现在不能附灵");
    frames();
    press("merge_btn");
    EXPECT_EQ(requests("EquipAppendSpirit", 100).size(), 2);
}

}
