#pragma once

#include "items/cells/item_cells.h"

namespace InterMsg {
struct InterTask;
}
struct taskRunBusinessDB;

enum class TaskTypeEnum { MonsterKilling = 1, TalkWithNPC, Collecting, Box };

// One task of the business run, as its record and its rows tell it.
class BusinessTask {
public:
    using Record = Ref<InterMsg::InterTask>;
    enum State { Inactive = 0, UnderWay = 2, Done = 3 };
    enum Outcome { Ready = 1, HandedIn = 2 };  // the second parameter of one that is done

    static List<Record> active();  // the player's, by id, as far as the tables know them
    static int32_t tasksInRun();
    static int32_t mostCallsForAid();

    BusinessTask(Record record);

    int32_t id() const;
    int32_t rowKey() const;
    Ref<taskRunBusinessDB> row() const;
    TaskTypeEnum kind() const;
    bool isBox() const;
    bool isUnderWay() const;
    bool isReady() const;  // to be handed in
    bool isOver() const;
    Text text() const;  // what to do, with its link
    Rewards rewards() const;

    // What a box is loaded with.
    int32_t goods() const;
    int32_t goodsHeld() const;

    // What the buttons of both pages do. Each tells the player when it can't.
    bool mayAct() const;
    bool mayTravel() const;
    void goThere() const;
    void showGoodsTip() const;
    static bool mayCallForAid(int32_t callsMade);
    static bool hasWaitedSince(int32_t lastCall);
    void callForAid() const;

private:
    Record record_;
};
