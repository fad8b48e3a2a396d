#pragma once

#include "items/cells/item_cells.h"

namespace InterMsg {
struct InterTask;
}
struct taskRunBusinessDB;

enum class TaskTypeEnum { MonsterKilling = 1, TalkWithNPC, Collecting, Box };

// A task of the business run, read from the server's record and the tables.
class BusinessTask {
public:
    using Record = Ref<InterMsg::InterTask>;
    enum State { Inactive = 0, UnderWay = 2, Done = 3 };
    enum Outcome { Ready = 1, HandedIn = 2 };  // the second parameter of a task whose state is Done

    static List<Record> active();  // the player's tasks of the run, sorted by id
    static int32_t tasksInRun();
    static int32_t mostCallsForAid();

    BusinessTask(Record record);

    int32_t id() const;
    int32_t rowKey() const;
    Ref<taskRunBusinessDB> row() const;
    TaskTypeEnum kind() const;
    bool isBox() const;
    bool isUnderWay() const;
    bool isReady() const;  // whether the task can be handed in
    bool isOver() const;
    Text text() const;  // what the player has to do, with a link to the place
    Rewards rewards() const;

    // The type of item that a box must be loaded with, and how many of them the player holds.
    int32_t goods() const;
    int32_t goodsHeld() const;

    // What the buttons do on both pages of the business run. If the player may not do something,
    // these functions tell him why.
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
