#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

struct friendDetail : Object {
    Text name, job, level;
};

// A row with a player and a box to tick.
class Friend : public Component {
public:
    void DataInject(const Ref<friendDetail>& detail);
    void ShowCheck(bool requested);  // shows or hides the box

    Ref<Label> nameLebel, job, level;
    Ref<Toggle> toggle;
};

// Lists players to tick, either to ask them for friendship or to answer their requests. Only
// scripts open it. They give the players in "msg" as "name_any_job_level", joined by ":".
class OneKeyAddFriendsData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ShowRequest();
    void AddSelectFriend();
    void AgreeRequests();
    void RefuseRequests();
    void ClearRequests();
    void Close();

    Ref<Grid> grid;
    Ref<Label> title;
    Ref<Friend> friendBlueprint;
    Ref<Node> oneKeyAdd;
    Ref<Node> agree, clear, refuse;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class OneKeyAddFriendsLogic : public ViewLogic<OneKeyAddFriendsData> {
public:
    OneKeyAddFriendsLogic();

    void BQUIInit(const ValueMap& opening);
    static List<Ref<friendDetail>> StringToDetailList(const Text& players);
    void ShowRequest();
    void Show(bool isRequest);
    void AddSelectFriend();
    void AddFriendsAndCloseGuide();
    void AgreeRequests();
    void AgreeRequest(const Text& name);  // does nothing; scripts may replace it
    void ClearRequests();
    void Close();

private:
    void bind() override;
};

}
