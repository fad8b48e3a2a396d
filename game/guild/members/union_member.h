#pragma once

#include "guild/members/people_list.h"
#include "ui/panels/view_logic.h"

// The page of the guild's members.
class UnionMemberData : public PeopleList {
public:
    void Init(const Value& param) override;
    void OnStart() override;
    void Interactive_Click(const Ref<Node>& button);          // to manage him
    void ShowPlayerAttribute_Click(const Ref<Node>& button);  // for his card
    void ReqList_Click();
    void UnionList_Click();
    void QuitUnion_Click();

    Ref<Node> MemberObj;
    Ref<Node> RedPoint;  // somebody asks to join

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
    PeopleList::Person chosenOther(const Ref<Node>& row);  // none for himself, who reads why
};

}
