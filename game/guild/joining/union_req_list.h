#pragma once

#include "guild/members/applicants.h"
#include "guild/members/people_list.h"

// Lists the players who ask to join the own guild. All members see them, and officers decide.
class UnionReqListData : public PeopleList {
public:
    void Init(const Value& param) override;
    void Pass_Click(const Ref<Node>& button);
    void Refuse_Click(const Ref<Node>& button);
    void OneKeyPass_Click();  // accepts the strongest, as many as there are places
    void ClearList_Click();   // refuses all of them
    void ReqSet_Click();      // opens the rules for joining

    Ref<Node> mBG, reqBlueprint;
    Ref<Node> none_go;

protected:
    void onCreate() override;

private:
    void showApplicants();
    static void SetMemberLabel(const Ref<Node>& row, const LogicLibrary::UnionMemberInfo& person);
    void GuildStateChange(int32_t state);
    void ClosePanel();
    void CloseWithConnection(int32_t reason);
    void Close();

    Applicants applicants;
};
