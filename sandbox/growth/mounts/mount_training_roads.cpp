/*
 * Walks through the mount's pages as a player would, as a check of client and server together.
 * Each road starts with an empty bag, provokes the refusals first where it tests them, then gives
 * just the goods needed and goes on. The steps depend on their order, since each builds on the
 * goods, rates and skills that the former ones left. Results are checked by texts on the screen,
 * by items held or directly in the role's Stable.
 */
#include "sandbox/growth/mounts/mount_roads.h"
#include "sandbox/growth/mounts/mount_server.h"

using namespace sandbox;

namespace trainingGoods {
// Item types for give, held and expectHeld. Silver is not given here; the skills road just
// measures how much of it is spent.
constexpr int32_t shard = 8221, gem = 8222, awakening = 8223, dragonContract = 8224;
constexpr int32_t potion = 8231, staminaBook = 8242, silver = 19011;
}

Routine MountBloodlinesRoad::travel()
{
    using namespace trainingGoods;
    co_await enterWithEmptyBag();
    co_await openPage("血脉");
    co_await see("mountblooditem/青龙血脉");
    co_await picture("bloodlines");
    co_await tap("mountbloodlinespanel/自动培养");
    co_await see("血脉材料不足");
    savePicture("lacking");
    give(shard, 9);
    give(gem, 2);
    give(awakening, 2);
    co_await tap("mountbloodlinespanel/自动培养");
    co_await see("mountblooditem/bloodLv_lbl", "110/200");
    // After automatic feeding stopped at 110 of 200, single feedings take over: one leads to 160,
    // and the next must fill the bloodline, or the breakthrough would be refused.
    co_await tap("upGo_go/r_btn");
    co_await tap("mountbloodlinespanel/融血");
    co_await see("mountblooditem/bloodLv_lbl", "160/200");
    co_await picture("fed");
    co_await tap("mountbloodlinespanel/融血");
    // Read just before the breakthrough, so that a rise can be put down to it.
    const int64_t power = fightPower();
    co_await tap("mountbloodlinespanel/突破");
    co_await see("mountblooditem/quality_lbl", "精良");
    co_await seeMorePower(power);
    co_await picture("broken-through");

    co_await tap("mountbloodlinespanel/主血脉");
    co_await tap("bookitem/选定");
    co_await see("更换主血脉的材料不足");
    savePicture("no-contract");
    // Given only after the refusal has been seen; with a contract in the bag the first choice
    // would have gone through.
    give(dragonContract, 1);
    co_await tap("mountbloodlinespanel/主血脉");
    co_await picture("choice");
    co_await tap("bookitem/选定");
    co_await expect("the main bloodline",
                    [this] { return player().role->state<Stable>().mainBloodline == 1; });
    co_await picture("main-one");
}

Routine MountWashingRoad::travel()
{
    using namespace trainingGoods;
    co_await enterWithEmptyBag();
    co_await openPage("洗髓");
    co_await see("mountbaritem/barNum_lbl", "5.00%");
    co_await tap("mountwashpanel/洗髓");
    co_await see("洗髓材料不足");
    savePicture("no-potion");
    co_await seconds(2);
    give(potion, 5);
    // The lock is set before both washes and stays for the second one, whose check relies on it.
    co_await tap("mountbaritem/lock_btn");
    co_await see("mountwashpanel/price_lbl", "10");
    co_await tap("mountwashpanel/洗髓");
    co_await picture("washed");
    co_await tap("mountwashpanel/放弃");
    // Dropping must leave the old rate of 500, shown as 5.00%, beside the maximum of 3000.
    co_await see("mountbaritem/barNum_lbl", "5.00% / 30.00%");
    const auto rates = [this] { return player().role->state<Stable>().rates; };
    // A copy of the rates, taken after the drop and before the second wash, so it holds what that
    // wash must change and what the lock must preserve.
    const std::map<int32_t, int32_t> before = rates();
    co_await tap("mountwashpanel/洗髓");
    co_await tap("mountwashpanel/保留");
    co_await expect("new rates", [&] { return rates() != before; });
    co_await expect("the locked one stays", [&] { return rates().at(1) == before.at(1); });
    // Both washes cost a potion, the dropped one too: 5 - 2 = 3.
    co_await expectHeld(potion, 3);
    co_await picture("kept");
}

Routine MountSkillsRoad::travel()
{
    using namespace trainingGoods;
    co_await enterWithEmptyBag();
    co_await openPage("技能");
    co_await tap("mountskillpanel/book_btn");
    co_await see("背包中没有可以领悟的技能书");
    savePicture("no-book");
    give(staminaBook, 2);
    co_await tap("mountskillpanel/book_btn");
    co_await see("bookitem/name_lbl", "耐力秘籍");
    co_await picture("books");
    co_await tap("bookitem/bg_btn");
    co_await see("mountskillpanel/price_lbl", "1000");
    co_await tap("mountskillpanel/领悟");
    // One of the two books is used up. The other stays, though the next skill is learned without a
    // book.
    co_await expectHeld(staminaBook, 1);
    co_await picture("learned");
    co_await seconds(2);  // until the button can be used again
    co_await tap("mountskillpanel/领悟");
    co_await see("不再提示");
    co_await picture("question");
    // Read while the question is still open, before the price is taken. Learning without a book
    // costs 5000, against 1000 for the book's skill.
    const int64_t money = held(silver);
    co_await tap("commtip/确定");
    co_await expectHeld(silver, money - 5000);
    // Skills fill the first free slot, so on a mount that began without any, the second one is
    // here.
    co_await tap("slot2/icon");
    co_await see("skilltips/skillName_lbl");
    co_await picture("skill");
}

Routine MountSoaringRoad::travel()
{
    constexpr int32_t herb = 8201;
    co_await enterWithEmptyBag();
    co_await openPage("进阶");
    co_await tap("mountadvancepanel/飞升礼");
    co_await see("mountsoaringpanel/title_lbl", "坐骑飞升礼");
    co_await picture("offer");
    co_await tap("mountsoaringpanel/购买");
    co_await tap("直接充值");
    co_await tap("mountsoaringpanel/领取");
    // The bag began empty, so the whole count must come from the claimed gift.
    co_await expectHeld(herb, 180);
    co_await see("canBuyTimes_lbl", "2");
    co_await picture("claimed");
}
