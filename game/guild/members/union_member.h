#pragma once

#include "guild/members/people_list.h"
#include "ui/panels/view_logic.h"

// The page that lists the members of the guild.
class UnionMemberData : public PeopleList {
public:
    void Init(const Value& param) override;
    void OnStart() override;
    // Opens what an officer can do with the member.
    void Interactive_Click(const Ref<Node>& button);
    void ShowPlayerAttribute_Click(const Ref<Node>& button);  // opens the member's card
    void ReqList_Click();
    void UnionList_Click();
    void QuitUnion_Click();

    Ref<Node> MemberObj;
    Ref<Node> RedPoint;  // somebody asks to join the guild

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class UnionMemberLogic : public ViewLogic<UnionMemberData> {
public:
    UnionMemberLogic();

    void GetmUnionMember();
    static void SetMemberLabel(const Ref<Node>& row, const UnionMemberInfo& member);
    void ManageMember(const Ref<Node>& row);
    void ShowPlayerAttribute(const Ref<Node>& row);
    void ReqList_Click();
    void UnionList_Click();
    void QuitUnion_Click();
    void FRESH_RED_POINT();

private:
    void bind() override;
    // Returns none if it is the player himself, who is told so.
    PeopleList::Person chosenOther(const Ref<Node>& row);
};

}
