#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "guild/members/union_member_info.h"
#include "ui/panels/view_logic.h"

// What an officer can do with a member: give him another title, or expel him.
class FunctionManageTipData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the member, a UnionMemberInfo
    void HuiZhang_Click();
    void FuHuiZhang_Click();
    void JingYing_Click();
    void ChengYuan_Click();
    void KickOutGuild_Click();

    Ref<Node> mBG;
    Ref<Label> TipLabel;
    Ref<Node> HuiZhangBtn, FuHuiZhangBtn, JingYingBtn, ChengYuanBtn, kickOutBtn;
    Ref<Grid> btnGrid;
    Ref<Sprite> innerBg;  // as high as the shown buttons need

    Callback<Ref<LogicLibrary::UnionMemberInfo>> LogicBQUIInit;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class FunctionManageTipLogic : public ViewLogic<FunctionManageTipData> {
public:
    FunctionManageTipLogic();

    void BQUIInit(const Ref<UnionMemberInfo>& member);
    void HuiZhang_Click();
    void FuHuiZhang_Click();
    void JingYing_Click();
    void ChengYuan_Click();
    void KickOutGuild_Click();
    void GuildStateChange(int32_t state);
    void Close();

    Ref<UnionMemberInfo> MemberInfo;

private:
    void bind() override;
    void give(int32_t title);
    void send(int32_t isAppointed, int32_t title);
};

}
