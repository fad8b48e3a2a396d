/*
 * Answers a player who talks to an NPC, provided that he stands close enough. Kinds left to
 * another part go there; otherwise `talk` finishes a task, accepts the smith's task, opens one of
 * the pedlar's services or falls back on a greeting. The greeting is either the NPC's own offer or
 * a list of buttons. The keys that `talk` compares match the endings of the `event:talk_` strings
 * in the offers, so the two must be changed together.
 */
#include "sandbox/tasks/npc_server.h"

#include "sandbox/economy/shop_server.h"

#include "core/global.h"
#include "messages/Npc.h"
#include "protocol/records/ghost.h"
#include "sandbox/activities/welfare/talk_offer_server.h"
#include "sandbox/tasks/task_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

namespace {

constexpr int32_t smith = 2, pedlar = 5;
// The same task appears as "t1002" in `smithsOffer` and in the key that `talk` checks.
constexpr int32_t smithsTask = 1002;
constexpr int32_t talkingCells = 8;

// The label of a button and the text that it leads to. Both are null if the NPC has nothing to
// offer, and callers test `words` for this.
struct Offer {
    const char *name = nullptr, *words = nullptr;
};

Offer offerOf(const Role& role, int32_t npcKind)
{
    if (npcKind == pedlar)
        return {"看看货物", NpcServer::pedlarsStall};
    // The smith stops offering his task as soon as the player holds it.
    if (npcKind == smith && !role.state<Tasks>().held.contains(smithsTask))
        return {"支线：淬火的毒液", NpcServer::smithsOffer};
    return {};
}

// Lists the tasks first and the offer last. A button for a task carries only its id, while the one
// for the offer carries a label and an event.
Bytes buttonsFor(const std::vector<int32_t>& tasks, const Offer& offer)
{
    constexpr int32_t ofLink = 1, ofTask = 2;
    const auto buttons = make<Npc::Buttons>();
    for (const int32_t task : tasks) {
        const auto button = make<Npc::Button>();
        button->iType = ofTask;
        button->iFunTaskId = task;
        buttons->msgBtns.add(button);
    }
    if (offer.words) {
        const auto button = make<Npc::Button>();
        button->iType = ofLink;
        button->strName = offer.name;
        button->strEvent = "event:talk_offer";
        buttons->msgBtns.add(button);
    }
    return Global::ProtoSerialize(buttons)->bytes;
}

}

const char* const NpcServer::smithsOffer = R"({"taskroot": {
  "title": "支线：淬火的毒液",
  "content": "好刀要用毒蕈精的毒液来淬，淬过的刀口三年不锈。可那东西长在落霞原的林子里，一碰就喷毒烟，我这把老骨头是去不得了。少侠若肯替我取些回来，银两照付，我再送你几块[url=event:local_goodsTips_1170][8fe388][u]强化石[/u][-][/url]。",
  "task": {"id": "t1002", "stat": "acpt"},
  "reward": [{"img": "i/1170", "name": "强化石", "num": 5}, {"img": "i/19011", "name": "银两", "num": 600}]}})";

// The item ids 2001 and 19067 are also the ones that `talk` sends for the potion and the shoes.
const char* const NpcServer::pedlarsStall = R"({"window": {
  "helptip": "金创药能立刻恢复生命，小飞鞋能带你直达任务地点。",
  "widgets": {
    "label": [
      {"x": 10, "y": -14, "w": 780, "h": 40, "align": 11, "text": "走过路过，不要错过！出门在外，这两样总用得上："},
      {"x": 190, "y": -180, "w": 240, "h": 34, "text": "[b4500f]100[-]银两"},
      {"x": 560, "y": -180, "w": 240, "h": 34, "text": "[b4500f]80[-]银两"}],
    "spite": [
      {"x": 190, "y": -112, "w": 84, "h": 84, "alname": "GameUI", "spname": "cell"},
      {"x": 560, "y": -112, "w": 84, "h": 84, "alname": "GameUI", "spname": "cell"},
      {"x": 780, "y": -26, "alname": "GameUI", "spname": "help", "spcolider": 1, "event": "event:function_ShowHelpTips"}],
    "item": [{"x": 190, "y": -112, "typeid": 2001}, {"x": 560, "y": -112, "typeid": 19067}],
    "checkbox": [
      {"x": 150, "y": -222, "w": 36, "h": 36, "text": "金创药", "event": "event:talk_potion"},
      {"x": 520, "y": -222, "w": 36, "h": 36, "text": "小飞鞋", "event": "event:talk_shoes"}],
    "button": [
      {"x": 400, "y": -290, "w": 150, "h": 52, "fontsize": 22, "text": "购买", "isChange": 1, "event": "event:answer_100"},
      {"x": 160, "y": -290, "w": 150, "h": 52, "fontsize": 22, "text": "看看货摊", "event": "event:talk_stall"},
      {"x": 640, "y": -290, "w": 150, "h": 52, "fontsize": 22, "text": "充值活动", "event": "event:talk_recharge"}]}}})";

void NpcServer::onOpen()
{
    answer(Id::cReqNPCTalk, &NpcServer::talk);
}

// The result points into the map of the player's land, so it is meant for use at once and not for
// keeping.
const Thing* NpcServer::near(Session& session, uint32_t npc) const
{
    const std::map<uint32_t, Thing>& things = part<MapServer>().landOf(session).things;
    const auto found = things.find(npc);
    // The map also holds things that are no NPCs, hence the check of the type. At 8 cells the NPC
    // still answers, at 9 he doesn't.
    return found != things.end() && found->second.type == InterMsg::InterGhost::GHOST_TYPE_NPC &&
                   cellsBetween(found->second.x, found->second.y, session.role->x,
                                session.role->y) <= talkingCells
               ? &found->second
               : nullptr;
}

void NpcServer::talk(Session& session, uint32_t npcId, const Text& key, int32_t task)
{
    const Thing* const nearOne = near(session, npcId);
    if (!nearOne)
        return session.refuse("离得太远了");
    const Thing& npc = *nearOne;
    // This stands before all rules below, so they don't apply to a kind that was left to another
    // part. The check of the distance does.
    if (const auto other = talks_.find(npc.kind); other != talks_.end())
        return other->second(session, npcId, key);
    // A task id outweighs the key. The task must be one that ends at this NPC; if it isn't, the
    // request changes nothing and gets no answer.
    if (task != 0) {
        if (std::ranges::count(TaskServer::tasksEndingAt(*session.role, npc.kind), task))
            part<TaskServer>().finishStep(session, task);
    } else if (npc.kind == smith && key == "t1002")
        part<TaskServer>().accept(session, smithsTask);
    else if (npc.kind == pedlar && key == "stall")
        part<ShopServer>().openStall(session, npc.id);
    else if (npc.kind == pedlar && (key == "potion" || key == "shoes")) {
        constexpr int32_t offerWindow = 69, open = 0;
        session.reply(Id::cResNPCTalkWindow, npc.id, offerWindow, open,
                      Text(key == "potion" ? "2001" : "19067"));
    } else if (npc.kind == pedlar && key == "recharge")
        part<TalkOfferServer>().listActivities(session);
    else
        greet(session, npc, key == "offer");
}

// Shows what an NPC says. If one of the player's tasks ends at him, his own offer is only one of
// the buttons.
void NpcServer::greet(Session& session, const Thing& npc, bool isForOffer)
{
    constexpr int32_t unused = 0;
    const std::vector<int32_t> tasks = TaskServer::tasksEndingAt(*session.role, npc.kind);
    const Offer offer = offerOf(*session.role, npc.kind);
    // If a task ends at the smith while he has an offer, a plain greeting gives the buttons, and
    // only the key "offer" brings up his words.
    if (offer.words && (isForOffer || tasks.empty()))
        return session.reply(Id::cResNPCTalk, npc.id, unused, unused, npc.name, Text(offer.words));
    // An NPC with neither tasks nor an offer still answers, with an empty list.
    const Bytes buttons = buttonsFor(tasks, offer);
    InterMsg::ByteArray talk;
    // The size goes before the buttons, so it must be that of the bytes written next.
    talk.write(int16_t(Id::S_C_NPCProtoTalk), npc.id, unused, int32_t(buttons.size()));
    talk.writeBytes(buttons);
    session.sendMessages(finish(talk));
}

}
