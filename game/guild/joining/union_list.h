#pragma once

#include "core/time/answer_slot.h"
#include "guild/members/applicants.h"
#include "guild/members/people_list.h"
#include "protocol/records/social.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

// Lists the guilds of the server, the strongest first, for a player who looks for one. As the page
// of applicants it lists the players who ask to join the own guild instead.
class UnionListData : public PeopleList {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    // `param` is the title of the tab. Without it the page takes that of the menu.
    void Init(const Value& param) override;
    void CreatUnion_Click();
    void OneKeyReq_Click();  // asks the strongest guilds to let the player join
    void AutoGou_Click();
    void Req_Click(const Ref<Node>& button);  // asks to join this guild, or withdraws that

    void Pass_Click(const Ref<Node>& button);
    void Refuse_Click(const Ref<Node>& button);
    void OneKeyPass_Click();
    void ClearList_Click();  // refuses all applicants
    void ReqSet_Click();

    Ref<Node> unionObj, unionBlueprint;
    Ref<Node> Gou;  // ticked while only guilds are shown that admit everybody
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

    // union_list.cpp: the list of guilds.
    void ListGuild();
    void takeNews(const Guild& news);  // a listed guild has changed
    void ShowGuilds();
    void takeApplications();
    void CreatUnion_Click();
    void OneKeyReq_Click();
    void AutoGou_Click();
    void Req_Click(const Ref<Node>& row);

    // union_applicants.cpp: the players who ask to join the own guild.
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
