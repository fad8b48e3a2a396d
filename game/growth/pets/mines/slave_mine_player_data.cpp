/*
 * Draws one place in a mine: the player, his pet as a model, the score, what has been gathered,
 * and a repeating animation of the yield. InitData begins with clear, so a place can be filled
 * again without leftovers from the last worker. That reset also stops the animation, which is why
 * InitData starts it only at the end. isSelf, found by comparing names, decides on the receive
 * button, the red point and the ticked callback.
 */
#include "growth/pets/mines/slave_mine_player_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/tweener.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/pet_baseDB.h"

using slaveMine::inTenths;
using slaveMine::petOf;

void SlaveMinePlayerData::onCreate()
{
    // InitData loads the pet into this model holder, so it has to exist first.
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    clear(false);
}

void SlaveMinePlayerData::clear(bool isOffered)
{
    // This also hides the tick, the receive button and the gathered sprite, so the list below
    // names only the other parts.
    StopAllAnim();
    isSelf = false;
    for (const Ref<Node>& part : {name_lbl->node(), model_spr->node(), score_lbl->node(),
                                  redPoint_go, chat_lbl->node(), chat_spr->node()})
        part->setActive(false);
    join_btn->setActive(isOffered);
}

void SlaveMinePlayerData::InitData(const Worker& worker)
{
    clear(false);
    isSelf = worker.player == Global::mInterClient->mMainCharacter->mName;
    name_lbl->node()->setActive(true);
    name_lbl->setText(isSelf ? Global::GetTip("S_M_I_P_3")
                             : StringHelper::GetShortName(worker.player));
    if (const Ref<pet_baseDB> pet = petOf(worker.egg)) {
        model_spr->node()->setActive(true);
        const auto model = modelOn(model_spr, UI3DModelMgr::MySlaveMineSystem, pet->_modelID);
        model->defaultAni = 2;
        model->scale = 0.5f;
        ui3DModel->LoadOtherModel(model);
    }
    if (worker.state == 0)
        return;
    // The button and the score take turns in the same place. Another player's finished pet still
    // shows its score, since the button needs isSelf.
    receive_btn->setActive(isSelf && worker.state == slaveMine::Finished);
    score_lbl->node()->setActive(!receive_btn->active());
    score_lbl->setText(std::to_string(worker.score) + Global::GetTip("G_10437"));
    if (worker.gathered) {
        gathered_spr->node()->setActive(true);
        gathered_spr->setSpriteName(Global::GetMoneyTypeSpriteName(worker.gathered->item));
        gathered_lbl->setText(inTenths(worker.gathered->count));
    }
    redPoint_go->setActive(isSelf && worker.hasRedPoint);
    tick_lbl->setText("+" + std::to_string(worker.tick.count));
    tick_spr->setSpriteName(Global::GetMoneyTypeSpriteName(worker.tick.item));
    // With an interval of 0 the routine would still tick, every 0.2 + 0.9 = 1.1 seconds, so it
    // isn't started without a positive one.
    if (worker.state == slaveMine::Digging && worker.secondsPerTick > 0)
        ticking.start(PlayAnimator(worker.secondsPerTick));
}

void SlaveMinePlayerData::UpdateGetMoney(int32_t gathered, bool hasRedPoint)
{
    // An amount of 0 or less keeps the text already shown, while the red point is set in either
    // case.
    if (gathered > 0)
        gathered_lbl->setText(inTenths(gathered));
    redPoint_go->setActive(isSelf && hasRedPoint);
}

void SlaveMinePlayerData::StopAllAnim()
{
    // Hiding the tick alone wouldn't last, because the routine shows it again in its next round.
    ticking.stop();
    tick_go->setActive(false);
    receive_btn->setActive(false);
    gathered_spr->node()->setActive(false);
}

// Lets what the pet digs up rise above it at each tick.
Routine SlaveMinePlayerData::PlayAnimator(float secondsPerTick)
{
    constexpr double shownFor = 0.9;
    const Vec3 low{0, 40, 0}, high{0, 84, 0};
    while (true) {
        tick_go->setActive(false);
        // The wait and the time on show add up to the interval: 5 seconds is 4.1 + 0.9. Below 1.1
        // seconds the wait stays at 0.2, so a round takes at least 1.1 seconds.
        co_await realSeconds(std::max(double(secondsPerTick) - shownFor, 0.2));
        if (isSelf)
            guard("what a pet has dug up", ticked);
        // The last tween left the node at 84, so it goes back to 40 before each rise.
        tick_go->setLocalPosition(low);
        tick_go->setActive(true);
        PositionTween::begin(tick_go, float(shownFor), high);
        co_await realSeconds(shownFor);
    }
}

void SlaveMinePlayerData::ShowSlaveChat(const Text& words)
{
    constexpr double readingTime = 3;
    constexpr int32_t margin = 42;
    // The width of the bubble comes from the label, so the text has to be set first: a label 100
    // wide gives 142.
    chat_lbl->setText(words);
    chat_spr->setWidth(chat_lbl->width() + margin);
    for (const Ref<Node>& part : {chat_lbl->node(), chat_spr->node()})
        part->setActive(true);
    // This timer has a slot of its own, so StopAllAnim, which stops only ticking, leaves it
    // running.
    chatEnd.after(readingTime, [this] {
        for (const Ref<Node>& part : {chat_lbl->node(), chat_spr->node()})
            part->setActive(false);
    });
}
