#pragma once

#include "core/time/answer_slot.h"
#include "guild/members/applicants.h"
#include "guild/members/people_list.h"
#include "protocol/records/social.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

// The guilds of the server, the strongest first, for who is looking for one. Opened as the page of
// those who ask to join the own guild, it lists them instead.
class UnionListData : public PeopleList {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;  // the title of its tab; else the menu's
    void CreatUnion_Click();
    void OneKeyReq_Click();  // asks the strongest ones
    void AutoGou_Click();
    void Req_Click(const Ref<Node>& button);  // asks that guild, or takes it back

    void Pass_Click(const Ref<Node>& button);
    void Refuse_Click(const Ref<Node>& button);
    void OneKeyPass_Click();
    void ClearList_Click();  // refuses all
    void ReqSet_Click();

    Ref<Node> unionObj, unionBlueprint;
    Ref<Node> Gou;  // only guilds that admit unasked
    Ref<Sprite> btnEff;
    Ref<Node> reqObj, reqBlueprint;

    Callback<Value> LogicBQUIInit;

protected:
    void onCreate() override;

private:
    Value tab;
};

namespace LogicLibrary {

class UnionListLogic : public ViewLogic<UnionListData> {
public:
    using Guild = Ref<InterMsg::InterGuild>;

    UnionListLogic();

    void BQUIInit(const Value& tab);
    void GuildStateChange(int32_t state);
    void ClosePanel();

    // union_list.cpp: the guilds.
    void ListGuild();
    void takeNews(const Guild& news);  // of one that it lists
    void ShowGuilds();
    void takeApplications();
    void CreatUnion_Click();
    void OneKeyReq_Click();
    void AutoGou_Click();
    void Req_Click(const Ref<Node>& row);

    // union_applicants.cpp: who asks to join the own one.
    void ListApplicants();
    void Pass_Click(const Ref<Node>& row);
    void Refuse_Click(const Ref<Node>& row);
    void OneKeyPass_Click();
    void ClearList_Click();
    void ReqSet_Click();

    List<Guild> unionInfos;  // the strongest first

private:
    void bind() override;
    void bindApplicants();
    void fillGuild(const Ref<Node>& row, const Guild& guild) const;
    static void fillApplicant(const Ref<Node>& row, const UnionMemberInfo& person);

    bool listsApplicants = false;
    Applicants applicants;
    AnswerSlot askingAll;
    std::map<Text, DeedSlot> asking;  // by guild
    EffectSlot glow{this};
};

}
