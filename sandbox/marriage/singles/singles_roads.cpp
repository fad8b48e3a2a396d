/*
 * Walks through the singles window as the veteran, one awaited step after another: an empty
 * manifesto, a real one, then a new friend, a proposal and flowers.
 */
#include "sandbox/marriage/singles/singles_roads.h"

Routine SinglesRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("mSingleBtn");
    co_await see("singlepopuppanel/叶孤舟");
    co_await picture("offer");
    co_await tap("gouKuang_btn");
    co_await seeGone("singlepopuppanel/叶孤舟");
    co_await picture("opposite-sex");

    co_await tap("发布宣言");
    co_await tap("unioneditnotice/Sure");
    // SinglesServer::publish doesn't send this prompt: it takes whatever text arrives and answers
    // with the line awaited below.
    co_await see("TaskLabel", "请先输入内容");
    co_await picture("nothing-written");
    co_await tap("发布宣言");
    co_await type("unioneditnotice/mInput", "一生一世一双人");
    co_await tap("unioneditnotice/Sure");
    co_await see("TaskLabel", "宣言已发布");

    co_await tap("柳如烟/加好友");
    co_await seeGone("柳如烟/加好友");
    co_await tap("柳如烟/求婚");
    co_await see("marryproposepanel/name_lbl", "柳如烟");
    co_await picture("proposal");
    co_await tap("marryproposepanel/close_btn");
    co_await tap("柳如烟/送花");
    co_await see("chosen_go/name_lbl", "柳如烟");
    co_await picture("flowers");
}
