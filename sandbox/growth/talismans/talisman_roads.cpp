/*
 * Plays through the talisman page as a player would, and takes pictures on the way. travel runs
 * the steps in a fixed order, because later ones build on what earlier ones left behind. The
 * server hands out three talismans and some sand when the page opens: one is hung up, one is used
 * up in the fusion, and one is left to be decomposed. The see calls wait for the outcome of a tap,
 * so that a picture shows it.
 */
#include "sandbox/growth/talismans/talisman_roads.h"

#include "sandbox/growth/talismans/talisman_server.h"
#include "sandbox/items/belongings_server.h"

using namespace sandbox;

namespace {

constexpr int32_t yangSand = 8181, yinSand = 8183, remodelInk = 8185;

}

Routine TalismansRoad::travel()
{
    co_await enterWithEmptyBag();
    // Must come before the page is opened, since the server looks at hasBegun when it answers
    // that.
    beginAnew();
    co_await openFunction("羽翼");
    co_await tap("bqmenu/炼灵");
    co_await see("talismanrow/青龙符");
    co_await picture("refining");
    co_await wearOne();
    co_await grow();
    co_await remodel();
    co_await fuse();
    co_await decompose();
}

// Takes away the player's talismans. When he opens the page, he gets those of a beginner.
void TalismansRoad::beginAnew()
{
    player().role->state<Refining>().hasBegun = false;
    for (int32_t position = 11000; position < 11100; ++position)
        if (player().role->state<Belongings>().at(position))
            part<BelongingsServer>().put(player(), position, nullptr);
}

Routine TalismansRoad::wearOne()
{
    co_await tap("slot1/add_btn");
    co_await see("winglingfuselectpanel/talismanchoice");
    co_await picture("picker");
    co_await tap("winglingfuselectpanel/选择");
    co_await see("slot1/talisman");
    co_await picture("one-hangs");
    co_await tap("slot1/talisman/mQua");
    co_await see("llingitemtippanel/融合");
    co_await picture("tip");
    co_await tap("llingitemtippanel/close_btn");
}

Routine TalismansRoad::grow()
{
    co_await tap("卦位升级");
    co_await see("guaTitle_lbl", "1级");
    co_await tap("gwuplvpanel/一键注入");
    co_await see("gwuplvpanel/升级");
    co_await picture("fed");
    co_await tap("gwuplvpanel/升级");
    co_await see("guaTitle_lbl", "2级");
    // The first sand is used up by the first level, so this second try must be turned down.
    co_await tap("gwuplvpanel/一键注入");
    co_await see("没有可以注入的材料");
    co_await picture("no-material");
    // The server puts in what is held of the tapped kind, up to the lack. Two pieces make up the
    // 20 awaited below, at 10 apiece.
    give(yangSand, 2);
    give(yinSand, 2);
    co_await tap("yanFuItem_grid/mQua");
    co_await see("trigramexperience/jinDuTiao1_lbl", "20/");
    co_await picture("one-material");
    co_await tap("gwuplvpanel/close_btn");
    co_await tap("总属性");
    co_await see("winglianlingtippanel/attr1_lbl");
    co_await picture("totals");
    co_await tap("winglianlingtippanel/close_btn");
}

Routine TalismansRoad::remodel()
{
    co_await tap("talismanrow/ground");
    co_await tap("llingitemtippanel/改造");
    co_await see("winglingfugzpanel/activeCondition1_lbl");
    // The ink is held back at first so that the refusal can be seen. If the player had ink
    // already, the wait for it would fail.
    co_await tap("winglingfugzpanel/gaiZao_btn");
    co_await see("材料不足");
    co_await picture("no-ink");
    give(remodelInk, 1);
    co_await tap("winglingfugzpanel/gaiZao_btn");
    co_await see("改造成功，魂链改变了");
    co_await picture("remodelled");
    co_await tap("winglingfugzpanel/close_btn");
}

Routine TalismansRoad::fuse()
{
    co_await tap("talismanrow/ground");
    co_await tap("llingitemtippanel/融合");
    // Tapped before a material is chosen, so that the request to offer one appears.
    co_await tap("winglingfurhpanel/rongHe_btn");
    co_await see("请先放入作为材料的灵符");
    co_await tap("addIconBg_btn");
    co_await tap("winglingfuselectpanel/选择");
    co_await see("offered1");
    // The road hands out nothing to pay for the fusion, so what is missing has to be bought.
    co_await tap("winglingfurhpanel/autoBuy_btn");
    co_await picture("about-to-fuse");
    co_await tap("winglingfurhpanel/rongHe_btn");
    co_await see("own2");
    co_await picture("fused");
    co_await tap("winglingfurhpanel/close_btn");
}

Routine TalismansRoad::decompose()
{
    co_await tap("一键分解");
    // No quality is ticked yet, and the window has to ask for one before the real attempt.
    co_await tap("winglianlingonekeyfjpanel/confirm_btn");
    co_await see("请先勾选要分解的品质");
    co_await tap("winglianlingonekeyfjpanel/quality1");
    co_await picture("which-quality");
    co_await tap("winglianlingonekeyfjpanel/confirm_btn");
    co_await tap("winglianlingonekeyfjpanel/close_btn");
    // Waits until the page has no talisman left to offer, which shows that the decomposing has
    // gone through.
    co_await see("没有可用的灵符");
    co_await picture("decomposed");
}
