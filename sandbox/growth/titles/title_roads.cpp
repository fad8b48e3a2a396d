/*
 * Scripts walks through the title panel as coroutines that tap, type, wait for a label and take
 * pictures. In one road a player wears a won title, then names and renames a custom one. In the
 * other, two players act side by side, and the second checks what the first has put on.
 */
#include "sandbox/growth/titles/title_roads.h"

#include "protocol/records/ghost.h"

static constexpr int32_t titleToken = 1291;

Routine TitlesRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("背包");
    co_await tap("称号");
    co_await see("titlerow/名动一方");
    co_await picture("titles");
    co_await tap("titlerow/名动一方");
    // One button serves twice: the first tap activates the title, after which the label offers to
    // wear it, and the second tap wears it.
    co_await tap("sprite_UseButton");
    co_await see("label_btnLbael", "佩戴");
    co_await tap("sprite_UseButton");
    co_await see("label_btnLbael", "已佩戴");
    co_await picture("worn");
    co_await nameOne();
    co_await tap("titlepanel/close_btn");
    co_await tap("closeBtnSprite");
    co_await see("titleName_lbl", "名动一方");
    co_await picture("over-his-head");
}

Routine TitlesRoad::nameOne()
{
    co_await tap("titlepanel/定制称号");
    co_await tap("titlerow/无名侠客");
    co_await picture("no-token");
    // TitleServer::name takes the item for the first name and again for the new one, so the tokens
    // must last for both.
    give(titleToken, 2);
    co_await tap("sprite_UseButton");
    co_await type("inputFiled", "云游四海");
    co_await picture("a-name");
    co_await tap("titletippanel/确定");
    co_await see("titlerow/云游四海");
    co_await tap("titlepanel/改名");
    co_await type("inputFiled", "四海为家");
    co_await tap("titletippanel/确定");
    co_await see("已经拥有这个称号，要换一个名字吗？");
    co_await picture("renaming-asks");
    co_await tap("commtip/确定");
    co_await see("titlerow/四海为家");
    co_await picture("renamed");
}

Routine SharedTitleRoad::lead()
{
    co_await meet();
    co_await tap("背包");
    co_await tap("称号");
    co_await tap("titlerow/名动一方");
    co_await tap("sprite_UseButton");
    co_await see("label_btnLbael", "佩戴");
    co_await tap("sprite_UseButton");
    co_await see("label_btnLbael", "已佩戴");
    // Both roles call meet twice; keep the calls paired when steps are added.
    co_await meet();
}

Routine SharedTitleRoad::accompany()
{
    co_await meet();
    co_await expect("his title", [this] {
        return otherPlayer() && otherPlayer()->mUsedTitlesNames[0] == "名动一方";
    });
    co_await picture("over-his-head");
    co_await meet();
}
